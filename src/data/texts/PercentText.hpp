#pragma once

#include "data/texts/LanguageMasterData.hpp"

/// What stands beside a gauge, such as "37.5%".
inline std::string PercentText(float rate) {
    constexpr float PERCENT = 100;
    return Localized("GEN_0203", {Format("{0:f1}", {rate * PERCENT})});
}
