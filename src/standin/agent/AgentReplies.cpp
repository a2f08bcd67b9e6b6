#include "standin/agent/AgentReplies.hpp"

#include "protocol/api/AgentMessages.hpp"

namespace StandIn {

const Replies& AgentReplies() {
    static const Replies table = [] {
        Replies replies(Zephyk::Api::AgentMessages());
        AddEmptyReplies(replies);
        AddAccountReplies(replies);
        AddBalanceReplies(replies);
        AddCharacterReplies(replies);
        AddEquipmentReplies(replies);
        AddItemReplies(replies);
        AddMissionReplies(replies);
        AddPartyReplies(replies);
        AddProfileReplies(replies);
        AddGashaReplies(replies);
        AddPresentReplies(replies);
        AddShopReplies(replies);
        AddStaminaReplies(replies);
        AddStoryReplies(replies);
        AddSettingReplies(replies);
        AddLoginBonusReplies(replies);
        AddRatingReplies(replies);
        AddSeasonReplies(replies);
        AddFriendReplies(replies);
        AddMatchReplies(replies);
        AddRankingEventReplies(replies);
        AddRankingReplies(replies);
        AddStoneShopReplies(replies);
        return replies;
    }();
    return table;
}

}
