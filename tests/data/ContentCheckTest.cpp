#include "review/ContentCheck.hpp"
#include "GameTypes.hpp"
#include "support/engine/ContentFolder.hpp"

#include <gtest/gtest.h>

#include <cstring>

namespace {

struct Mistake {
    const char *path, *right, *wrong, *told;
};

void Make(Content& content, const Mistake& mistake) {
    std::string text = content.Read(mistake.path);
    const std::size_t place = text.find(mistake.right);
    ASSERT_NE(place, text.npos) << mistake.path << " has no " << mistake.right;
    content.Add(mistake.path, text.replace(place, std::strlen(mistake.right), mistake.wrong));
}

/// Nothing when it is taken.
std::string Told(const Content& content) {
    try {
        CheckContent(content);
    } catch (const std::runtime_error& error) {
        return error.what();
    }
    return "";
}

class ContentCheck : public testing::Test {
protected:
    const Content written = GameContent(CONTENT_FOLDER);
};

TEST_F(ContentCheck, TakesWhatComesWithTheGame) {
    EXPECT_EQ(Told(written), "");
}

TEST_F(ContentCheck, NamesTheCellThatCantBeRead) {
    constexpr const char* PRICES = "master/ShopGroup/trading_item.json";
    for (const Mistake& mistake :
         {Mistake{PRICES, R"("price": )", R"("price": "cheap", "x": )",
                  R"(master/ShopGroup/trading_item.json, row 1, price: "cheap" can't stand there)"},
          Mistake{PRICES, R"("price": )", R"("prise": )", ", prise: there is no such column"},
          Mistake{PRICES, R"("price": )", R"("price": 9876543210, "x": )", ", price: 9876543210 can't stand there"},
          Mistake{PRICES, "},", "}", "master/ShopGroup/trading_item.json: "},
          Mistake{"master/ShopGroup/trading_group.json", R"("end_date": "2)", R"("end_date": "x2)", ", end_date: "},
          Mistake{"characters/chr_0016_pico.json", R"("rarity": 0)", R"("rarity": "rare")",
                  "characters/chr_0016_pico.json: Invalid JSON type for rarity"},
          Mistake{"master/StoryGroup/story_item_drop.json", R"("story_drop_item1_id")", R"("item1_id")",
                  "story_item_drop.json: a row lacks story_drop_item1_id"},
          Mistake{"stories/meadow.json", R"("number": 3)", R"("number": "three")",
                  "stories/meadow.json: battle 3 from the top: Invalid JSON type for number"},
          Mistake{"stories/meadow.json", R"(["fae", "cleo"])", R"(["fay", "cleo"])",
                  "stories/meadow.json: battle 3 from the top: nobody is called fay"},
          Mistake{"draws/fresh-from-the-oven.json", "@week+4 14:59", "2026-12-32 14:59",
                  "draws/fresh-from-the-oven.json, ends: no such date"},
          Mistake{"draws/fresh-from-the-oven.json", "@week 15:00", "@week+5 15:00",
                  "draws/fresh-from-the-oven.json: it ends before it begins"}}) {
        Content content = written;
        Make(content, mistake);
        const std::string told = Told(content);
        EXPECT_NE(told.find(mistake.told), told.npos) << mistake.wrong << ": " << told;
    }
}

TEST_F(ContentCheck, ListsTheWordsThatSayNothing) {
    Content content = written;
    Make(content, {"stories/meadow.json", R"("stage")", R"("stadge")", ""});
    Make(content, {"stories/lantern-bakery.json", R"("after_story_demo_id")", R"("after_demo")", ""});
    Make(content, {"stories/kettle-top.json", R"("battles")", R"("battels")", ""});
    Make(content, {"characters/chr_0016_pico.json", R"("hairStyle")", R"("hairstyle")", ""});
    const std::string told = Told(content);
    for (const char* const line : {"stories/kettle-top.json: it has no battles",
                                   "characters/chr_0016_pico.json, look: \"hairstyle\" says nothing",
                                   "stories/lantern-bakery.json: battle 3 from the top, columns: \"after_demo\" says",
                                   "stories/meadow.json: \"stadge\" says nothing"})
        EXPECT_NE(told.find(line), told.npos) << line << " isn't in\n" << told;
}

TEST_F(ContentCheck, NamesWhoseNumberASheetTakes) {
    Content content = written;
    Make(content, {"stories/welcome-back-soup.json", R"("id": 61)", R"("id": 60)", ""});
    Make(content, {"stories/kettle-top.json", R"("area": 3)", R"("area": 2)", ""});
    Make(content, {"draws/fresh-from-the-oven.json", R"("id": 4)", R"("id": 5)", ""});
    const std::string told = Told(content);
    for (const char* const line : {"stories/welcome-back-soup.json: id 60 belongs to stories/lantern-bakery.json",
                                   "stories/kettle-top.json: area 2 belongs to stories/harbour.json",
                                   "draws/fresh-from-the-oven.json: id 5 belongs to draws/a-light-in-the-fog.json"})
        EXPECT_NE(told.find(line), told.npos) << line << " isn't in\n" << told;

    content = written;
    Make(content, {"draws/fresh-from-the-oven.json", R"("id": 4)", R"("id": 6)", ""});
    Make(content, {"stories/welcome-back-soup.json", R"("id": 61)", R"("id": 80)", ""});
    EXPECT_EQ(Told(content), "stories/welcome-back-soup.json: id 80 belongs to master/StoryGroup/story_top.json\n"
                             "draws/fresh-from-the-oven.json: id 6 belongs to master/GashaGroup/gasha_series.json");
}

TEST_F(ContentCheck, ListsAllThatLeadsNowhere) {
    Content content = written;
    content.Hide({"pictures/ui/texture/creative/gasha_top_00004.png"});
    std::string lines = "sprites/ui/texture/creative/gasha_top_00004.json: there is no file pictures/";
    for (const Mistake& mistake :
         {Mistake{"master/ShopGroup/trading_item.json", R"("item_id": 10)", R"("item_id": 99)",
                  "master/ShopGroup/trading_item.json, row 1, item_id: there is no 99 in item_shard"},
          Mistake{"stories/meadow.json", R"("number": 3, )", R"("number": 3, "drops": 99, )",
                  "stories/meadow.json: battle 3 from the top, drops: there is no 99 in story_item_drop"},
          Mistake{"stories/meadow.json", R"("number": 4, )", R"("number": 4, "stage": 99, )",
                  "stories/meadow.json: battle 4 from the top, stage: there is no 99 in stage_master"},
          Mistake{"master/GashaGroup/gasha_table.json", R"("gasha_pack_id": 3)", R"("gasha_pack_id": 99)",
                  "master/GashaGroup/gasha_table.json, row 4, gasha_pack_id: there is no 99 in gasha_pack"},
          Mistake{"master/MissionGroup/mission_master.json", R"("mission_condition_id": 2)",
                  R"("mission_condition_id": 992)", ", mission_condition_id: there is no 992 in mission_condition"},
          Mistake{"master/CharacterGroup/character_skill_spec_master.json", R"("skill_ability_id": 11)",
                  R"("skill_ability_id": 9911)", ", skill_ability_id: there is no 9911 in ability_master"},
          Mistake{"master/AbilityGroup/ability_effect_master.json", R"("target": 12)", R"("target": 14)",
                  "master/AbilityGroup/ability_effect_master.json, row 5, target: 14 can't stand there"},
          Mistake{"master/GashaGroup/gasha_pack.json", R"("gasha_pack_detail_id": 6)", R"("gasha_pack_detail_id": 99)",
                  "master/GashaGroup/gasha_pack.json, row 6, gasha_pack_detail_id: there is no text GSP_0099"},
          Mistake{"data/ui/icon/menuchara.json", "characters/chr_0001_aki", "characters/chr_0001",
                  "data/ui/icon/menuchara.json, 1: there is no file sprites/characters/chr_0001.json"}}) {
        Make(content, mistake);
        lines += std::string("\n") + mistake.told;
    }
    const std::string told = Told(content);
    std::istringstream expected(lines);
    for (std::string line; std::getline(expected, line);)
        EXPECT_NE(told.find(line), told.npos) << line << " isn't in\n" << told;
}

}
