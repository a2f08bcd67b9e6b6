#include "engine/ui/Scrollbar.hpp"

#include <algorithm>

Axis Scrollbar::AxisOfBar() const {
    const Vector2 size = GetTransform().Size();
    return size.x > size.y ? Axis::Horizontal : Axis::Vertical;
}

void Scrollbar::LateUpdate() {
    if (!scrollRect || !handleRect)
        return;
    const Axis axis = AxisOfBar();
    const float seen = scrollRect->VisiblePart(axis);
    const float start = std::clamp(scrollRect->NormalizedPosition(axis), 0.0f, 1.0f) * (1 - seen);
    const bool isHorizontal = axis == Axis::Horizontal;
    handleRect->anchorMin = isHorizontal ? Vector2{start, 0} : Vector2{0, start};
    handleRect->anchorMax = isHorizontal ? Vector2{start + seen, 1} : Vector2{1, start + seen};
    handleRect->sizeDelta = {};
}

void Scrollbar::OnDrag(const PointerEvent& event) {
    const Axis axis = AxisOfBar();
    const Rect rect = GetTransform().LocalRect();
    const Vector2 place = GetTransform().LocalToWorld().Inverse().Point(event.position).Flat() - rect.min;
    const float ratio = axis == Axis::Horizontal ? place.x / rect.size.x : place.y / rect.size.y;
    const float seen = scrollRect->VisiblePart(axis);
    if (IsInteractable() && seen < 1)
        scrollRect->SetNormalizedPosition(axis, std::clamp((ratio - seen / 2) / (1 - seen), 0.0f, 1.0f));
}
