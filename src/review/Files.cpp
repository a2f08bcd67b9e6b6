#include "assets/data/BattleCharacterData.hpp"
#include "data/master/AbilityGroup.hpp"
#include "data/master/CharacterGroup.hpp"
#include "data/master/CommonGroup.hpp"
#include "data/master/FindRow.hpp"
#include "data/master/GashaGroup.hpp"
#include "data/master/ItemGroup.hpp"
#include "data/master/LoginBonusGroup.hpp"
#include "data/master/MissionGroup.hpp"
#include "data/master/ShopGroup.hpp"
#include "data/master/StoryGroup.hpp"
#include "engine/format/Format.hpp"
#include "engine/records/FileRecords.hpp"
#include "engine/scenario/AdvRow.hpp"
#include "engine/text/ParseNumber.hpp"
#include "figures/Weapon.hpp"
#include "review/Review.hpp"
#include "scenes/news/PublicScreens.hpp"
#include "scenes/shops/ExchangeShopFunction.hpp"
#include "scenes/story/StoryList.hpp"

#include <algorithm>
#include <regex>

namespace {

constexpr std::int32_t PREVIEW = 9000; // a character whom nobody sees

/// Calls with each object in there.
template <class Use>
void ForEachObject(const Json& json, Use&& use) {
    if (const auto* const list = json.As<JsonArray>())
        for (const Json& entry : *list)
            ForEachObject(entry, use);
    if (const auto* const object = json.As<JsonObject>()) {
        use(*object);
        for (const Json& value : object->Values())
            ForEachObject(value, use);
    }
}

void CheckSprites(Review& review) {
    for (const std::string& path : review.GetContent().PathsIn("sprites/"))
        ForEachObject(FromFile<Json>(review.GetContent(), path), [&](const JsonObject& sprite) {
            if (const Json* const picture = sprite.Find("picture"))
                review.ExpectFile("pictures/" + *picture->As<std::string>(), path);
        });
}

void CheckIcons(Review& review) {
    static const std::map<std::string, std::string> lists{{"character_property_master", "menuchara"},
                                                          {"item_charaexp_material", "item/experience"},
                                                          {"item_equip_enhance_stone", "item/equipstone"},
                                                          {"item_equipment", "item/equipment"},
                                                          {"item_event_point", "item/eventpoint"},
                                                          {"item_event_special", "item/eventspecialitem"},
                                                          {"item_gasha_ticket", "item/gashaticket"},
                                                          {"item_generic_material", "item/generic"},
                                                          {"item_medal", "item/exchange"},
                                                          {"item_shard", "item/shard"},
                                                          {"item_stamina_recover", "item/staminarecover"}};
    for (const auto& [table, list] : lists) {
        const std::string path = "data/ui/icon/" + list + ".json";
        std::set<std::int64_t> drawn;
        ForEachObject(FromFile<Json>(review.GetContent(), path), [&](const JsonObject& icon) {
            const Json* const id = icon.Find("id");
            for (const char* const field : {"sprite", "image", "smallImage"})
                if (const Json* const name = id ? icon.Find(field) : nullptr) {
                    drawn.insert(*id->As<std::int64_t>());
                    review.ExpectFile("sprites/" + *name->As<std::string>() + ".json", path + ", " + id->ToString());
                }
        });
        for (const std::int64_t id : review.Ids(table))
            if (id != PREVIEW)
                review.Expect(drawn.contains(id), path, "there is no icon " + std::to_string(id) + " for " + table);
    }
}

void CheckCharacters(Review& review) {
    for (const character_property_master& row : character_property_master::data())
        if (row.character_id != PREVIEW) {
            const std::string sheet = "characters/" + row.character_asset_name + ".json";
            for (const char* const folder : {"characters/", "faces/", "cards/", "cut-ins/"})
                review.ExpectFile("sprites/" + (folder + row.character_asset_name) + ".json", sheet);
            review.ExpectFile(Format("sprites/character/onepic/sprite/{0:D4}.json", {row.character_id}), sheet);
            review.ExpectFile("sound/" + VoiceSheetOf(row.character_asset_name) + ".acb", sheet);
        }
}

void CheckPlaces(Review& review) {
    for (const stage_master& row : stage_master::data()) {
        const std::string place = review.PlaceOf(row) + ", battle_stage_asset_name";
        review.ExpectFile("stages/" + row.battle_stage_asset_name + ".json", place);
        for (const char* const width : {"", "-wide", "-wide-1", "-wide-2", "-wide-3", "-wide-4"})
            review.ExpectFile("sprites/places/" + row.battle_stage_asset_name + width + ".json", place);
        review.Expect(!row.show_flag || row.battle_stage_name_id == row.battle_stage_id,
                      review.PlaceOf(row) + ", battle_stage_name_id",
                      "players choose it by the text with its own number");
    }
}

/// What players download as it is needed: some have words on them, in each language.
void CheckBanners(Review& review) {
    const auto expect = [&](const std::string& name, const std::string& place) {
        review.ExpectFile("sprites/ui/texture/" + name + ".json", place);
    };
    const auto expectWords = [&](const std::string& folder, const std::string& name, const std::string& place) {
        review.ExpectFile("localized/en/banners/" + name + "/sprites/ui/texture/" + folder + name + ".json", place);
    };
    for (const gasha_series& row : gasha_series::data()) {
        expect(Format("creative/gasha_top_{0:D5}", {row.gasha_series_id}), review.PlaceOf(row));
        if (row.end_date_display_flag > 0) // the home screen tells of it
            expectWords("creative/", Format("draw_{0}", {row.gasha_series_id}), review.PlaceOf(row));
    }
    for (const story_event& row : story_event::data()) {
        expectWords("creative/", Format("event_{0}", {row.story_event_part_id}), review.PlaceOf(row));
        expect(Format("creative/story_title_{0:D5}", {row.story_event_part_id}), review.PlaceOf(row));
    }
    for (const shop_package& row : shop_package::data())
        expect("creative/" + row.icon, review.PlaceOf(row) + ", icon");
    for (const vip_master& row : vip_master::data())
        expect("creative/" + row.icon_asset_name, review.PlaceOf(row) + ", icon_asset_name");
    for (const trading_group& row : trading_group::data())
        expectWords(row.trading_group_id < ExchangeShopFunction::Num ? "localize/" : "creative/", row.banner_name,
                    review.PlaceOf(row) + ", banner_name");
    for (const login_bonus_event_master& row : login_bonus_event_master::data())
        expect(Format("creative/login_{0}", {row.login_bonus_event_id}), review.PlaceOf(row));
    for (const mission_set_master& row : mission_set_master::data())
        for (const char* const size : {"hba", "wba"})
            expect(Format("localize/mission/{0}_missiontype{1:D4}", {size, row.mission_type}),
                   review.PlaceOf(row) + ", mission_type");
}

void CheckBattles(Review& review) {
    for (const Weapon& weapon : Weapon::All()) {
        const std::string name(weapon.name);
        for (const std::string& path : {"sound/se_" + name + ".acb", "templates/effects/" + name + "-blow.json"})
            review.ExpectFile(path, "weapon " + name);
    }
    for (const ability_master& row : ability_master::data())
        for (const std::string& trigger :
             {row.effect1_trigger_asset_name, row.effect2_trigger_asset_name, row.effect3_trigger_asset_name,
              row.effect4_trigger_asset_name, row.effect5_trigger_asset_name})
            if (!trigger.empty())
                review.ExpectFile("data/ability/" + trigger + ".json", review.PlaceOf(row));
    for (const ability_effect_master& row : ability_effect_master::data())
        review.ExpectFile("data/ability/" + row.function_asset_name + ".json",
                          review.PlaceOf(row) + ", function_asset_name");
    for (const story_party& row : story_party::data()) {
        if (!row.story_party_ai_asset_name.empty())
            review.ExpectFile("data/ai/" + row.story_party_ai_asset_name + ".json", review.PlaceOf(row));
        if (!row.battle_bgm_asset_name.empty())
            review.ExpectFile("sound/" + row.battle_bgm_asset_name + ".acb", review.PlaceOf(row));
    }
}

void CheckTales(Review& review) {
    const auto expect = [&](std::int32_t tale, const std::string& place) {
        const std::string name = Format("{0:D8}", {tale});
        const bool isTold = review.GetContent().Has("data/demo/scenario/" + name + ".json");
        if (tale >= 0 && !isTold) // or its lines make no sense
            review.ExpectFile("tales/" + name + ".txt", place);
    };
    for (const story_master& battle : story_master::data())
        for (const std::int32_t tale : {battle.before_story_demo_id, battle.after_story_demo_id})
            expect(tale, review.PlaceOf(battle));
    for (const story_top& top : story_top::data())
        expect(top.prologue_demo, review.PlaceOf(top) + ", prologue_demo");
}

/// In all languages.
std::set<std::string> LinksIn(const WrittenText& page) {
    static const std::regex link(R"(<a [^>]*href=['"]([^'"]*)['"])");
    std::set<std::string> links;
    for (const auto& [language, text] : page)
        for (std::sregex_iterator found(text.begin(), text.end(), link), end; found != end; ++found)
            links.insert(found->str(1));
    return links;
}

void CheckNews(Review& review) {
    std::vector<NoticeSheet> news;
    if (review.GetContent().Has("news.json"))
        news = FromFile<std::vector<NoticeSheet>>(review.GetContent(), "news.json");
    const auto expectNotice = [&](std::int32_t id, const std::string& place) {
        review.Expect(std::ranges::count(news, id, &NoticeSheet::id) > 0, place,
                      "there is no " + std::to_string(id) + " in news.json");
    };
    for (const NoticeSheet& notice : news) {
        const std::string place = "news.json, notice " + std::to_string(notice.id);
        review.ExpectText(notice.simpleTitle, place + ", simpleTitle");
        review.ExpectText(notice.simpleText, place + ", simpleText");
        review.ExpectText(notice.detailText, place + ", detailText");
        if (!notice.bannerPath.empty())
            review.ExpectFile("news/" + notice.bannerPath, place + ", bannerPath");
        for (const std::string& link : LinksIn(notice.detailText))
            if (const auto id = TryParseNumber<std::int32_t>(link))
                expectNotice(*id, place + ", detailText");
            else if (link == StoryList::TagOf(StoryType::Event))
                review.ExpectId(StoryTopId::Event, "story_top", place + ", detailText");
            else // addresses have a colon, or a name in braces
                review.Expect(link.find_first_of(":{") != link.npos || IsPublicScreen(link), place + ", detailText",
                              "there is no way to " + link);
    }
    for (const gasha_series& row : gasha_series::data())
        if (row.info_uri >= 0)
            expectNotice(row.info_uri, Review::PlaceOf(Review::Row{review.PlaceOf(row), {}}, "gasha_series.info_uri"));
}

}

void CheckFiles(Review& review) {
    for (const auto check :
         {CheckSprites, CheckIcons, CheckCharacters, CheckPlaces, CheckBanners, CheckBattles, CheckTales, CheckNews})
        review.Try([&] { check(review); });
}
