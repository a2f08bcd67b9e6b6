#include "shell/widgets/CommonGage.hpp"

#include <algorithm>

void CommonGage::SetGageValue(float value) {
    gageValue = std::clamp(value, 0.0f, 1.0f);
    if (filledImage)
        filledImage->fillAmount = gageValue;
    else if (maskTransform)
        maskTransform->sizeDelta.x = maxSize * gageValue;
    else if (imageTransform)
        imageTransform->anchoredPosition.x = maxSize * (gageValue - 1);
}
