#include "data/ItemParameter.hpp"
#include "data/DataBaseRoot.hpp"
#include "data/TimeFunction.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/ItemGroup.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/device/Device.hpp"
#include "engine/records/Tables.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "requests/MissionManager.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/Header.hpp"
#include "support/client/SmallGame.hpp"

#include <gtest/gtest.h>

#include <regex>

namespace {

using enum master::ItemCategory::Type;
using Zephyk::Api::PresentBox;

class ItemParameterTest : public testing::Test {
protected:
    SmallGame game;
    ItemParameter& items = *UserDataRoot::Instance()->itemParameter;
    Mirror::OwnItemInfo& owned = Player().item;
};

/// Of every table, by category and id.
std::vector<std::pair<std::int32_t, std::int32_t>> AllItems() {
    std::vector<std::pair<std::int32_t, std::int32_t>> all{
        {STONE, 0}, {ZENY, 0}, {VZ_Point, 0}, {MISSION_POINT, 0}, {ONLINESTAMINA_RECOVER, 1}};
    const auto add = [&all](std::int32_t type, const auto& rows) {
        for (const auto& row : rows)
            all.emplace_back(type, row.item_id);
    };
    add(SHARD, item_shard::data());
    add(EQUIPMENT, item_equipment::data());
    add(EXCHANGE, item_medal::data());
    add(GASHA_TICKET, item_gasha_ticket::data());
    add(SKIP_TICKET, item_skipticket::data());
    add(GENERAL, item_general::data());
    add(GENERIC_MATERIAL, item_generic_material::data());
    add(EXP, item_charaexp_material::data());
    add(EQUIP_STONE, item_equip_enhance_stone::data());
    add(STAMINA_RECOVER, item_stamina_recover::data());
    add(ASSIST_PHRASE, item_assist_phrase::data());
    add(EVENT_POINT, item_event_point::data());
    add(HONOR, item_honor::data());
    add(EVENT_SPECIAL_ITEM, item_event_special::data());
    return all;
}

TEST_F(ItemParameterTest, EveryItemHasAnIcon) {
    for (const auto& [type, id] : AllItems())
        for (const bool isSmall : {false, true}) {
            const std::string icon = items.GetItemSprite(type, id, isSmall);
            const bool hasNone =
                type == SHARD ||
                (isSmall && (type == EQUIPMENT || type == EXP || type == EQUIP_STONE || type == STAMINA_RECOVER ||
                             type == EVENT_SPECIAL_ITEM || ((type == ASSIST_PHRASE || type == HONOR) && id != 0)));
            EXPECT_EQ(icon.empty(), hasNone) << type << " " << id;
            if (!icon.empty())
                EXPECT_NO_THROW(Asset<Sprite>::Load(icon));
        }
    EXPECT_EQ(game.Log(), std::vector<std::string>{});
}

TEST_F(ItemParameterTest, EveryItemHasANameAndADescriptionInEveryLanguage) {
    const auto all = AllItems();
    ASSERT_GT(all.size(), 80U);

    const std::regex unfinished("|[A-Z]{3}_\\d+|.*[{}].*"); // empty, a missing text's id, or a placeholder
    for (const Language language : Languages::All()) {
        game.Speak(language);
        for (const auto& [type, id] : all) {
            EXPECT_FALSE(std::regex_match(items.GetItemName(type, id), unfinished))
                << int(language) << type << " " << id;
            if (type != GENERAL) // is never described
                EXPECT_FALSE(std::regex_match(items.GetItemInfo(type, id), unfinished))
                    << int(language) << type << " " << id;
        }
    }
}

TEST_F(ItemParameterTest, TextsAreFilledAsTheCategoryWants) {
    game.Speak(Language::English);
    struct Case {
        std::int32_t type, id;
        const char *name, *info;
    };
    for (const auto& [type, id, name, info] : {
             Case{STONE, 7, "Dewdrops", "Gathered before breakfast. They spin the weathervane and restore stamina."},
             Case{SHARD, 3, "Letter from Cleo",
                  "“The tea leaves mention you. I drank them.” Enough letters raise the rank."},
             Case{EQUIPMENT, 8, "Miller’s scarf", "Long enough to catch in a sail. Please don’t."},
             Case{GASHA_TICKET, 2, "Golden vane feather",
                  "Good for one special spin. The weathervane asked for it by name."},
             Case{ASSIST_PHRASE, 0, "Aki’s phrase", "Follow me! Which way?"},
             Case{HONOR, 2, "Title: Storm Whisperer", "Storm Whisperer"},
             Case{STAMINA_RECOVER, 2, "Hot cocoa", "100 stamina, and a marshmallow."},
         }) {
        EXPECT_EQ(items.GetItemName(type, id), name);
        EXPECT_EQ(items.GetItemInfo(type, id), info);
    }
}

TEST_F(ItemParameterTest, WhatMakesNoSenseThrowsWithItsCategory) {
    struct Case {
        std::function<void()> call;
        const char* message;
    };
    for (const auto& [call, message] : {
             Case{[&] { items.GetItemNum(None, 1); }, "カテゴリ未指定"},
             Case{[&] { items.UpdateItem(CREATE_UNIT, 1, 1); }, "想定外のアイテムカテゴリ CREATE_UNIT"},
             Case{[&] { items.GetItemName(-5, 1); }, "想定外のタイプおよびIDが指定されました！ : -5"},
             Case{[&] { items.GetItemInfo(GENERAL, 1); }, "想定外のタイプおよびIDが指定されました！ GENERAL"},
             Case{[&] { items.GetItemName(SHARD, 999); }, "想定外のitem_id:999"},
             Case{[&] { items.GetItemInfo(EQUIPMENT, 999); }, "想定外EQUIPMENTのitem_id:999"},
             Case{[&] { items.GetItemCountLimit(EXCHANGE, 999); }, "想定外のitem_id:999"},
         })
        try {
            call();
            ADD_FAILURE() << message;
        } catch (const std::exception& error) {
            EXPECT_STREQ(error.what(), message);
        }
}

TEST_F(ItemParameterTest, StonesAreShownAtOnce) {
    game.Speak(Language::English);
    owned.UpdateStoneStatus({.paidStone = 30, .freeStone = 12});
    EXPECT_EQ(items.GetItemNum(STONE, 0), 42);
    const std::string& shown = GeneralRoot::Instance()->UIHeader()->stoneView->countText->text;
    EXPECT_EQ(shown, "42");
    items.UpdateItem(STONE, 0, 999'999);
    EXPECT_EQ(shown, "999,999");
    items.UpdateItem(STONE, 0, 1'000'000);
    EXPECT_EQ(shown, "999,999+");
}

TEST_F(ItemParameterTest, CountsLiveWhereTheirCategoryKeepsThem) {
    EXPECT_EQ(items.GetItemNum(SHARD, 5), 0);
    EXPECT_TRUE(owned.characterShards.empty());
    EXPECT_EQ(items.ItemCount(SHARD, 5), 0);
    EXPECT_EQ(owned.characterShards.size(), 1U);

    GeneralRoot::Instance()->GetMissionManager()->UpdateTotalUserExp(70, 3);
    for (const std::int32_t type : {SHARD, VZ_Point, MISSION_POINT, EXCHANGE, HONOR, EVENT_POINT})
        items.UpdateItem(type, 5, 9);
    items.UpdateItem(ZENY, 5, 8'000'000'000);
    items.UpdateItem(EXCHANGE, 6, 0);
    struct Case {
        std::int32_t type;
        std::int64_t shown, counted, afterClear;
    };
    for (const auto& [type, shown, counted, afterClear] :
         {Case{SHARD, 9, 9, 0}, Case{ZENY, 8'000'000'000, 8'000'000'000, 8'000'000'000}, Case{VZ_Point, 9, 9, 9},
          Case{MISSION_POINT, 70, 0, 70}, Case{EXCHANGE, 9, 9, 0}, Case{HONOR, 9, 0, 0}, Case{EVENT_POINT, 9, 9, 0}}) {
        EXPECT_EQ(items.GetItemNum(type, 5), shown) << type;
        EXPECT_EQ(items.ItemCount(type, 5), counted) << type;
        items.ClearItem(type);
        EXPECT_EQ(items.GetItemNum(type, 5), afterClear) << type;
    }
}

TEST_F(ItemParameterTest, EquipmentIsCountedByPieces) {
    const Mirror::OwnItemInfo::EquipItem piece(Zephyk::Api::EquipmentInfo{.equipmentInsId = 50,
                                                                          .equipmentId = 3,
                                                                          .lockFlag = 1,
                                                                          .slot1AbilityId = 100001,
                                                                          .slot1Effect1Param = 5,
                                                                          .slot1Effect5Param = 9,
                                                                          .slot2AbilityId = -1,
                                                                          .slot3AbilityId = 100004,
                                                                          .slot3Effect2Param = 7});
    EXPECT_TRUE(piece.favorite);
    ASSERT_EQ(piece.ability.size(), 2U);
    EXPECT_EQ(piece.ability[0].ability_effect_param, (std::array{5, 0, 0, 0, 9}));
    EXPECT_EQ(piece.ability[1].ability_id, 100004);

    for (const Mirror::OwnItemInfo::EquipItem& each : {piece, piece, {}})
        owned.equipItems.emplace_back(each);
    owned.unknownEquipItemIds = {51, 52};
    EXPECT_EQ(items.GetItemNum(EQUIPMENT, 3), 2);
    EXPECT_EQ(items.ItemCount(EQUIPMENT, 3), 5);
    owned.UpdateEquip(50, {.ability_id = 100002});
    EXPECT_EQ(owned.equipItems[0].ability.size(), 3U);
    EXPECT_THROW(owned.UpdateEquip(51, {}), std::out_of_range);

    const std::int64_t limit = items.GetItemCountLimit(EQUIPMENT, 3);
    items.UpdateItem(GENERAL, ItemParameter::MAX_EUIP_ITEM_ID, 20);
    EXPECT_EQ(items.GetItemCountLimit(EQUIPMENT, 3), limit + 20);
    items.ClearItem(EQUIPMENT);
    EXPECT_EQ(items.ItemCount(EQUIPMENT, 3), 2) << "those that are not known yet stay";
}

TEST_F(ItemParameterTest, OnlyItemsThatExpireAreWatched) {
    constexpr const char* DRINKS = R"({"item_stamina_recover": [
        {"item_id": 1, "begin_date": "1999-01-01 00:00", "end_date": "2099-12-31 23:59"},
        {"item_id": 2, "begin_date": "2018-06-18 00:00", "end_date": "2099-12-31 23:59"},
        {"item_id": 3, "begin_date": "", "end_date": "2099-12-31 23:59"},
        {"item_id": 4, "begin_date": "2018-06-18 00:00", "end_date": "soon"}]})";
    const std::size_t group = OriginalMasterData::PositionOf("ItemGroup");
    DataBaseRoot::Instance()->MasterData->original.Replace(
        group, OriginalMasterData::GroupTypes()[group].read(PackTables(DRINKS)));
    Saved::TimeOutItemData& watched = Saves().timeOutItem;
    for (const std::int32_t id : {1, 2, 2, 3, 4, 999}) {
        items.UpdateItem(STAMINA_RECOVER, id, 1);
        EXPECT_EQ(items.GetItemNum(STAMINA_RECOVER, id), 1) << id;
    }
    EXPECT_EQ(watched.Stamina(), std::vector{2});
    EXPECT_TRUE(watched.IsUntold() && watched.IsDirty());

    constexpr std::int64_t YEAR_2100 = 4'102'444'800'000;
    TimeFunction::SetServerTime(YEAR_2100);
    items.UpdateItem(STAMINA_RECOVER, 2, 0);
    EXPECT_EQ(watched.Stamina(), std::vector{2}) << "he is to be told";
    TimeFunction::SetServerTime(YEAR_2100 / 2);
    items.UpdateItem(STAMINA_RECOVER, 2, 0);
    EXPECT_EQ(watched.Stamina(), std::vector<std::int32_t>{}) << "he has used it";
}

TEST_F(ItemParameterTest, PresentsAreTakenAsLongAsTheyFitTogether) {
    const std::int64_t limit = items.GetItemCountLimit(ZENY, 0);
    owned.UpdateZeny(limit - 100);
    const std::vector<PresentBox> zeny{{.presentBoxId = 1, .itemType = ZENY, .itemNum = 60},
                                       {.presentBoxId = 9, .itemType = 222, .itemNum = 1}, // is not known
                                       {.presentBoxId = 2, .itemType = ZENY, .itemNum = 60},
                                       {.presentBoxId = 3, .itemType = ZENY, .itemNum = 40},
                                       {.presentBoxId = 4, .itemType = HONOR, .itemId = 1, .itemNum = 1}};
    EXPECT_TRUE(items.IsAddItemCount(zeny[2])) << "by itself it fits";
    EXPECT_EQ(items.GetreceiveGroupIds(zeny, 100), (std::vector<std::int64_t>{1, 3, 4}));
    EXPECT_EQ(items.GetreceiveGroupIds(zeny, 2), (std::vector<std::int64_t>{1, 3}));

    while (std::int64_t(owned.equipItems.size()) < items.GetItemCountLimit(EQUIPMENT, 0) - 1)
        owned.equipItems.emplace_back();
    EXPECT_EQ(items.GetreceiveGroupIds({{.presentBoxId = 5, .itemType = EQUIPMENT, .itemId = 1, .itemNum = 1},
                                        {.presentBoxId = 6, .itemType = EQUIPMENT, .itemId = 2, .itemNum = 1}},
                                       100),
              std::vector<std::int64_t>{5})
        << "all equipment shares the room";
    EXPECT_FALSE(items.IsAddItemCount({.itemType = EQUIPMENT, .itemId = 1, .itemNum = 2}));
}

}
