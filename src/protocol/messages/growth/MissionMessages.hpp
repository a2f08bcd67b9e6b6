/*
 * Reads missions and reports progress towards them. Reading goes from the sets in
 * GetMissionTypeResponse to the missions of chosen sets through GetMissionInfoRequest, both by
 * page. Progress has two routes: UpdateMissionProgressRequest carries its entries itself, while
 * battle progress is uploaded in pages and then settled by UpdateMissionProgressBulkRequest, which
 * carries only the number of pages. Both routes end in a list of completed mission ids, and
 * GetMissionRewardRequest takes ids of the same type to collect rewards.
 */
#pragma once

#include "protocol/api/Message.hpp"
#include "protocol/api/Rewards.hpp"
#include "protocol/api/Users.hpp"

namespace Zephyk::Api {

// Missions and their progress.

/// A set of missions.
struct MissionTypeInfo {
    // Links the set to its missions: it goes into missionSetIdList of GetMissionInfoRequest and
    // comes back in the missionSetId of MissionInfo.
    std::int32_t missionSetId = 0;
    std::int16_t missionType = 0, iconType = 0;
    std::int32_t missionRewardCount = 0, missionCountCompleted = 0, missionCountTotal = 0;
    // Two dates, because the time to finish missions and the time to collect rewards can end at
    // different moments.
    std::int64_t missionEndDate = 0, rewardReceiveEndDate = 0;
    FIELDS(missionSetId, missionType, iconType, missionRewardCount, missionCountCompleted, missionCountTotal,
           missionEndDate, rewardReceiveEndDate)
};

/// A mission and how far it is.
struct MissionInfo {
    std::int16_t missionStatus = 0;
    std::int32_t missionSetId = 0, missionId = 0;
    std::vector<std::int16_t> rewardItemList;
    // Holds only the current count. The struct has no member for the goal, so progress such as 3
    // of 10 cannot be worked out from it alone.
    std::int32_t missionClearCurrent = 0;
    FIELDS(missionStatus, missionSetId, missionId, rewardItemList, missionClearCurrent)
};

/// Something that the player did outside battle.
struct MissionProgress {
    std::int32_t missionConditionId = 0, actionCount = 0;
    // The start time belongs to the single entry here, so entries in one request can have
    // different times.
    std::int64_t param1 = 0, param2 = 0, param3 = 0, startDateTime = 0;
    FIELDS(missionConditionId, actionCount, param1, param2, param3, startDateTime)
};

/// Something that happened in a battle.
struct MissionProgressBulk {
    // Matches MissionProgress without startDateTime, which UpdateMissionProgressBulkRequest gives
    // once for the whole battle.
    std::int32_t missionConditionId = 0, actionCount = 0;
    std::int64_t param1 = 0, param2 = 0, param3 = 0;
    FIELDS(missionConditionId, actionCount, param1, param2, param3)
};

struct UpdateMissionProgressRequest : Request<0x1550> {
    std::vector<MissionProgress> missionProgressList;
    std::int32_t storyId = 0;
    std::int64_t nonce = 0;
    FIELDS(missionProgressList, storyId, nonce)
};

struct UpdateMissionProgressResponse : Response<0x1550> {
    CommonResponse common;
    std::vector<std::int32_t> completedMissionIdList;
    FIELDS(common, completedMissionIdList)
};

struct GetMissionTypeRequest : Request<0x1551> {
    // With 8 bits the highest page is 255, and adding one to it in this type wraps to 0, so a loop
    // over pages should count in a wider type.
    std::uint8_t page = 0;
    FIELDS(page)
};

struct GetMissionTypeResponse : Response<0x1551> {
    CommonResponse common;
    std::uint8_t page = 0;
    std::int16_t pageSize = 0;
    std::uint8_t lastPage = 0;
    std::vector<MissionTypeInfo> missionTypeInfoList;
    FIELDS(common, page, pageSize, lastPage, missionTypeInfoList)
};

struct GetMissionInfoRequest : Request<0x1552> {
    // Several sets can be asked for at once and share the pages of the answer, so sort the
    // missions by their missionSetId.
    std::vector<std::int32_t> missionSetIdList;
    std::uint8_t page = 0;
    FIELDS(missionSetIdList, page)
};

struct GetMissionInfoResponse : Response<0x1552> {
    CommonResponse common;
    std::uint8_t page = 0;
    std::int16_t pageSize = 0;
    std::uint8_t lastPage = 0;
    std::vector<MissionInfo> missionInfoList;
    FIELDS(common, page, pageSize, lastPage, missionInfoList)
};

struct GetMissionRewardRequest : Request<0x1553> {
    std::vector<std::int32_t> missionIdList;
    std::int64_t nonce = 0;
    FIELDS(missionIdList, nonce)
};

struct GetMissionRewardResponse : Response<0x1553> {
    CommonResponse common;
    // Rewards come in two lists, this one for the missions and gainedSpRewardItemList for the sp.
    // A caller that shows all the gains must read both.
    std::vector<RewardResult> gainedMissionRewardItemList;
    std::int64_t gainedSp = 0;
    std::vector<RewardResult> gainedSpRewardItemList;
    // This is the balance and gainedSp is the change. With a gain of 30 and a balance of 130, the
    // client should show 130 and not add 30 again.
    std::int64_t currentSp = 0;
    std::int32_t currentZlv = 0;
    std::vector<std::int32_t> completedMissionIdList;
    StaminaInfo staminaInfo;
    std::vector<std::int32_t> unlockedMissionSetIdList;
    FIELDS(common, gainedMissionRewardItemList, gainedSp, gainedSpRewardItemList, currentSp, currentZlv,
           completedMissionIdList, staminaInfo, unlockedMissionSetIdList)
};

struct GetCompletedMissionRequest : Request<0x1554> {
    std::int64_t nonce = 0;
    FIELDS(nonce)
};

struct GetCompletedMissionResponse : Response<0x1554> {
    CommonResponse common;
    std::vector<std::int32_t> completedMissionIdList;
    FIELDS(common, completedMissionIdList)
};

struct UploadMissionProgressBulkRequest : Request<0x1555> {
    // Tells the uploads of one battle apart. There is room for 256 pages, 0 to 255, though
    // uploadPageCnt could count further.
    std::uint8_t page = 0;
    std::int32_t storyId = 0;
    std::vector<MissionProgressBulk> missionProgressList;
    FIELDS(page, storyId, missionProgressList)
};

/// All that happened in a battle, as the server takes it.
using MissionPages = std::vector<UploadMissionProgressBulkRequest>;

// Returns no completed missions. They come with UpdateMissionProgressBulkResponse, after the pages
// have been counted.
struct UploadMissionProgressBulkResponse : CommonOnlyResponse<0x1555> {};

struct UpdateMissionProgressBulkRequest : Request<0x1556> {
    std::int64_t startDateTime = 0;
    // Must agree with the number of UploadMissionProgressBulkRequest messages sent before, since
    // this request holds none of their entries.
    std::int32_t uploadPageCnt = 0;
    std::int64_t nonce = 0;
    FIELDS(startDateTime, uploadPageCnt, nonce)
};

struct UpdateMissionProgressBulkResponse : Response<0x1556> {
    CommonResponse common;
    std::vector<std::int32_t> completedMissionIdList;
    FIELDS(common, completedMissionIdList)
};

using MissionMessages =
    MessageList<UpdateMissionProgressRequest, UpdateMissionProgressResponse, GetMissionTypeRequest,
                GetMissionTypeResponse, GetMissionInfoRequest, GetMissionInfoResponse, GetMissionRewardRequest,
                GetMissionRewardResponse, GetCompletedMissionRequest, GetCompletedMissionResponse,
                UploadMissionProgressBulkRequest, UploadMissionProgressBulkResponse, UpdateMissionProgressBulkRequest,
                UpdateMissionProgressBulkResponse>;
void AddMissionMessages(MessageTable& table);

}
