#include "scenes/shops/Shop.hpp"
#include "ScreenTest.hpp"
#include "data/ItemParameter.hpp"
#include "data/master/ShopGroup.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "protocol/messages/shop/PackageMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "scenes/gacha/GachaTop.hpp"
#include "scenes/rewards/DialogItemAcquisitionDialog.hpp"
#include "scenes/rewards/ItemListDialog.hpp"
#include "scenes/shops/ExchangeShop.hpp"
#include "scenes/shops/ExchangeShopSelect.hpp"
#include "scenes/shops/ShopDialogs.hpp"
#include "scenes/shops/ShopItemNode.hpp"
#include "scenes/shops/UseFlows.hpp"
#include "scenes/shops/VipRewardReceive.hpp"
#include "shell/dialogs/ChoiceDialogs.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/util/Define.hpp"
#include "standin/agent/Items.hpp"
#include "standin/agent/Presents.hpp"
#include "standin/agent/StoneShop.hpp"

namespace {

using Zephyk::Api::PurchasePackageProductRequest;

enum Package { Soup, Almanacs, Tailwinds, Bag };

class ShopTest : public ScreenTest {
protected:
    ShopTest() : ScreenTest(SmallGame::Screens::Real) { Download(); }

    int Sent() { return game.world.servers.agent.Received(PurchasePackageProductRequest::CmdId); }
    std::int32_t StonesOnServer() {
        std::int32_t stones = 0;
        Change([&](StandIn::Player& player) { stones = player.Get<StandIn::Items>().StoneCount(); });
        return stones;
    }
    std::size_t Presents() {
        std::size_t presents = 0;
        Change([&](StandIn::Player& player) { presents = player.Get<StandIn::Presents>().waiting.size(); });
        return presents;
    }
    ShopItemNode& Row(int index) { return Entry<ShopItemNode>(*Screen<Shop>().itemList, index); }
    /// Up to the last question.
    ShopPurchaseConfirmationDialog& Choose(int row, int more = 0) {
        Tap(*Row(row).BuyButton);
        auto& howMany = Screen<ShopProductConfirmationDialog>();
        for (int i = 0; i < more; i++)
            Tap(*howMany.next_button);
        Tap(*howMany.takeButton);
        return Screen<ShopPurchaseConfirmationDialog>();
    }
};

TEST_F(ShopTest, WhatIsBoughtWaitsAmongThePresents) {
    Go<Shop>();
    const std::int32_t stones = StonesOnServer();
    const std::size_t presents = Presents();
    Tap(*Choose(Soup).buttons[0]);
    EXPECT_EQ(Sent(), 0) << "he thought better of it";
    Tap(*Choose(Soup, 1).buttons[1]);
    Tap(*Screen<ShopSuccessDialog>().buttons[0]);
    EXPECT_TRUE(Row(Soup).factsText->text.starts_with(Localized("SHO_0006", {3}))) << "of five";
    EXPECT_EQ(StonesOnServer(), stones - 60);
    EXPECT_EQ(Player().item.Stones(), stones - 60);
    EXPECT_EQ(Presents(), presents + 1);
}

TEST_F(ShopTest, AClosedShopSendsThePlayerHome) {
    game.world.servers.agent.SetOrder(Zephyk::Api::GetShopItemListRequest::CmdId,
                                      {.status = Zephyk::Api::StatusCode::ERROR_MAINTENANCE_SHOP});
    TapTo(Shop::TAG);
    ASSERT_TRUE(game.RunUntil([] { return CurrentSceneTag() == CommonDialog::ERROR_TAG; }));
    game.RunSeconds(1);
    Tap(*TestGame::TopDialog().buttonCenter);
    EXPECT_TRUE(game.RunUntil([] { return SceneRoot::Instance()->NextSceneTag() == Define::homeSceneTag; }));
}

TEST_F(ShopTest, ALostReplyAndAnImpatientFingerCostNothing) {
    Go<Shop>();
    const std::int32_t stones = StonesOnServer();
    LoseReply(PurchasePackageProductRequest::CmdId);
    const auto& take = *Choose(Almanacs).buttons[1];
    finger.Tap(take.GetGameObject());
    finger.Press(Finger::CenterOf(take.GetGameObject()));
    finger.Release();
    Tap(*game.ErrorDialog().buttonRight); // again
    Tap(*Screen<ShopSuccessDialog>().buttons[0]);
    Screen<Shop>();
    EXPECT_EQ(StonesOnServer(), stones - 60);
    EXPECT_EQ(Player().item.Stones(), stones - 60);
}

/// He has bought the last one on another device. That is told once, and the list says so.
TEST_F(ShopTest, WhatIsGoneIsToldOnce) {
    Go<Shop>();
    auto& sure = Choose(Bag);
    const ICommand elsewhere =
        ClientRequest::PurchasePackageProduct({.shopPackageId = Bag + 1, .purchaseCount = 1, .nonce = 1});
    ASSERT_TRUE(game.RunUntil([&] { return !elsewhere->KeepWaiting(); }));
    game.RunSeconds(1);
    Tap(*sure.buttons[1]);
    EXPECT_TRUE(game.Shows(Localized("CLH_0400")));
    Tap(*Screen<CommonDialog>().buttonCenter);
    EXPECT_TRUE(Row(Bag).InvalidField->Active());
    EXPECT_EQ(Sent(), 2);
}

TEST_F(ShopTest, ABagMakesRoomAtOnce) {
    constexpr int EQUIPMENT = master::ItemCategory::EQUIPMENT;
    Go<Shop>();
    const std::int64_t before = ItemParameter::GetItemCountLimit(EQUIPMENT, -1);
    Tap(*Choose(Bag).buttons[1]);
    const auto& done = Screen<ShopSuccessDialog>();
    EXPECT_EQ(done.EquipField->After->text, std::to_string(before + 10));
    Tap(*done.buttons[0]);
    EXPECT_EQ(ItemParameter::GetItemCountLimit(EQUIPMENT, -1), before + 10);
    Download();
    EXPECT_EQ(ItemParameter::GetItemCountLimit(EQUIPMENT, -1), before + 10) << "on the server, too";
}

TEST_F(ShopTest, WhatIsTooDearCanBeLookedAt) {
    Player().item.UpdateStones(29);
    Go<Shop>();
    Tap(*Row(Soup).BuyButton);
    auto& dialog = Screen<ShopProductConfirmationDialog>();
    EXPECT_TRUE(game.Shows(Localized("CLH_0101", {ItemParameter::GetItemName(master::ItemCategory::STONE, 0)})));
    Tap(*dialog.takeButton);
    EXPECT_EQ(&Screen<ShopProductConfirmationDialog>(), &dialog);
}

TEST_F(ShopTest, APackageShowsWhatIsInIt) {
    Go<Shop>();
    Tap(*Row(Almanacs).ware->icon);
    const auto& info = Screen<ShopItemInfoDialog>();
    EXPECT_EQ(std::ranges::count_if(info.GetGameObject().GetInChildren<ShopItemInfo>(),
                                    [](const auto* item) { return item->GetGameObject().ActiveInHierarchy(); }),
              2)
        << "and what comes on top";
    Tap(*info.buttons[0]);
    Screen<Shop>();
    ShopItemInfoDialog::Open({.contents = std::vector<Ware::Item>(3, {master::ItemCategory::STONE, 0, 5})});
    EXPECT_FALSE(Screen<ItemListDialog>().dialogText->GetGameObject().Active()) << "nothing is said of a whole list";
}

TEST_F(ShopTest, TheLastDeliveryLeadsOnToTheShop) {
    static constexpr std::int32_t PASS = 201;
    Change([](StandIn::Player& player) { player.Get<StandIn::StoneShop>().passes[PASS].received = 29; });
    Tap(*Go<VipRewardReceive>().buttonObject);
    Tap(*Screen<DialogItemAcquisitionDialog>().buttons[0]);
    EXPECT_TRUE(game.Shows(Localized("SHP_6009")));
    Tap(*Screen<CommonDialog>().buttonCenter);
    Screen<Shop>();
    game.PressBackKey(1);
    EXPECT_EQ(CurrentSceneTag(), "Home");
}

/// The reply is lost: the next delivery is a day away then, and this one was booked once.
TEST_F(ShopTest, SubscribersGetADeliveryADay) {
    const std::int32_t stones = StonesOnServer();
    LoseReply(Zephyk::Api::GiveVipRewardRequest::CmdId);
    auto& deliveries = Go<VipRewardReceive>();
    Tap(*deliveries.detailButton, 1);
    Tap(*Screen<VipRewardCheckDialog>().buttons[0]);
    Tap(*Screen<VipRewardReceive>().buttonObject);
    Tap(*game.ErrorDialog().buttonRight); // again
    EXPECT_FALSE(Screen<VipRewardReceive>().buttonObject->GetGameObject().Active());
    EXPECT_TRUE(game.Shows(Localized("SHP_6002", {2, 30})));
    EXPECT_EQ(StonesOnServer(), stones + 10);
    EXPECT_EQ(Player().item.Stones(), stones + 10);
    game.PressBackKey(1);
    Screen<Shop>();
}

/// One stone stands for a thousand zeny, also for the last few of them.
TEST_F(ShopTest, WhoLacksZenyMayPayTheRestInStones) {
    using State = ZenyUseFlow::State;
    const auto ask = [this](std::int64_t missing, State& end) {
        end = State::END_CANCEL;
        const std::int64_t zeny = ItemParameter::GetItemNum(master::ItemCategory::ZENY, 0);
        ZenyUseFlow::SettingFlow({.costZeny = std::int32_t(zeny + missing)},
                                 Free([&end](State state) { end = state; }));
        game.RunSeconds(1);
    };
    State end;
    ask(0, end);
    Tap(*Screen<ItemConfirmationDialog>().yesButton);
    EXPECT_EQ(end, State::END_USE_ZENY);
    ask(3'800, end);
    EXPECT_EQ(Screen<ItemConfirmationDialog>().valAText->text, "4");
    Tap(*Screen<ItemConfirmationDialog>().yesButton);
    EXPECT_EQ(end, State::END_USE_STONE);
    Player().item.UpdateStones(3);
    ask(3'800, end);
    Tap(*Screen<CommonDialog>().buttonRight);
    EXPECT_EQ(end, State::END_SHOP);
}

TEST_F(ShopTest, LeadsBackToTheScreenThatLackedSomething) {
    Go<GachaTop>();
    Tap(*Go<Shop>().exchangeButton, 1);
    Screen<ExchangeShopSelect>();
    game.PressBackKey(1);
    Screen<Shop>();
    Go<Shop>(); // as the header does
    game.PressBackKey(1);
    Screen<GachaTop>();

    // An exchange leads home, and not into the shop again
    Go<ExchangeShop>();
    Go<Shop>();
    game.PressBackKey(1);
    Screen<ExchangeShop>();
    game.PressBackKey(1);
    EXPECT_EQ(CurrentSceneTag(), "Home");

    Go<ExchangeShopSelect>(); // from which the header leads to the shop
    Go<Shop>();
    game.PressBackKey(1);
    EXPECT_EQ(CurrentSceneTag(), "Home") << "the last visit began elsewhere";
}

TEST_F(ShopTest, WhatAnExchangeOffersIsDescribed) {
    for (const trading_item& good : trading_item::data())
        EXPECT_NE(Ware::Of({}, {.itemType = good.item_type, .itemId = good.item_id}).details, "") << good.ID();
}

struct Offer {
    std::int32_t purse, price, remaining, most;
};

TEST_F(ShopTest, NobodyTakesMoreThanHeCanPay) {
    for (const auto& [purse, price, remaining, most] :
         {Offer{950, 100, 5, 5}, Offer{950, 100, -1, 9}, Offer{12'000, 10, -1, 99}, Offer{950, 0, -1, 1},
          Offer{950, 0, 3, 3}, Offer{20, 30, 4, 1}}) {
        Player().item.UpdateStones(purse);
        EXPECT_EQ((Ware{.price = {1, 0, price}, .remaining = remaining}.MostAtOnce()), most) << purse << "/" << price;
    }
}

}
