#include "content/Makers.hpp"
#include "data/CharacterParameterGenerator.hpp"
#include "data/master/MasterGroups.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "review/Review.hpp"
#include "support/client/DataBase.hpp"
#include "support/engine/ContentFolder.hpp"

#include <gtest/gtest.h>

#include <regex>
#include <set>

namespace {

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

/// Every table that comes with the game.
class MasterContent : public testing::Test {
protected:
    MasterContent() { AddDataBase(engine); }

    const Content content{CONTENT_FOLDER};
    TestEngine engine{{}, content};
};

TEST_F(MasterContent, HasRowsInEveryTable) {
    const Review review(content);
    ForEachRowType([&]<class Row>(const Row&) {
        if constexpr (requires { Row::data(); })
            EXPECT_FALSE(review.Rows(TypeName(typeid(Row))).empty()) << TypeName(typeid(Row));
    });
    EXPECT_EQ(sparking_point_master::GetMaxUserRank(), 100);
    EXPECT_EQ(exp_master::data()[2 * 999 + 998].chara_level, 999) << "the levels of a rarity lie together";
}

TEST(Sheets, BattlesThatAreAddedLaterLeaveAllOthersAsTheyAre) {
    Content content(CONTENT_FOLDER);
    const MadeTables before = MakeStories(content, {});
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
        return MakeStories(content, {});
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

/// The item box shows all that are released.
TEST_F(MasterContent, WhatPlayersSeeCanBeWonAndIsGoodForSomething) {
    using master::ItemCategory;
    const std::regex price("(item_equipment_composition|equipment_unlock|character_skill_improve_item|"
                           "boost_param_master)\\..*");
    Review review(content);
    std::set<std::pair<std::int64_t, std::int64_t>> won, needed;
    review.ForEachItem([&](const std::string& column, std::int64_t category, std::int64_t id, const Review::Row&) {
        if (!column.starts_with("item_get_correlation")) // it only says where battles bring what
            (std::regex_match(column, price) ? needed : won).emplace(category, id);
    });
    for (const std::int64_t points : review.Ids("story_event.event_point_id"))
        won.emplace(ItemCategory::EVENT_POINT, points);
    for (const auto& [category, table] : ItemCategory::Tables())
        for (const auto& [place, cells] : review.Rows(table)) {
            const auto number = [&cells](const char* column) {
                const Json* const cell = cells.Find(column);
                return cell ? *cell->As<std::int64_t>() : -1;
            };
            const std::pair item{category, number("item_id")};
            const bool isMadeOrTold = category == ItemCategory::EQUIPMENT || category == ItemCategory::ASSIST_PHRASE;
            if (number("release_flag") == 0 || isMadeOrTold)
                continue;
            EXPECT_TRUE(won.contains(item)) << "nobody gets " << place;
            if (category == ItemCategory::GENERIC_MATERIAL &&
                number("sub_category") != std::int64_t(ItemCategory::GenericSubType::MoneyExchange))
                EXPECT_TRUE(needed.contains(item)) << "nobody needs " << place;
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
