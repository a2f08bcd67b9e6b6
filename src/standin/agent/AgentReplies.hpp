#pragma once

#include "standin/Replies.hpp"

namespace StandIn {

/// Everything that the agent server answers.
const Replies& AgentReplies();

// One for each family of commands with a state of its own. They stand in a file with that family's name.
void AddEmptyReplies(Replies& replies);
void AddAccountReplies(Replies& replies);
void AddBalanceReplies(Replies& replies);
void AddCharacterReplies(Replies& replies);
void AddEquipmentReplies(Replies& replies);
void AddItemReplies(Replies& replies);
void AddMatchReplies(Replies& replies);
void AddMissionReplies(Replies& replies);
void AddPartyReplies(Replies& replies);
void AddProfileReplies(Replies& replies);
void AddGashaReplies(Replies& replies);
void AddPresentReplies(Replies& replies);
void AddShopReplies(Replies& replies);
void AddStaminaReplies(Replies& replies);
void AddStoryReplies(Replies& replies);
void AddSettingReplies(Replies& replies);
void AddLoginBonusReplies(Replies& replies);
void AddRatingReplies(Replies& replies);
void AddSeasonReplies(Replies& replies);
void AddFriendReplies(Replies& replies);
void AddRankingEventReplies(Replies& replies);
void AddRankingReplies(Replies& replies);
void AddStoneShopReplies(Replies& replies);

}
