#include "engine/loading/Arrangement.hpp"

#include "engine/loading/SceneStyles.hpp"

#include <algorithm>

namespace {

bool HasNoSize(const Transform& transform) {
    return transform.anchorMin == transform.anchorMax && transform.sizeDelta == Vector2();
}

int DepthOf(const GameObject& object) {
    return object.Parent() ? DepthOf(*object.Parent()) + 1 : 0;
}

void LayOutIn(const GameObject& parent, const SceneStyles::Holder* holder, const std::vector<GameObject*>& objects) {
    constexpr float MIN_HEIGHT = 90; // a finger needs that much
    constexpr Vector2 GAP{12, 8};
    Vector2 room = parent.GetTransform().Size();
    const bool hasMargins = holder && room.y > 2 * (holder->top + holder->bottom);
    const float low = hasMargins ? holder->bottom / room.y : 0,
                height = hasMargins ? 1 - low - holder->top / room.y : 1;
    room.y *= height;
    const auto maxRows = static_cast<std::size_t>(std::max(room.y / MIN_HEIGHT, 1.0f));
    const std::size_t columns = (objects.size() + maxRows - 1) / maxRows;
    const std::size_t rows = (objects.size() + columns - 1) / columns;
    const Vector2 cell{1.0f / static_cast<float>(columns), 1.0f / static_cast<float>(rows)};
    for (std::size_t i = 0; i < objects.size(); i++) {
        Transform& transform = objects[i]->GetTransform();
        const Vector2 corner{static_cast<float>(i / rows), static_cast<float>(rows - 1 - i % rows)};
        transform.anchorMin = corner * cell;
        transform.anchorMin.y = low + transform.anchorMin.y * height;
        transform.anchorMax = transform.anchorMin + Vector2(cell.x, cell.y * height);
        transform.sizeDelta = objects.size() > 1 ? -GAP : Vector2();
    }
}

}

void Arrangement::LayOut(const SceneStyles& styles) {
    constexpr Vector2 USUAL_SIZE{400, 90};
    for (GameObject* object : placed)
        if (HasNoSize(object->GetTransform()) && !object->Components().empty()) // else it only holds others
            object->GetTransform().sizeDelta = USUAL_SIZE;

    std::erase_if(unplaced, [](const GameObject* object) { // its component has placed it
        return !HasNoSize(object->GetTransform());
    });
    // From the outside in: the room that an object has follows from those above it.
    std::ranges::stable_sort(unplaced, {}, [](const GameObject* object) { return DepthOf(*object); });
    std::vector<std::pair<GameObject*, std::vector<GameObject*>>> groups;
    for (GameObject* object : unplaced) {
        auto group = std::ranges::find(groups, object->Parent(), &decltype(groups)::value_type::first);
        if (group == groups.end())
            group = groups.insert(groups.end(), {object->Parent(), {}});
        group->second.push_back(object);
    }
    for (const auto& [parent, objects] : groups)
        LayOutIn(*parent, styles.FindHolder(parent->Name()), objects);
}
