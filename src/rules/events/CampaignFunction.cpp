#include "rules/events/CampaignFunction.hpp"

#include "data/UserDataRoot.hpp"
#include "data/master/EventGroup.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "rules/story/StoryFunction.hpp"

namespace {

bool IsForPlayer(const event_buff_effect& effect) {
    const UserData& player = Player();
    const std::int32_t p1 = effect.event_buff_effect_target_param1, p2 = effect.event_buff_effect_target_param2;
    switch (effect.event_buff_effect_target_id) {
    case 0:
        return true;
    case 1:
        return player.login.GetCheckNewDayResponse().totalLoginCount <= p1;
    case 2:
        return player.login.GetCheckNewDayResponse().totalLoginCount >= p1;
    case 3:
        return p1 <= player.common.ratingPoint && player.common.ratingPoint <= p2;
    case 4:
        return p1 <= player.common.ratingRank && player.common.ratingRank <= p2;
    case 5:
        return player.common.PlayerLevel() <= p1;
    default:
        return false;
    }
}

/// Those of the game modes that run now, for this player.
template <class Matches>
std::vector<CampaignInfo> Running(Matches&& matches) {
    std::vector<CampaignInfo> infos;
    for (const event_buff_master& buff : event_buff_master::data()) {
        if (!matches(buff) || !StoryFunction::IsInPeriod(buff.begin_date, buff.end_date))
            continue;
        const auto effect = event_buff_effect::GetData(buff.event_buff_effect_id);
        if (!effect) {
            Log("campaign", "event_buff_effect has no " + std::to_string(buff.event_buff_effect_id));
            continue;
        }
        if (IsForPlayer(*effect))
            infos.push_back({Localized(Format("CMP_{0:D4}", {effect->event_buff_effect_detail_id}),
                                       {float(effect->event_buff_effect_type_param) / 10000}),
                             StoryFunction::GetDate(buff.end_date)});
    }
    return infos;
}

CampaignGameMode ModeOf(const event_buff_master& buff) {
    return CampaignGameMode(buff.event_buff_gamemode_id);
}

}

std::vector<CampaignInfo> CampaignFunction::GetCampaignInfo(CampaignCategory category) {
    return Running([&](const event_buff_master& buff) {
        const CampaignGameMode mode = ModeOf(buff);
        const bool isStory =
            mode == CampaignGameMode::Episode || mode == CampaignGameMode::Train || mode == CampaignGameMode::Event;
        const bool isOnline = mode == CampaignGameMode::Rate || mode == CampaignGameMode::Friend;
        return category == CampaignCategory::Story ? isStory : category == CampaignCategory::Online && isOnline;
    });
}

std::vector<CampaignInfo> CampaignFunction::GetCampaignInfosStory(std::int32_t storyTopId) {
    const StoryType type = StoryFunction::GetStoryType(storyTopId);
    return Running([&](const event_buff_master& buff) {
        const CampaignGameMode mode = ModeOf(buff);
        const bool isOfType = mode == CampaignGameMode::None ||
                              (mode == CampaignGameMode::Episode && type == StoryType::Episode) ||
                              (mode == CampaignGameMode::Train && type == StoryType::Train) ||
                              (mode == CampaignGameMode::Event && type == StoryType::Event);
        return isOfType && (buff.event_buff_gamemode_param1 < 0 || buff.event_buff_gamemode_param1 == storyTopId);
    });
}

std::vector<CampaignInfo> CampaignFunction::GetCampaignInfosOnline(CampaignGameMode mode) {
    return Running([&](const event_buff_master& buff) { return ModeOf(buff) == mode; });
}
