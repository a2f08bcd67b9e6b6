#pragma once

#include "protocol/api/Message.hpp"
#include "protocol/api/Rewards.hpp"

namespace Zephyk::Api {

/// A boost board of a character. Bit n of `boostFlag` is set when panel n is released.
struct CharacterBoostInfo {
    std::uint8_t boostBoardId = 0;
    std::int64_t boostFlag = 0;
    FIELDS(boostBoardId, boostFlag)
};

/// A character that the player owns.
struct CharacterInfo {
    std::int16_t characterId = 0;
    std::int64_t charaExp = 0;
    std::int32_t charaLevel = 0;
    std::uint8_t charaRank = 0, dispatchFlag = 0, trainingFlag = 0;
    std::vector<CharacterBoostInfo> boostList;
    std::int32_t friendshipPoint = 0;
    std::int16_t friendshipLevel = 0, friendshipLapNum = 0;
    std::uint8_t inheritFlag = 0;
    std::int64_t createTime = 0;
    FIELDS(characterId, charaExp, charaLevel, charaRank, dispatchFlag, trainingFlag, boostList, friendshipPoint,
           friendshipLevel, friendshipLapNum, inheritFlag, createTime)
};

/// What a character gained. `experience` is the total before the gain, `experienceReal` what was added to it.
struct ExperienceInfo {
    std::int16_t id = 0;
    std::int64_t experience = 0, experienceBase = 0, experienceEffect = 0, experienceReal = 0;
    FIELDS(id, experience, experienceBase, experienceEffect, experienceReal)
};

/// What a character gained in friendship, with the rewards for it.
struct FriendshipPointStatus {
    std::int16_t characterId = 0, lapNum = 0, level = 0;
    std::int32_t point = 0, gainPoint = 0;
    std::uint8_t inherit = 0;
    std::vector<RewardResult> reawrds;
    FIELDS(characterId, lapNum, level, point, gainPoint, inherit, reawrds)
};

/// The look of the player's avatar.
struct AvatarStatus {
    std::int16_t hairStyleId = 0, costumeId = 0, accessory1Id = 0, accessory2Id = 0, hairColorId = 0, skinColorId = 0,
                 eyeColorId = 0;
    FIELDS(hairStyleId, costumeId, accessory1Id, accessory2Id, hairColorId, skinColorId, eyeColorId)
};

/// The skills of a character with their levels.
struct CharacterSkillInfo {
    std::int16_t characterId = 0;
    std::int32_t chargeSkillAId = 0;
    std::int16_t chargeSkillALevel = 0;
    std::int32_t chargeSkillBId = 0;
    std::int16_t chargeSkillBLevel = 0;
    std::int32_t chargeSkillCId = 0;
    std::int16_t chargeSkillCLevel = 0;
    std::int32_t passiveSkillId1 = 0;
    std::int16_t passiveSkillLevel1 = 0;
    std::int32_t passiveSkillId2 = 0;
    std::int16_t passiveSkillLevel2 = 0;
    std::int32_t passiveSkillId3 = 0;
    std::int16_t passiveSkillLevel3 = 0;
    std::int32_t teamSkillId = 0;
    std::int16_t teamSkillLevel = 0;
    FIELDS(characterId, chargeSkillAId, chargeSkillALevel, chargeSkillBId, chargeSkillBLevel, chargeSkillCId,
           chargeSkillCLevel, passiveSkillId1, passiveSkillLevel1, passiveSkillId2, passiveSkillLevel2, passiveSkillId3,
           passiveSkillLevel3, teamSkillId, teamSkillLevel)
};

/// Event points held. `totalNum` also counts those that are spent.
struct UserEventPoint {
    std::int32_t itemId = 0, itemNum = 0, totalNum = 0;
    FIELDS(itemId, itemNum, totalNum)
};

/// The name of a party.
struct Party {
    std::uint8_t partyId = 0;
    String10 partyName;
    FIELDS(partyId, partyName)
};

}
