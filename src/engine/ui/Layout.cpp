#include "engine/ui/Layout.hpp"

#include "engine/ui/LayoutGroup.hpp"

#include <algorithm>

namespace {

/// Outer objects first; of one object, what sets its own size first.
int TurnOf(const LayoutController* controller) {
    int depth = 0;
    for (const GameObject* object = &controller->GetGameObject(); object; object = object->Parent())
        depth++;
    return 2 * depth + (controller->SetsOwnSize() ? 0 : 1);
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
        std::ranges::stable_sort(controllers, {}, TurnOf);
    isSorted = true;
    Apply(controllers);
}

void Layout::Rebuild(GameObject& object) {
    std::vector<LayoutController*> below = object.GetInChildren<LayoutController>();
    std::erase_if(below, [](const LayoutController* controller) { return !controller->Enabled(); });
    std::ranges::stable_sort(below, {}, TurnOf);
    Apply(below);
}

void Layout::Apply(const std::vector<LayoutController*>& sorted) {
    // What an object wants is asked from the inside out by whoever places it. So one way from the outside in is enough,
    // first for the widths, since the height of a text follows from its width.
    for (const Axis axis : {Axis::Horizontal, Axis::Vertical})
        for (std::size_t i = 0; i < sorted.size(); i++)
            sorted[i]->Apply(axis);
}
