#include "data/ItemParameter.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "protocol/messages/shop/TradingMessages.hpp"
#include "support/client/SmallGame.hpp"

#include <gtest/gtest.h>

namespace {

using enum master::ItemCategory::Type;
using Zephyk::Api::RewardResult;

/// What reward screens read after the replies of the server were booked.
class ItemGainsTest : public testing::Test {
protected:
    const ItemInsAdd& Added(const std::string& tag) const { return *items.GetItemInsAdd(tag); }
    const ItemInsResult& Result(const std::string& tag) const { return *items.GetItemInsResult(tag); }

    SmallGame game;
    ItemParameter& items = *UserDataRoot::Instance()->itemParameter;
    UserData& user = Player();
};

TEST_F(ItemGainsTest, StoryRewardsReachTheHoldings) {
    const std::string tag = ItemParameter::TAG_STORY_REWARD;
    items.UpdateItem(SHARD, 3, 2);
    items.UpdateItem(GENERIC_MATERIAL, 11, 8);
    user.item.UpdateZeny(100);
    const Zephyk::Api::GetResultStoryBattleResponse reply{
        .storyBattleFirstReward = {{.item = {SHARD, 3, 3}, .itemInsList = {{0, SHARD, 3, 5, 3, 3}}},
                                   {.item = {GENERIC_MATERIAL, 11, 2},
                                    .itemInsList = {{0, 222, 1, 1, 1, 0}, // of a category that is not known
                                                    {0, GENERIC_MATERIAL, 11, 10, 2, 2}}}},
        .storyBattleBasicReward = {
            {.item = {GENERIC_MATERIAL, 11, 1}, .itemInsList = {{0, GENERIC_MATERIAL, 11, 9, 1, 1}}},
            {.item = {EQUIPMENT, 4, 1}, .itemInsList = {{77, EQUIPMENT, 4, 1, 1, 1}}},
            {.item = {ZENY, 0, 50}, .itemInsList = {{0, ZENY, 0, 0, 50, 50}}},
            {.item = {EXP, 1, 1}, .itemInsList = {{0, EXP, 1, 0, 1, 0}}}}};
    for (const auto& reward : reply.storyBattleFirstReward)
        items.UpdateItemInsList(tag, reward);
    for (const auto& reward : reply.storyBattleBasicReward)
        items.UpdateItemInsList(tag, reward);

    EXPECT_EQ(items.GetItemNum(SHARD, 3), 5);
    EXPECT_EQ(items.GetItemNum(GENERIC_MATERIAL, 11), 10) << "counts only rise";
    EXPECT_EQ(items.GetItemNum(ZENY, 0), 150);
    EXPECT_EQ(user.item.unknownEquipItemIds, std::vector<std::int64_t>{77});

    ASSERT_EQ(Result(tag).resultCharacterList.size(), 1U);
    EXPECT_EQ(Result(tag).resultCharacterList[0].oldZpower, 2);
    EXPECT_EQ(Result(tag).resultCharacterList[0].currentZpower, 5);
    ASSERT_EQ(Result(tag).resultItemList.size(), 2U);
    EXPECT_EQ(Result(tag).resultItemList[0].oldItemNum, 8) << "the count before the first reward stays";

    ASSERT_EQ(Added(tag).addItemList.size(), 5U) << "an item of which nothing was added is not shown";
    EXPECT_EQ(Added(tag).addItemList[3].insId, 77);
    ASSERT_EQ(Added(tag).addCharacterList.size(), 1U);
    EXPECT_EQ(Added(tag).addCharacterList[0].addZpower, 3);
    EXPECT_EQ(Added(tag).addCharacterList[0].changeMedalNum, 0);

    items.ResetItemInsList(tag);
    EXPECT_FALSE(items.GetItemInsResult(tag) || items.GetItemInsAdd(tag));
}

/// The servers repeat the reply that a client has missed.
TEST_F(ItemGainsTest, APieceThatTheLoginHasBroughtIsNotFetchedOnceMore) {
    user.item.equipItems.emplace_back(Zephyk::Api::EquipmentInfo{.equipmentInsId = 77, .equipmentId = 1});
    items.UpdateItemInsList(ItemParameter::TAG_GASHA_REWARD,
                            RewardResult{.item = {EQUIPMENT, 1, 1}, .itemInsList = {{77, EQUIPMENT, 1, 1, 1, 1}}});
    EXPECT_TRUE(user.item.unknownEquipItemIds.empty());
}

TEST_F(ItemGainsTest, ShardsOfAFullCharacterBecomeMedals) {
    const std::string tag = ItemParameter::TAG_GASHA_REWARD;
    constexpr std::int32_t SHOP = Zephyk::Api::GetMedalShopItemListRequest::CmdId;
    user.UpdateApiRequest(SHOP, 1);
    items.UpdateItemInsList(tag, RewardResult{.resultCode = ItemInsAdd::ReplaceItem,
                                              .item = {SHARD, 3, 30},
                                              .itemInsList = {{0, CREATE_UNIT, 3, 1, 1, 1},
                                                              {0, SHARD, 3, 99999, 20, 0},
                                                              {0, EXCHANGE, 1, 10, 10, 10}}});
    EXPECT_TRUE(user.unit.GetUnit(3));
    EXPECT_EQ(items.GetItemNum(EXCHANGE, 1), 10);
    EXPECT_FALSE(user.ApiRequestList().contains(SHOP)) << "the exchange shop is asked again";
    ASSERT_EQ(Added(tag).changeItemList.size(), 1U);
    EXPECT_EQ(Added(tag).changeItemList[0].baseItemId, 3);
    EXPECT_EQ(Added(tag).changeItemList[0].addItemNum, 10);
    ASSERT_EQ(Added(tag).addCharacterList.size(), 1U) << "once for the whole reward";
    EXPECT_EQ(Added(tag).addCharacterList[0].addZpower, 30);
    EXPECT_EQ(Added(tag).addCharacterList[0].changeMedalNum, 10);
    EXPECT_EQ(Added(tag).addItemList.size(), 1U) << "a draw shows also what added nothing";
}

TEST_F(ItemGainsTest, WhatDidNotFitIsNamedOnce) {
    game.Speak(Language::English);
    const std::string tag = ItemParameter::TAG_PRESENT;
    for (const std::int16_t code : {11007, 11007, 11001, 11006, 11009, 11009, 12345}) {
        const Zephyk::Api::ReceivePresentBoxResponse reply{
            .givenItemList = {{.resultCode = code, .presentBoxId = 1, .item = {GASHA_TICKET, 2, 1}}}};
        items.UpdateItemInsList(tag, reply.givenItemList[0]);
    }
    ASSERT_EQ(Added(tag).overflowItemList.size(), 1U);
    EXPECT_EQ(Added(tag).overflowItemList[0].itemName, "Golden vane feather");
    EXPECT_EQ(Added(tag).overflowItemList[0].resultCode, 11007);
    EXPECT_EQ(Added(tag).sendItemList, (std::vector<std::string>{"Golden vane feather", "Bells"}));
    EXPECT_EQ(std::ranges::count(game.Log(), "items: 想定しないresultCode:12345"), 1);
}

TEST_F(ItemGainsTest, MissionRewardsComeAsPresents) {
    const std::string tag = ItemParameter::TAG_MISSION_REWARD;
    items.UpdateItemInsList(tag, std::vector<Zephyk::Api::ItemIns>{{.itemType = MISSION_POINT, .realVar = 15}});
    items.UpdateItemInsList(tag, RewardResult{.item = {GASHA_TICKET, 1, 3}});
    ASSERT_EQ(Added(tag).addItemList.size(), 2U);
    EXPECT_EQ(Added(tag).addItemList[0].addItemNum, 15);
    EXPECT_EQ(Added(tag).addItemList[1].category, GASHA_TICKET);
    EXPECT_EQ(Added(tag).addItemList[1].addItemNum, 3);
    EXPECT_EQ(items.GetItemNum(GASHA_TICKET, 1), 0);
    items.UpdateItemInsList(tag,
                            RewardResult{.item = {GASHA_TICKET, 1, 3}, .itemInsList = {{0, GASHA_TICKET, 1, 3, 3, 3}}});
    EXPECT_EQ(Added(tag).addItemList.size(), 3U);
    EXPECT_EQ(items.GetItemNum(GASHA_TICKET, 1), 3) << "some are given at once";

    items.UpdateItemInsList(ItemParameter::TAG_MISSION_SP_REWARD,
                            std::vector<Zephyk::Api::ItemIns>{{0, SHARD, 4, 6, 6, 6}});
    EXPECT_EQ(Added(ItemParameter::TAG_MISSION_SP_REWARD).addCharacterList[0].addZpower, 6);
    EXPECT_EQ(items.GetItemNum(SHARD, 4), 6);
}

}
