/*
 * Turns a scroll position into the handle's anchors, and a drag into a wished position. Dragging
 * doesn't move the handle: it only leaves `wanted`, and the handle follows at the next Show.
 */
#include "engine/ui/Scrollbar.hpp"

#include "engine/core/GameObject.hpp"
#include "engine/ui/Raycast.hpp"

#include <algorithm>

bool Scrollbar::IsHorizontal() const {
    const Vector2 size = GetTransform().Size();
    return size.x > size.y;
}

void Scrollbar::Show(float position, float visiblePart) {
    visible = visiblePart;
    // The start can run only over what the handle leaves free: position 0.5 with a quarter visible
    // puts it from 0.375 to 0.625.
    handleStart = std::clamp(position, 0.0f, 1.0f) * (1 - visible);
    if (!handleRect)
        return;
    const float end = handleStart + visible;
    handleRect->anchorMin = IsHorizontal() ? Vector2{handleStart, 0} : Vector2{0, handleStart};
    handleRect->anchorMax = IsHorizontal() ? Vector2{end, 1} : Vector2{1, end};
    handleRect->sizeDelta = {};
}

std::optional<float> Scrollbar::PlaceAlong(const PointerEvent& event) const {
    const std::optional<Vector2> place = PlaceOn(GetTransform(), event.position);
    if (!place)
        return std::nullopt;
    const Rect rect = GetTransform().LocalRect();
    return IsHorizontal() ? (place->x - rect.min.x) / rect.size.x : (place->y - rect.min.y) / rect.size.y;
}

/// Beside the handle the finger takes it by its middle.
void Scrollbar::OnBeginDrag(const PointerEvent& event) {
    const float place = PlaceAlong(event).value_or(0) - handleStart;
    grip = place >= 0 && place <= visible ? place : visible / 2;
}

void Scrollbar::OnDrag(const PointerEvent& event) {
    const std::optional<float> place = PlaceAlong(event);
    // The reverse of the sum in Show. A handle that fills the bar has nowhere to go, and would
    // make the divisor 0.
    if (place && visible < 1 && IsInteractable())
        wanted = std::clamp((*place - grip) / (1 - visible), 0.0f, 1.0f);
}
