/*
 * Declares the messages that carry a story battle from its check to its result.
 * VerifyStoryBattleRequest asks which characters may fight, PlayStoryBattleRequest starts the
 * battle and its reply brings a SessionInfo. That SessionInfo goes back with
 * GetResultStoryBattleRequest, and CheckBattleSessionRequest can ask about it on its own. The
 * result gathers types from the ranking, story and training headers, which is why those are
 * included here.
 */
#pragma once

#include "protocol/api/Characters.hpp"
#include "protocol/api/Items.hpp"
#include "protocol/api/Message.hpp"
#include "protocol/api/Rewards.hpp"
#include "protocol/api/Users.hpp"
#include "protocol/messages/story/RankingEventMessages.hpp"
#include "protocol/messages/story/StoryMessages.hpp"
#include "protocol/messages/story/TrainingBattleMessages.hpp"

namespace Zephyk::Api {

// Story battles: their start and their result.

/// Whether a character may fight in a battle.
struct PartyCharacterInfo {
    std::int16_t characterId = 0;
    // Three separate flags, so a caller can tell training from dispatch as the reason why
    // isSallyEnable is off.
    std::uint8_t isTraining = 0, isDispatch = 0, isSallyEnable = 0;
    FIELDS(characterId, isTraining, isDispatch, isSallyEnable)
};

/// The scores of a battle of a ranking event.
struct RankingEventBattleRequest {
    // Despite its name this is no message: it has no id and isn't in the MessageList. It travels
    // inside GetResultStoryBattleRequest.
    std::int32_t totalScore = 0, score1 = 0, score2 = 0, score3 = 0, score4 = 0, score5 = 0, score6 = 0, totalPower = 0;
    FIELDS(totalScore, score1, score2, score3, score4, score5, score6, totalPower)
};

/// A reward that may come from a bonus.
struct RewardResultWithBonusFlag {
    std::int16_t resultCode = 0;
    Item item;
    std::vector<ItemIns> itemInsList;
    // This flag is why the basic reward has its own type. The other reward lists of the result use
    // RewardResult.
    std::uint8_t isBonus = 0;
    FIELDS(resultCode, item, itemInsList, isBonus)
};

/// VZ points gained, as in `ZenyGainInfo`.
struct VzptGainInfo {
    // Each gain has its own result code, apart from the common part of the response that holds it.
    std::int16_t resultCode = 0;
    std::int64_t vzpt = 0, vzptBase = 0, vzptExpect = 0, vzptEffect = 0;
    FIELDS(resultCode, vzpt, vzptBase, vzptExpect, vzptEffect)
};

/// Event points gained, as in `ZenyGainInfo`.
struct EventPtGainInfo {
    std::int16_t resultCode = 0;
    // Has the same layout as VzptGainInfo but is a separate type, so the two gains can't be
    // swapped by mistake.
    std::int64_t eventPt = 0, eventPtBase = 0, eventPtExpect = 0, eventPtEffect = 0;
    FIELDS(resultCode, eventPt, eventPtBase, eventPtExpect, eventPtEffect)
};

struct GetResultStoryBattleRequest : Request<0x1150> {
    std::uint8_t battleResultKbn = 0;
    std::int32_t challengeDetailIdField = 0;
    // Must be the session of the battle that was started, as the request names no storyId or
    // partyId of its own.
    SessionInfo sessionInfo;
    std::int32_t missionUploadPageCnt = 0;
    // Held by value, so it's part of the request for any story battle. When nobody fills it, its
    // eight numbers are 0.
    RankingEventBattleRequest rankingEventBattleRequest;
    std::int64_t nonce = 0;
    FIELDS(battleResultKbn, challengeDetailIdField, sessionInfo, missionUploadPageCnt, rankingEventBattleRequest, nonce)
};

struct GetResultStoryBattleResponse : Response<0x1150> {
    CommonResponse common;
    StoryModeStatus storyModeStatus;
    std::vector<RewardResult> storyBattleFirstReward;
    std::vector<RewardResultWithBonusFlag> storyBattleBasicReward;
    std::vector<RewardResult> challengeClearReward, challengeCompleteReward;
    ZenyGainInfo zenyGainInfo;
    VzptGainInfo vzptGainInfo;
    EventPtGainInfo eventPtGainInfo;
    std::vector<FriendshipPointStatus> friendshipPoint;
    std::vector<std::int32_t> completedMissionIdList;
    std::vector<ExperienceInfo> experienceInfoList;
    // Also held by value, so its presence alone doesn't show that the battle belonged to a ranking
    // event.
    RankingEventInfo rankingEventInfo;
    FIELDS(common, storyModeStatus, storyBattleFirstReward, storyBattleBasicReward, challengeClearReward,
           challengeCompleteReward, zenyGainInfo, vzptGainInfo, eventPtGainInfo, friendshipPoint,
           completedMissionIdList, experienceInfoList, rankingEventInfo)
};

struct PlayStoryBattleRequest : Request<0x1152> {
    std::int32_t storyId = 0;
    std::uint8_t partyId = 0;
    // Six named slots instead of a list, so a party can't have more than six here. An unused slot
    // keeps its 0.
    std::int32_t sallyCharacter1Id = 0, sallyCharacter2Id = 0, sallyCharacter3Id = 0, sallyCharacter4Id = 0,
                 sallyCharacter5Id = 0, sallyCharacter6Id = 0, useSkipTicket = 0, specialItemId = 0,
                 manyTimesStamina = 0;
    std::uint8_t missionCacheClear = 0;
    std::int64_t nonce = 0;
    FIELDS(storyId, partyId, sallyCharacter1Id, sallyCharacter2Id, sallyCharacter3Id, sallyCharacter4Id,
           sallyCharacter5Id, sallyCharacter6Id, useSkipTicket, specialItemId, manyTimesStamina, missionCacheClear,
           nonce)
};

struct PlayStoryBattleResponse : Response<0x1152> {
    CommonResponse common;
    std::int32_t afterSkipTicketCount = 0;
    std::int16_t afterStaminaCount = 0;
    std::int64_t staminaFullDatetime = 0;
    // These ids have 16 bits, while the sallyCharacter ids of the request have 32. Compare them as
    // numbers and don't assume one type.
    std::vector<std::int16_t> sallyEnableCharacterIdList;
    SessionInfo sessionInfo;
    // The same type as in the training battle lists, so a caller can update its stored entry from
    // this reply.
    TrainBattleInfo trainBattleInfo;
    std::int32_t afterSpecialItemCount = 0;
    FIELDS(common, afterSkipTicketCount, afterStaminaCount, staminaFullDatetime, sallyEnableCharacterIdList,
           sessionInfo, trainBattleInfo, afterSpecialItemCount)
};

struct VerifyStoryBattleRequest : Request<0x1153> {
    // These two fields have the same names and types as the first two of PlayStoryBattleRequest,
    // so a check and the start that follows can use the same values.
    std::int32_t storyId = 0;
    std::uint8_t partyId = 0;
    FIELDS(storyId, partyId)
};

struct VerifyStoryBattleResponse : Response<0x1153> {
    CommonResponse common;
    std::vector<PartyCharacterInfo> partyCharacterInfoList;
    FIELDS(common, partyCharacterInfoList)
};

struct CheckBattleSessionRequest : Request<0x115E> {
    // Sent next to the session, so this check isn't tied to story battles by its type alone.
    std::int16_t battleType = 0;
    SessionInfo sessionInfo;
    FIELDS(battleType, sessionInfo)
};

struct CheckBattleSessionResponse : Response<0x115E> {
    // Spelled with a capital C, unlike in the other responses, so code that reads common by name
    // doesn't compile for this one. FIELDS uses the same spelling.
    CommonResponse Common;
    std::uint8_t checkResult = 0;
    FIELDS(Common, checkResult)
};

using StoryBattleMessages =
    MessageList<GetResultStoryBattleRequest, GetResultStoryBattleResponse, PlayStoryBattleRequest,
                PlayStoryBattleResponse, VerifyStoryBattleRequest, VerifyStoryBattleResponse, CheckBattleSessionRequest,
                CheckBattleSessionResponse>;
// Adds the four pairs that StoryBattleMessages lists.
void AddStoryBattleMessages(MessageTable& table);

}
