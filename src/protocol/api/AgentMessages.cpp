#include "protocol/api/AgentMessages.hpp"

#include "protocol/messages/account/AccountMessages.hpp"
#include "protocol/messages/account/ConventionMessages.hpp"
#include "protocol/messages/account/LoginBonusMessages.hpp"
#include "protocol/messages/account/PossessionMessages.hpp"
#include "protocol/messages/account/SettingMessages.hpp"
#include "protocol/messages/growth/CharacterMessages.hpp"
#include "protocol/messages/growth/DispatchMessages.hpp"
#include "protocol/messages/growth/EquipmentMessages.hpp"
#include "protocol/messages/growth/MissionMessages.hpp"
#include "protocol/messages/growth/PartyMessages.hpp"
#include "protocol/messages/growth/TrainingMessages.hpp"
#include "protocol/messages/online/HistoryMessages.hpp"
#include "protocol/messages/online/MatchMessages.hpp"
#include "protocol/messages/online/PeerMessages.hpp"
#include "protocol/messages/online/RankingMessages.hpp"
#include "protocol/messages/online/RatingMessages.hpp"
#include "protocol/messages/shop/GashaMessages.hpp"
#include "protocol/messages/shop/HomeMessages.hpp"
#include "protocol/messages/shop/PackageMessages.hpp"
#include "protocol/messages/shop/ShopMessages.hpp"
#include "protocol/messages/shop/TradingMessages.hpp"
#include "protocol/messages/social/FriendMessages.hpp"
#include "protocol/messages/social/PresentMessages.hpp"
#include "protocol/messages/social/ProfileMessages.hpp"
#include "protocol/messages/story/RankingEventMessages.hpp"
#include "protocol/messages/story/StaminaMessages.hpp"
#include "protocol/messages/story/StoryBattleMessages.hpp"
#include "protocol/messages/story/StoryMessages.hpp"
#include "protocol/messages/story/TrainingBattleMessages.hpp"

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
