#pragma once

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

#include <tuple>

namespace Zephyk::Api {

/// Every class of the agent protocol, for the few who need their types. It takes long to compile.
using AllMessages =
    std::tuple<AccountMessages, ConventionMessages, LoginBonusMessages, PossessionMessages, SettingMessages,
               CharacterMessages, DispatchMessages, EquipmentMessages, MissionMessages, PartyMessages, TrainingMessages,
               HistoryMessages, MatchMessages, PeerMessages, RankingMessages, RatingMessages, GashaMessages,
               HomeMessages, PackageMessages, ShopMessages, TradingMessages, FriendMessages, PresentMessages,
               ProfileMessages, RankingEventMessages, StaminaMessages, StoryBattleMessages, StoryMessages,
               TrainingBattleMessages>;

}
