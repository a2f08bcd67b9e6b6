#pragma once

#include "engine/ui/Toolkit.hpp"

/// A bar that shows a value from 0 to 1, by one of three views.
class CommonGage : public Component {
public:
    Maybe<Image> filledImage;        // filled as far as the value goes
    Maybe<Transform> maskTransform;  // as wide as the value says
    Maybe<Transform> imageTransform; // slid aside by what is missing
    float maxSize = 0;               // the full width of the last two
    FIELDS(filledImage, maskTransform, imageTransform, maxSize)

    float GageValue() const { return gageValue; }
    void SetGageValue(float value);

private:
    float gageValue = 1;
};
