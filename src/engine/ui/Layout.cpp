#include "engine/ui/Layout.hpp"

#include "engine/ui/LayoutGroup.hpp"

#include <algorithm>

namespace {

int DepthOf(const LayoutController* controller) {
    int depth = 0;
    for (const GameObject* object = &controller->GetGameObject(); object; object = object->Parent())
        depth++;
    return depth;
}

}

void Layout::Add(LayoutController& controller) {
    controllers.push_back(&controller);
    isSorted = false;
}

void Layout::Remove(LayoutController& controller) {
    std::erase(controllers, &controller);
}

void Layout::Step() {
    if (!isSorted)
        std::ranges::stable_sort(controllers, {}, DepthOf);
    isSorted = true;
    // What an object wants is asked from the inside out by whoever places it. So one way from the outside in is enough,
    // first for the widths, since the height of a text follows from its width.
    for (const Axis axis : {Axis::Horizontal, Axis::Vertical})
        for (std::size_t i = 0; i < controllers.size(); i++)
            controllers[i]->Apply(axis);
}

void Layout::Rebuild(GameObject& object) {
    Apply(object, Axis::Horizontal);
    Apply(object, Axis::Vertical);
}

void Layout::Apply(GameObject& object, Axis axis) {
    for (const auto& component : object.Components())
        if (auto* controller = dynamic_cast<LayoutController*>(component.get()); controller && controller->Enabled())
            controller->Apply(axis);
    for (const auto& child : object.Children())
        if (child->Active())
            Apply(*child, axis);
}
