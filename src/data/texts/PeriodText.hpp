#pragma once

#include "data/texts/LanguageMasterData.hpp"

/// From one date to another, such as "6/18/2018 – 7/2/2018".
inline std::string PeriodText(const std::string& begin, const std::string& end) {
    return Localized("GEN_0208", {begin, end});
}
