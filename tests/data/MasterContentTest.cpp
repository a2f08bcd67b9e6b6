#include "ContentCheck.hpp"
#include "content/Makers.hpp"
#include "content/WrittenTables.hpp"
#include "data/CharacterParameterGenerator.hpp"
#include "data/master/MasterGroups.hpp"
#include "engine/format/Format.hpp"
#include "engine/records/Records.hpp"
#include "figures/Look.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "support/client/DataBase.hpp"
#include "support/engine/ContentFolder.hpp"

#include <gtest/gtest.h>

#include <cstring>
#include <map>
#include <regex>
#include <set>

namespace {

using Rows = std::vector<JsonObject>;

/// Calls with an empty row of each type, and of the entries of nested lists.
template <class Use>
void ForEachRowType(Use&& use) {
    const auto useRow = [&]<class Row>(const MasterTable<Row>&) {
        use(Row());
        if constexpr (requires { typename Row::Table; })
            use(typename Row::Table());
    };
    const auto useGroup = [&](const auto& group) {
        std::apply([&](const auto&... tables) { (useRow(tables), ...); }, group.tables);
    };
    std::apply([&](const auto&... groups) { (useGroup(groups), ...); }, MasterGroups());
}

TEST(MasterRowTypes, ListEveryColumn) {
    int count = 0;
    ForEachRowType([&]<class Row>(const Row& row) {
        const auto start = reinterpret_cast<std::uintptr_t>(&row);
        const auto after = [](std::uintptr_t end, std::size_t alignment) {
            return (end + alignment - 1) / alignment * alignment;
        };
        std::uintptr_t end = start;
        Row::VisitFields(row, [&]<class Column>(const char* name, const Column& column) {
            const auto place = reinterpret_cast<std::uintptr_t>(&column);
            EXPECT_EQ(place, after(end, alignof(Column))) << TypeName(typeid(Row)) << " before " << name;
            end = place + sizeof(Column);
        });
        EXPECT_EQ(after(end, alignof(Row)), start + sizeof(Row)) << TypeName(typeid(Row)) << " at the end";
        count++;
    });
    EXPECT_EQ(count, 112 + 10);
}

/// Every table that comes with the game, with all columns of its row type.
class MasterContent : public testing::Test {
protected:
    MasterContent() {
        AddDataBase(engine);
        ForEachRowType([this]<class Row>(const Row&) {
            if constexpr (requires { Row::data(); })
                for (const Row& row : Row::data())
                    tables[TypeName(typeid(Row))].push_back(JsonWriter().WriteFields(row));
        });
    }

    static std::int64_t Number(const JsonObject& row, const std::string& column) {
        const Json* const value = row.Find(column);
        const auto* const number = value ? value->As<std::int64_t>() : nullptr;
        return number ? *number : -1;
    }

    /// The values of a column, which is the first one unless it is named.
    std::set<std::int64_t> Ids(const std::string& table, std::string column = "") {
        std::set<std::int64_t> ids;
        for (const JsonObject& row : tables[table])
            ids.insert(Number(row, column.empty() ? row.Names()[0] : column));
        return ids;
    }

    /// Calls with each "table.column" and its value, row by row.
    template <class Use>
    void ForEachValue(Use&& use) const {
        const std::function<void(const std::string&, const JsonObject&)> visit = [&](const auto& where,
                                                                                     const auto& row) {
            for (std::size_t i = 0; i < row.Names().size(); i++) {
                const std::string column = where + "." + row.Names()[i];
                use(column, row.Values()[i]);
                if (const auto* nested = row.Values()[i].template As<JsonArray>())
                    for (const Json& entry : *nested)
                        visit(column, *entry.template As<JsonObject>());
            }
        };
        for (const auto& [table, rows] : tables)
            for (const JsonObject& row : rows)
                visit(table, row);
    }

