#include "engine/ui/AspectRatioFitter.hpp"

#include "engine/core/GameObject.hpp"
#include "engine/ui/LayoutGroup.hpp"

#include <utility>

void AspectRatioFitter::Forget() {
    SizeFitter::Forget();
    filled.reset();
}

bool AspectRatioFitter::Apply(Axis axis) {
    if (aspectRatio <= 0 || aspectMode == AspectMode::None)
        return false;
    if (aspectMode == AspectMode::WidthControlsHeight)
        return axis == Axis::Vertical && SetSize(axis, GetTransform().Size().x / aspectRatio);
    if (aspectMode == AspectMode::HeightControlsWidth)
        return axis == Axis::Horizontal && SetSize(axis, GetTransform().Size().y * aspectRatio);
    return FillParent();
}

bool AspectRatioFitter::FillParent() {
    Transform& transform = GetTransform();
    const Transform* const parent = transform.Parent();
    if (!parent || LayoutGroup::GivesSizeTo(GetGameObject(), Axis::Horizontal))
        return false;
    const Vector2 room = parent->Size();
    const bool isTallRoom = room.x < room.y * aspectRatio;
    const bool takesWidth = isTallRoom == (aspectMode == AspectMode::FitInParent);
    const Vector2 size = takesWidth ? Vector2{room.x, room.x / aspectRatio} : Vector2{room.y * aspectRatio, room.y};
    if (std::exchange(filled, size) == size)
        return false;
    transform.anchorMin = transform.anchorMax = transform.pivot;
    transform.anchoredPosition = {};
    transform.sizeDelta = size;
    return true;
}
