#pragma once

#include "assets/LanguageMasterData.hpp"
#include "shell/widgets/CommonGage.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// As all loading screens show it: the gauge, and "42.0%".
inline void ShowProgress(CommonGage& gauge, TextExpansion& text, float rate) {
    constexpr float PERCENT = 100;
    gauge.SetGageValue(rate);
    text.SetText(LanguageMasterData::GetLocalizeText("GEN_0203", {Format("{0:f1}", {rate * PERCENT})}));
}
