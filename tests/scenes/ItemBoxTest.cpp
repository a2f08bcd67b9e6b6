#include "scenes/items/ItemBox.hpp"
#include "ScreenTest.hpp"
#include "data/ItemParameter.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "protocol/messages/account/SettingMessages.hpp"
#include "scenes/items/ItemBoxCategoryList.hpp"
#include "scenes/items/ItemSaleDialog.hpp"
#include "shell/dialogs/ChoiceDialogs.hpp"
#include "shell/icons/ItemDetailDialog.hpp"
#include "standin/agent/Items.hpp"

namespace {

using Zephyk::Api::SellItemRequest;

class ItemBoxTest : public ScreenTest {
protected:
    static constexpr std::int64_t LIMIT = 999'999'999;

    ItemBoxTest() { Download(); }

    /// Through the list of categories.
    ItemBox& Open(int category) {
        const auto& list = Go<ItemBoxCategoryList>();
        if (category > 8) {
            finger.Swipe(Entry<IconBase>(*list.list, 4).GetGameObject(), {0, 600});
            game.RunSeconds(2);
        }
        Tap(*Entry<ItemBoxCategoryListItem>(*list.list, category).button);
        return Screen<ItemBox>();
    }
    ItemIcon& IconAt(const ItemBox& box, int index) { return *Entry<ItemBoxListItem>(*box.list, index).itemIcon; }
    std::int32_t OwnedOf(const ItemBox::Item& item) {
        return game.world.Get<StandIn::Items>().counts[{master::ItemCategory::Type(item.type), item.id}];
    }
    std::int64_t Zeny() { return game.world.Get<StandIn::Items>().zeny; }
};

TEST_F(ItemBoxTest, SellsAsManyAsWereCounted) {
    const ItemBox& box = Open(0);
    const ItemBox::Item item = ItemBox::ItemsOf(0).at(1);
    const std::int32_t owned = OwnedOf(item);
    const std::int64_t zeny = Zeny();
    Tap(IconAt(box, 1));
    auto& dialog = Screen<ItemSaleDialog>();
    Tap(*dialog.minusButton);
    Tap(*dialog.sellButton);
    EXPECT_EQ(game.world.servers.agent.Received(SellItemRequest::CmdId), 0) << "nothing is counted yet";
    Tap(*dialog.plusButton);
    finger.Hold(dialog.plusButton->GetGameObject(), 1.9); // after 1 second, then three a second
    game.RunSeconds(0.5);
    EXPECT_EQ(dialog.sellNumText->text, "4");
    finger.Hold(dialog.minusButton->GetGameObject(), 0.8); // too short to go on
    game.RunSeconds(0.5);
    EXPECT_EQ(dialog.sellNumText->text, "3");

    LoseReply(SellItemRequest::CmdId);
    Tap(*dialog.sellButton);
    Tap(*Screen<CommonDialog>().buttonRight); // try again
    EXPECT_EQ(Screen<ItemSaleDialog>().sellNumText->text, "0");
    EXPECT_EQ(OwnedOf(item), owned - 3) << "the request that came twice sold once";
    EXPECT_EQ(Zeny(), zeny + 3 * item.price);
    EXPECT_EQ(ItemParameter::GetItemNum(item.type, item.id), owned - 3);
    EXPECT_EQ(Player().item.Zeny(), Zeny());
    game.PressBackKey();
    EXPECT_EQ(IconAt(Screen<ItemBox>(), 1).numLabel->text, std::to_string(owned - 3));
}

TEST_F(ItemBoxTest, AsksBeforeZenyIsLost) {
    Change([](StandIn::Player& player) { player.Get<StandIn::Items>().zeny = LIMIT - 10; });
    Download();
    const ItemBox& box = Open(0);
    const ItemBox::Item item = ItemBox::ItemsOf(0).at(0);
    const std::int32_t owned = OwnedOf(item);
    for (const bool isAgreed : {false, true}) {
        if (!isAgreed)
            Tap(IconAt(box, 0));
        Tap(*Screen<ItemSaleDialog>().plusButton);
        Tap(*Screen<ItemSaleDialog>().sellButton);
        const auto& sure = Screen<ItemConfirmationDialog>();
        EXPECT_EQ(sure.valBText->text, "999,999,999");
        Tap(isAgreed ? *sure.yesButton : *sure.noButton);
        EXPECT_EQ(Screen<ItemSaleDialog>().sellNumText->text, "0");
    }
    EXPECT_EQ(OwnedOf(item), owned - 1);
    EXPECT_EQ(ItemParameter::GetItemNum(item.type, item.id), owned - 1);
    EXPECT_EQ(Player().item.Zeny(), LIMIT);
    game.PressBackKey();
    Screen<ItemBox>();
}

TEST_F(ItemBoxTest, ExplainsWhatHasNoPrice) {
    const ItemBox& box = Open(10);
    Tap(IconAt(box, 0));
    Screen<ItemDetailDialog>();
    game.PressBackKey();
    Screen<ItemBox>();
    game.PressBackKey();
    Screen<ItemBoxCategoryList>();
}

}
