/*
 * Describes the exchanges that raise experience and skills, read rank bonuses, turn shards into
 * medals and report fight power. The requests that spend materials or shards carry a nonce, while
 * reading the bonuses and reporting fight power do without one. CharacterMessages collects the
 * pairs for AddCharacterMessages, so a new pair belongs in that list too.
 */
#pragma once

#include "protocol/api/Characters.hpp"
#include "protocol/api/Items.hpp"
#include "protocol/api/Message.hpp"

namespace Zephyk::Api {

// The growth of characters.

/// The shards of one character that became medals.
struct ExchangeResult {
    // Has 16 bits, while the ids in ExchangeShardsRequest have 32. An id such as 40000 would fit
    // the request but not this member, whose top is 32767.
    std::int16_t characterId = 0;
    std::int32_t consumeShardNum = 0, gainMedalNum = 0;
    FIELDS(characterId, consumeShardNum, gainMedalNum)
};

/// The bonus for the rank of one category of characters.
struct CharaRankBonus {
    std::int32_t categoryId = 0, rank = 0;
    FIELDS(categoryId, rank)
};

/// The strength of a character as the client computes it.
struct CharacterFightPower {
    std::int16_t characterId = 0;
    std::int32_t fightPower = 0;
    FIELDS(characterId, fightPower)
};

struct IncreaseCharaexpRequest : Request<0x130B> {
    std::int32_t characterId = 0;
    // The materials to spend and the materials in the response have the same type, UserItem, so
    // both can be handled by the same code.
    std::vector<UserItem> consumingCharaexpMaterials;
    std::int64_t nonce = 0;
    FIELDS(characterId, consumingCharaexpMaterials, nonce)
};

struct IncreaseCharaexpResponse : Response<0x130B> {
    CommonResponse common;
    ExperienceInfo experienceInfo;
    std::vector<UserItem> currentCharaexpMaterials;
    FIELDS(common, experienceInfo, currentCharaexpMaterials)
};

struct UpgradeSkillLevelRequest : Request<0x130C> {
    // Names a skill but no level or number of steps, so the caller cannot ask here for a jump of
    // several levels.
    std::int32_t characterId = 0, skillId = 0;
    std::int64_t nonce = 0;
    FIELDS(characterId, skillId, nonce)
};

struct UpgradeSkillLevelResponse : Response<0x130C> {
    CommonResponse common;
    std::vector<UserItemWT> items;
    FIELDS(common, items)
};

// Has no members to narrow the answer, so the rows of the response are told apart by their
// categoryId.
struct GetRankBonusRequest : Request<0x130D> {};

struct GetRankBonusResponse : Response<0x130D> {
    CommonResponse common;
    std::vector<CharaRankBonus> charaRankBonuses;
    FIELDS(common, charaRankBonuses)
};

struct ExchangeShardsRequest : Request<0x130E> {
    std::vector<std::int32_t> characterIds;
    std::int64_t nonce = 0;
    FIELDS(characterIds, nonce)
};

struct ExchangeShardsResponse : Response<0x130E> {
    CommonResponse common;
    // Rows name their character, so there is no need to rely on the order of characterIds in the
    // request.
    std::vector<ExchangeResult> exchangeResults;
    FIELDS(common, exchangeResults)
};

struct SetCharacterFightPowerRequest : Request<0x130F> {
    std::vector<CharacterFightPower> characterFightPowerList;
    std::uint8_t missionCheckFlag = 0;
    FIELDS(characterFightPowerList, missionCheckFlag)
};

struct SetCharacterFightPowerResponse : CommonOnlyResponse<0x130F> {};

using CharacterMessages =
    MessageList<IncreaseCharaexpRequest, IncreaseCharaexpResponse, UpgradeSkillLevelRequest, UpgradeSkillLevelResponse,
                GetRankBonusRequest, GetRankBonusResponse, ExchangeShardsRequest, ExchangeShardsResponse,
                SetCharacterFightPowerRequest, SetCharacterFightPowerResponse>;
void AddCharacterMessages(MessageTable& table);

}
