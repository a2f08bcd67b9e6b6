#include "engine/ui/LayoutGroup.hpp"

#include "engine/core/GameObject.hpp"
#include "engine/ui/LayoutElement.hpp"

namespace {

bool TakesPart(const GameObject& child) {
    if (!child.Active() || child.IsDestroyed())
        return false;
    const LayoutElement* const element = child.Get<LayoutElement>();
    return !element || !element->Enabled() || !element->ignoreLayout;
}

/// From the left or the top edge of the parent.
void PlaceAlong(Transform& transform, Axis axis, float place, float size) {
    const bool isHorizontal = axis == Axis::Horizontal;
    Along(transform.anchorMin, axis) = Along(transform.anchorMax, axis) = isHorizontal ? 0 : 1;
    Along(transform.sizeDelta, axis) = size;
    const float pivot = Along(transform.pivot, axis);
    if (isHorizontal)
        transform.anchoredPosition.x = place + size * pivot;
    else
        transform.anchoredPosition.y = -(place + size * (1 - pivot));
}

}

void LayoutGroup::Forget() {
    for (std::vector<Placed>& children : placed)
        children.clear();
}

bool LayoutGroup::GivesSizeTo(const GameObject& object, Axis axis) {
    const GameObject* const parent = object.Parent();
    const LayoutGroup* const group = parent ? parent->Get<LayoutGroup>() : nullptr;
    return group && group->Enabled() && group->GivesSize(axis) && TakesPart(object);
}

const std::vector<LayoutGroup::Child>& LayoutGroup::CollectChildren(Axis axis) const {
    children.clear();
    for (const auto& child : GetGameObject().Children())
        if (TakesPart(*child))
            children.push_back({&child->GetTransform(), SizeOfChild(child->GetTransform(), axis)});
    return children;
}

bool LayoutGroup::Apply(Axis axis) {
    CollectChildren(axis);
    placed[static_cast<std::size_t>(axis)].resize(children.size()); // a child that left is new when it comes back
    return PlaceChildren(children, axis);
}

float LayoutGroup::Size(Axis axis) const {
    return Along(GetTransform().Size(), axis);
}

bool LayoutGroup::Place(std::size_t index, Axis axis, float start, float room) {
    const Child& child = children[index];
    const float size = GivesSize(axis) ? room : child.size.preferred;
    const float place = start + (room - size) * AlignmentAlong(childAlignment, axis);
    const Placed now{child.transform->InstanceId(), place, size};
    if (std::exchange(placed[static_cast<std::size_t>(axis)][index], now) == now)
        return false;
    PlaceAlong(*child.transform, axis, place, size);
    return true;
}
