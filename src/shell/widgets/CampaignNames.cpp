#include "rules/events/CampaignFunction.hpp"

#include "data/TimeFunction.hpp"
#include "data/UserDataRoot.hpp"
#include "rules/story/StoryFunction.hpp"
#include "shell/platform/GeneralFunction.hpp"
#include "shell/widgets/TextExpansion.hpp"

namespace {

std::string RemainingTime(DateTime endDate) {
    const TimeSpan left = endDate - StoryFunction::GetNow();
    if (GeneralFunction::IsForEver(endDate))
        return "";
    const bool isOver = left.ticks < TimeSpan::SECOND; // a campaign counts until then
    return GeneralFunction::MakeRemainText(isOver ? left : TimeSpanExt::Max(left, {TimeSpan::MINUTE}));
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
