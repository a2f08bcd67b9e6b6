#pragma once

#include "data/texts/LanguageMasterData.hpp"
#include "engine/format/DateTime.hpp"

/// From one date to another, such as "6/18/2018 – 7/2/2018".
inline std::string PeriodText(const std::string& begin, const std::string& end) {
    return Localized("GEN_0208", {begin, end});
}

/// Ids of texts that tell of days, hours and minutes.
struct UnitTexts {
    const char *days, *hours, *minutes;
};
inline constexpr UnitTexts TIME_LEFT{"CMN_0600", "CMN_0601", "CMN_0602"};

/// How long something takes, by its largest unit, such as "3 days".
std::string SpanText(TimeSpan span, const UnitTexts& texts);
