#include "data/ItemParameter.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "protocol/messages/growth/MissionMessages.hpp"
#include "requests/SaveSteps.hpp"

using namespace Zephyk::Api;
using master::ItemCategory;

void AddMissionSteps(SaveSteps& steps) {
    steps.On([](UserData&, const UpdateMissionProgressResponse&) { CheckMissions(); });
    steps.On([](UserData& player, const GetMissionRewardResponse& reply) {
        CheckMissions();
        ItemParameter& items = *UserDataRoot::Instance()->itemParameter;
        items.ResetItemInsList(ItemParameter::TAG_MISSION_REWARD);
        const auto points = std::int32_t(reply.gainedSp);
        if (points > 0)
            items.UpdateItemInsList(ItemParameter::TAG_MISSION_REWARD,
                                    std::vector{ItemIns{.itemType = ItemCategory::MISSION_POINT, .realVar = points}});
        for (const RewardResult& reward : reply.gainedMissionRewardItemList)
            items.UpdateItemInsList(ItemParameter::TAG_MISSION_REWARD, reward);
        NoteGains(ItemParameter::TAG_MISSION_SP_REWARD, reply.gainedSpRewardItemList);
        player.common.staminaTmp.UpdateStamina(reply.staminaInfo);
    });
}
