#pragma once

#include "engine/ui/Toolkit.hpp"

/// A slider that rests only on a few positions. Whoever listens hears of each change of the position once.
class OptionSlider : public Component {
public:
    Ref<Slider> slider;
    int splitCount = 5; // the positions
    EventOf<int> sliderChangeEvent;
    FIELDS(slider, splitCount, sliderChangeEvent)

    void Start() override;
    void Setup(int position);

private:
    void OnSliderChanged(float value);
    void MoveTo(int position);

    int position = 0;
};
