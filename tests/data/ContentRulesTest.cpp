#include "data/ItemCategory.hpp"
#include "data/master/MasterGroups.hpp"
#include "engine/format/Format.hpp"
#include "engine/format/ParseNumber.hpp"
#include "support/client/DataBase.hpp"
#include "support/engine/ContentFolder.hpp"

#include <gtest/gtest.h>

#include <set>

namespace {

/// What the rows of the game owe each other beyond the ids that they name: where they don't agree, a screen stays empty
/// or a battle doesn't begin.
class ContentRules : public testing::Test {
protected:
    ContentRules() { AddDataBase(engine); }

    enum BattleType { EPISODE = 0, TRAINING = 3, RANKING = 4, LESSON = 5 };

    static std::int32_t TypeOf(std::int32_t storyMasterId) {
        const auto battle = story_master::GetData(storyMasterId);
        return battle ? battle->story_type : -1;
    }

    TestEngine engine{{}, Content(CONTENT_FOLDER)};
};

TEST_F(ContentRules, BattlesStandWhereTheyAreLookedFor) {
    for (const story_main& row : story_main::data()) {
        const std::array battles{row.story_master_normal_id, row.story_master_hard_id, row.story_master_zephyk_id,
                                 row.story_master_despair_id};
        for (std::size_t difficulty = 0; difficulty < battles.size(); difficulty++) {
            EXPECT_EQ(TypeOf(battles[difficulty]), EPISODE) << battles[difficulty];
            EXPECT_EQ(story_master::GetData(battles[difficulty])->difficulty_type, difficulty) << battles[difficulty];
        }
        EXPECT_TRUE(std::ranges::any_of(story_area::data(), [&](const story_area& area) {
            return area.story_part_id == row.story_part_id && area.story_chapter_id == row.story_chapter_id;
        })) << row.id;
    }
    for (const story_train& row : story_train::data())
        EXPECT_EQ(TypeOf(row.story_master_id), TRAINING) << row.story_master_id;
    for (const ranking_event_stages& row : ranking_event_stages::data())
        EXPECT_EQ(TypeOf(row.story_master_id), RANKING) << row.story_master_id;
    for (const story_master& row : story_master::data())
        if (row.story_type == LESSON) {
            EXPECT_TRUE(story_party::GetData(row.enemy_story_party_id + 1))
                << "the player's own in " << row.story_master_id;
            EXPECT_LT(row.story_unlock_id, 0) << "lessons wait for each other";
        }
    for (const story_train_group& row : story_train_group::data())
        EXPECT_TRUE(row.play_timing == "0" || row.play_timing.find_first_not_of("1234567") == std::string::npos)
            << row.category_id;
}

TEST_F(ContentRules, EveryKindOfChallengeIsMetSomewhere) {
    constexpr int KINDS = 33;
    std::set<int> kinds;
    for (const story_challenge_master& row : story_challenge_master::data())
        kinds.insert({row.challenge1_id, row.challenge2_id, row.challenge3_id});
    for (int kind = 0; kind < KINDS; kind++)
        EXPECT_TRUE(kinds.contains(kind)) << kind;
}

TEST_F(ContentRules, SkillsLieInTheRangesOfTheirKinds) {
    const auto abilityOf = [](std::int32_t skillId) {
        return character_skill_spec_master::GetData(skillId)->skill_ability_id;
    };
    for (const character_spec_master_novir& row : character_spec_master_novir::data()) {
        for (const std::int32_t id : {row.charge_skill_a_id, row.charge_skill_b_id, row.charge_skill_c_id})
            EXPECT_LT(abilityOf(id), 10000) << id;
        const std::int32_t team = abilityOf(row.team_skill_id);
        EXPECT_TRUE(10000 <= team && team < 30000) << team;
        for (const std::int32_t id : {row.passive_skill_id1, row.passive_skill_id2, row.passive_skill_id3})
            EXPECT_TRUE(30000 <= abilityOf(id) && abilityOf(id) < 70000) << id;
    }
    for (const character_property_master& row : character_property_master::data())
        EXPECT_TRUE(row.character_id < 7000 || row.character_id == 9000) << row.character_id;
}

TEST_F(ContentRules, ClassesAndLevelsFollowEachOther) {
    constexpr std::size_t CLASSES = 7;
    constexpr int LEVELS = 999;
    for (const boost_class_up_master& row : boost_class_up_master::data()) {
        EXPECT_EQ(row.table.size(), CLASSES);
        for (std::size_t i = 1; i < row.table.size(); i++)
            EXPECT_EQ(row.table[i].base_unlock_level, row.table[i - 1].boost_status1_param + 1) << i;
    }
    for (const int rarity : {0, 1, 2})
        EXPECT_EQ(std::ranges::count(exp_master::data(), rarity, &exp_master::rarity), LEVELS);
}

TEST_F(ContentRules, ScoresFallAndMissionsLeadSomewhere) {
    std::map<std::int32_t, std::int32_t> last;
    for (const ranking_score& row : ranking_score::data()) {
        const auto [step, isFirst] = last.try_emplace(row.score_id, row.value);
        EXPECT_TRUE(isFirst || row.value < step->second) << row.score_id;
        step->second = row.value;
    }
    constexpr int TURNS_LEFT = 1031, LINKED_ACCOUNT = 1, LINK = 23;
    const std::set<int> withoutScreen{4, 5, 17, 22};
    for (const mission_master& row : mission_master::data()) {
        EXPECT_FALSE(withoutScreen.contains(row.jump_type)) << row.mission_id;
        if (row.mission_condition_id == TURNS_LEFT)
            EXPECT_TRUE(story_master::GetData(row.param2_value)) << row.mission_id;
        if (row.mission_condition_id == LINKED_ACCOUNT)
            EXPECT_EQ(row.jump_type, LINK);
    }
}

TEST_F(ContentRules, EveryPlayerOfTheComputerHasAPartyAndAName) {
    std::set<std::int32_t> named;
    for (const ghoast_name& row : ghoast_name::data())
        named.insert(
            {row.story_party_id, row.story_party_id2, row.story_party_id3, row.story_party_id4, row.story_party_id5});
    for (const rating_matching_table& row : rating_matching_table::data())
        for (int id = ParseNumber<int>(row.ghost_id_min_1); id <= ParseNumber<int>(row.ghost_id_max_1); id++)
            EXPECT_TRUE(named.contains(id) && story_party::GetData(id)) << id;
    for (const trading_group& row : trading_group::data())
        EXPECT_EQ(row.trading_group_id < 2, row.requisite_item_type == master::ItemCategory::EXCHANGE)
            << "medals are taken in the first two shops";
}

TEST_F(ContentRules, EveryAssetThatATableNamesIsThere) {
    const Content content(CONTENT_FOLDER);
    const auto expect = [&](const std::string& path) { EXPECT_TRUE(content.Has(path)) << path; };
    constexpr std::int32_t PREVIEW = 9000; // nobody sees it
    for (const character_property_master& row : character_property_master::data())
        if (row.character_id != PREVIEW)
            for (const char* const folder : {"characters/", "faces/", "cards/", "cut-ins/"})
                expect("sprites/" + (folder + row.character_asset_name) + ".json");
    for (const stage_master& row : stage_master::data()) {
        expect("stages/" + row.battle_stage_asset_name + ".json");
        for (const char* const width : {"", "-wide"})
            expect("sprites/places/" + row.battle_stage_asset_name + width + ".json");
    }
    const auto expectPicture = [&](const std::string& name) { expect("pictures/ui/texture/" + name + ".png"); };
    for (const gasha_series& row : gasha_series::data())
        expectPicture(Format("creative/gasha_top_{0:D5}", {row.gasha_series_id}));
    for (const shop_package& row : shop_package::data())
        expectPicture("creative/" + row.icon);
    for (const vip_master& row : vip_master::data())
        expectPicture("creative/" + row.icon_asset_name);
    for (const trading_group& row : trading_group::data())
        expectPicture("creative/" + row.banner_name);
    for (const login_bonus_event_master& row : login_bonus_event_master::data())
        expectPicture(Format("creative/login_{0}", {row.login_bonus_event_id}));
    for (const story_event& row : story_event::data())
        expect(Format("localized/ja/banners/event_{0}/sprites/ui/texture/creative/event_{0}.json",
                      {row.story_event_part_id}));
    for (const mission_set_master& row : mission_set_master::data())
        for (const char* const size : {"hba", "wba"})
            expectPicture(Format("localize/mission/{0}_missiontype{1:D4}", {size, row.mission_type}));
    for (const ability_effect_master& row : ability_effect_master::data())
        expect("data/ability/" + row.function_asset_name + ".json");
    for (const story_party& row : story_party::data()) {
        if (!row.story_party_ai_asset_name.empty())
            expect("data/ai/" + row.story_party_ai_asset_name + ".json");
        if (!row.battle_bgm_asset_name.empty())
            expect("sound/" + row.battle_bgm_asset_name + ".acb");
    }
}

}
