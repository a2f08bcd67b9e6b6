#include "protocol/api/AgentMessages.hpp"

#include "protocol/api/AllMessages.hpp"

namespace Zephyk::Api {

const MessageTable& AgentMessages() {
    static const MessageTable table = [] {
        MessageTable messages;
        AddAccountMessages(messages);
        AddConventionMessages(messages);
        AddLoginBonusMessages(messages);
        AddPossessionMessages(messages);
        AddSettingMessages(messages);
        AddCharacterMessages(messages);
        AddDispatchMessages(messages);
        AddEquipmentMessages(messages);
        AddMissionMessages(messages);
        AddPartyMessages(messages);
        AddTrainingMessages(messages);
        AddHistoryMessages(messages);
        AddMatchMessages(messages);
        AddPeerMessages(messages);
        AddRankingMessages(messages);
        AddRatingMessages(messages);
        AddGashaMessages(messages);
        AddHomeMessages(messages);
        AddPackageMessages(messages);
        AddShopMessages(messages);
        AddTradingMessages(messages);
        AddFriendMessages(messages);
        AddPresentMessages(messages);
        AddProfileMessages(messages);
        AddRankingEventMessages(messages);
        AddStaminaMessages(messages);
        AddStoryBattleMessages(messages);
        AddStoryMessages(messages);
        AddTrainingBattleMessages(messages);
        return messages;
    }();
    return table;
}

}
