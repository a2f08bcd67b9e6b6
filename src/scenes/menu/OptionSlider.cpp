#include "scenes/menu/OptionSlider.hpp"

void OptionSlider::Start() {
    slider->onValueChanged.Add(Bound(this, [this](float value) { OnSliderChanged(value); }));
}

void OptionSlider::Setup(int newPosition) {
    position = std::clamp(newPosition, 0, splitCount - 1);
    MoveTo(position);
}

/// Of two that are equally near the lower one.
void OptionSlider::OnSliderChanged(float value) {
    const int nearest = static_cast<int>(std::ceil(value * static_cast<float>(splitCount - 1) - 0.5f));
    MoveTo(nearest);
    if (std::exchange(position, nearest) != nearest)
        sliderChangeEvent(position);
}

void OptionSlider::MoveTo(int newPosition) {
    slider->SetValue(static_cast<float>(newPosition) / static_cast<float>(splitCount - 1));
}
