#pragma once

#include "data/texts/PercentText.hpp"
#include "shell/widgets/CommonGage.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// As all loading screens show it: the gauge, and "42.0%".
inline void ShowProgress(CommonGage& gauge, TextExpansion& text, float rate) {
    gauge.SetGageValue(rate);
    text.SetText(PercentText(rate));
}
