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
    void ExpectAllTold(const std::vector<Mistake>& mistakes) const {
        Content content = written;
        for (const Mistake& mistake : mistakes)
            Make(content, mistake);
        const std::string told = Told(content);
        for (const Mistake& mistake : mistakes)
            EXPECT_NE(told.find(mistake.told), told.npos) << mistake.told << " isn't in\n" << told;
    }

    const Content written = GameContent(CONTENT_FOLDER);
};

TEST_F(ContentCheck, TakesWhatComesWithTheGame) {
    EXPECT_EQ(Told(written), "");
}

TEST_F(ContentCheck, ListsAllFilesThatCantBeRead) {
    ExpectAllTold({{"master/ShopGroup/trading_item.json", "},", "}", "master/ShopGroup/trading_item.json: "},
                   {"characters/chr_0016_pico.json", R"("rarity": 0)", R"("rarity": "rare")",
                    "characters/chr_0016_pico.json: Invalid JSON type for rarity"},
                   {"stories/meadow.json", R"("number": 3)", R"("number": "three")",
                    "stories/meadow.json: battle 3 from the top: Invalid JSON type for number"}});
    // Nor do they hide what is wrong elsewhere.
    ExpectAllTold({{"master/ShopGroup/trading_item.json", "},", "}", "master/ShopGroup/trading_item.json: "},
                   {"stories/harbour.json", "},", "}", "stories/harbour.json: "},
                   {"characters/chr_0016_pico.json", R"("element": ")", R"("element": "un)",
                    "characters/chr_0016_pico.json, element: balance.json has no \"un"},
                   {"stories/meadow.json", R"("stage")", R"("stadge")", "stories/meadow.json: \"stadge\" says nothing"},
                   {"texts/STR.json", R"("en": "Continue")", R"("en": "")",
                    "texts/STR.json, STR_0310: there are no words in English"},
                   {"motions/claws.json", R"("Chest")", R"("Chset")", "a rig has no node Chset"}});
    ExpectAllTold({{"characters/chr_0016_pico.json", R"("rarity": 0)", R"("rarity": 7)",
                    "characters/chr_0016_pico.json: rarity: 7 can't stand there"},
                   {"stories/meadow.json", "[[1, 2], [60, 5], [150, 8], [300, 12]]", "[]",
                    "stories/meadow.json, levels: each difficulty has its own"}});
    ExpectAllTold({{"stories/lantern-bakery.json", R"("number": 1,)", R"("number": 1, "challenges": [],)",
                    "stories/lantern-bakery.json: battle 1 from the top: challenges: there is none"}});
    ExpectAllTold({{"master/StoryGroup/story_item_drop.json", R"("story_drop_item1_id")", R"("item1_id")",
                    "story_item_drop.json: a row lacks story_drop_item1_id"}});
}

