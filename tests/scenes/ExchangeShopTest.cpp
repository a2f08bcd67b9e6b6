#include "scenes/shops/ExchangeShop.hpp"
#include "ScreenTest.hpp"
#include "data/ItemParameter.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "requests/ClientRequest.hpp"
#include "scenes/shops/ExchangeShopListAll.hpp"
#include "scenes/shops/ExchangeShopSelect.hpp"
#include "scenes/shops/ShopDialogs.hpp"
#include "scenes/shops/ShopItemNode.hpp"
#include "shell/dialogs/ChoiceDialogs.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "standin/agent/Items.hpp"

namespace {

using namespace Zephyk::Api;

constexpr std::int32_t MEDALS = master::ItemCategory::EXCHANGE, BELLS = 1;
enum Daily { LetterFromJuna, LetterFromEnzo, LetterFromCleo, Almanac };

class ExchangeShopTest : public ScreenTest {
protected:
    ExchangeShopTest() : ScreenTest(SmallGame::Screens::Real) {
        if (StandIn::GameDay(game.world.servers.world.Now()) % 2 != 0)
            NextDay(); // the goods named above lie there every other day
        Download();
    }

    void NextDay() {
        Change([this](StandIn::Player&) { game.world.servers.world.clockAhead += std::chrono::hours(24); });
    }
    int Asked(std::uint16_t command) { return game.world.servers.agent.Received(command); }
    std::int64_t BellsOnServer() {
        std::int64_t bells = 0;
        Change([&](StandIn::Player& player) {
            bells = player.Get<StandIn::Items>().counts[{master::ItemCategory::EXCHANGE, BELLS}];
        });
        return bells;
    }
    static std::string Name(const TradingGoods& shop, int row) {
        return Entry<ShopItemNode>(*shop.iconScrollList, row).ware->nameText->text;
    }
    /// Up to the last question.
    ShopPurchaseConfirmationDialog& Choose(const TradingGoods& shop, int row, int more = 0) {
        Tap(*Entry<ShopItemNode>(*shop.iconScrollList, row).BuyButton);
        auto& howMany = Screen<ShopProductConfirmationDialog>();
        for (int i = 0; i < more; i++)
            Tap(*howMany.next_button);
        Tap(*howMany.takeButton);
        return Screen<ShopPurchaseConfirmationDialog>();
    }
};

TEST_F(ExchangeShopTest, BellsBuyWhatTheirExchangeHas) {
    constexpr std::size_t DAILY = 1;
    const std::int64_t bells = BellsOnServer();
    Tap(*Go<ExchangeShopSelect>().scroll_content->GetInChildren<ExchangeShopSelectListItem>().at(DAILY)->button, 1);
    auto& shop = Screen<ExchangeShopListAll>();
    EXPECT_EQ(Asked(GetTradingGroupListRequest::CmdId), 1);
    const int lists = Asked(GetTradingItemListRequest::CmdId);
    Tap(*Choose(shop, Almanac, 1).buttons[1]);
    Tap(*Screen<ShopSuccessDialog>().buttons[0]);
    Screen<ExchangeShopListAll>();
    EXPECT_TRUE(game.Shows(Localized("SHO_0006", {3}))) << "of five";
    EXPECT_EQ(Asked(GetTradingItemListRequest::CmdId), lists);
    const std::int64_t left = BellsOnServer();
    EXPECT_LT(left, bells);
    EXPECT_EQ((bells - left) % 2, 0) << "on some days each costs less";
    EXPECT_EQ(ItemParameter::GetItemNum(MEDALS, BELLS), left);
    game.PressBackKey(1);
    Screen<ExchangeShopSelect>();
    game.PressBackKey(1);
    EXPECT_EQ(CurrentSceneTag(), "Home");
}

/// He has traded on another device.
TEST_F(ExchangeShopTest, WhatIsGoneIsToldOnce) {
    auto& shop = Go<ExchangeShop>();
    auto& sure = Choose(shop, LetterFromCleo, 1);
    const ICommand elsewhere = ClientRequest::TradeItem({.tradingItemId = 3, .tradingCount = 1, .nonce = 1});
    ASSERT_TRUE(game.RunUntil([&] { return !elsewhere->KeepWaiting(); }));
    game.RunSeconds(1);
    Tap(*sure.buttons[1]);
    const auto& notice = Screen<CommonDialog>();
    EXPECT_TRUE(game.Shows(Localized("CLH_0400")));
    Tap(*notice.buttonCenter);
    Screen<ExchangeShop>();
    EXPECT_EQ(Asked(GetTradingGroupListRequest::CmdId), 2);
    EXPECT_EQ(Asked(TradeItemRequest::CmdId), 2);
}

TEST_F(ExchangeShopTest, NewGoodsComeOnceADay) {
    auto& shop = Go<ExchangeShop>();
    const std::string before = Name(shop, 0);
    const std::int32_t stones = Player().item.Stones();
    Player().item.UpdateStones(9);
    Tap(*shop.shuffleButton);
    Tap(*Screen<ItemConfirmationDialog>().yesButton);
    EXPECT_TRUE(game.Shows(Localized("CMN_0213"))) << "to the shop?";
    Tap(*Screen<CommonDialog>().buttonLeft);
    Player().item.UpdateStones(stones);
    Tap(*Screen<ExchangeShop>().shuffleButton);
    Tap(*Screen<ItemConfirmationDialog>().yesButton, 1);
    EXPECT_NE(Name(Screen<ExchangeShop>(), 0), before);
    EXPECT_EQ(Player().item.Stones(), stones - 10);
    Tap(*shop.shuffleButton);
    Tap(*Screen<CommonDialog>().buttonCenter);
    EXPECT_EQ(Asked(ReshuffleTradingItemListRequest::CmdId), 1);
    NextDay();
    EXPECT_NE(Name(Go<ExchangeShop>(), 0), before);
}

/// Another device has paid for new goods.
TEST_F(ExchangeShopTest, NewGoodsOfAnotherDeviceAreShown) {
    auto& shop = Go<ExchangeShop>();
    const std::string before = Name(shop, 0);
    Tap(*shop.shuffleButton);
    const auto& sure = Screen<ItemConfirmationDialog>();
    const ICommand elsewhere = ClientRequest::ReshuffleTradingItemList({.tradingGroupId = 0, .nonce = 1});
    ASSERT_TRUE(game.RunUntil([&] { return !elsewhere->KeepWaiting(); }));
    game.RunSeconds(1);
    Tap(*sure.yesButton);
    Tap(*Screen<CommonDialog>().buttonCenter, 1);
    EXPECT_NE(Name(Screen<ExchangeShop>(), 0), before);
}

/// The goods of the first exchange are still on their way when the player looks at another one.
TEST_F(ExchangeShopTest, ShowsOnlyTheGoodsOfTheChosenExchange) {
    auto& shop = Go<ExchangeShop>();
    const std::string bells = Name(shop, 0);
    game.world.servers.agent.SetOrder(GetTradingItemListRequest::CmdId,
                                      {.delay = std::chrono::milliseconds(200), .times = 2});
    const std::string price = Entry<ShopItemNode>(*shop.iconScrollList, 0).costIcon->sprite;
    shop.OnTabButtonPressed(2); // takes something else
    constexpr int LATER = 9;
    shop.iconScrollList->SetAnchoredPosition(-5 * shop.iconScrollList->ItemDistance()); // it still runs
    game.Run(1);
    EXPECT_GT(shop.iconScrollList->iconMax, 0);
    EXPECT_EQ(Entry<ShopItemNode>(*shop.iconScrollList, LATER).costIcon->sprite, price)
        << "the last ones stay as they were until others have come";
    shop.OnTabButtonPressed(0);
    shop.OnTabButtonPressed(1);
    game.RunSeconds(2);
    EXPECT_NE(Name(Screen<ExchangeShop>(), 0), bells);
    EXPECT_EQ(shop.iconScrollList->iconMax, 10);
    EXPECT_FALSE(shop.shuffleButton->GetGameObject().Active());
    constexpr int PHRASE = 5;
    shop.iconScrollList->SetAnchoredPosition(-shop.iconScrollList->ItemDistance() * PHRASE);
    game.RunSeconds(1);
    Tap(*Entry<ShopItemNode>(*shop.iconScrollList, PHRASE).BuyButton, 1);
    EXPECT_EQ(CurrentSceneTag(), ExchangeShop::TAG) << "he has it";
}

/// What the server sends, but for something.
template <class Reply, class Run>
auto But(Run change) {
    return [change](const Quillet::Runtime::ByteString& sent) {
        Quillet::Runtime::ByteStringReader reader(sent);
        reader.ReadLE<std::uint16_t>();
        auto reply = Quillet::Runtime::ReadMessage<Reply>(reader);
        change(reply);
        return ToByteString(reply);
    };
}

TEST_F(ExchangeShopTest, FurtherPagesComeAsThePlayerNearsTheirPlace) {
    const auto inPages = But<GetTradingItemListResponse>([](auto& page) {
        page.totalPage = 4;
        page.tradingItems.assign(10, {.itemType = master::ItemCategory::GENERIC_MATERIAL, .itemId = 1});
    });
    game.world.servers.agent.SetOrder(GetTradingItemListRequest::CmdId, {.change = inPages, .times = 10});
    IconScrollList& list = *Go<ExchangeShop>().iconScrollList;
    game.RunSeconds(2);
    const int atOnce = Asked(GetTradingItemListRequest::CmdId), page = list.iconMax / atOnce;
    EXPECT_LE(atOnce, 2);
    for (int pages = atOnce; pages < 4; pages++) {
        EXPECT_EQ(list.iconMax, pages * page);
        list.SetAnchoredPosition(-list.ItemDistance() * float(list.iconMax - 4));
        game.RunSeconds(1);
        EXPECT_EQ(Asked(GetTradingItemListRequest::CmdId), pages + 1);
    }
    list.SetAnchoredPosition(-list.ItemDistance() * float(list.iconMax - 4));
    game.RunSeconds(1);
    EXPECT_EQ(Asked(GetTradingItemListRequest::CmdId), 4);
}

TEST_F(ExchangeShopTest, SaysSoWhenNoneIsOpen) {
    const auto close = But<GetTradingGroupListResponse>([](auto& reply) { reply.tradingGroups.clear(); });
    game.world.servers.agent.SetOrder(GetTradingGroupListRequest::CmdId, {.change = close, .times = 2});
    const auto expectEmpty = [](const TradingGoods& shop) {
        EXPECT_TRUE(shop.NonItemLabel->Active());
        EXPECT_FALSE(Entry<ShopItemNode>(*shop.iconScrollList, 0).GetGameObject().Active()) << "behind the words";
    };
    expectEmpty(Go<ExchangeShop>());
    expectEmpty(Go<ExchangeShopListAll>());
}

TEST(ExchangeShopFunction, EventsComeFirstAndOldMedalsLast) {
    constexpr std::int32_t EVENT = master::ItemCategory::EVENT_POINT;
    ExchangeShopFunction::Groups groups;
    for (const auto& [id, type] : {std::pair(3, MEDALS), {1, MEDALS}, {7, EVENT}, {5, EVENT}, {4, MEDALS}})
        groups.push_back({.tradingGroupId = id, .requisiteItemType = type});
    ExchangeShopFunction::TradingGroupSort(groups);
    std::vector<std::int32_t> order;
    std::ranges::transform(groups, std::back_inserter(order), &TradingGroupSummary::tradingGroupId);
    EXPECT_EQ(order, (std::vector{7, 5, 4, 3, 1}));
}

}
