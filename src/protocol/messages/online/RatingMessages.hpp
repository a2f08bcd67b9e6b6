/*
 * Defines the messages around a rated battle or a battle with a friend, from the season overview
 * to the result. For a rated battle, GetRatingBattleInfoResponse delivers a SessionInfo, which
 * goes back in PlayRatingBattleRequest and again in GetResultRatingBattleRequest. A friend battle
 * has no such first step: its session arrives in PlayFriendBattleResponse and is needed for
 * GetResultFriendBattleRequest. The requests that start or finish a battle carry a nonce, and
 * those that only fetch information don't.
 */
#pragma once

#include "protocol/api/BattleKinds.hpp"
#include "protocol/api/Characters.hpp"
#include "protocol/api/Items.hpp"
#include "protocol/api/Message.hpp"
#include "protocol/api/Rewards.hpp"
#include "protocol/api/Users.hpp"

namespace Zephyk::Api {

// Rated battles and battles with friends.

/// For the local player. Unjust: the battle ended without a regular result.
enum class BattleResultForZephykApi : std::int32_t { Lose, Win, Draw, Unjust };

/// A character that brings a bonus this season.
struct TrendCharacter {
    std::int16_t characterId = 0, trendBonusType = 0, trendBonusValue = 0;
    FIELDS(characterId, trendBonusType, trendBonusValue)
};

/// The rewards for the ranks or places from `minRank` to `maxRank`.
struct SeasonReward {
    std::int32_t minRank = 0, maxRank = 0;
    std::vector<Item> rewardList;
    FIELDS(minRank, maxRank, rewardList)
};

/// A character in a battle. `charaSelect` is its place in the order of its team, 0 when it was not picked.
struct CharacterInfoMinimum {
    std::int16_t characterId = 0;
    std::int64_t charaExp = 0;
    std::int32_t charaLevel = 0;
    std::uint8_t charaRank = 0;
    // Since 0 means not picked, places count from 1. With the values 2, 0, 1 in a list, the third
    // character goes first, the first goes second and the second stays out.
    std::int16_t charaSelect = 0;
    FIELDS(characterId, charaExp, charaLevel, charaRank, charaSelect)
};

/// The rewards for a rank reached for the first time.
struct FirstRankUpReward {
    // Each entry names its own rank, so a list of them can tell several ranks apart.
    std::int16_t rank = 0;
    std::vector<RewardResult> rewards;
    FIELDS(rank, rewards)
};

/// The stamina that online battles take.
struct OnlineStaminaInfo {
    // Used both in the season overview and in the answer to starting a rated battle, so a client
    // can replace its earlier copy as a whole.
    std::int16_t currentStamina = 0, maxStamina = 0, healingInterval = 0;
    std::int64_t nextHealingTime = 0, maxHealingTime = 0;
    FIELDS(currentStamina, maxStamina, healingInterval, nextHealingTime, maxHealingTime)
};

struct RatingTopInfoRequest : Request<0x1200> {};

struct RatingTopInfoResponse : Response<0x1200> {
    CommonResponse common;
    std::uint8_t seasonStartFlag = 0;
    std::int16_t exRankUpNum = 0;
    std::vector<RewardResult> exRankUpReward;
    // The flags of this message are bytes and not bools, so test them against 0.
    std::uint8_t seasonEnableFlag = 0;
    std::int16_t seasonNameId = 0, seasonId = 0;
    std::int64_t beginDate = 0, endDate = 0;
    std::int32_t seasonRanking = 0;
    // What the running season offers: each entry names the ranks or places it is for. The fields
    // for the previous season further down are lists of RewardResult, which stand without such a
    // range.
    std::vector<SeasonReward> seasonReward, seasonRankingReward;
    std::int16_t aggregateStatus = 0, prevAggregateStatus = 0;
    // Points have 32 bits and ranks 16, here and in the other messages of this header; keep the
    // widths when copying them.
    std::int32_t rp = 0;
    std::int16_t rank = 0;
    std::int32_t bestRp = 0;
    std::int16_t bestRank = 0;
    std::vector<TrendCharacter> trendCharacter;
    std::int16_t prevSeasonId = 0;
    std::int32_t prevSeasonRanking = 0;
    std::int16_t prevRank = 0;
    std::vector<RewardResult> prevSeasonReward, prevSeasonRankingReward;
    OnlineStaminaInfo onlineStaminaInfo;
    std::int16_t winningStreakNum = 0, bestWinningStreakNum = 0;
    std::uint8_t promotionBattleStatus = 0;
    // The length isn't fixed by the type, so use its size and expect it to be empty.
    // GetResultRatingBattleResponse carries the same list again after a battle.
    std::vector<BattleResultForZephykApi> promotionBattleWltab;
    // Names the members in the order of their declarations, as every FIELDS here does. Swapping
    // two of one type, such as `beginDate` and `endDate`, would still compile, so compare the
    // lists by eye after a change.
    FIELDS(common, seasonStartFlag, exRankUpNum, exRankUpReward, seasonEnableFlag, seasonNameId, seasonId, beginDate,
           endDate, seasonRanking, seasonReward, seasonRankingReward, aggregateStatus, prevAggregateStatus, rp, rank,
           bestRp, bestRank, trendCharacter, prevSeasonId, prevSeasonRanking, prevRank, prevSeasonReward,
           prevSeasonRankingReward, onlineStaminaInfo, winningStreakNum, bestWinningStreakNum, promotionBattleStatus,
           promotionBattleWltab)
};

struct GetRatingBattleInfoRequest : Request<0x1201> {
    std::uint8_t partyId = 0;
    // `seasonId` has the type of the one in RatingTopInfoResponse, so it can be passed on without
    // a conversion.
    std::int16_t battleType = 0, seasonId = 0;
    FIELDS(partyId, battleType, seasonId)
};

struct GetRatingBattleInfoResponse : Response<0x1201> {
    CommonResponse common;
    // Keep this until the battle is over, because both the start and the result of the battle send
    // it back.
    SessionInfo sessionInfo;
    std::int32_t rp = 0, bp = 0;
    std::uint8_t streakStatus = 0;
    std::int16_t streakNum = 0;
    FIELDS(common, sessionInfo, rp, bp, streakStatus, streakNum)
};

struct PlayRatingBattleRequest : Request<0x1202> {
    SessionInfo sessionInfo;
    std::int64_t enemyUid = 0;
    String10 enemyName;
    std::int16_t enemyRank = 0;
    std::int64_t battleSeed = 0;
    std::uint8_t partyId = 0;
    // The player's own characters are named by id alone, while those of the enemy come with
    // experience, level, rank and place.
    std::vector<std::int16_t> myCharacterIdList;
    std::vector<CharacterInfoMinimum> enemyCharacterList;
    // Stays 0 until the caller sets it; nothing here fills it in.
    std::int64_t nonce = 0;
    FIELDS(sessionInfo, enemyUid, enemyName, enemyRank, battleSeed, partyId, myCharacterIdList, enemyCharacterList,
           nonce)
};

struct PlayRatingBattleResponse : Response<0x1202> {
    CommonResponse common;
    OnlineStaminaInfo onlineStaminaInfo;
    FIELDS(common, onlineStaminaInfo)
};

struct GetResultRatingBattleRequest : Request<0x1203> {
    // Empty braces give the value 0, which is Lose, so a request whose result was never set
    // reports a defeat.
    BattleResultForZephykApi battleResult{};
    // These ids have 32 bits, while `myCharacterIdList` has 16-bit ones, so the elements need
    // widening and the vectors can't be assigned to each other.
    std::vector<std::int32_t> koCharacterIdList;
    SessionInfo sessionInfo;
    std::int32_t missionUploadPageCnt = 0;
    std::int64_t nonce = 0;
    FIELDS(battleResult, koCharacterIdList, sessionInfo, missionUploadPageCnt, nonce)
};

struct GetResultRatingBattleResponse : Response<0x1203> {
    CommonResponse common;
    // The total and its parts are separate numbers, and nothing here adds them up or checks that
    // they agree.
    std::int32_t totalGainPoint = 0, baseResultPoint = 0, streakBonusPoint = 0, trendBonusPoint = 0,
                 boostBonusPoint = 0, afterRate = 0;
    // `rankDelta` is signed, so it can also express a fall in rank.
    std::int16_t afterRank = 0, rankDelta = 0;
    std::uint8_t streakStatus = 0;
    std::int16_t streakNum = 0;
    std::vector<FirstRankUpReward> firstRankUpRewardList;
    std::vector<RewardResult> ratingBattleBasicReward;
    ZenyGainInfo zenyGainInfo;
    std::vector<std::int32_t> completedMissionIdList;
    std::vector<FriendshipPointStatus> friendshipPoint;
    std::uint8_t promotionBattleStatus = 0;
    std::vector<BattleResultForZephykApi> promotionBattleWltab;
    FIELDS(common, totalGainPoint, baseResultPoint, streakBonusPoint, trendBonusPoint, boostBonusPoint, afterRate,
           afterRank, rankDelta, streakStatus, streakNum, firstRankUpRewardList, ratingBattleBasicReward, zenyGainInfo,
           completedMissionIdList, friendshipPoint, promotionBattleStatus, promotionBattleWltab)
};

// Carries neither a session nor the name and rank of the enemy, unlike PlayRatingBattleRequest.
struct PlayFriendBattleRequest : Request<0x120A> {
    std::int64_t enemyUid = 0, battleSeed = 0;
    std::uint8_t partyId = 0;
    std::vector<std::int16_t> myCharacterIdList;
    std::vector<CharacterInfoMinimum> enemyCharacterList;
    std::int64_t nonce = 0;
    FIELDS(enemyUid, battleSeed, partyId, myCharacterIdList, enemyCharacterList, nonce)
};

struct PlayFriendBattleResponse : Response<0x120A> {
    CommonResponse common;
    // The first time that a friend battle has a session; GetResultFriendBattleRequest can't be
    // filled in before this answer is here.
    SessionInfo sessionInfo;
    FIELDS(common, sessionInfo)
};

struct GetResultFriendBattleRequest : Request<0x120B> {
    BattleResultForZephykApi battleResult{};
    std::vector<std::int32_t> koCharacterIdList;
    SessionInfo sessionInfo;
    std::int32_t missionUploadPageCnt = 0;
    std::int64_t nonce = 0;
    FIELDS(battleResult, koCharacterIdList, sessionInfo, missionUploadPageCnt, nonce)
};

// Brings only completed missions: there are no fields for points, rank or stamina as after a rated
// battle.
struct GetResultFriendBattleResponse : Response<0x120B> {
    CommonResponse common;
    std::vector<std::int32_t> completedMissionIdList;
    FIELDS(common, completedMissionIdList)
};

struct GetFriendBattleInfoRequest : Request<0x120E> {};

struct GetFriendBattleInfoResponse : Response<0x120E> {
    CommonResponse common;
    std::int32_t rp = 0;
    std::int16_t rank = 0;
    std::int32_t bestRp = 0;
    std::int16_t bestRank = 0;
    FIELDS(common, rp, rank, bestRp, bestRank)
};

using RatingMessages =
    MessageList<RatingTopInfoRequest, RatingTopInfoResponse, GetRatingBattleInfoRequest, GetRatingBattleInfoResponse,
                PlayRatingBattleRequest, PlayRatingBattleResponse, GetResultRatingBattleRequest,
                GetResultRatingBattleResponse, PlayFriendBattleRequest, PlayFriendBattleResponse,
                GetResultFriendBattleRequest, GetResultFriendBattleResponse, GetFriendBattleInfoRequest,
                GetFriendBattleInfoResponse>;
void AddRatingMessages(MessageTable& table);

}
