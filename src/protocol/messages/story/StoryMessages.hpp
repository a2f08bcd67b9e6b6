/*
 * Declares the messages that tell which story episodes there are and how far the player is in
 * them. The two sides arrive separately: StoryInfo describes an episode and names its battles,
 * while StoryModeStatus holds the progress of one battle. A caller joins them by matching
 * storyMasterId with one of the four battle ids of an episode. Both lists are paged, so the join
 * is complete only once all pages are in.
 */
#pragma once

#include "protocol/api/Message.hpp"

namespace Zephyk::Api {

// How far the player is in the story.

/// An episode with its battles, one for each difficulty.
struct StoryInfo {
    // 16 bits here but 8 in the requests. Only values from 0 to 255 survive the copy: 300 would
    // arrive as 44.
    std::int16_t storyType = 0;
    std::int32_t storyPartId = 0, storyChapterId = 0, storyGroupId = 0, storyEpisodeId = 0, storyMasterNormalId = 0,
                 storyMasterHardId = 0, storyMasterZephykId = 0, storyMasterDespairId = 0;
    FIELDS(storyType, storyPartId, storyChapterId, storyGroupId, storyEpisodeId, storyMasterNormalId, storyMasterHardId,
           storyMasterZephykId, storyMasterDespairId)
};

/// How far the player is in one story battle.
struct StoryModeStatus {
    // One status covers one battle, so an episode with four difficulties can have four of these.
    std::int32_t storyMasterId = 0, currentStoryProgressStatus = 0;
    String7 currentChallengeDetailIdList, beforeChallengeDetailIdList;
    std::int32_t clearCountDay = 0, clearCountTotal = 0, tryCountDay = 0;
    std::int64_t updateDate = 0;
    FIELDS(storyMasterId, currentStoryProgressStatus, currentChallengeDetailIdList, beforeChallengeDetailIdList,
           clearCountDay, clearCountTotal, tryCountDay, updateDate)
};

struct GetStoryInfoRequest : Request<0x1151> {
    // Pages count within one storyType, so a caller starts over with page when it changes the
    // type.
    std::uint8_t storyType = 0, page = 0;
    FIELDS(storyType, page)
};

struct GetStoryInfoResponse : Response<0x1151> {
    CommonResponse common;
    std::uint8_t page = 0;
    std::int16_t pageSize = 0;
    std::uint8_t lastPage = 0;
    std::vector<StoryInfo> storyInfoList;
    std::vector<std::int32_t> rewardBoostInfoList;
    FIELDS(common, page, pageSize, lastPage, storyInfoList, rewardBoostInfoList)
};

struct GetStoryTopInfoRequest : Request<0x1154> {};

struct GetStoryTopInfoResponse : Response<0x1154> {
    CommonResponse common;
    // Exactly one StoryInfo by value, so an account without one still gets the struct, with zeros
    // by default.
    StoryInfo latestMainStoryInfo;
    std::vector<std::int32_t> rewardBoostInfoList;
    std::uint8_t archivedStoryInfoExists = 0, releasedSubStoryInfoExists = 0, releasedEventStoryInfoExists = 0;
    std::int32_t usedTollCount = 0;
    FIELDS(common, latestMainStoryInfo, rewardBoostInfoList, archivedStoryInfoExists, releasedSubStoryInfoExists,
           releasedEventStoryInfoExists, usedTollCount)
};

struct GetStoryModeStatusRequest : Request<0x1158> {
    // Has no storyType, unlike GetStoryInfoRequest, so the progress can't be asked for by type.
    std::uint8_t page = 0;
    FIELDS(page)
};

struct GetStoryModeStatusResponse : Response<0x1158> {
    CommonResponse common;
    std::uint8_t page = 0;
    std::int16_t pageSize = 0;
    std::uint8_t lastPage = 0;
    std::vector<StoryModeStatus> storyModeStatusList;
    FIELDS(common, page, pageSize, lastPage, storyModeStatusList)
};

struct GetStoryMaintenanceStatusRequest : Request<0x115D> {
    // The answer is for this one type. Checking several types takes one call for each.
    std::uint8_t storyType = 0;
    FIELDS(storyType)
};

struct GetStoryMaintenanceStatusResponse : Response<0x115D> {
    CommonResponse common;
    std::uint8_t status = 0;
    FIELDS(common, status)
};

using StoryMessages = MessageList<GetStoryInfoRequest, GetStoryInfoResponse, GetStoryTopInfoRequest,
                                  GetStoryTopInfoResponse, GetStoryModeStatusRequest, GetStoryModeStatusResponse,
                                  GetStoryMaintenanceStatusRequest, GetStoryMaintenanceStatusResponse>;
// Adds what StoryMessages lists; other headers may use the structs without it.
void AddStoryMessages(MessageTable& table);

}
