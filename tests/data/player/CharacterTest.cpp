#include "data/CharacterParameterGenerator.hpp"
#include "data/ItemParameter.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/records/Tables.hpp"
#include "rules/battle/SEquipmentInfo.hpp"
#include "rules/characters/SpareShards.hpp"
#include "rules/equipment/EquipFunction.hpp"
#include "support/client/DataBase.hpp"

#include <gtest/gtest.h>

using namespace Zephyk::Api;
using Generator = CharacterParameterGenerator;

namespace {

/// Character 1 is a hero with two classes; 2 is of the next rarity, and has no boards to speak of.
constexpr const char* CHARACTERS = R"({
    "character_property_master": [
        {"character_id": 1, "character_rarity": 0, "character_attribute_id": 70, "friendship_table_id": 1,
         "friendship_item_group_id": 1},
        {"character_id": 2, "character_rarity": 1}
    ],
    "character_spec_master_novir": [
        {"rows": 2, "character_id": [1, 1], "boost_param_master_id": [1, -2], "boost_class_up_master_id": 1,
         "health_min": 1000, "health_max": 5000, "strike_atk_min": 100, "strike_atk_max": 500, "force_atk_min": 80,
         "force_atk_max": 400, "strike_def_min": 60, "strike_def_max": 300, "force_def_min": 40, "force_def_max": 200,
         "luck_min": 1000, "luck_max": 7000, "dodge_prob": 3, "cosmo_id1": 5, "cosmo_id2": 9, "cosmo_id3": 5,
         "cosmo_id4": 6, "cosmo_id5": -1, "charge_skill_a_id": 1, "charge_skill_b_id": 2, "charge_skill_c_id": 3,
         "passive_skill_id1": 4, "passive_skill_id2": 2, "passive_skill_id3": -1, "team_skill_id": 5}
    ],
    "character_skill_spec_master": [{"rows": 5, "skill_id": [1, 1], "skill_score_id": [1, 1]}],
    "character_rank_bonus_master": [
        {"bonus_id": 1, "category_id": 50, "need_rank": 3, "bonus_status_id": 2, "bonus_status_param": 8},
        {"bonus_id": 2, "category_id": 50, "need_rank": 4, "bonus_status_id": 2, "bonus_status_param": 500},
        {"bonus_id": 3, "category_id": 51, "need_rank": 1, "bonus_status_id": 6, "bonus_status_param": 500},
        {"bonus_id": 4, "category_id": 60, "need_rank": 0, "bonus_status_id": 0, "bonus_status_param": 500}
    ]
})";

/// The levels of a hero lie 100 points apart and its ranks 10 shards, those of the next rarity 200 and 20.
constexpr const char* LEVELS = R"({
    "exp_master": [
        {"rows": 999, "id": [1, 1], "rarity": 0, "chara_level": [1, 1], "exp_num": [0, 100]},
        {"rows": 999, "id": [1000, 1], "rarity": 1, "chara_level": [1, 1], "exp_num": [50, 200]}
    ],
    "shard_master": [
        {"rows": 16, "rarity": 0, "chara_rank": [0, 1], "shard_num": [10, 10]},
        {"rows": 16, "rarity": 1, "chara_rank": [0, 1], "shard_num": [20, 20]}
    ],
    "friendship_point_master": [{"friendship_table_id": 1, "table": [
        {"rows": 11, "id": [1, 1], "friendship_laps_num": 1, "friendship_level": [0, 1], "friendship_point": [0, 10]},
        {"rows": 11, "id": [12, 1], "friendship_laps_num": 2, "friendship_level": [0, 1], "friendship_point": [5, 20]}
    ]}],
    "friendship_item_master": [
        {"id": 1, "friendship_item_group_id": 1, "friendship_level": 0, "level_type": 2},
        {"id": 2, "friendship_item_group_id": 2, "friendship_level": 3, "level_type": 1},
        {"id": 3, "friendship_item_group_id": 1, "friendship_level": 3, "level_type": 1}
    ]
})";

constexpr const char* BOARDS = R"({
    "boost_class_up_master": [{"boost_class_up_master_id": 1, "table": [
        {"rows": 2, "character_class_id": [1, 1], "boost_panel_master_id": [11, 1], "boost_status1_id": -1,
         "boost_status2_id": 0, "boost_status2_param": [200, 200], "boost_status3_id": -1, "boost_status4_id": -1,
         "boost_status5_id": -1, "boost_status6_id": -1, "boost_status7_id": -1}
    ]}],
    "boost_param_master": [{"boost_param_master_id": 1, "table": [
        {"rows": 7, "character_class_id": 1, "boost_id": [1, 1], "boost_status1_id": [0, 1],
         "boost_status1_param": [1, 1]},
        {"rows": 2, "character_class_id": 2, "boost_id": [1, 1], "boost_status1_id": 0, "boost_status1_param": 1000}
    ]}]
})";

