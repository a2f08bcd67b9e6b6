#include "assets/holders/StoryDemoHolder.hpp"
#include "content/Tales.hpp"
#include "data/master/MasterGroups.hpp"
#include "rules/battle/CharacterMasterProxy.hpp"
#include "support/client/DataBase.hpp"
#include "support/engine/ContentFolder.hpp"

#include <gtest/gtest.h>

#include <set>

namespace {

/// What the game's own content has beyond what any content needs (`CheckContent`).
class ContentRules : public testing::Test {
protected:
    ContentRules() { AddDataBase(engine); }

    TestEngine engine;
};

TEST_F(ContentRules, EveryChallengeCanBeTried) {
    std::set<std::int32_t> challenges;
    for (const story_challenge_master& row : story_challenge_master::data())
        challenges.insert({row.challenge1_id, row.challenge2_id, row.challenge3_id});
    for (std::int32_t kind = 0; kind < 33; kind++)
        EXPECT_TRUE(challenges.contains(kind)) << kind;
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

TEST_F(ContentRules, TheComputersPartiesAreAsStrongAsTheyLook) {
    std::int32_t beginners = 0;
    for (const rating_matching_table& row : rating_matching_table::data())
        for (std::int32_t id = std::stoi(row.ghost_id_min_1); id <= std::stoi(row.ghost_id_max_1); id++) {
            const auto party = story_party::GetData(id);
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

TEST(Tales, AreTranslated) {
    Content content(CONTENT_FOLDER);
    AddTales(content);
    for (const std::string& path : content.PathsIn("data/demo/scenario/"))
        for (const AdvRow& row : FromJsonText<StoryDemoScenarioData>(content.Read(path)).book)
            if (row.command == AdvRow::TEXT)
                EXPECT_TRUE(row.Get("Text").starts_with("DEM_")) << path << ": " << row.Get("Text");
}

}