/// Whoever publishes an event reads once what is wrong with it.
TEST_F(ContentCheck, ListsAllOtherMistakesAtOnce) {
    constexpr const char *PRICES = "master/ShopGroup/trading_item.json", *MEADOW = "stories/meadow.json",
                         *BAKERY = "stories/lantern-bakery.json", *OVEN = "draws/fresh-from-the-oven.json",
                         *FOG = "draws/a-light-in-the-fog.json", *PICO = "characters/chr_0016_pico.json",
                         *FILM = "data/demo/production/000000001.json";
    ExpectAllTold({
        // Cells of tables
        {PRICES, R"("price": 10)", R"("price": "cheap")", ", row 1, price: \"cheap\" can't stand there"},
        {PRICES, R"("price": 6)", R"("prise": 6)", ", row 2, prise: there is no such column"},
        {PRICES, R"("price": 4)", R"("price": 9876543210)", ", row 3, price: 9876543210 can't stand there"},
        {PRICES, R"("discount_price": 1,)", R"("discount_price": -1,)",
         ", row 4, discount_price: -1 can't stand there"},
        {PRICES, R"("item_id": 10)", R"("item_id": 99)", ", row 1, item_id: there is no 99 in item_shard"},
        {"master/ShopGroup/trading_group.json", R"("@month 15:00")", R"("@week 25:00")",
         "trading_group.json, row 1, start_date: \"@week 25:00\" can't stand there"},
        {"master/GashaGroup/gasha_table.json", R"("gasha_pack_id": 3)", R"("gasha_pack_id": 99)",
         "master/GashaGroup/gasha_table.json, row 4, gasha_pack_id: there is no 99 in gasha_pack"},
        {"master/MissionGroup/mission_master.json", R"("mission_condition_id": 2)", R"("mission_condition_id": 992)",
         ", mission_condition_id: there is no 992 in mission_condition"},
        {"master/CharacterGroup/character_skill_spec_master.json", R"("skill_ability_id": 11)",
         R"("skill_ability_id": 9911)", ", skill_ability_id: there is no 9911 in ability_master"},
        {"master/AbilityGroup/ability_effect_master.json", R"("target": 12)", R"("target": 14)",
         "master/AbilityGroup/ability_effect_master.json, row 5, target: 14 can't stand there"},
        {"master/CharacterGroup/character_skill_spec_master.json", R"("skill_id": 163,)", R"("skill_id": 9163,)",
         "characters/chr_0016_pico.json, charge_skill_c_id: there is no 163 in character_skill_spec_master"},
        {"master/AbilityGroup/ability_master.json", R"("on_hit")", R"("on_hti")",
         "master/AbilityGroup/ability_master.json, row 32: there is no file data/ability/on_hti.json"},
        {"master/LoginBonusGroup/login_bonus_event_master.json", R"("title_id": 1)", R"("title_id": 91)",
         ", title_id: there is no text LOG_0091"},
        {"master/EventGroup/event_buff_effect.json", R"("event_buff_effect_type_id": 1,)",
         R"("event_buff_effect_type_id": 77,)", ", event_buff_effect_type_id: 77 can't stand there"},
        // What players would pay for without getting anything
        {"master/GashaGroup/gasha_table.json", R"("gasha_pack_id": 4)", R"("gasha_pack_id": 5)",
         "master/GashaGroup/gasha_pack.json, row 4, gasha_pack_id: there is no 4 in gasha_table.gasha_pack_id"},
        {"master/GashaGroup/gasha_table.json", R"("gasha_table_id": 7)", R"("gasha_table_id": 77)",
         "master/GashaGroup/gasha_table.json, row 77, gasha_table_id: there is no 77 in gasha_table_item"},
        {"master/ShopGroup/shop_package_item.json", R"("shop_package_id": 3)", R"("shop_package_id": 4)",
         "master/ShopGroup/shop_package.json, row 3, shop_package_id: there is no 3 in "
         "shop_package_item.shop_package_id"},
        {"master/GashaGroup/gasha_table.json", R"(, "lottery_num": 9)", "",
         "master/GashaGroup/gasha_table.json, row 2, lottery_num: 0 can't stand there"},
        {"master/GashaGroup/gasha_table_item.json", R"(, "item_num": 10)", "",
         "master/GashaGroup/gasha_table_item.json, row 1, item_num: 0 can't stand there"},
        {"stories/harbour.json", R"(["lia", "", "gil"])", R"(["", "", ""])",
         "stories/harbour.json: battle 3 from the top, strays: nobody is there to fight"},
        // Words that say nothing, or name nobody
        {MEADOW, R"("stage")", R"("stadge")", "stories/meadow.json: \"stadge\" says nothing"},
        {MEADOW, R"(["fae", "cleo"])", R"(["fay", "cleo"])",
         "stories/meadow.json: battle 3 from the top: nobody is called fay"},
        {BAKERY, R"("after_story_demo_id")", R"("after_demo")",
         "stories/lantern-bakery.json: battle 3 from the top, after_demo: there is no such column"},
        {PICO, R"("hairStyle")", R"("hairstyle")", "characters/chr_0016_pico.json, look: \"hairstyle\" says nothing"},
        {FOG, R"("runa"])", R"("luna"])", "draws/a-light-in-the-fog.json: nobody is called luna"},
        // Numbers and dates of sheets
        {BAKERY, R"("level": 15)", R"("level": -5)",
         "stories/lantern-bakery.json: battle 1 from the top, level: -5 can't stand there"},
        {BAKERY, R"("points": 15)", R"("points": -10)",
         "stories/lantern-bakery.json: battle 2 from the top, points: -10 can't stand there"},
        {MEADOW, R"("number": 3, )", R"("number": 3, "drops": 99, )",
         "stories/meadow.json: battle 3 from the top, drops: there is no 99 in story_item_drop"},
        {MEADOW, R"("number": 4, )", R"("number": 4, "stage": 99, )",
         "stories/meadow.json: battle 4 from the top, stage: there is no 99 in stage_master"},
        {OVEN, "@week+4 14:59", "2026-12-32 14:59",
         "draws/fresh-from-the-oven.json, ends: \"2026-12-32 14:59\" can't stand there"},
        {FOG, "@week+4 15:00", "@week+9 15:00", "draws/a-light-in-the-fog.json: it ends before it begins"},
        // Texts, which are English where nobody has translated them
        {BAKERY, R"("en": "The Lantern Bakery")", R"("en": "")",
         "stories/lantern-bakery.json, event, name: there are no words in English"},
        {BAKERY, R"("en": "Sugar Showers")", R"("de": "Zuckerschauer")",
         "stories/lantern-bakery.json: battle 2 from the top, name: there are no words in English"},
        {"texts/STR.json", R"("en": "Continue")", R"("en": "")",
         "texts/STR.json, STR_0310: there are no words in English"},
        {"master/GashaGroup/gasha_pack.json", R"("gasha_pack_detail_id": 6)", R"("gasha_pack_detail_id": 99)",
         "master/GashaGroup/gasha_pack.json, row 6, gasha_pack_detail_id: there is no text GSP_0099"},
        // Texts that go by the number of what they belong to
        {"texts/EAN.json", "EAN_100003", "EAN_900003",
         "ability_master.json, row 100003, ability_name_id: there is no text EAN_100003"},
        {"texts/PSD.json", "PSD_30011", "PSD_90011", "ability_detail_id: there is no text PSD_30011"},
        {"texts/HON.json", "HON_0002", "HON_9002", "item_honor.json, row 2, item_id: there is no text HON_0002"},
        {"texts/TRI.json", "TRI_0015", "TRI_0095", ", challenge1_id: there is no text TRI_0015"},
        {"texts/PRM.json", "PRM_0103", "PRM_9103", "character_class_id: there is no text PRM_0103"},
        // News and files
        {"news.json", "<a href='103'>", "<a href='999'>",
         "news.json, notice 101, detailText: there is no 999 in news.json"},
        {"data/ui/icon/menuchara.json", "characters/chr_0001_aki", "characters/chr_0001",
         "data/ui/icon/menuchara.json, 1: there is no file sprites/characters/chr_0001.json"},
        {"characters/chr_0007_gil.json", R"("proud")", R"("prowd")",
         "characters/chr_0007_gil.json, clips: there is no file clips/prowd.json"},
        // What the game would log of actions, motions, cameras, effects and stages
        {"data/action/common.json", R"("Sound": {"cueId": 10})", R"("Sond": {"cueId": 10})",
         R"(data/action/common.json: {"frameRange":8,"Sond":{"cueId":10}}: )"},
        {"data/action/common.json", R"("method": "Stop")", R"("method": "Halt")",
         R"("until the player has seen it": std::runtime_error: there is no "Halt")"},
        {"data/action/common.json", R"("stateName": "step", "mergeTime")", R"("stateName": "stepp", "merge")",
         "data/action/common.json, BattleStart: there is no motion stepp"},
        {"data/action/sword.json", R"("prefab": "effects/)", R"("prefab": "efects/)",
         ": there is no file templates/efects/"},
        {"data/action/sword.json", R"("offsetPosition")", R"("offset")", ", Effect: \"offset\" says nothing"},
        {"data/action/claws.json", R"("actions")", R"("acts")", "data/action/claws.json: \"acts\" says nothing"},
        {"data/action/common.json", R"("frameCount": 480)", R"("frames": 480)", ", Idle: \"frames\" says nothing"},
        {"data/action/common.json", R"("evaluatorId")", R"("evaluator")",
         ", BattleStart_Support: \"evaluator\" says nothing"},
        {"data/action/common.json", R"("id": 24)", R"("id": 23)", ", ClenchSSA: another action has its id, too"},
        {"data/action/common.json", R"("frameCount": 130)", R"("frameCount": 20)",
         ", DemoBoss: a key begins at 24, when it is over"},
        {"data/action/spear.json", R"("cueId": )", R"("cueId": 99)", ": there is no cue 99"},
        {"data/action/common.json", R"("animationClip": "strike")", R"("animationClip": "slash")",
         ", SkillA: there is no camera clip slash"},
        {"data/action/common.json", R"("importActionName": "LastBlow")", R"("importActionName": "LastBlwo")",
         ", SkillC: there is no action LastBlwo"},
        {"data/action/hammer.json", R"("damageStateName": "DmgStand")", R"("damageStateName": "DmgStnad")",
         ", SSASkillA: there is no action DmgStnad"},
        {"data/action/staff.json", R"("launcherNode": "g_R_Weapon")", R"("launcherNode": "g_R_Waepon")",
         ", SkillA: there is no node g_R_Waepon"},
        {"data/gacha/film.json", R"("action": "Wind")", R"("action": "Wnid")", ": there is no action Wnid"},
        {"motions/fighter.json", R"([0.9, "breath"])", R"([0.9, "braeth"])",
         "motions/fighter.json: motion idle: std::runtime_error: there is no pose braeth"},
        {"motions/fighter.json", R"("look back": {"steps")", R"("look back": {"stebs")",
         "motions/fighter.json: motion look back: std::runtime_error: it has no steps"},
        {"motions/claws.json", R"("Chest")", R"("Chset")", "std::runtime_error: a rig has no node Chset"},
        {"motions/claws.json", R"("isLooping")", R"("loops")", "motions/claws.json, idle: \"loops\" says nothing"},
        {"cameras/battle-camera.json", R"("helps": )", R"("helps": [], "helped": )",
         "cameras/battle-camera.json: helps: it has no moments"},
        {"templates/effects/hit.json", R"("magic")", R"("magik")",
         "templates/effects/hit.json: there is no file materials/magik.json"},
        {"templates/effects/hit.json", R"("burst")", R"("brust")",
         "templates/effects/hit.json: template effects/hit: nothing reads the key brust"},
        {"materials/light.json", R"("shader": ")", R"("shader": "un)",
         "materials/light.json: shader unSpark: std::runtime_error: no content shaders/un"},
        {"materials/magic.json", R"("_DstMode")", R"("_DtsMode")", "materials/magic.json: \"_DtsMode\" says nothing"},
        {"sound/se_sword.acb", R"("cues")", R"("cuse")", "sound/se_sword.acb: \"cuse\" says nothing"},
        {"sound/se_fan.acb", R"("instrument": ")", R"("instrument": "un)", "sound/se_fan.acb: cue "},
        {"stages/st_harbour.json", R"("sound": "bgs_)", R"("sound": "bsg_)",
         "stages/st_harbour.json: there is no file sound/bsg_harbour.acb"},
        {FILM, R"("st_meadow")", R"("st_meadwo")", ": there is no file stages/st_meadwo.json"},
        {FILM, R"("bgm_story")", R"("bgm_stroy")", ": there is no file sound/bgm_stroy.acb"},
        {FILM, R"("seCueSheet")", R"("seCueSheets")", "000000001.json: \"seCueSheets\" says nothing"},
        {"data/demo/film/thaw-dara.json", "demo/film/end", "demo/film/hide", "000000004.json: no key ends it"},
        {FILM, R"("demo/film/mills")", R"("demo/film/mils")", "000000001.json: asset demo/film/mils: "},
        {"stages/st_harbour.json", R"("harbour")", R"("harbor")", "stages/st_harbour.json: there is no place harbor"},
        {"stages/st_bakery.json", R"("place")", R"("plcae")", "stages/st_bakery.json: \"plcae\" says nothing"},
    });
}