constexpr const char* ITEMS = R"({
    "item_equipment": [{"item_id": 30, "base_status_id": 7}],
    "item_medal": [{"item_id": 1, "num_limit": 100}],
    "item_equipment_base_status": [
        {"base_status_id": 7, "effect1": 1, "effect1_param": 100, "effect1_enhance1_param": 10,
         "effect1_enhance2_param": 1, "effect2": 7, "effect2_param": 2, "effect3": -1, "effect3_param": 5000}
    ]
})";

constexpr const char* COSMOS = R"({"cosmo_master": [
    {"cosmo_id": 5, "cosmo_category": 1}, {"cosmo_id": 6, "cosmo_category": 7}, {"cosmo_id": 9, "cosmo_category": 2}
]})";

constexpr const char* SETTINGS = R"({"common_setting": [{"keyname": "default_chara_exp", "value": "450"}]})";

class CharacterTest : public testing::Test {
protected:
    CharacterTest() {
        GameObject& object = engine.AddObject("player");
        UserDataRoot& root = object.Add<UserDataRoot>();
        root.userData = &object.Add<UserData>();
        root.localSaveData = &object.Add<LocalSaveData>();
        AddDataBase(engine);
        for (const auto& [file, text] : {std::pair("CharacterGroup", CHARACTERS), std::pair("CommonGroup", LEVELS),
                                         std::pair("BoostGroup", BOARDS), std::pair("ItemGroup", ITEMS),
                                         std::pair("ArtsGroup", COSMOS), std::pair("SettingGroup", SETTINGS)})
            Replace(file, text);
    }

    static void Replace(const char* group, const char* tables) {
        const std::size_t position = OriginalMasterData::PositionOf(group);
        DataBaseRoot::Instance()->MasterData->original.Replace(
            position, OriginalMasterData::GroupTypes()[position].read(PackTables(tables)));
    }

    /// Level 50, and what follows from it: health 1246, strike_atk 124, shot_atk 99, strike_def 74, shot_def 49.
    static CharacterInfo AtLevel50(std::int16_t id) {
        return {.characterId = id, .charaExp = id == 1 ? 4999 : 9999, .charaLevel = 50, .friendshipLapNum = 1};
    }

    TestEngine engine;
};

using Basics = std::vector<std::int32_t>;

/// Health, strike_atk, shot_atk, strike_def, shot_def, luck and dodge.
Basics BasicsOf(const SCharacterParameter& param) {
    Basics basics;
    for (const SCharacterParameter::Status status : SCharacterParameter::BASIC_STATUS)
        basics.push_back(param.*status);
    return basics;
}

TEST(CharacterFormulas, GiveTheSameNumbersEverywhere) {
    for (const auto& [level, health] :
         {std::pair(0, 1000), {1, 1000}, {2, 1004}, {10, 1046}, {50, 1246}, {100, 1496}, {998, 5985}, {999, 6000}})
        EXPECT_EQ(1000 + Generator::LevelAdd(level, 1000, 5000), health) << "at level " << level;
    EXPECT_EQ(Generator::RankAdd(9, 1246), 1520);
    EXPECT_THROW(Generator::RankAdd(16, 1246), std::out_of_range);
    const SCharacterParameter param{
        .health = 1246, .strike_atk = 300, .shot_atk = 200, .strike_def = 150, .shot_def = 100, .luck = 9, .dodge = 5};
    EXPECT_EQ(Generator::GetTotalPower(param, 12), 405);

    EXPECT_EQ(Generator::GetModelName("chr_0012_aki"), "0012");
    EXPECT_EQ(Generator::GetModelName("chr_0012"), "0012");
    EXPECT_EQ(Generator::GetModelName("chr"), "0000");
    EXPECT_EQ(Generator::GetModelId("z0012"), 12);
    EXPECT_ANY_THROW(Generator::GetModelId("12z"));
}

