/*
 * Defines the requests for the ranking of this season, the previous one and older ones, and the
 * answers that carry their lines. Top rankings come in pages chosen by the request, while the
 * requests for the player's own ranking have no parameters. All lists are made of UserRankingInfo,
 * and SeasonReward comes from the rating messages, which is why that header is included.
 */
#pragma once

#include "protocol/api/Message.hpp"
#include "protocol/api/Users.hpp"
#include "protocol/messages/online/RatingMessages.hpp"

namespace Zephyk::Api {

// The rankings of the rated battles.

/// A line of a ranking.
struct UserRankingInfo {
    UserInfo userInfo;
    std::int32_t ranking = 0;
    FIELDS(userInfo, ranking)
};

struct GetTopRankingRequest : Request<0x1204> {
    std::int32_t page = 0;
    FIELDS(page)
};

struct GetTopRankingResponse : Response<0x1204> {
    CommonResponse common;
    std::vector<UserRankingInfo> rankingUserList;
    std::int32_t pageSize = 0, page = 0;
    // A byte and not a bool, so test it against 0.
    std::uint8_t isNextPage = 0;
    std::int16_t aggregateStatus = 0;
    FIELDS(common, rankingUserList, pageSize, page, isNextPage, aggregateStatus)
};

struct GetPlayerRankingRequest : Request<0x1205> {};

struct GetPlayerRankingResponse : Response<0x1205> {
    CommonResponse common;
    std::vector<UserRankingInfo> rankingUserList;
    FIELDS(common, rankingUserList)
};

struct GetOldRankingRequest : Request<0x1206> {
    std::int32_t seasonId = 0;
    FIELDS(seasonId)
};

// Neither the request nor this answer has a page, so the list of a season comes in one piece.
struct GetOldRankingResponse : Response<0x1206> {
    CommonResponse common;
    std::vector<UserRankingInfo> rankingUserList;
    // A plain value and not an optional one, so it exists even when nothing filled it in; its
    // `ranking` is then 0.
    UserRankingInfo playerRankingInfo;
    std::int16_t aggregateStatus = 0;
    FIELDS(common, rankingUserList, playerRankingInfo, aggregateStatus)
};

struct GetPrevTopRankingRequest : Request<0x1208> {
    std::int32_t page = 0;
    FIELDS(page)
};

// Has the same fields as GetTopRankingResponse but is a separate type, so a field added to one
// doesn't reach the other.
struct GetPrevTopRankingResponse : Response<0x1208> {
    CommonResponse common;
    std::vector<UserRankingInfo> rankingUserList;
    std::int32_t pageSize = 0, page = 0;
    std::uint8_t isNextPage = 0;
    std::int16_t aggregateStatus = 0;
    FIELDS(common, rankingUserList, pageSize, page, isNextPage, aggregateStatus)
};

struct GetPrevPlayerRankingRequest : Request<0x1209> {};

struct GetPrevPlayerRankingResponse : Response<0x1209> {
    CommonResponse common;
    std::vector<UserRankingInfo> rankingUserList;
    FIELDS(common, rankingUserList)
};

struct GetPrevSeasonRewardRequest : Request<0x120F> {};

struct GetPrevSeasonRewardResponse : Response<0x120F> {
    CommonResponse common;
    // Each entry covers a range of ranks or places, unlike the fields of the same names in
    // RatingTopInfoResponse, which hold RewardResult entries.
    std::vector<SeasonReward> prevSeasonReward, prevSeasonRankingReward;
    std::int16_t aggregateStatus = 0;
    FIELDS(common, prevSeasonReward, prevSeasonRankingReward, aggregateStatus)
};

using RankingMessages =
    MessageList<GetTopRankingRequest, GetTopRankingResponse, GetPlayerRankingRequest, GetPlayerRankingResponse,
                GetOldRankingRequest, GetOldRankingResponse, GetPrevTopRankingRequest, GetPrevTopRankingResponse,
                GetPrevPlayerRankingRequest, GetPrevPlayerRankingResponse, GetPrevSeasonRewardRequest,
                GetPrevSeasonRewardResponse>;
void AddRankingMessages(MessageTable& table);

}
