/*
 * Declares the messages of free battles and training battles. A free battle starts with
 * PlayFreeBattleRequest, whose reply brings the opponents and a SessionInfo, and ends when
 * GetResultFreeBattleRequest sends that session back. Training battles are listed by category and
 * by battle, both in pages. A category can be opened and a battle recovered with stones or an
 * item, and each of these replies returns the changed entry.
 */
#pragma once

#include "protocol/api/Characters.hpp"
#include "protocol/api/Items.hpp"
#include "protocol/api/Message.hpp"
#include "protocol/api/Rewards.hpp"
#include "protocol/api/Users.hpp"

namespace Zephyk::Api {

// Free battles and training battles.

/// What a free battle brought.
struct RewardInfo {
    // Experience and rewards are separate lists, so a battle can bring one without the other.
    std::vector<ExperienceInfo> experienceInfoList;
    std::vector<RewardResult> rewards;
    FIELDS(experienceInfoList, rewards)
};

/// An opponent of a free battle.
struct GhostInfo {
    // An opponent is a full character together with an avatar, the types that also serve players.
    CharacterInfo characterInfo;
    AvatarStatus avatarStatus;
    FIELDS(characterInfo, avatarStatus)
};

/// A category of training battles, and how often it was opened.
struct TrainCategoryInfo {
    std::int32_t trainCategoryId = 0;
    std::int64_t updateDate = 0, ExpireDate = 0;
    // Stones and items are counted apart, matching the two ways to pay in OpenStoryBattleRequest.
    std::int32_t OpenStoneCount = 0, OpenItemCount = 0;
    FIELDS(trainCategoryId, updateDate, ExpireDate, OpenStoneCount, OpenItemCount)
};

/// A training battle, and how often it can still be played.
struct TrainBattleInfo {
    std::int32_t trainBattleId = 0;
    std::int64_t updateDate = 0;
    // Only a battle has a number of remaining plays. A category has an ExpireDate instead.
    std::int32_t remainingPlayTimes = 0, OpenStoneCount = 0, OpenItemCount = 0;
    FIELDS(trainBattleId, updateDate, remainingPlayTimes, OpenStoneCount, OpenItemCount)
};

struct PlayFreeBattleRequest : Request<0x1155> {
    // No character ids are sent, unlike in PlayStoryBattleRequest: the party is named by partyId
    // alone.
    std::uint8_t difficultyType = 0, partyId = 0;
    FIELDS(difficultyType, partyId)
};

struct PlayFreeBattleResponse : Response<0x1155> {
    CommonResponse common;
    std::int64_t recoveryTime = 0;
    std::vector<GhostInfo> ghostInfoList;
    SessionInfo sessionInfo;
    FIELDS(common, recoveryTime, ghostInfoList, sessionInfo)
};

struct GetResultFreeBattleRequest : Request<0x1157> {
    std::uint8_t battleResultKbn = 0;
    // Take this from PlayFreeBattleResponse. Apart from the outcome and the nonce it's all the
    // request holds, so nothing else here says which battle is meant.
    SessionInfo sessionInfo;
    std::int64_t nonce = 0;
    FIELDS(battleResultKbn, sessionInfo, nonce)
};

struct GetResultFreeBattleResponse : Response<0x1157> {
    CommonResponse common;
    RewardInfo freeBattleBasicReward;
    // Stands beside the basic reward, not inside it, so a caller has to read both to show all that
    // was won.
    std::vector<ItemIns> definitiveItemList;
    FIELDS(common, freeBattleBasicReward, definitiveItemList)
};

struct GetTrainCategoryInfoRequest : Request<0x1159> {
    // Sends no category or filter, only the page, as GetTrainBattleInfoRequest does.
    std::uint8_t page = 0;
    FIELDS(page)
};

struct GetTrainCategoryInfoResponse : Response<0x1159> {
    CommonResponse common;
    std::uint8_t page = 0;
    std::int16_t pageSize = 0;
    std::uint8_t lastPage = 0;
    std::vector<TrainCategoryInfo> trainCategoryInfoList;
    FIELDS(common, page, pageSize, lastPage, trainCategoryInfoList)
};

struct GetTrainBattleInfoRequest : Request<0x115A> {
    std::uint8_t page = 0;
    FIELDS(page)
};

struct GetTrainBattleInfoResponse : Response<0x115A> {
    CommonResponse common;
    std::uint8_t page = 0;
    std::int16_t pageSize = 0;
    std::uint8_t lastPage = 0;
    // Entries carry a trainBattleId but no trainCategoryId, so this reply alone doesn't show which
    // category a battle belongs to.
    std::vector<TrainBattleInfo> trainBattleInfoList;
    FIELDS(common, page, pageSize, lastPage, trainBattleInfoList)
};

struct OpenStoryBattleRequest : Request<0x115B> {
    // Despite the name of the struct, the call opens a training category, not a story battle.
    std::int32_t trainCategoryId = 0;
    // Two independent flags: the type itself allows both or neither to be set, so the sender has
    // to choose.
    std::uint8_t isUseStone = 0, isUseItem = 0;
    std::int64_t nonce = 0;
    FIELDS(trainCategoryId, isUseStone, isUseItem, nonce)
};

struct OpenStoryBattleResponse : Response<0x115B> {
    CommonResponse common;
    std::int32_t stoneTotalCount = 0;
    UserItemWT item;
    // Returns the one category that was opened, so a caller can replace its entry without loading
    // the pages again.
    TrainCategoryInfo trainCategoryInfo;
    FIELDS(common, stoneTotalCount, item, trainCategoryInfo)
};

struct RecoverStoryBattleRequest : Request<0x115C> {
    // Names a single battle, where OpenStoryBattleRequest names a category.
    std::int32_t trainaBattleId = 0;
    std::uint8_t isUseStone = 0, isUseItem = 0;
    std::int64_t nonce = 0;
    FIELDS(trainaBattleId, isUseStone, isUseItem, nonce)
};

struct RecoverStoryBattleResponse : Response<0x115C> {
    CommonResponse common;
    std::int32_t stoneTotalCount = 0;
    UserItemWT item;
    // The counterpart of trainCategoryInfo in OpenStoryBattleResponse: here the renewed entry is a
    // battle, with its remainingPlayTimes.
    TrainBattleInfo trainBattleInfo;
    FIELDS(common, stoneTotalCount, item, trainBattleInfo)
};

using TrainingBattleMessages =
    MessageList<PlayFreeBattleRequest, PlayFreeBattleResponse, GetResultFreeBattleRequest, GetResultFreeBattleResponse,
                GetTrainCategoryInfoRequest, GetTrainCategoryInfoResponse, GetTrainBattleInfoRequest,
                GetTrainBattleInfoResponse, OpenStoryBattleRequest, OpenStoryBattleResponse, RecoverStoryBattleRequest,
                RecoverStoryBattleResponse>;
// Adds the six pairs of TrainingBattleMessages. PlayStoryBattleResponse uses TrainBattleInfo too
// but is listed with the story battles.
void AddTrainingBattleMessages(MessageTable& table);

}
