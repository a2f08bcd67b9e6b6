/*
 * Keeps a value within its limits and shows it through the anchors of the fill and the handle. A
 * finger goes through SlideTo to SetValue, which reports changes; LateUpdate corrects and shows
 * the value without reporting.
 */
#include "engine/ui/Slider.hpp"

#include "engine/ui/Raycast.hpp"

#include <algorithm>
#include <cmath>

float Slider::InRange(float wanted) const {
    // Rounding comes first, so a limit of 2.5 still holds for 2.6. The inner max keeps the bounds
    // in the order that clamp requires.
    return std::clamp(wholeNumbers ? std::round(wanted) : wanted, minValue, std::max(minValue, maxValue));
}

void Slider::SetValue(float newValue) {
    const float inRange = InRange(newValue);
    // The value is stored before the callback, so a listener that sets the same one again ends
    // here.
    if (std::exchange(value, inRange) == inRange)
        return;
    Show();
    onValueChanged(value);
}

void Slider::LateUpdate() {
    value = InRange(value);
    Show();
}

float Slider::NormalizedValue() const {
    return maxValue > minValue ? (value - minValue) / (maxValue - minValue) : 0;
}

void Slider::SlideTo(const PointerEvent& event) {
    const std::optional<Vector2> place = PlaceOn(GetTransform(), event.position);
    if (!place || !IsInteractable())
        return;
    const Rect rect = GetTransform().LocalRect();
    const bool isVertical = rect.size.y > rect.size.x;
    const float ratio = isVertical ? (place->y - rect.min.y) / rect.size.y : (place->x - rect.min.x) / rect.size.x;
    // A quarter of the way from 10 to 30 gives 15.
    SetValue(minValue + std::clamp(ratio, 0.0f, 1.0f) * (maxValue - minValue));
}

void Slider::Show() const {
    const Vector2 size = GetTransform().Size();
    const bool isVertical = size.y > size.x;
    const float ratio = NormalizedValue();
    if (fillRect)
        fillRect->anchorMax = isVertical ? Vector2{1, ratio} : Vector2{ratio, 1};
    if (handleRect)
        handleRect->anchorMin = handleRect->anchorMax = isVertical ? Vector2{0.5f, ratio} : Vector2{ratio, 0.5f};
}
