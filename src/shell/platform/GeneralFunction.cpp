#include "shell/platform/GeneralFunction.hpp"

#include "data/MasterDataManager.hpp"
#include "data/TimeFunction.hpp"
#include "data/texts/PeriodText.hpp"

#include <algorithm>

std::string GeneralFunction::MakeTimeSpanText(TimeSpan span, TimeSpanTextOption option) {
    const bool isLimit = option == TimeSpanTextOption::Limit;
    if (!isLimit && option != TimeSpanTextOption::Before)
        return "";
    return SpanText(span, isLimit ? TIME_LEFT : UnitTexts{"COM_0117", "COM_0118", "COM_0119"});
}

std::string GeneralFunction::MakeRemainText(TimeSpan left) {
    const auto text = [](const char* id, std::vector<FormatValue> values) {
        return Localized("GSH_0002") + Localized(id, values);
    };
    if (left.ticks < TimeSpan::MINUTE)
        return Localized("GSH_0003");
    if (left.Days() >= 1)
        return text("GSH_0012", {left.Days(), left.Hours(), left.Minutes()});
    if (left.Hours() >= 1)
        return text("GSH_0013", {left.Hours(), left.Minutes()});
    return text("GSH_0014", {left.Minutes()});
}

bool GeneralFunction::IsForEver(DateTime endDate) {
    constexpr int NEVER = 2099;
    return endDate.GetParts().year >= NEVER;
}

bool GeneralFunction::GetIsViewTimeSpan(TimeSpan span) {
    return span.Days() < MasterDataManager::SettingNumber("display_date_limit");
}

Routine GeneralFunction::CoCountDown(Ref<Text> text, DateTime endDate, TimeSpanTextOption option) {
    constexpr Seconds SECOND{1};
    while (text) {
        const TimeSpan remaining = TimeSpanExt::Max(endDate - TimeFunction::NowDateTime(), {});
        if (remaining == TimeSpan{})
            break;
        text->text = MakeTimeSpanText(remaining, option);
        co_yield SECOND;
    }
    if (text)
        text->text = "";
}
