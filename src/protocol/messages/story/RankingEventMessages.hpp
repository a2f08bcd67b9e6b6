/*
 * Declares the messages of ranking events: the player's own standing, the public rankings and the
 * claiming of rewards. Rankings by total or daily score use RankingEventRankingEntry, while the
 * best score ranking has its own entry type and its own call. Rewards come in two kinds, claimed
 * by reward id for the total score or by a daily switch for the rank. RankingEventInfo is also
 * part of the result of a story battle, so changing its fields changes that message too.
 */
#pragma once

#include "protocol/api/Message.hpp"
#include "protocol/api/Parties.hpp"
#include "protocol/api/Rewards.hpp"

namespace Zephyk::Api {

// Ranking events: scores, rankings, rewards.

/// How the player stands in a ranking event.
struct RankingEventInfo {
    std::int32_t rankingEventGroupId = 0, status = 0;
    // The summed scores have 64 bits, while bestScore and dailyBestScore below have 32.
    std::int64_t totalScore = 0, dailyScore = 0;
    std::int32_t bestScore = 0, dailyBestScore = 0, exPt = 0, totalRank = 0, totalPercent = 0;
    // Total and daily rank each have a rank, a percentage, an update time and a flag for a reward
    // that can be received. The two groups can therefore differ in how recent they are.
    std::int64_t totalRankUpdatedAt = 0;
    std::uint8_t totalRankRewardReceivableFlg = 0;
    std::int32_t dailyRank = 0, dailyPercent = 0;
    std::int64_t dailyRankUpdatedAt = 0;
    std::uint8_t dailyRankRewardReceivableFlg = 0;
    FIELDS(rankingEventGroupId, status, totalScore, dailyScore, bestScore, dailyBestScore, exPt, totalRank,
           totalPercent, totalRankUpdatedAt, totalRankRewardReceivableFlg, dailyRank, dailyPercent, dailyRankUpdatedAt,
           dailyRankRewardReceivableFlg)
};

/// A line of the ranking by total or daily score.
struct RankingEventRankingEntry {
    std::int32_t orderNumber = 0, orderIndex = 0;
    // 64 bits wide, as the total and daily scores in RankingEventInfo are. The best score entry
    // below gets by with 32.
    std::int64_t score = 0;
    String10 playerName;
    std::int16_t zlv = 0, characterId = 0;
    std::int32_t charaLevel = 0;
    std::uint8_t charaRank = 0, charaClass = 0;
    FIELDS(orderNumber, orderIndex, score, playerName, zlv, characterId, charaLevel, charaRank, charaClass)
};

/// A line of the ranking by best score, with the party that made it.
struct RankingEventBestScoreRankingEntry {
    std::int32_t orderNumber = 0, orderIndex = 0, bestScore = 0;
    String10 playerName, partyName;
    std::int32_t totalPower = 0;
    // One entry carries a list of characters, so these lines grow with the party, unlike those of
    // the other ranking.
    std::vector<BattleCharacterInfo> battleCharacterList;
    FIELDS(orderNumber, orderIndex, bestScore, playerName, partyName, totalPower, battleCharacterList)
};

struct GetRankingEventInfoRequest : Request<0x1170> {};

struct GetRankingEventInfoResponse : Response<0x1170> {
    CommonResponse common;
    RankingEventInfo rankingEventInfo;
    FIELDS(common, rankingEventInfo)
};

struct GetRankingEventRankingInfoRequest : Request<0x1171> {
    // The same two selectors open GetRankingEventTopRankingRequest, which adds a page. This call
    // needs none, as its reply holds only the player's own place and the border scores.
    std::uint8_t rankingType = 0, prevDay = 0;
    FIELDS(rankingType, prevDay)
};

struct GetRankingEventRankingInfoResponse : Response<0x1171> {
    CommonResponse common;
    std::int32_t eventStatus = 0, myOrderNumber = 0;
    // 16 bits here, while totalPercent and dailyPercent in RankingEventInfo have 32. Going from
    // those to this one narrows the value.
    std::int16_t myOrderPercent = 0;
    // The borders are five separate fields, not a list, so a sixth would need a new member and a
    // new name in FIELDS.
    std::int64_t myScore = 0, aggregateDate = 0, border1Score = 0, border2Score = 0, border3Score = 0, border4Score = 0,
                 border5Score = 0;
    FIELDS(common, eventStatus, myOrderNumber, myOrderPercent, myScore, aggregateDate, border1Score, border2Score,
           border3Score, border4Score, border5Score)
};

struct GetRankingEventTopRankingRequest : Request<0x1172> {
    std::uint8_t rankingType = 0, prevDay = 0, page = 0;
    FIELDS(rankingType, prevDay, page)
};

struct GetRankingEventTopRankingResponse : Response<0x1172> {
    CommonResponse common;
    std::vector<RankingEventRankingEntry> entryList;
    std::uint8_t page = 0;
    std::int16_t pageSize = 0;
    std::uint8_t lastPage = 0;
    FIELDS(common, entryList, page, pageSize, lastPage)
};

struct GetRankingEventTotalScoreRewardRequest : Request<0x1173> {
    // Several rewards can be claimed at once. GetReceivedTotalScoreRewardListResponse returns ids
    // of the same type, which lets a caller leave out those already received.
    std::vector<std::int32_t> rewardIdList;
    std::int64_t nonce = 0;
    FIELDS(rewardIdList, nonce)
};

struct GetRankingEventTotalScoreRewardResponse : Response<0x1173> {
    CommonResponse common;
    std::vector<RewardResult> gainedRewardItemList;
    FIELDS(common, gainedRewardItemList)
};

struct GetRankingEventRankingRewardRequest : Request<0x1174> {
    // Chooses between the daily and the total rank reward, which matches the two receivable flags
    // in RankingEventInfo. It stays 0, the total one, unless set.
    std::uint8_t isDaily = 0;
    std::int64_t nonce = 0;
    FIELDS(isDaily, nonce)
};

struct GetRankingEventRankingRewardResponse : Response<0x1174> {
    CommonResponse common;
    // Has the same fields as GetRankingEventTotalScoreRewardResponse, but the id 0x1174 makes it a
    // type of its own.
    std::vector<RewardResult> gainedRewardItemList;
    FIELDS(common, gainedRewardItemList)
};

struct GetReceivedTotalScoreRewardListRequest : Request<0x1175> {};

struct GetReceivedTotalScoreRewardListResponse : Response<0x1175> {
    CommonResponse common;
    // Holds bare ids, not the rewards themselves. What a reward contained comes only with the
    // reply that granted it.
    std::vector<std::int32_t> receivedRewardIdList;
    FIELDS(common, receivedRewardIdList)
};

struct GetRankingEventBestScoreRankingRequest : Request<0x1176> {
    // Takes only a page: there is no rankingType or prevDay, so this ranking can't be asked for by
    // day.
    std::uint8_t page = 0;
    FIELDS(page)
};

struct GetRankingEventBestScoreRankingResponse : Response<0x1176> {
    CommonResponse common;
    std::vector<RankingEventBestScoreRankingEntry> entryList;
    std::uint8_t page = 0;
    std::int16_t pageSize = 0;
    std::uint8_t lastPage = 0;
    FIELDS(common, entryList, page, pageSize, lastPage)
};

using RankingEventMessages =
    MessageList<GetRankingEventInfoRequest, GetRankingEventInfoResponse, GetRankingEventRankingInfoRequest,
                GetRankingEventRankingInfoResponse, GetRankingEventTopRankingRequest, GetRankingEventTopRankingResponse,
                GetRankingEventTotalScoreRewardRequest, GetRankingEventTotalScoreRewardResponse,
                GetRankingEventRankingRewardRequest, GetRankingEventRankingRewardResponse,
                GetReceivedTotalScoreRewardListRequest, GetReceivedTotalScoreRewardListResponse,
                GetRankingEventBestScoreRankingRequest, GetRankingEventBestScoreRankingResponse>;
// Adds what RankingEventMessages lists, so new pairs must be named there too.
void AddRankingEventMessages(MessageTable& table);

}
