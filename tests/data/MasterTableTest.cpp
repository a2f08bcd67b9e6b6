#include "data/master/MasterGroups.hpp"
#include "support/client/DataBase.hpp"

#include <gtest/gtest.h>

namespace {

/// Reads groups as the data server sends them.
class MasterTableTest : public testing::Test {
protected:
    MasterTableTest() { manager.original = {}; }

    void Load(const std::string& file, const std::string& tables) {
        const std::size_t position = OriginalMasterData::PositionOf(file);
        manager.original.Replace(position,
                                 OriginalMasterData::GroupTypes()[position].read(R"({"data_": {)" + tables + "}}"));
    }

    TestEngine engine;
    MasterDataManager& manager = AddDataBase(engine);
};

TEST_F(MasterTableTest, FirstRowOfAnIdWinsAndMissesAreNothing) {
    EXPECT_FALSE(demo::GetData(1)) << "before anything was loaded";
    EXPECT_TRUE(demo::data().empty());
    Load("DemoGroup", R"("demo_": {"data_": [
        {"demo_id_": 7, "related_id_type_": 1, "related_id_": 5},
        {"related_id_": 6, "unknown_": {"a": [1]}, "demo_id_": 3},
        {"demo_id_": 7, "related_id_type_": 0, "related_id_": 5}]})");
    EXPECT_EQ(demo::GetData(7)->related_id_type, 1);
    EXPECT_EQ(demo::GetData(3)->related_id, 6) << "whatever the order of the columns";
    EXPECT_EQ(demo::GetData(3)->related_id_type, 0) << "a column that the file lacks";
    EXPECT_FALSE(demo::GetData(-1));
    ASSERT_EQ(demo::data().size(), 3U);
    EXPECT_EQ(demo::data()[1].ID(), 3);
    EXPECT_EQ(demo::GetDemoProductionId(demo::RelatedIdType::StoryTop, 5), 7);
    EXPECT_EQ(demo::GetDemoProductionId(demo::RelatedIdType::StoryTop, 6), 3);
    EXPECT_EQ(demo::GetDemoProductionId(demo::RelatedIdType::StoryMaster, 6), -1);
}

TEST_F(MasterTableTest, RowsOutliveTheirTable) {
    Load("SettingGroup", R"("common_setting_": {"data_": [{"keyname_": "a", "value_": "a long text of its own"}]})");
    const auto old = common_setting::GetData("a");
    const MasterRows<common_setting> rows = common_setting::data();
    Load("SettingGroup", "");
    EXPECT_FALSE(common_setting::GetData("a"));
    EXPECT_EQ(old->value, "a long text of its own");
    EXPECT_EQ(rows.size(), 1U);
}

TEST_F(MasterTableTest, DamagedFilesThrow) {
    const auto read = OriginalMasterData::GroupTypes()[0].read;
    for (const char* text : {"", "[]", "{}", R"({"data_": {"boost_panel_master_": {"data_": [7]}}})",
                             R"({"data_": {"boost_panel_master_": {"data_": [{"boost_panel_master_id_": "x"}]}}})"})
        EXPECT_ANY_THROW(read(text)) << text;
}

TEST_F(MasterTableTest, StepsOfAScoreAreTriedInTheirOrder) {
    Load("RankEventGroup", R"("ranking_score_": {"data_": [
        {"score_id_": 7, "score_type_": 2, "value_": 100, "score_point_": 5},
        {"score_id_": 7, "score_type_": 2, "value_": 50, "score_point_": 3}]})");
    struct Case {
        int target;
        const char* inequality;
        int points;
    };
    for (const auto& [target, inequality, points] : {Case{100, "<=", 5}, Case{99, "<=", 3}, Case{49, "<=", 0},
                                                     Case{50, "==", 3}, Case{60, ">=", 5}, Case{100, "<", 0}})
        EXPECT_EQ(ranking_score::GetScorePoint(7, target, inequality), points) << target << inequality;
    EXPECT_EQ(ranking_score::GetScorePoint(8, 100, "<="), 0);
    EXPECT_EQ(ranking_score::GetScoreType(7), 2);
    EXPECT_EQ(ranking_score::GetScoreType(8), 0);
}

