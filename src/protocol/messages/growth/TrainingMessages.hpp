/*
 * Follows a training from choice to result. The caller reads the types, then the spots of one type
 * by page, and starts a training with a trainingSpotId from that answer. The same id later asks
 * for progress or for the result, so it has to be kept while the training runs. TrainingMessages
 * lists the pairs for AddTrainingMessages.
 */
#pragma once

#include "protocol/api/Items.hpp"
#include "protocol/api/Message.hpp"

namespace Zephyk::Api {

// Characters that train while the player does something else.

/// A kind of training.
struct TrainingTypeInfo {
    std::int16_t trainingType = 0;
    std::uint8_t trainingSpotEnableFlag = 0;
    std::int32_t trainingFinSpotCount = 0;
    FIELDS(trainingType, trainingSpotEnableFlag, trainingFinSpotCount)
};

/// A place for training, and who trains there.
struct TrainingSpotInfo {
    std::int32_t trainingSpotId = 0;
    std::int16_t trainingStatus = 0;
    std::int32_t characterId = 0;
    std::int64_t trainingEndDate = 0;
    // An Item and not a number, in spite of its name, so the count has to be taken out of it.
    Item requiredItemHoldCount;
    // Two limits stand side by side, one for the day and one in total, and a spot that has plays
    // left in one may have none in the other.
    std::int16_t remainingPlayCountDaily = 0, remainingPlayCountTotal = 0;
    FIELDS(trainingSpotId, trainingStatus, characterId, trainingEndDate, requiredItemHoldCount, remainingPlayCountDaily,
           remainingPlayCountTotal)
};

/// What a training brought a character.
struct TrainingExperienceInfo {
    std::int32_t characterId = 0;
    std::int16_t experienceType = 0;
    std::int32_t artsId = 0;
    // This is the gain, while the three members that start with "after" describe the state once it
    // has been added. Show the latter as they are and do not add exp to them.
    std::int64_t exp = 0;
    std::int32_t afterLevel = 0;
    std::int64_t afterExp = 0, afterNextLevelExp = 0;
    FIELDS(characterId, experienceType, artsId, exp, afterLevel, afterExp, afterNextLevelExp)
};

struct GetTrainingTypeRequest : Request<0x1400> {};

struct GetTrainingTypeResponse : Response<0x1400> {
    CommonResponse common;
    std::vector<TrainingTypeInfo> trainingTypeInfoList;
    std::vector<std::int32_t> rewardBoostInfoList;
    FIELDS(common, trainingTypeInfoList, rewardBoostInfoList)
};

struct GetTrainingSpotRequest : Request<0x1401> {
    // Pages are counted within one trainingType, so start again at the first page when the type
    // changes.
    std::int16_t trainingType = 0;
    std::uint8_t page = 0;
    FIELDS(trainingType, page)
};

struct GetTrainingSpotResponse : Response<0x1401> {
    CommonResponse common;
    std::uint8_t page = 0;
    std::int16_t pageSize = 0;
    std::uint8_t lastPage = 0;
    std::vector<TrainingSpotInfo> trainingSpotInfoList;
    FIELDS(common, page, pageSize, lastPage, trainingSpotInfoList)
};

struct StartTrainingRequest : Request<0x1402> {
    // The partners have five fixed places. A place that is not filled keeps its default 0, so with
    // partners 7 and 9 the ids are 7, 9, 0, 0, 0.
    std::int32_t trainingSpotId = 0, trainingCharacterId = 0, trainingPartnerCharacter1Id = 0,
                 trainingPartnerCharacter2Id = 0, trainingPartnerCharacter3Id = 0, trainingPartnerCharacter4Id = 0,
                 trainingPartnerCharacter5Id = 0, artsId = 0;
    std::int64_t nonce = 0;
    FIELDS(trainingSpotId, trainingCharacterId, trainingPartnerCharacter1Id, trainingPartnerCharacter2Id,
           trainingPartnerCharacter3Id, trainingPartnerCharacter4Id, trainingPartnerCharacter5Id, artsId, nonce)
};

struct StartTrainingResponse : Response<0x1402> {
    CommonResponse common;
    // A single Item, so the answer can report on one item only.
    Item afterTrainingItem;
    FIELDS(common, afterTrainingItem)
};

struct GetTrainingProgressInfoRequest : Request<0x1403> {
    std::int32_t trainingSpotId = 0;
    FIELDS(trainingSpotId)
};

struct GetTrainingProgressInfoResponse : Response<0x1403> {
    CommonResponse common;
    std::int16_t trainingStatus = 0;
    // Uses the same row type as conclusiveGainExpList in the final result, so one routine can show
    // both. These values are provisional while the training still runs.
    std::vector<TrainingExperienceInfo> currentGainExpList;
    std::int64_t trainingStartDate = 0, trainingEndDate = 0;
    // Repeats the character and the five places of StartTrainingRequest, so a client that kept
    // only the spot id can show who takes part.
    std::int32_t trainingCharacterId = 0, trainingPartnerCharacter1Id = 0, trainingPartnerCharacter2Id = 0,
                 trainingPartnerCharacter3Id = 0, trainingPartnerCharacter4Id = 0, trainingPartnerCharacter5Id = 0;
    FIELDS(common, trainingStatus, currentGainExpList, trainingStartDate, trainingEndDate, trainingCharacterId,
           trainingPartnerCharacter1Id, trainingPartnerCharacter2Id, trainingPartnerCharacter3Id,
           trainingPartnerCharacter4Id, trainingPartnerCharacter5Id)
};

struct GetResultTrainingRequest : Request<0x1404> {
    std::int32_t trainingSpotId = 0;
    // Goes with the spot id to say which kind of result is wanted. It is 0 unless the caller sets
    // it.
    std::int16_t trainingResultKbn = 0;
    std::int64_t nonce = 0;
    FIELDS(trainingSpotId, trainingResultKbn, nonce)
};

struct GetResultTrainingResponse : Response<0x1404> {
    CommonResponse common;
    std::vector<TrainingExperienceInfo> conclusiveGainExpList;
    std::int32_t trainingCharacterId = 0;
    // The partners come as a list here, not in five places as in GetTrainingProgressInfoResponse.
    // Code that serves both must check the size before it reads an entry.
    std::vector<std::int32_t> trainingPartnerCharacterIdList;
    FIELDS(common, conclusiveGainExpList, trainingCharacterId, trainingPartnerCharacterIdList)
};

using TrainingMessages =
    MessageList<GetTrainingTypeRequest, GetTrainingTypeResponse, GetTrainingSpotRequest, GetTrainingSpotResponse,
                StartTrainingRequest, StartTrainingResponse, GetTrainingProgressInfoRequest,
                GetTrainingProgressInfoResponse, GetResultTrainingRequest, GetResultTrainingResponse>;
void AddTrainingMessages(MessageTable& table);

}