    TestEngine engine{{}, Content(CONTENT_FOLDER)};
    std::map<std::string, Rows> tables;
};

TEST_F(MasterContent, HasRowsInEveryTable) {
    EXPECT_EQ(tables.size(), 112U);
    EXPECT_EQ(sparking_point_master::GetMaxUserRank(), 100);
    EXPECT_EQ(exp_master::data()[2 * 999 + 998].chara_level, 999) << "the levels of a rarity lie together";
}

TEST(ContentCheck, NamesTheMistakeThatWouldKeepPlayersOut) {
    const Content written(CONTENT_FOLDER);
    EXPECT_NO_THROW(CheckContent(written));

    struct Case {
        const char *path, *right, *wrong, *told;
    };
    constexpr const char* PRICES = "master/ShopGroup/trading_item.json";
    for (const auto& [path, right, wrong, told] :
         {Case{PRICES, R"("price": )", R"("price": "cheap", "x": )",
               R"(master/ShopGroup/trading_item, row 1, price: "cheap" can't stand there)"},
          Case{PRICES, R"("price": )", R"("prise": )", ", prise: there is no such column"},
          Case{PRICES, R"("price": )", R"("price": 9876543210, "x": )", ", price: 9876543210 can't stand there"},
          Case{PRICES, "},", "}", "master/ShopGroup/trading_item.json: "},
          Case{"master/AbilityGroup/ability_effect_master.json", R"("target": 12)", R"("target": 14)",
               "effect 5 reaches nobody"},
          Case{"master/ShopGroup/trading_group.json", R"("end_date": "2)", R"("end_date": "x2)", ", end_date: "},
          Case{"characters/chr_0016_pico.json", R"("rarity": 0)", R"("rarity": "rare")",
               "characters/chr_0016_pico.json: Invalid JSON type for rarity"},
          Case{"master/StoryGroup/story_item_drop.json", R"("story_drop_item1_id")", R"("item1_id")",
               "story_item_drop.json: a row lacks story_drop_item1_id"},
          Case{"stories/meadow.json", R"("number": 3)", R"("number": "three")",
               "stories/meadow.json: battle 3 from the top: Invalid JSON type for number"}}) {
        Content content = written;
        std::string text = content.Read(path);
        ASSERT_NE(text.find(right), text.npos) << path << " has no " << right;
        content.Add(path, text.replace(text.find(right), std::strlen(right), wrong));
        try {
            CheckContent(content);
            ADD_FAILURE() << wrong << " was taken";
        } catch (const std::runtime_error& error) {
            EXPECT_TRUE(std::string(error.what()).find(told) != std::string::npos) << error.what();
        }
    }
}

TEST_F(MasterContent, EveryIdThatATableNamesExists) {
    struct Reference {
        const char* column; // "table.column", as a pattern
        const char* target; // its first column, or "table.column"
    };
    constexpr std::array REFERENCES{
        Reference{"ability_master\\.ability_effect\\d_id", "ability_effect_master"},
        Reference{"ability_effect_master\\.base_ability_effect_id", "ability_effect_master"},
        Reference{"boost_class_up_master\\.table\\.boost_panel_master_id", "boost_panel_master"},
        Reference{".*\\.(character_id|special_character_id|base_character_id)", "character_property_master"},
        Reference{"character_property_master\\.character_id", "character_spec_master_novir"},
        Reference{"character_property_master\\.character_attribute_id", "character_attribute_master"},
        Reference{".*\\.(atk|def)_attribute_id", "character_attribute_master"},
        Reference{".*\\.charge_skill_._attribute_id", "character_attribute_master"},
        Reference{".*\\.element_id", "character_element_master"},
        Reference{"character_property_master\\.character_scene\\d_id", "character_scene_master"},
        Reference{"item_assist_phrase\\.episode_category_id", "character_scene_master"},
        Reference{"character_rank_bonus_master\\.category_id", "character_scene_master"},
        Reference{".*\\.friendship_table_id", "friendship_point_master"},
        Reference{".*\\.friendship_item_group_id", "friendship_item_master.friendship_item_group_id"},
        Reference{".*\\.friendship_item_drop_table_id", "friendship_item_drop_table"},
        Reference{".*\\.boost_param_master_id", "boost_param_master"},
        Reference{".*\\.boost_class_up_master_id", "boost_class_up_master"},
        Reference{".*\\.cosmo_id\\d?", "cosmo_master"},
        Reference{".*\\.(charge_skill_._id|team_skill_id|passive_skill_id\\d+)", "character_skill_spec_master"},
        Reference{".*\\.skill_ability_id", "ability_master"},
        Reference{"(?!ability_master).*\\.(ability_id(0\\d)?|set_ability_id|equipment_ability_id)", "ability_master"},
        Reference{"character_skill_spec_master\\.skill_level_table_id", "character_skill_level_table"},
        Reference{".*\\.character_skill_level_table_id", "character_skill_level_table"},
        Reference{"item_equipment\\.set_id", "set_effect_master"},
        Reference{".*\\.unlock_cost_id", "equipment_unlock"},
        Reference{".*\\.slot\\d_ability_table_id", "equipment_ability_table"},
        Reference{".*\\.base_status_id", "item_equipment_base_status"},
        Reference{".*\\.composition_id", "item_equipment_composition"},
        Reference{".*\\.unlock\\d_decomposition_id", "item_equipment_decomposition"},
        Reference{".*\\.vip_reward_table_id", "vip_reward"},
        Reference{".*\\.mission_set_id", "mission_set_master"},
        Reference{"mission_master\\.mission_condition_id", "mission_condition"},
        Reference{"mission_daily_master\\.mission_id", "mission_master"},
        Reference{".*\\.gasha_series_id", "gasha_series"},
        Reference{".*\\.gasha_pack_id", "gasha_pack"},
        Reference{"gasha_table_item\\.gasha_table_id", "gasha_table"},
        Reference{"gasha_pack\\.reward_pack_id", "gasha_reward.reward_pack_id"},
        Reference{".*\\.login_bonus_item_table_id", "login_bonus_item_table"},
        Reference{".*\\.login_bonus_comeback_id", "login_bonus_comeback_master"},
        Reference{".*\\.login_bonus_first_id", "login_bonus_first_master"},
        Reference{".*\\.story_master(_\\w+)?_id", "story_master"},
        Reference{".*\\.story_event_story_master_\\w+_id", "story_master"},
        Reference{"item_get_correlation\\.story_id", "story_master"},
        Reference{"story_master\\.story_unlock_param\\d", "story_master"},
        Reference{"story_master\\.(ally|enemy|enemy_support)_story_party_id", "story_party"},
        Reference{"ghoast_name\\.story_party_id\\d?", "story_party"},
        Reference{".*\\.story_party_story_character\\d_id", "story_character_master"},
        Reference{".*\\.assist_phrase_id", "item_assist_phrase"},
        Reference{"story_master\\.battle_stage_id", "stage_master"},
        Reference{"story_master\\.story_challenge_master_id", "story_challenge_master"},
        Reference{"story_master\\.story_first_drop_table_id", "story_first_drop"},
        Reference{"story_master\\.story_item_drop_table_\\w+_id", "story_item_drop"},
        Reference{"story_event\\.story_event_part_id", "story_top"},
        Reference{"ranking_event\\.ranking_event_part_id", "story_top"},
        Reference{"event_buff_master\\.event_buff_gamemode_param1", "story_top"},
        Reference{"story_event\\.story_event_group_id", "story_event_group.story_event_group_id"},
        Reference{"story_event\\.event_point_id", "item_event_point"},
        Reference{"story_train\\.category_id", "story_train_group"},
        Reference{"story_main\\.story_chapter_id", "story_area.story_chapter_id"},
        Reference{".*\\.event_buff_effect_id", "event_buff_effect"},
        Reference{".*\\.(event_group_id|ranking_event_group_id)", "ranking_event.ranking_event_group_id"},
        Reference{".*\\.score_group_id", "ranking_score_group"},
        Reference{"ranking_score_group\\.score\\d_id", "ranking_score"},
        Reference{".*\\.shop_package_id", "shop_package"},
        Reference{".*\\.trading_group_id", "trading_group"},
        Reference{".*\\.help_type_id", "help_list_master.help_type_id"},
    };
    std::set<std::string> columns;
    std::map<std::string, std::set<std::int64_t>> named; // by column
    ForEachValue([&named](const std::string& column, const Json& value) {
        if (const auto* number = value.As<std::int64_t>(); number && *number > 0)
            named[column].insert(*number);
    });

    for (const auto& [pattern, target] : REFERENCES) {
        const std::string targetText = target;
        const std::size_t dot = targetText.find('.');
        const std::set<std::int64_t> ids =
            Ids(targetText.substr(0, dot), dot == targetText.npos ? "" : targetText.substr(dot + 1));
        const std::regex regex(pattern);
        bool isUsed = false;
        for (const auto& [column, values] : named)
            if (std::regex_match(column, regex)) {
                isUsed = true;
                for (const std::int64_t id : values)
                    EXPECT_TRUE(ids.contains(id)) << column << " names " << id << ", which " << target << " lacks";
            }
        EXPECT_TRUE(isUsed) << pattern << " matches no column";
    }
}

TEST_F(MasterContent, HasWhatTheGameAsksForByNumber) {
    struct Need {
        const char *table, *column;
        std::set<std::int64_t> ids;
    };
    for (const auto& [table, column, ids] : {
             Need{"story_master", "story_master_id", {100, 1010, 1020, 1030, 1040, 1050, 1060, 1070, 10'100'400}},
             Need{"story_top", "id", {10, 50, 60, 80, 5000}},
             Need{"character_property_master", "character_id", {9000}}, // stands in for previews
             Need{"character_scene_master", "scene_id", {50, 52, 53, 54, 55}},
             Need{"ability_master", "ability_id", {70000, 70001}}, Need{"item_skipticket", "item_id", {0}},
             Need{"gasha_pack", "gasha_series_id", {0}}, // the first draw
             Need{"tips_master", "type", {0, 1, 2}},     // battles, online battles, downloads
         })
        EXPECT_TRUE(std::ranges::includes(Ids(table, column), ids)) << table << "." << column;
    const auto isFirst = [](const auto& pack) { return pack.gasha_series_id == 0; };
    EXPECT_LE(std::ranges::count_if(gasha_pack::data(), isFirst), 2) << "a new player would see none of them";
}

TEST_F(MasterContent, NumbersLieWhereTheGameExpectsThem) {
    struct Range {
        std::int64_t least, most;
    };
    const std::map<std::string, Range> ranges{
        {"story_master.battle_type", {1, 32767}}, // no battle starts with 0
        {"story_main.story_part_id", {1, 49}},
        {"story_event.story_event_part_id", {60, 4999}},
        {"ranking_event.ranking_event_part_id", {5000, 9999}},
        {"character_rank_bonus_master.bonus_status_id", {0, 4}},
        {"character_skill_level_table.table.cost1", {0, 2}}, // turns less until a friend can help again
        {"event_special_character.event_type", {0, 0}},
        {"gasha_series.gasha_type_id", {0, 2}},
        {"item_equipment.group_id", {0, 5}},
        {"equipment_ability_table.table.equipment_effect1_param_min", {34, 100}}, // percent; less is shown as +0 %
    };
    std::set<std::string> found;
    ForEachValue([&](const std::string& column, const Json& value) {
        const auto range = ranges.find(column);
        if (range == ranges.end())
            return;
        found.insert(column);
        const std::int64_t number = *value.As<std::int64_t>();
        EXPECT_TRUE(range->second.least <= number && number <= range->second.most) << column << ": " << number;
    });
    EXPECT_EQ(found.size(), ranges.size());
}

TEST_F(MasterContent, CodesAreThoseThatTheGameKnows) {
    const std::map<std::string, std::set<std::int64_t>> codes{
        {"ability_effect_master.group", {0, 1, 10, 11}},
        {"character_attribute_master.attribute_group_id", {0, 1, 2, 70, 71}},
        {"event_buff_master.event_buff_gamemode_id", {-1, 0, 2, 4, 5, 8, 9}},
        {"item_assist_phrase.episode_category_id", {1, 2, 3, 4, 5, 6, 7}}, // each has a bit in the filter
    };
    for (const auto& [column, known] : codes) {
        const std::size_t dot = column.find('.');
        const std::set<std::int64_t> used = Ids(column.substr(0, dot), column.substr(dot + 1));
        EXPECT_FALSE(used.empty()) << column;
        EXPECT_TRUE(std::ranges::includes(known, used)) << column;
    }
    static const std::regex material("equipment_unlock\\..*material_item_type");
    ForEachValue([](const std::string& column, const Json& value) {
        if (std::regex_match(column, material))
            EXPECT_TRUE(value == Json(-1) || value == Json(master::ItemCategory::GENERIC_MATERIAL)) << column;
    });
}

/// A misspelt word would change nothing.
TEST(Sheets, SayOnlyWhatIsRead) {
    const auto words = []<class... Sheets>(const Sheets&... sheets) {
        std::set<std::string> names;
        (Sheets::VisitFields(sheets, [&](const char* name, const auto&) { names.insert(name); }), ...);
        return names;
    };
    const auto expectWords = [](const std::string& file, const Json& written, const std::set<std::string>& known) {
        for (const std::string& name : written.As<JsonObject>()->Names())
            EXPECT_TRUE(known.contains(name)) << file << ": " << name;
    };
    const Content content(CONTENT_FOLDER);
    const auto read = [&](const std::string& file) { return Json::Parse(content.Read(file + ".json")); };
    std::set<std::string> known = words(CharacterSheet());
    known.insert({"look", "clips"}); // which the painters read
    for (const std::string& name : content.NamesIn("characters")) {
        const Json sheet = read("characters/" + name);
        expectWords(name, sheet, known);
        expectWords(name, *sheet.As<JsonObject>()->Find("look"), words(Look()));
        EXPECT_NO_THROW(Look::Read(content, name));
    }
    for (const std::string& name : content.NamesIn("stories")) {
        const Json place = read("stories/" + name);
        known = words(BattleSheet());
        for (const Json& battle : *place.As<JsonObject>()->Find("battles")->As<JsonArray>())
            expectWords(name, battle, known);
        known.insert({"area", "levels", "battles"});
        expectWords(name, place, known);
    }
}

TEST(Sheets, BattlesThatAreAddedLaterLeaveAllOthersAsTheyAre) {
    Content content(CONTENT_FOLDER);
    const MadeTables before = MakeStories(content);
    const std::string path = "stories/meadow.json", written = content.Read(path);
    const auto add = [&](std::int32_t betweenNumber, std::int32_t atTheEndNumber) {
        const std::string extra = R"({"number": {0}, "isExtra": true, "strays": ["bran"]})";
        const auto numbered = [&](std::int32_t number) {
            return std::string(extra).replace(extra.find("{0}"), 3, std::to_string(number));
        };
        std::string area = written;
        area.insert(area.rfind(']'), "," + numbered(atTheEndNumber));
        area.insert(area.find(R"({"number": 3)"), numbered(betweenNumber) + ",");
        content.Add(path, area);
        return MakeStories(content);
    };
    const MadeTables after = add(90, 91);
    EXPECT_EQ(after.at("story_main").size(), before.at("story_main").size() + 2);
    for (const auto& [table, rows] : before) {
        std::set<std::string> now;
        for (const Json& row : after.at(table))
            now.insert(row.ToString());
        for (const Json& row : rows)
            EXPECT_TRUE(now.contains(row.ToString())) << table << ": " << row.ToString();
    }
    EXPECT_THROW(add(90, 2), std::runtime_error) << "two have the same number";
}

TEST_F(MasterContent, EveryTextThatATableNamesExists) {
    const std::multimap<std::string, const char*> numbered{
        {"character_attribute_master.attribute_name_id", "PRM_{0:D4}"},
        {"character_element_master.element_name_id", "ELEMENT_NAME_{0:D4}"},
        {"character_scene_master.scene_name_id", "PRM_{0:D4}"},
        {"event_buff_effect.event_buff_effect_detail_id", "CMP_{0:D4}"},
        {"gasha_pack.gasha_pack_detail_id", "GSP_{0:D4}"},
        {"gasha_series.gasha_series_name_id", "GST_{0:D4}"},
        {"gasha_table.notice_text_id", "GSH_{0:D4}"},
        {"help_content_master.help_name", "HLC_{0:D4}"},
        {"help_list_master.help_type_name", "HLL_{0:D4}"},
        {"item_assist_phrase.item_id", "APG_{0:D4}"},
        {"item_assist_phrase.item_id", "ASP_{0:D4}"},
        {"item_shard.item_id", "BSN_{0:D4}"},
        {"item_shard.item_id", "MDL_{0:D4}"},
        {"item_shard.item_id", "SHD_{0:D4}"},
        {"item_shard.item_id", "SHN_03{0:D4}"},
        {"item_shard.name_id", "GOP_{0:D4}"},
        {"mission_condition.mission_condition_text_id", "MST_{0:D4}"},
        {"rating_battle_season.season_name_id", "SEASON_NAME_{0:D4}"},
        {"set_effect_master.set_ability_id", "SED_{0:D6}"},
        {"set_effect_master.set_ability_id", "SEN_{0:D6}"},
        {"shop_package.shop_package_id", "SIN_{0:D4}"},
        {"shop_package.shop_package_id", "SIS_{0:D4}"},
        {"stage_master.battle_stage_name_id", "STG_{0:D4}"},
        {"story_event.story_event_group_name_id", "STR_{0:D4}"},
        {"story_event_group.story_event_episode_name_id", "BTL_{0:D4}"},
        {"story_main.story_episode_name_id", "BTL_{0:D4}"},
        {"tips_master.localize_id", "TIP_{0:D4}"},
        {"tips_master.localize_id", "TPT_{0:D4}"},
        {"vip_master.vip_id", "SIN_{0:D4}"},
    };
    std::set<std::string> ids;
    ForEachValue([&](const std::string& column, const Json& value) {
        if (const auto* text = value.As<std::string>())
            ids.insert(*text);
        const auto [first, last] = numbered.equal_range(column);
        for (const auto& [name, format] : std::ranges::subrange(first, last))
            ids.insert(Format(format, {*value.As<std::int64_t>()}));
    });
    const Content content(CONTENT_FOLDER);
    std::map<std::string, std::map<std::string, WrittenText>> texts; // by what their ids begin with
    const std::regex text("([A-Z][A-Z_]+)_-?\\d+");
    std::smatch parts;
    for (const std::string& id : ids)
        if (std::regex_match(id, parts, text)) {
            const auto [found, isNew] = texts.try_emplace(parts.str(1));
            if (isNew)
                found->second = WrittenTexts(content, found->first);
            EXPECT_TRUE(found->second.contains(id)) << "there is no text " << id;
        }
}

/// "item1_category_id" stands beside "item1_id", "material_item_type2" beside "material_item_id2".
const std::string& IdBeside(const std::string& column) {
    static std::map<std::string, std::string> known;
    static const std::regex category(R"((.*?(?:item|material)\d*)_(?:item_category|category_id|category|type)(\d*))");
    const auto [found, isNew] = known.try_emplace(column);
    std::smatch parts;
    if (isNew && std::regex_match(column, parts, category))
        found->second = parts.str(1) + "_id" + parts.str(2);
    return found->second;
}

/// The tables of items, by category.
const std::map<std::int64_t, const char*>& ItemTableNames() {
    using master::ItemCategory;
    static const std::map<std::int64_t, const char*> names{{ItemCategory::SHARD, "item_shard"},
                                                           {ItemCategory::EQUIPMENT, "item_equipment"},
                                                           {ItemCategory::EXCHANGE, "item_medal"},
                                                           {ItemCategory::GASHA_TICKET, "item_gasha_ticket"},
                                                           {ItemCategory::SKIP_TICKET, "item_skipticket"},
                                                           {ItemCategory::GENERAL, "item_general"},
                                                           {ItemCategory::GENERIC_MATERIAL, "item_generic_material"},
                                                           {ItemCategory::EXP, "item_charaexp_material"},
                                                           {ItemCategory::EQUIP_STONE, "item_equip_enhance_stone"},
                                                           {ItemCategory::STAMINA_RECOVER, "item_stamina_recover"},
                                                           {ItemCategory::ASSIST_PHRASE, "item_assist_phrase"},
                                                           {ItemCategory::EVENT_POINT, "item_event_point"},
                                                           {ItemCategory::HONOR, "item_honor"},
                                                           {ItemCategory::EVENT_SPECIAL_ITEM, "item_event_special"}};
    return names;
}

/// Calls with each "table.column" that names an item, its category and its id.
template <class Use>
void ForEachItem(const std::map<std::string, Rows>& tables, Use&& use) {
    const std::function<void(const std::string&, const JsonObject&)> visit = [&](const auto& where, const auto& row) {
        for (std::size_t i = 0; i < row.Names().size(); i++) {
            const std::string column = where + "." + row.Names()[i];
            if (const auto* nested = row.Values()[i].template As<JsonArray>())
                for (const Json& entry : *nested)
                    visit(column, *entry.As<JsonObject>());
            const auto* const category = row.Values()[i].template As<std::int64_t>();
            if (const Json* const id = category && *category > 0 ? row.Find(IdBeside(row.Names()[i])) : nullptr)
                use(column, *category, *id->As<std::int64_t>());
        }
    };
    for (const auto& [table, rows] : tables)
        for (const JsonObject& row : rows)
            visit(table, row);
}

TEST_F(MasterContent, EveryItemThatATableNamesExists) {
    std::map<std::int64_t, std::set<std::int64_t>> idsOf;
    for (const auto& [category, table] : ItemTableNames())
        EXPECT_FALSE((idsOf[category] = Ids(table)).empty()) << table;
    const std::set<std::int64_t> categories = Ids("item_category");
    int count = 0;
    ForEachItem(tables, [&](const std::string& column, std::int64_t category, std::int64_t id) {
        EXPECT_TRUE(categories.contains(category)) << column << ": " << category;
        EXPECT_TRUE(!idsOf.contains(category) || idsOf[category].contains(id))
            << column << ": " << category << ", " << id;
        count++;
    });
    EXPECT_GT(count, 500);
}

/// The item box shows all that are released.
TEST_F(MasterContent, WhatPlayersSeeCanBeWonAndIsGoodForSomething) {
    using master::ItemCategory;
    const std::regex price("(item_equipment_composition|equipment_unlock|character_skill_improve_item|"
                           "boost_param_master)\\..*");
    std::set<std::pair<std::int64_t, std::int64_t>> won, needed;
    ForEachItem(tables, [&](const std::string& column, std::int64_t category, std::int64_t id) {
        if (!column.starts_with("item_get_correlation")) // it only says where battles bring what
            (std::regex_match(column, price) ? needed : won).emplace(category, id);
    });
    for (const std::int64_t points : Ids("story_event", "event_point_id"))
        won.emplace(ItemCategory::EVENT_POINT, points);
    for (const auto& [category, table] : ItemTableNames())
        for (const JsonObject& row : tables[table]) {
            const std::pair item{category, Number(row, row.Names()[0])};
            const bool isMadeOrTold = category == ItemCategory::EQUIPMENT || category == ItemCategory::ASSIST_PHRASE;
            if (Number(row, "release_flag") == 0 || isMadeOrTold)
                continue;
            EXPECT_TRUE(won.contains(item)) << "nobody gets " << table << " " << item.second;
            if (category == ItemCategory::GENERIC_MATERIAL &&
                Number(row, "sub_category") != std::int64_t(ItemCategory::GenericSubType::MoneyExchange))
                EXPECT_TRUE(needed.contains(item)) << "nobody needs material " << item.second;
        }
}

TEST_F(MasterContent, EveryCharacterGrowsToTheLastLevel) {
    using BoostInfo = Mirror::UserUnit::UnitInfo::BoostInfo;
    for (const character_spec_master_novir& spec : character_spec_master_novir::data()) {
        std::vector<BoostInfo> boards;
        SCharacterParameter before;
        const auto panels = boost_param_master::GetData(spec.boost_param_master_id);
        for (const auto& classUp : boost_class_up_master::GetData(spec.boost_class_up_master_id)->table) {
            const auto board = boost_panel_master::GetData(classUp.boost_panel_master_id);
            for (int i = 0; i < BoostInfo::PANEL_COUNT; i++) {
                EXPECT_TRUE(board->GetTable(i)) << i;
                EXPECT_EQ(std::ranges::count_if(panels->table,
                                                [&](const boost_param_master::Table& panel) {
                                                    return panel.boost_id == i &&
                                                           panel.character_class_id == classUp.character_class_id &&
                                                           (panel.boost_status1_id == 6) == (i == 0);
                                                }),
                          1)
                    << i << " of class " << classUp.character_class_id;
            }
            boards.push_back({.boardId = classUp.boost_panel_master_id, .releaseFlags = ~0ULL});
            const SCharacterParameter now = CharacterParameterGenerator::Parameter(
                {.level = classUp.boost_status1_param, .boostList = &boards}, spec.character_id, -1, true);
            EXPECT_GT(now.level_max, before.level_max);
            EXPECT_GT(now.total_power, before.total_power);
            before = now;
        }
        EXPECT_EQ(before.level_max, CharacterParameterGenerator::LEVEL_MAX) << spec.character_id;
    }
}

}
