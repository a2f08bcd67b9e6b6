#include "engine/ui/Slider.hpp"

#include <algorithm>
#include <cmath>

void Slider::SetValue(float newValue) {
    const float inRange = std::clamp(wholeNumbers ? std::round(newValue) : newValue, minValue, maxValue);
    if (std::exchange(value, inRange) == inRange)
        return;
    Show();
    onValueChanged(value);
}

float Slider::NormalizedValue() const {
    return maxValue > minValue ? (value - minValue) / (maxValue - minValue) : 0;
}

void Slider::SlideTo(const PointerEvent& event) {
    if (!IsInteractable())
        return;
    const Rect rect = GetTransform().LocalRect();
    const Vector2 place = GetTransform().LocalToWorld().Inverse().Point(event.position).Flat() - rect.min;
    const bool isVertical = rect.size.y > rect.size.x;
    const float ratio = isVertical ? place.y / rect.size.y : place.x / rect.size.x;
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