TEST_F(CharacterTest, ThresholdsGiveLevelAndRank) {
    struct Case {
        std::int64_t amount;
        int rarity, reached, next; // next is -1 where there is none
    };
    for (const auto& [exp, rarity, level, next] : {Case{0, 0, 1, 2},
                                                   {99, 0, 1, 2},
                                                   {100, 0, 2, 3},
                                                   {99'799, 0, 998, 999},
                                                   {99'800, 0, 999, -1},
                                                   {1LL << 40, 0, 999, -1},
                                                   {0, 1, 1, 1},
                                                   {250, 1, 2, 3},
                                                   {1LL << 40, 1, 999, -1}}) {
        EXPECT_EQ(Generator::GetLevel(exp, rarity), level) << exp << " of rarity " << rarity;
        const auto row = Generator::GetLvMaster(rarity, exp, true);
        EXPECT_EQ(row ? row->chara_level : -1, next) << exp << " of rarity " << rarity;
    }
    EXPECT_FALSE(Generator::GetLvMaster(2, 0)) << "the table ends before this rarity";
    EXPECT_FALSE(Generator::GetLvMaster(3'000'000, 0));

    for (const auto& [shards, rarity, rank, next] : {Case{0, 0, 0, 1},
                                                     {10, 0, 0, 1},
                                                     {19, 0, 0, 1},
                                                     {20, 0, 1, 2},
                                                     {159, 0, 14, 15},
                                                     {160, 0, 15, -1},
                                                     {39, 1, 0, 1},
                                                     {40, 1, 1, 2}}) {
        EXPECT_EQ(Generator::GetRank(int(shards), rarity), rank) << shards << " of rarity " << rarity;
        const auto row = Generator::GetShardMaster(rarity + 1, int(shards), true);
        EXPECT_EQ(row ? row->chara_rank : -1, next) << shards << " of rarity " << rarity;
    }
}

TEST_F(CharacterTest, FriendshipGoesByLap) {
    struct Case {
        int lap, point, reached, next; // ids; 0 for none
    };
    for (const auto& [lap, point, reached, next] : {Case{1, 0, 1, 2},
                                                    {1, 9, 1, 2},
                                                    {1, 10, 2, 3},
                                                    {1, 1000, 11, 11},
                                                    {2, 4, 0, 12},
                                                    {2, 5, 12, 13},
                                                    {9, 25, 13, 14}}) {
        const auto now = Generator::GetFriendshipPointData(1, lap, point, false);
        const auto after = Generator::GetFriendshipPointData(1, lap, point, true);
        EXPECT_EQ(now ? now->id : 0, reached) << point << " in lap " << lap;
        EXPECT_EQ(after ? after->id : 0, next) << point << " in lap " << lap;
    }
    EXPECT_EQ(Generator::GetFriendshipItemData(1, 3)->id, 3);
    EXPECT_EQ(Generator::GetFriendshipItemData(1, 4)->id, 1) << "the row for all other levels";
}

TEST_F(CharacterTest, OfTheServerGetsItsValuesStepByStep) {
    Player().item.UpdateCharacterShard(1, 35);                                    // rank 2: 4 % more
    Player().characterBonus.Initialize({.charaRankBonuses = {{50, 3}, {51, 9}}}); // 8 shot_atk
    CharacterInfo info = AtLevel50(1);
    info.boostList = {{11, 1 << 1 | 1 << 2 | 1 << 6 | 1 << 7}, {12, 1 << 1}};
    Player().unit.AddUnits({info, {.characterId = 99}, AtLevel50(2)});
    ASSERT_EQ(Player().unit.unitInfo.size(), 2U) << "one is unknown";
    Mirror::UserUnit::UnitInfo& unit = *Player().unit.GetUnit(1);

    // The first board adds 1 health, 2 strike_atk and 6 dodge, the second 1000 health.
    EXPECT_EQ(BasicsOf(unit.parameter), (Basics{1295 + 1001, 128 + 2, 102 + 8, 76, 50, 1000, 3 + 6}));
    EXPECT_EQ(unit.parameter.level_max, 400);
    EXPECT_EQ(unit.parameter.attribute, -1);
    EXPECT_EQ(unit.parameter.total_power, 511) << "57.4 + 26 + 22 + 19 + 12.5 + 15 + 360";
    EXPECT_EQ(Generator::GetMaxLvExpMaster(1)->id, 400);

    Player().unit.SettingSkills({{.characterId = 1,
                                  .chargeSkillALevel = 2,
                                  .chargeSkillBLevel = 3,
                                  .chargeSkillCLevel = 4,
                                  .passiveSkillLevel1 = 5,
                                  .passiveSkillLevel2 = 6,
                                  .passiveSkillLevel3 = 7,
                                  .teamSkillLevel = 8}});
    EXPECT_EQ(Generator::Parameter(unit).total_power, 576) << "80 for the skills; passive skill 2 is charge skill B";

    EXPECT_TRUE(unit.IsAcquisition());
    EXPECT_FALSE(Player().unit.GetUnit(2)->IsAcquisition());
    EXPECT_ANY_THROW(Generator::Parameter(3));
}

TEST_F(CharacterTest, WithoutBoardsGetsTheFirstOneOnce) {
    Player().unit.AddUnits({AtLevel50(1), AtLevel50(2)});
    for (Mirror::UserUnit::UnitInfo& unit : Player().unit.unitInfo) {
        Generator::Parameter(unit);
        ASSERT_EQ(unit.boost.size(), 1U);
        EXPECT_EQ(unit.UnitMaxBoradId(), 11);
        EXPECT_EQ(Generator::Parameter(unit).level_max, 200);
    }
}

TEST_F(CharacterTest, KeepsOnlyTheBoardsThatTheTablesKnow) {
    CharacterInfo info = AtLevel50(1);
    for (std::uint8_t board = 11; board < 31; board++)
        info.boostList.push_back({board, 1});
    Player().unit.AddUnits({info});
    ASSERT_TRUE(Player().unit.GetUnit(1));
    EXPECT_EQ(Player().unit.GetUnit(1)->boost.size(), 2U);
}

TEST_F(CharacterTest, StaysWithWhoeverHoldsIt) {
    Player().unit.AddUnits({AtLevel50(1)});
    const auto unit = Player().unit.GetUnit(1);
    for (int others = 0; others < 100; others++) // rewards that come while a screen waits
        Player().unit.AddUnits({AtLevel50(2)});
    Player().unit.UpdateUnitExp({{.id = 1, .experience = 5000}});
    EXPECT_EQ(unit->level, 51);
    Player().unit.unitInfo.clear();
    EXPECT_EQ(unit->level, 51);
}

TEST_F(CharacterTest, IsAcquiredOnce) {
    Player().unit.AddUnit(1);
    Player().unit.AddUnit(1);
    Player().unit.AddUnit(99);
    ASSERT_EQ(Player().unit.unitInfo.size(), 1U);
    const Mirror::UserUnit::UnitInfo& unit = Player().unit.unitInfo[0];
    EXPECT_EQ(unit.level, 5) << "with the experience of a new character";
    EXPECT_EQ(unit.UnitMaxBoradId(), 1);
    EXPECT_EQ(unit.passiveLevel, (SkillLevels{1, 0, 0}));
    EXPECT_GT(unit.createTime, 0);
}

TEST_F(CharacterTest, GrowsWithTheResultOfABattle) {
    Player().unit.AddUnits({AtLevel50(1)});
    Player().unit.UpdateUnitExp(
        {{.id = 7}, {.id = 1, .experience = 4999, .experienceEffect = 50, .experienceReal = 1}});
    Player().unit.UpdateUnitFriendshipPoint({{.characterId = 1, .lapNum = 2, .level = 3, .point = 4}});
    const Mirror::UserUnit::UnitInfo& unit = *Player().unit.GetUnit(1);
    EXPECT_EQ(unit.exp, 5000);
    EXPECT_EQ(unit.level, 51);
    EXPECT_EQ(unit.friendshipLap, 2);
    EXPECT_EQ(unit.friendshipLevel, 3);
    EXPECT_EQ(unit.friendshipPoint, 4);
}

TEST(BoostInfo, HasABitForEachPanel) {
    Mirror::UserUnit::UnitInfo::BoostInfo board;
    board.AddReleaseFlag({0, 60, 66});
    EXPECT_TRUE(board.IsReleased(0) && board.IsReleased(64) && board.IsReleased(60) && board.IsReleased(2));
    EXPECT_FALSE(board.IsReleased(1));
    EXPECT_EQ(board.GetReleaseFlagCount(), 3);
    board.releaseFlags = ~0ULL;
    EXPECT_EQ(board.GetReleaseFlagCount(), 61);
}

TEST_F(CharacterTest, PartyOfAShortReplyHasSixSlots) {
    Player().party.UpdateParty({{.partyId = 0,
                                 .partyName = "Ann's",
                                 .partyCharacters = {{.characterId = 1, .partyMemberId = 1, .equipmentInsIds = {5}},
                                                     {.characterId = -1, .partyMemberId = 2},
                                                     {.characterId = 2, .partyMemberId = 3, .supportSkill = 2}}}});
    Mirror::Party::PartyInfo party = Player().party.partyInfo.front();
    EXPECT_EQ(party.partyName, "Ann's");
    using enum CosmoType;
    const std::array skills{A, None, B, None, None, None};
    for (int i = 0; i < 6; i++) {
        EXPECT_EQ(party.characters[i].number, i);
        EXPECT_EQ(party.characters[i].supportSkill, skills[i]) << i;
    }
    EXPECT_EQ(party.characters[0].equips, (Mirror::Equips{5, -1, -1, -1, -1, -1}));
    EXPECT_EQ(party.characters[5].characterId, -1);

    party.characters[0].UpdateCharacterId(-1, A, {5, 6, 7, 8, 9, 10});
    EXPECT_EQ(party.characters[0].equips, Mirror::CLEAR_EQUIP);
    EXPECT_EQ(party.characters[0].supportSkill, None);
}

TEST_F(CharacterTest, PartySumsUpItsSlots) {
    Player().unit.AddUnits({AtLevel50(1), AtLevel50(2)});
    Player().item.equipItems.emplace_back();
    Player().item.equipItems[0].id = 900;
    Player().item.equipItems[0].equipId = 30;
    Player().item.equipItems[0].ability.resize(3);
    const PartyCharacterEquipmentInfo first{.characterId = 1, .partyMemberId = 1, .equipmentInsIds = {-1, 900}},
        second{.characterId = 2, .partyMemberId = 2}, unequipped{.characterId = 1, .partyMemberId = 1},
        unknown{.characterId = 99, .partyMemberId = 3}, broken{.characterId = 2, .equipmentInsIds = {901}};
    Player().party.UpdateParty({{.partyId = 0, .partyCharacters = {first, second, unknown}},
                                {.partyId = 1, .partyCharacters = {unequipped, broken}}});
    Player().party.Initialize();

    // Without equipment either has 31.15 + 24.8 + 19.8 + 18.5 + 12.25 + 15 + 120; the piece adds 111 health and 2
    // dodge.
    const std::vector<Mirror::Party::PartyInfo>& parties = Player().party.partyInfo;
    EXPECT_EQ(parties[0].characters[0].power, 324);
    EXPECT_EQ(parties[0].power, 324 + 241);
    EXPECT_EQ(parties[1].power, 241 + 241) << "one wears a piece that the player doesn't own";
    // Each has cosmo 5 twice, and once cosmo 9 and 6, whose unknown category battles take for the last one.
    EXPECT_EQ(parties[0].cosmoCount, (Mirror::Party::CosmoCount{0, 4, 4}));

    Mirror::Party::PartyInfo edited = parties[0];
    edited.MemberClera();
    Player().party.UpdateParty(0, edited);
    EXPECT_EQ(parties[0].power, 0);
    EXPECT_EQ(parties[0].cosmoCount, Mirror::Party::CosmoCount{});
}

TEST_F(CharacterTest, MissingRanksAndLevelsEndNothingElse) {
    Player().item.UpdateCharacterShard(1, 200);
    Player().unit.AddUnits({AtLevel50(1)});
    EXPECT_EQ(SpareShards::Find().count, 40);
    Replace("CommonGroup", "{}");
    EXPECT_EQ(SpareShards::Find().count, 0);
    EXPECT_ANY_THROW(Generator::GetMaxLvExpMaster(1));
}

TEST_F(CharacterTest, EquipmentGrowsWithItsAbilities) {
    const auto row = EquipFunction::GetBaseStatusData(30);
    EXPECT_EQ(EquipFunction::GetBaseStatus(1, 1, *row), 100);
    EXPECT_EQ(EquipFunction::GetBaseStatus(1, 2, *row), 110);
    EXPECT_EQ(EquipFunction::GetBaseStatus(1, 3, *row), 111);
    EXPECT_EQ(EquipFunction::GetBaseStatus(1, 4, *row), 100);
    EXPECT_EQ(EquipFunction::GetBaseStatus(4, 3, *row), 0);
    EXPECT_EQ(EquipFunction::GetEquipItem(-1).equipId, -1);

    Mirror::OwnItemInfo::EquipItem item;
    item.ability.push_back({.ability_id = 4, .ability_effect_param = {1, 2, 3, 4, 5}});
    const SEquipmentInfo inBattle(item);
    EXPECT_EQ(inBattle.ability1.effectParam5, 5);
    EXPECT_EQ(inBattle.ability2.abilityId, -1);
    EXPECT_ANY_THROW(EquipFunction::GetEquipItem(5));
}

}
