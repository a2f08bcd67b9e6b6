#include "assets/holders/StoryDemoHolder.hpp"
#include "content/Sheets.hpp"
#include "content/Tales.hpp"
#include "data/master/MasterGroups.hpp"
#include "engine/format/Format.hpp"
#include "engine/text/ParseNumber.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "rules/battle/CharacterMasterProxy.hpp"
#include "rules/missions/MissionFunction.hpp"
#include "rules/story/StoryDefinitions.hpp"
#include "support/client/DataBase.hpp"
#include "support/engine/ContentFolder.hpp"

#include <gtest/gtest.h>

#include <regex>
#include <set>

namespace {

/// What the tables of the game owe each other beyond the ids that they name: where they don't agree, a screen stays
/// empty or a battle doesn't begin.
class ContentRules : public testing::Test {
protected:
    ContentRules() { AddDataBase(engine); }

    static void ExpectType(std::int32_t battleId, StoryType type) {
        const auto battle = story_master::GetData(battleId);
        ASSERT_TRUE(battle) << battleId;
        EXPECT_EQ(StoryType(battle->story_type), type) << battleId;
    }

    TestEngine engine;
};

TEST_F(ContentRules, BattlesAreOfTheirKind) {
    for (const story_main& episode : story_main::data()) {
        const std::array battles{episode.story_master_normal_id, episode.story_master_hard_id,
                                 episode.story_master_zephyk_id, episode.story_master_despair_id};
        for (std::size_t difficulty = 0; difficulty < battles.size(); difficulty++) {
            ExpectType(battles[difficulty], StoryType::Episode);
            EXPECT_EQ(story_master::GetData(battles[difficulty])->difficulty_type, int(difficulty));
        }
        EXPECT_TRUE(std::ranges::any_of(story_area::data(), [&](const story_area& area) {
            return area.story_part_id == episode.story_part_id && area.story_chapter_id == episode.story_chapter_id;
        })) << episode.id;
    }
    for (const story_train& training : story_train::data())
        ExpectType(training.story_master_id, StoryType::Train);
    for (const ranking_event_stages& stage : ranking_event_stages::data())
        ExpectType(stage.story_master_id, StoryType::RankEvent);
    for (const story_master& battle : story_master::data()) {
        if (StoryType(battle.story_type) != StoryType::Instruction)
            continue;
        EXPECT_TRUE(story_party::GetData(battle.enemy_story_party_id + 1))
            << "who fights in " << battle.story_master_id;
        EXPECT_LT(battle.story_unlock_id, 0) << "lessons follow each other by themselves";
    }
}

TEST_F(ContentRules, TheLastStageOfARankingEventNamesIt) {
    for (const ranking_event_stages& stage : ranking_event_stages::data()) {
        if (stage.stage_id != 4)
            continue;
        const auto party = story_party::GetData(story_master::GetData(stage.story_master_id)->enemy_story_party_id);
        EXPECT_TRUE(story_character_master::GetData(party->story_party_story_character3_id) ||
                    story_character_master::GetData(party->story_party_story_character2_id));
    }
}

TEST_F(ContentRules, ChallengesAndTimesCanBeRead) {
    std::set<std::int32_t> challenges;
    for (const story_challenge_master& row : story_challenge_master::data())
        challenges.insert({row.challenge1_id, row.challenge2_id, row.challenge3_id});
    for (std::int32_t kind = 0; kind < 33; kind++)
        EXPECT_TRUE(challenges.contains(kind)) << "nobody can try challenge " << kind;
    for (const story_train_group& category : story_train_group::data())
        EXPECT_TRUE(std::regex_match(category.play_timing, std::regex("0|[1-7]+"))) << category.play_timing;
    for (const story_character_master& fighter : story_character_master::data())
        EXPECT_TRUE(std::regex_match(fighter.card_id, std::regex("\\d{4}_\\d{4}"))) << fighter.story_character_id;
}

TEST_F(ContentRules, SkillsLieWhereTheBattleLooksForThem) {
    const auto expectAbility = [](std::int32_t skillId, std::int32_t first, std::int32_t end) {
        const auto skill = character_skill_spec_master::GetData(skillId);
        ASSERT_TRUE(skill) << "there is no skill " << skillId;
        const std::int32_t ability = skill->skill_ability_id;
        EXPECT_TRUE(first <= ability && ability < end) << "skill " << skillId;
    };
    for (const character_spec_master_novir& spec : character_spec_master_novir::data()) {
        for (const std::int32_t id : {spec.charge_skill_a_id, spec.charge_skill_b_id, spec.charge_skill_c_id}) {
            expectAbility(id, 0, 10000);
            const auto skill = character_skill_spec_master::GetData(id);
            const auto ability = skill ? ability_master::GetData(skill->skill_ability_id) : nullptr;
            ASSERT_TRUE(ability) << "skill " << id << " has no ability";
            EXPECT_EQ(ability->ability_name_id, id);
            EXPECT_TRUE(1 <= skill->arts_ability_type && skill->arts_ability_type <= 9) << "speed of " << id;
        }
        expectAbility(spec.team_skill_id, 10000, 30000);
        for (const std::int32_t id : {spec.passive_skill_id1, spec.passive_skill_id2, spec.passive_skill_id3})
            expectAbility(id, 30000, 70000);
    }
    for (const character_property_master& row : character_property_master::data())
        EXPECT_TRUE(row.character_id < 7000 || row.character_id == 9000) << row.character_id;
}

TEST_F(ContentRules, ClassesFollowEachOther) {
    for (const boost_class_up_master& classes : boost_class_up_master::data()) {
        EXPECT_EQ(classes.table.size(), 7U);
        for (std::size_t i = 1; i < classes.table.size(); i++)
            EXPECT_EQ(classes.table[i].base_unlock_level, classes.table[i - 1].boost_status1_param + 1)
                << "a class begins where the one before it ends";
    }
}

TEST_F(ContentRules, ScoresCountFromTheHighestStepDown) {
    std::map<std::int32_t, std::int32_t> lastValues;
    for (const ranking_score& step : ranking_score::data()) {
        const auto [last, isFirst] = lastValues.try_emplace(step.score_id, step.value);
        EXPECT_TRUE(isFirst || step.value < last->second) << step.score_id << ": " << step.value;
        last->second = step.value;
    }
}

TEST_F(ContentRules, MissionsAndShopsLeadSomewhere) {
    for (const mission_master& mission : mission_master::data()) {
        EXPECT_FALSE((std::set<int>{4, 5, 17, 22}).contains(mission.jump_type))
            << "no such screen: " << mission.mission_id;
        const bool isFriend = mission.jump_type == 6, isBattle = mission.jump_type == 21;
        EXPECT_TRUE(!isFriend || mission.jump_param <= 0 || character_property_master::GetData(mission.jump_param))
            << mission.mission_id; // without one it leads to the list of friends
        EXPECT_TRUE(!isBattle || story_master::GetData(mission.jump_param)) << mission.mission_id;
        if (mission.mission_condition_id == 1) { // to link the account
            EXPECT_EQ(mission.param1_value, 1) << "that is done once";
            EXPECT_EQ(mission.jump_type, 23);
        }
        if (mission.mission_condition_id == MissionFunction::TURNS_TO_SPARE)
            EXPECT_TRUE(story_master::GetData(mission.param2_value)) << "which battle? " << mission.mission_id;
    }
    for (const trading_group& group : trading_group::data())
        EXPECT_EQ(group.trading_group_id < 2, group.requisite_item_type == master::ItemCategory::EXCHANGE)
            << "medals are taken by the first two groups: " << group.trading_group_id;
    std::set<int> known;
    for (const trading_item& ware : trading_item::data())
        EXPECT_TRUE(known.insert(ware.trading_item_id).second && std::min(ware.price, ware.discount_price) >= 0)
            << "twice, or for less than nothing: " << ware.trading_item_id;
}

/// A star marks it.
TEST_F(ContentRules, TheSeventhDayOfALoginBonusBringsSomethingElse) {
    constexpr int WEEK = 7;
    const auto expect = [](const auto& days, auto itemOf) {
        for (std::size_t day = WEEK; day <= days.size(); day += WEEK)
            EXPECT_NE(itemOf(days[day - 1]), itemOf(days[day - 2])) << "day " << day;
    };
    for (const login_bonus_item_table& bonus : login_bonus_item_table::data())
        expect(bonus.table, [](const auto& day) { return std::pair(day.item1_category_id, day.item1_id); });
    for (const login_bonus_first_item_master& bonus : login_bonus_first_item_master::data())
        expect(bonus.table, [](const auto& day) { return std::pair(day.item_category, day.item_id); });
}

TEST_F(ContentRules, TheComputerHasAPartyAndANameForEachRank) {
    std::set<std::int32_t> named;
    std::set<std::string> known;
    for (const ghoast_name& row : ghoast_name::data())
        for (const std::int32_t party :
             {row.story_party_id, row.story_party_id2, row.story_party_id3, row.story_party_id4, row.story_party_id5})
            if (party > 0) {
                named.insert(party);
                EXPECT_TRUE(known.insert(row.name).second) << row.name << " is met with two teams";
            }
    std::int32_t power = 0, beginners = 0;
    for (const rating_matching_table& row : rating_matching_table::data()) {
        EXPECT_EQ(row.wp_min, std::exchange(power, row.wp_max + 1)) << "somebody finds nobody";
        for (std::int32_t id = std::stoi(row.ghost_id_min_1); id <= std::stoi(row.ghost_id_max_1); id++) {
            const auto party = story_party::GetData(id);
            ASSERT_TRUE(party && named.contains(id)) << id;
            std::int32_t real = 0;
            for (const std::int32_t member :
                 {party->story_party_story_character1_id, party->story_party_story_character2_id,
                  party->story_party_story_character3_id, party->story_party_story_character4_id,
                  party->story_party_story_character5_id, party->story_party_story_character6_id})
                real += CharacterMasterProxy::OfStory(member).unit_parameter().total_power;
            beginners = beginners > 0 ? beginners : real;      // the first party's
            const std::int32_t shown = (real + beginners) / 2; // as if three of the six had hardly grown
            EXPECT_TRUE(party->ghost_power_min <= shown && shown <= party->ghost_power_max) << id << ": " << shown;
        }
    }
}

TEST_F(ContentRules, EverySceneThatABattleTellsIsWrittenAndTranslated) {
    Content content(CONTENT_FOLDER);
    AddTales(content);
    for (const std::string& path : content.PathsIn("data/demo/scenario/"))
        for (const AdvRow& row : FromJsonText<StoryDemoScenarioData>(content.Read(path)).book) {
            if (row.command != AdvRow::TEXT)
                continue;
            const std::string who = row.Get("Arg1");
            EXPECT_TRUE(who.empty() || content.Has("characters/" + who + ".json")) << path << ": nobody is " << who;
            EXPECT_TRUE(row.Get("Text").starts_with("DEM_")) << path << ": no translation of " << row.Get("Text");
        }
    for (const story_master& battle : story_master::data())
        for (const std::int32_t id : {battle.before_story_demo_id, battle.after_story_demo_id})
            EXPECT_TRUE(id < 0 || content.Has(Format("data/demo/scenario/{0:D8}.json", {id}))) << id;
}

TEST_F(ContentRules, EverySpriteHasItsPicture) {
    const Content content(CONTENT_FOLDER);
    const std::regex names(R"re("picture": "([^"]+)")re");
    for (const std::string& path : content.PathsIn("sprites/")) {
        const std::string sprite = content.Read(path);
        std::smatch picture;
        EXPECT_TRUE(std::regex_search(sprite, picture, names) && content.Has("pictures/" + picture.str(1))) << path;
    }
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
        for (const char* const width : {"", "-wide", "-wide-1", "-wide-2", "-wide-3", "-wide-4"})
            expect("sprites/places/" + row.battle_stage_asset_name + width + ".json");
        if (row.show_flag) // players choose it by the text with its own number
            EXPECT_EQ(row.battle_stage_name_id, row.battle_stage_id) << "the name of another place";
    }
    const auto expectPicture = [&](const std::string& name) { expect("pictures/ui/texture/" + name + ".png"); };
    for (const gasha_series& row : gasha_series::data())
        expectPicture(Format("creative/gasha_top_{0:D5}", {row.gasha_series_id}));
    for (const shop_package& row : shop_package::data())
        expectPicture("creative/" + row.icon);
    for (const vip_master& row : vip_master::data())
        expectPicture("creative/" + row.icon_asset_name);
    for (const trading_group& row : trading_group::data())
        expect(Format(
            "localized/ja/banners/{0}/sprites/ui/texture/{1}/{0}.json",
            {row.banner_name, row.requisite_item_type == master::ItemCategory::EXCHANGE ? "localize" : "creative"}));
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
