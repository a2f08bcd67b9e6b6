#include "engine/ui/Layout.hpp"

#include "engine/core/GameObject.hpp"
#include "engine/core/Log.hpp"
#include "engine/ui/LayoutController.hpp"

#include <algorithm>

namespace {

/// First what follows its contents, from the inside out, then the rest, from the outside in.
int PlaceOf(const LayoutController& controller) {
    int depth = 0;
    for (const GameObject* object = &controller.GetGameObject(); object; object = object->Parent())
        depth++;
    return controller.FollowsContents() ? -depth : depth;
}

}

void Layout::Add(LayoutController& controller) {
    turns.push_back({&controller, 0});
}

void Layout::Remove(LayoutController& controller) {
    std::erase_if(turns, [&](const Turn& turn) { return turn.controller == &controller; });
}

void Layout::Step() {
    Sort(turns);
    Apply(turns);
}

void Layout::Rebuild(GameObject& object) {
    std::vector<Turn> below;
    for (LayoutController* controller : object.GetInChildren<LayoutController>(true))
        if (controller->Enabled()) {
            controller->Forget();
            below.push_back({controller, 0});
        }
    Sort(below);
    Apply(below);
}

void Layout::Sort(std::vector<Turn>& turns) {
    for (Turn& turn : turns)
        turn.place = PlaceOf(*turn.controller); // objects can move to another parent
    if (!std::ranges::is_sorted(turns, {}, &Turn::place))
        std::ranges::stable_sort(turns, {}, &Turn::place);
}

void Layout::Apply(const std::vector<Turn>& turns) {
    // One round settles nearly everything: the widths first, since the height of a text follows from its width. What
    // depends on the other axis, such as a width that follows a height, needs another one. The limit is for sizes that
    // depend on each other in a circle.
    constexpr int MOST_ROUNDS = 5;
    bool isNew = true;
    for (int round = 0; isNew && round < MOST_ROUNDS; round++) {
        isNew = false;
        for (const Axis axis : {Axis::Horizontal, Axis::Vertical})
            for (const Turn& turn : turns)
                Guard("layout", [&] { isNew |= turn.controller->Apply(axis); });
    }
}
