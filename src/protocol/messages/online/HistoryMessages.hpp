/*
 * Reads past online battles and player standings, reports a player and restores online stamina. A
 * row of the history supplies the ids for the next steps: userOnlineBattleId goes into
 * AlertUserRequest, and enemyUserId can serve as the userId of GetPlayerBattleStatusRequest. The
 * two reading requests have no nonce, while the report and the recovery do. HistoryMessages lists
 * the pairs for AddHistoryMessages.
 */
#pragma once

#include "protocol/api/Items.hpp"
#include "protocol/api/Message.hpp"
#include "protocol/api/Parties.hpp"
#include "protocol/messages/online/RatingMessages.hpp"

namespace Zephyk::Api {

// Battles that were fought online, and the stamina that they take.

/// A battle that was fought online.
struct OnlineBattleHistory {
    std::int64_t userOnlineBattleId = 0;
    std::uint8_t alerted = 0;
    std::int16_t battleType = 0, battleResult = 0;
    String10 enemyPlayerName;
    std::int64_t enemyUserId = 0;
    std::int16_t enemyZlv = 0, enemyPlayerRank = 0, enemyCharacterId = 0;
    // Signed, so a loss of 15 points can be held as -15. Keep the sign when adding it to a rating.
    std::int32_t rpDelta = 0;
    std::int64_t battleStartDate = 0;
    String10 sharedBattleId;
    std::vector<CharacterInfoMinimum> myCharacterList, enemyCharacterList;
    std::uint8_t enemyFriend = 0;
    FIELDS(userOnlineBattleId, alerted, battleType, battleResult, enemyPlayerName, enemyUserId, enemyZlv,
           enemyPlayerRank, enemyCharacterId, rpDelta, battleStartDate, sharedBattleId, myCharacterList,
           enemyCharacterList, enemyFriend)
};

struct GetOnlineBattleHistoryRequest : Request<0x1207> {};

struct GetOnlineBattleHistoryResponse : Response<0x1207> {
    CommonResponse common;
    // Begins with a capital letter, unlike the other members here, and FIELDS has to use the same
    // spelling.
    std::vector<OnlineBattleHistory> OnlineBattleHistoryList;
    FIELDS(common, OnlineBattleHistoryList)
};

struct AlertUserRequest : Request<0x120C> {
    // Points to the battle and not to the player, so a report needs a row from the history.
    std::int64_t userOnlineBattleId = 0;
    std::int16_t alertCategory = 0;
    String350 alertComment;
    std::int64_t nonce = 0;
    FIELDS(userOnlineBattleId, alertCategory, alertComment, nonce)
};

struct AlertUserResponse : CommonOnlyResponse<0x120C> {};

struct GetPlayerBattleStatusRequest : Request<0x120D> {
    std::int64_t userId = 0;
    // The response repeats the userId but not the season, so a caller that asks for several
    // seasons must remember which answer belongs to which.
    std::int32_t seasonId = 0;
    FIELDS(userId, seasonId)
};

struct GetPlayerBattleStatusResponse : Response<0x120D> {
    CommonResponse common;
    std::int64_t userId = 0;
    String10 playerName;
    std::int16_t zlv = 0, playerRank = 0;
    std::int32_t ratingPoint = 0;
    std::int64_t lastAccess = 0;
    std::vector<BattleCharacterInfo> battleCharacterList;
    FIELDS(common, userId, playerName, zlv, playerRank, ratingPoint, lastAccess, battleCharacterList)
};

struct RecoverOnlineStaminaRequest : Request<0x1210> {
    // The stone flag and the item id are separate members that both default to 0, so the caller
    // has to set the one that it means to use.
    std::uint8_t isUseStone = 0;
    std::int32_t useItemId = 0;
    std::int64_t nonce = 0;
    FIELDS(isUseStone, useItemId, nonce)
};

struct RecoverOnlineStaminaResponse : Response<0x1210> {
    CommonResponse common;
    // A total and not a change, so it replaces the count that the client holds.
    std::int32_t stoneTotalCount = 0;
    UserItem userItem;
    OnlineStaminaInfo onlineStaminaInfo;
    FIELDS(common, stoneTotalCount, userItem, onlineStaminaInfo)
};

using HistoryMessages = MessageList<GetOnlineBattleHistoryRequest, GetOnlineBattleHistoryResponse, AlertUserRequest,
                                    AlertUserResponse, GetPlayerBattleStatusRequest, GetPlayerBattleStatusResponse,
                                    RecoverOnlineStaminaRequest, RecoverOnlineStaminaResponse>;
void AddHistoryMessages(MessageTable& table);

}
