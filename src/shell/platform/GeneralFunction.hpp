#pragma once

#include "engine/core/Routine.hpp"
#include "engine/format/DateTime.hpp"
#include "engine/ui/Text.hpp"

/// Texts of the time that is left.
class GeneralFunction {
public:
    enum class TimeSpanTextOption { Limit, Before };

    /// By the largest unit: of 2 days and 5 hours only the days.
    static std::string MakeTimeSpanText(TimeSpan span, TimeSpanTextOption option);

    /// To the minute. The last one counts as over.
    static std::string MakeRemainText(TimeSpan left);
    /// Whatever has no end in the tables ends in that year.
    static bool IsForEver(DateTime endDate);

    /// Lists show the time that is left only when it is short.
    static bool GetIsViewTimeSpan(TimeSpan span);

    /// Keeps the text up to date, and empties it at the end.
    static Routine CoCountDown(Ref<Text> text, DateTime endDate, TimeSpanTextOption option);
};