TEST_F(MasterTableTest, PiecesOfEquipmentAreListedByPart) {
    Load("ItemGroup", R"("item_equipment_": {"data_": [
        {"item_id_": 1, "group_id_": 3, "slot3_ability_table_id_": 9}, {"item_id_": 2}, {"item_id_": 3, "group_id_": 3}]})");
    const auto parts = item_equipment::AllDataByPart();
    ASSERT_EQ(parts.size(), 2U);
    ASSERT_EQ(parts[0].size(), 2U);
    EXPECT_EQ(parts[0][1]->item_id, 3);
    EXPECT_EQ(parts[1][0]->item_id, 2);
    EXPECT_EQ(parts[0][0]->GetSlotAbilityTableID(2), 9);
    EXPECT_EQ(parts[0][0]->GetSlotAbilityTableID(3), -1);
    EXPECT_EQ(parts[0][0]->GetSlotAbilityTableID(-1), -1);
}

TEST_F(MasterTableTest, PartyScoresItsSpecialCharacters) {
    Load("EventGroup", R"("event_special_character_": {"data_": [
        {"event_type_": 1, "event_group_id_": 4, "special_character_id_": 9, "score_bonus_value_": 10},
        {"event_type_": 1, "event_group_id_": 4, "special_character_id_": 10, "score_bonus_value_": 5},
        {"event_type_": 1, "event_group_id_": 5, "special_character_id_": 11, "score_bonus_value_": 100}]})");
    EXPECT_EQ(event_special_character::GetScoreBonusOfParty({9, 10, 9, 11, -1}, 4, 1), 25);
    EXPECT_EQ(event_special_character::GetScoreBonusOfParty({}, 4, 1), 0);
}

TEST_F(MasterTableTest, EffectsSayWhomTheyHelpOrHarm) {
    struct Case {
        int group, target;
        std::string own, another;
    };
    for (const auto& [group, target, own, another] :
         {Case{0, -3, "Buff", ""}, Case{1, 10, "", "DeBuff"}, Case{1110, 25, "Buff", "Buff"}, Case{11, 9, "DeBuff", ""},
          Case{-1, 29, "DeBuff", "DeBuff"}, Case{0, 30, "", ""}, Case{0, -10, "", ""}}) {
        Load("AbilityGroup", R"("ability_effect_master_": {"data_": [{"ability_effect_id_": 4, "group_": )" +
                                 std::to_string(group) + R"(, "target_": )" + std::to_string(target) + "}]}");
        ability_master ability;
        ability.ability_effect1_id = ability.ability_effect2_id = -1;
        ability.ability_effect3_id = 4;
        ability.ability_effect4_id = 5; // has no row
        ability.ability_effect5_id = -1;
        std::vector<std::string> ownNames, anotherNames;
        ability.GetBuffDeBuffName(&ownNames, &anotherNames);
        ability.GetBuffDeBuffName(nullptr, nullptr);
        EXPECT_EQ(ownNames, own.empty() ? std::vector<std::string>() : std::vector{own}) << group << ", " << target;
        EXPECT_EQ(anotherNames, another.empty() ? std::vector<std::string>() : std::vector{another}) << target;
    }
}

TEST(SkillLevel, ValuesFollowTheNumberOfCosmos) {
    character_skill_level_table::Table level;
    level.power1 = 10;
    level.power7 = 70;
    level.time_count1_e2 = 3;
    level.param1 = 1;
    level.param7 = 7;
    EXPECT_EQ(level.GetPower(0), 10);
    EXPECT_EQ(level.GetPower(7), 70);
    EXPECT_EQ(level.GetPower(9), 10);
    EXPECT_EQ(level.GetTimeCount(2, 0), 3);
    EXPECT_EQ(level.GetTimeCount(6, 3), 0);
    EXPECT_EQ(level.GetTimeCount(2, 8), 0);
    EXPECT_EQ(level.ParamsByCosmo(1), (std::array<float, 8>{1, 1, 0, 0, 0, 0, 0, 7}));
    EXPECT_EQ(level.ParamsByCosmo(0), (std::array<float, 8>{}));
}

TEST(Ability, KindDecidesTheFormatOfItsTexts) {
    struct Case {
        int id;
        const char* format;
    };
    for (const auto& [id, format] :
         {Case{5, "CSN_{0:D5}"}, Case{29999, "TEN_{0:D5}"}, Case{30000, "PSN_{0:D5}"}, Case{70000, "CSN_{0:D5}"},
          Case{100000, "EAN_{0:D4}"}, Case{500000, "SEN_{0:D6}"}, Case{1100000, "SEN_{0:D6}"}, Case{-1, "CSN_{0:D5}"}})
        EXPECT_EQ(ability_master::GetLocalizeKeyFromatName(id), format) << id;
    ability_master ability;
    ability.ability_effect5_id = 55;
    EXPECT_EQ(ability.EffectID(5), 55);
    EXPECT_EQ(ability.EffectID(0), -1);
    EXPECT_EQ(ability.EffectID(6), -1);
}

}