TEST_F(ContentCheck, NamesWhoseNumberASheetTakes) {
    ExpectAllTold({{"stories/welcome-back-soup.json", R"("id": 61)", R"("id": 60)",
                    "stories/welcome-back-soup.json: id 60 belongs to stories/lantern-bakery.json"},
                   {"stories/kettle-top.json", R"("area": 3)", R"("area": 2)",
                    "stories/kettle-top.json: area 2 belongs to stories/harbour.json"},
                   {"draws/fresh-from-the-oven.json", R"("id": 4)", R"("id": 6)",
                    "draws/fresh-from-the-oven.json: id 6 belongs to master/GashaGroup/gasha_series.json"}});
}

/// The game itself needs none.
TEST_F(ContentCheck, ListsWhatMustGoWithAnEvent) {
    Content content = written;
    content.Hide({"stories/lantern-bakery.json"});
    EXPECT_EQ(
        Told(content),
        "master/EventGroup/event_buff_master.json, row 1, event_buff_gamemode_param1: there is no 60 in story_top\n"
        "news.json, notice 102, detailText: there is no 60 in story_top\n"
        "master/MissionGroup/mission_master.json, row 301: it names what isn't there: 想定外のstory_top_id:60\n"
        "master/MissionGroup/mission_master.json, row 302, jump_param: there is no such battle\n"
        "master/MissionGroup/mission_master.json, row 302: it names what isn't there: "
        "想定外のstory_master_id:60010200\n"
        "master/DemoGroup/demo.json, row 2, related_id: there is no 60 in story_top\n"
        "master/DemoGroup/demo.json, row 3, related_id: there is no 60010300 in story_master");
}

}
