#include "shell/platform/GeneralFunction.hpp"

#include "data/MasterDataManager.hpp"
#include "data/TimeFunction.hpp"
#include "data/texts/LanguageMasterData.hpp"

#include <algorithm>

std::string GeneralFunction::MakeTimeSpanText(TimeSpan span, TimeSpanTextOption option) {
    const bool isLimit = option == TimeSpanTextOption::Limit;
    if (!isLimit && option != TimeSpanTextOption::Before)
        return "";
    const auto text = [](const char* id, int number) { return Localized(id, {std::int64_t(number)}); };
    if (span.Days() >= 1)
        return text(isLimit ? "CMN_0600" : "COM_0117", span.Days());
    if (span.Hours() >= 1)
        return text(isLimit ? "CMN_0601" : "COM_0118", span.Hours());
    return text(isLimit ? "CMN_0602" : "COM_0119", std::max(span.Minutes(), 1));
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
