#include "rules/events/CampaignFunction.hpp"

#include "data/UserDataRoot.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "rules/story/StoryFunction.hpp"
#include "shell/platform/GeneralFunction.hpp"
#include "shell/widgets/TextExpansion.hpp"

namespace {

/// Nothing for a campaign that runs almost for ever.
std::string RemainingTime(DateTime endDate) {
    const TimeSpan left = endDate - StoryFunction::GetNow();
    if (!GeneralFunction::GetIsViewTimeSpan(left))
        return "";
    const auto text = [](const char* id, std::vector<FormatValue> values) {
        return Localized("GSH_0002") + Localized(id, values);
    };
    if (left.ticks < TimeSpan::SECOND)
        return Localized("GSH_0003");
    if (left.Days() >= 1)
        return text("GSH_0012", {left.Days(), left.Hours(), left.Minutes()});
    if (left.Hours() >= 1)
        return text("GSH_0013", {left.Hours(), left.Minutes()});
    return text("GSH_0014", {std::max(left.Minutes(), 1)});
}

Routine CoShowCampaignNames(Ref<TextExpansion> nameText, Ref<TextExpansion> timeText, std::vector<CampaignInfo> infos) {
    while (true) {
        for (const CampaignInfo& info : infos) {
            if (nameText)
                nameText->SetText(info.name);
            if (timeText)
                timeText->SetText(RemainingTime(info.endDate));
            co_yield Seconds{2};
        }
        co_yield NextFrame;
    }
}

/// The display of each category, which all screens share.
std::array<CampaignDisplay, std::size_t(CampaignCategory::Num)>& Displays() {
    return UserDataRoot::Instance()->runState.campaignDisplays;
}

}

void CampaignFunction::ShowCampaignNames(Component& component, CampaignCategory category, Ref<TextExpansion> nameText,
                                         Ref<TextExpansion> timeText, std::vector<CampaignInfo> campaignInfos) {
    HideCampaignNames(category);
    if (campaignInfos.empty() || category >= CampaignCategory::Num)
        return;
    Displays()[std::size_t(category)] = {
        Ref<Component>(&component), component.StartCoroutine(CoShowCampaignNames(nameText, timeText, campaignInfos))};
}

void CampaignFunction::HideCampaignNames(CampaignCategory category) {
    if (category >= CampaignCategory::Num)
        return;
    CampaignDisplay& display = Displays()[std::size_t(category)];
    if (display.component)
        display.component->StopCoroutine(display.routine);
    display = {};
}
