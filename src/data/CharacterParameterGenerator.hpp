#pragma once

#include "data/master/BoostGroup.hpp"
#include "data/master/CharacterGroup.hpp"
#include "data/master/CommonGroup.hpp"
#include "data/player/UserUnit.hpp"

/// Makes a character's values out of the tables and of what the player has done for it. Menus and battles share these
/// formulas. Each works in single precision, in the order in which it is written.
class CharacterParameterGenerator {
public:
    using UnitInfo = Mirror::UserUnit::UnitInfo;
    using BoostInfo = UnitInfo::BoostInfo;

    static constexpr int RANK_MAX = 16; // the number of ranks, from 0 on
    static constexpr int LEVEL_MAX = 999;

    /// What the full formula starts from.
    struct Data {
        std::int32_t level = 1, rank = 0;
        SkillLevels chargeLevel = EMPTY_SKILL_LV, passiveLevel = EMPTY_SKILL_LV;
        std::int32_t teamSkillLevel = 1;
        std::vector<BoostInfo>* boostList = nullptr; // an empty one gets the first board
    };

    /// The values of a character. In a party of the player it also has its equipment. These throw when there is no such
    /// character, or when the player doesn't own it.
    static SCharacterParameter Parameter(const Data& data, std::int32_t characterId, std::int32_t partyIndex = -1,
                                         bool ignoreCharacterBonus = false);
    static SCharacterParameter Parameter(UnitInfo& unit, std::int32_t partyIndex = -1);
    static SCharacterParameter Parameter(std::int32_t characterId, std::int32_t partyIndex = -1);
    static SCharacterParameter Parameter(Mirror::UserUnit::ViewParameter parameter, std::int32_t partyIndex = -1);

    /// Throws when there is no such character.
    static std::shared_ptr<const character_property_master> Property(std::int32_t characterId);

    // The row that an amount reaches, or the one after it; there is none after the last. Nor is there any for the
    // character -1, here and in what follows.
    static std::shared_ptr<const exp_master> GetLvMaster(std::int32_t rarity, std::int64_t exp, bool isNext = false);
    static std::shared_ptr<const exp_master> GetExpMaster(std::int32_t characterId, std::int64_t exp,
                                                          bool isNext = false);
    static std::shared_ptr<const shard_master> GetShardMaster(std::int32_t characterId, std::int32_t shard,
                                                              bool isNext = false);
    static std::shared_ptr<const friendship_point_master::Table>
    GetFriendshipPointData(std::int32_t characterId, std::int32_t lap, std::int32_t friendshipPoint, bool isNext);

    /// The row of the level cap of a character that the player owns.
    static std::shared_ptr<const exp_master> GetMaxLvExpMaster(std::int32_t characterId);
    /// The row of the shards that it takes to own the character.
    static std::shared_ptr<const shard_master> GetMinShardMaster(std::int32_t characterId);
    /// What a level of friendship brings.
    static std::shared_ptr<const friendship_item_master> GetFriendshipItemData(std::int32_t characterId,
                                                                               std::int32_t level);

    // By experience and shards. Without a character the level is 1 and the rank 0.
    static std::int32_t GetLevel(std::int64_t exp, std::int32_t rarity);
    static std::int32_t GetLevel(const UnitInfo* unit) { return unit ? GetLevel(unit->exp, unit->Reality()) : 1; }
    static std::int32_t GetRank(std::int32_t shardCount, std::int32_t rarity);
    static std::int32_t GetRank(const UnitInfo* unit) {
        return unit ? GetRank(unit->ShardCount(), unit->Reality()) : 0;
    }

    // Parts of the full formula
    static std::int32_t LevelAdd(std::int32_t level, std::int32_t min, std::int32_t max);
    static std::int32_t RankAdd(std::int32_t rank, std::int32_t value);
    static void ConvertClassUpTable(const boost_class_up_master::Table& classUp, SCharacterParameter& param);
    static SCharacterParameter GetEquipStatusUp(std::int32_t equipId, std::size_t abilityCount);
    static SCharacterParameter GetEquipStatusUp(std::int64_t id); // of an owned piece
    static std::int32_t GetTotalSkillScore(const character_spec_master_novir& spec, const SkillLevels& chargeLevel,
                                           const SkillLevels& passiveLevel, std::int32_t teamSkillLevel);
    static std::int32_t GetTotalPower(const SCharacterParameter& param, std::int32_t skillScore);

    /// "0001" of "chr_0001_aki"; "0000" of a name without a second piece.
    static std::string GetModelName(const std::string& assetName);
    /// The number in "0001", and also in "z0001".
    static std::int32_t GetModelId(std::string modelName);
};
