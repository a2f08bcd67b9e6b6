#include "data/texts/PeriodText.hpp"

#include <algorithm>

std::string SpanText(TimeSpan span, const UnitTexts& texts) {
    if (span.Days() >= 1)
        return Localized(texts.days, {span.Days()});
    if (span.Hours() >= 1)
        return Localized(texts.hours, {span.Hours()});
    return Localized(texts.minutes, {std::max<std::int64_t>(span.Minutes(), 1)});
}
