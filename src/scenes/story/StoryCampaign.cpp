#include "scenes/story/StoryCampaign.hpp"

#include "rules/events/CampaignFunction.hpp"

void StoryCampaign::Setup(std::int32_t storyTopId) {
    const std::vector<CampaignInfo> infos = CampaignFunction::GetCampaignInfosStory(storyTopId);
    GetGameObject().SetActive(!infos.empty());
    CampaignFunction::ShowCampaignNames(*this, CampaignCategory::Story, nameText, timeText, infos);
}

void StoryCampaign::Hide() {
    GetGameObject().SetActive(false);
    CampaignFunction::HideCampaignNames(CampaignCategory::Story);
}
