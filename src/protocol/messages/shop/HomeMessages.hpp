/*
 * Defines the messages that fill the home screen, refresh its badges, fetch a personal message and
 * read the player's totals. GetHomeInfoResponse bundles the parts in one answer, and
 * GetNotificationStatusResponse repeats just the NotificationStatus, so badges can be updated
 * without loading the rest. Each response starts with CommonResponse.
 */
#pragma once

#include "protocol/api/Message.hpp"
#include "protocol/api/Users.hpp"

namespace Zephyk::Api {

// What the home screen shows.

/// What the home screen shows of the player.
struct UserStatus {
    String10 playerId, playerName;
    std::int64_t sparkingPoint = 0;
    std::int32_t zlv = 0, assistPhraseId = 0, honorId = 0;
    FIELDS(playerId, playerName, sparkingPoint, zlv, assistPhraseId, honorId)
};

/// The numbers on the badges of the home screen.
struct NotificationStatus {
    std::int16_t presentCount = 0, limitedPresentCount = 0, missionCount = 0, friendCount = 0;
    // These three are bytes, while the counts above have 16 bits and a sign.
    std::uint8_t rankingEventScoreReward = 0, rankingEventMission = 0, rankingEventRankReward = 0;
    FIELDS(presentCount, limitedPresentCount, missionCount, friendCount, rankingEventScoreReward, rankingEventMission,
           rankingEventRankReward)
};

/// The ranking event that runs now.
struct HomeRankingEventInfo {
    std::int32_t rankingEventGroupId = 0, status = 0;
    FIELDS(rankingEventGroupId, status)
};

/// A banner of the home screen.
struct EventBanner {
    std::int32_t bannerId = 0;
    std::uint8_t actionType = 0;
    String64 actionInfo, actionDetail;
    // The position is a field of the banner, so the order of the list that holds it need not be
    // the order on the screen.
    std::int16_t displayTarget = 0, displayOrder = 0;
    String100 bannerResource;
    FIELDS(bannerId, actionType, actionInfo, actionDetail, displayTarget, displayOrder, bannerResource)
};

struct GetHomeInfoRequest : Request<0x1101> {};

struct GetHomeInfoResponse : Response<0x1101> {
    CommonResponse common;
    UserStatus userStatus;
    StaminaInfo staminaInfo;
    NotificationStatus notificationStatus;
    StoneStatus stoneStatus;
    // Holds complete banners in spite of its name, so there is no need to look anything up by id.
    std::vector<EventBanner> holdingEventIdList;
    // Always present as a value; without data, its id and status are both 0.
    HomeRankingEventInfo homeRankingEventInfo;
    FIELDS(common, userStatus, staminaInfo, notificationStatus, stoneStatus, holdingEventIdList, homeRankingEventInfo)
};

struct GetNotificationStatusRequest : Request<0x1111> {};

struct GetNotificationStatusResponse : Response<0x1111> {
    CommonResponse common;
    NotificationStatus notificationStatus;
    FIELDS(common, notificationStatus)
};

struct GetPersonalMessageRequest : Request<0x1112> {
    // Has the type of `messageId` in the answer, so an id received there can be sent here. It is 0
    // when the caller sets nothing.
    std::int64_t checkMessageId = 0;
    FIELDS(checkMessageId)
};

struct GetPersonalMessageResponse : Response<0x1112> {
    CommonResponse common;
    std::int64_t messageId = 0;
    std::uint8_t mustCheckFlag = 0;
    String1000 messageText;
    std::int64_t receiveDate = 0;
    // An answer has room for one message only, so this number is how a client learns of others and
    // can ask again.
    std::int16_t otherMessageCount = 0;
    FIELDS(common, messageId, mustCheckFlag, messageText, receiveDate, otherMessageCount)
};

// Carries no player id, so it can't ask for the totals of somebody else.
struct GetPlayerStatusRequest : Request<0x1113> {};

struct GetPlayerStatusResponse : Response<0x1113> {
    CommonResponse common;
    std::int32_t totalLoginCount = 0, totalPlayCount = 0, maxBattleRank = 0, maxRatingPoint = 0, totalWinCount = 0;
    std::int16_t totalClearStories = 0;
    // Rated battles have their own counts beside the totals above; don't add the two, or rated
    // battles may count twice.
    std::int32_t rateBattlePlayCount = 0, rateBattleWinCount = 0;
    std::int16_t bestWinningStreakNum = 0;
    FIELDS(common, totalLoginCount, totalPlayCount, maxBattleRank, maxRatingPoint, totalWinCount, totalClearStories,
           rateBattlePlayCount, rateBattleWinCount, bestWinningStreakNum)
};

using HomeMessages =
    MessageList<GetHomeInfoRequest, GetHomeInfoResponse, GetNotificationStatusRequest, GetNotificationStatusResponse,
                GetPersonalMessageRequest, GetPersonalMessageResponse, GetPlayerStatusRequest, GetPlayerStatusResponse>;
void AddHomeMessages(MessageTable& table);

}
