#include "ScreenTest.hpp"
#include "data/ItemParameter.hpp"
#include "data/records/LocalSaveData.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "protocol/messages/growth/EquipmentMessages.hpp"
#include "rules/story/NvTmpData.hpp"
#include "rules/story/StoryFunction.hpp"
#include "scenes/characters/CharacterTop.hpp"
#include "scenes/equipment/EquipDetailDialog.hpp"
#include "scenes/equipment/EquipListAndSale.hpp"
#include "scenes/equipment/EquipSaleDialogs.hpp"
#include "scenes/story/StoryDetail.hpp"
#include "shell/dialogs/ChoiceDialogs.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/util/Utility.hpp"
#include "standin/agent/Equipment.hpp"
#include "standin/agent/Items.hpp"
#include "standin/agent/Parties.hpp"

namespace {

using master::ItemCategory;
using namespace Zephyk::Api;

class EquipSaleTest : public ScreenTest {
protected:
    EquipSaleTest() {
        // Has to happen before the download, through which the client learns of it. The last owned
        // piece goes to the second member of the first party, at place 5.
        Change([](StandIn::Player& player) {
            worn = player.Get<StandIn::Equipment>().owned.back().equipmentInsId; // boots
            player.Get<StandIn::Parties>().parties[0].partyCharacters[1].equipmentInsIds[5] = worn;
        });
        Download();
        Tap(*Go<CharacterTop>().ways[5].button, 1);
        ReadGuide();
        screen = &Screen<EquipListAndSale>();
    }

    // This is the live list, so a test that needs the earlier order or ids has to copy them.
    static const std::vector<std::int64_t>& Shown() { return NvTmpData::Instance()->equipData.Equiplist(); }
    void TapPiece(std::int64_t id) {
        const auto place = int(std::ranges::find(Shown(), id) - Shown().begin());
        Tap(*Entry<NvEquipListIcon>(*screen->List->List, place).EquipIcon->Button);
    }
    /// The tap comes twice, and the first reply never.
    void Lose(std::uint16_t command) {
        LoseReply(command);
        // Both calls come before any dialog is answered, so the second must not leave another
        // confirmation behind.
        for (int finger = 0; finger < 2; finger++)
            screen->OnRequest();
    }
    // Client and server must agree on each call; the server's answer is the one returned.
    bool IsOwned(std::int64_t id) {
        const auto owned = game.world.Get<StandIn::Equipment>().owned;
        const bool isOnServer = std::ranges::count(owned, id, &EquipmentInfo::equipmentInsId) > 0;
        EXPECT_EQ(Player().item.GetEquip(id) != nullptr, isOnServer);
        return isOnServer;
    }

    // Static, so that the lambda in the constructor can set it without a capture. Each test builds
    // a new fixture, which sets it afresh.
    static inline std::int64_t worn = 0;
    Ref<EquipListAndSale> screen;
};

TEST_F(EquipSaleTest, WhatSomebodyWearsIsSoldOnlyOnceThePlayerAgrees) {
    const std::int64_t zeny = Player().item.Zeny(), other = Shown()[1];
    TapPiece(worn);
    // Refusing leaves nothing picked, so the count stays at 0 of 10.
    Tap(*Screen<EquipSelectConfirmationPopup>().buttons[0]);
    Screen<EquipListAndSale>();
    EXPECT_EQ(screen->NowNum->text, "0/10");
    TapPiece(worn);
    Tap(*Screen<EquipSelectConfirmationPopup>().buttons[1]);
    Screen<EquipListAndSale>();
    TapPiece(other);
    WritePicture();
    // Kept from before the sale, to compare with what the player gained. At a price of 300, a sale
    // paid twice would show 600.
    const std::string price = screen->ExchangeZeny->text;

    Lose(SellEquipmentRequest::CmdId);
    Tap(*Screen<ItemConfirmationDialog>().yesButton);
    Tap(*Screen<CommonDialog>().buttonRight); // try again
    Screen<EquipListAndSale>();
    EXPECT_FALSE(IsOwned(worn));
    EXPECT_FALSE(IsOwned(other));
    EXPECT_EQ(Utility::NumberText(Player().item.Zeny() - zeny), price) << "paid once";
    // Selling must also undress the wearer. This is checked again after the download, since the
    // first look shows only the client's own state.
    EXPECT_EQ(Player().party.partyInfo[0].characters[1].equips, Mirror::CLEAR_EQUIP);
    Download();
    EXPECT_EQ(Utility::NumberText(Player().item.Zeny() - zeny), price);
    EXPECT_EQ(Player().party.partyInfo[0].characters[1].equips, Mirror::CLEAR_EQUIP);
    Screen<EquipListAndSale>();
    game.PressBackKey();
    Screen<CharacterTop>();
}

TEST_F(EquipSaleTest, APieceThatIsLockedStaysWhereItIs) {
    using Order = Saved::Equip;
    // Sorted by lock, so that locking a piece would move it if the list were sorted again.
    // SetupList makes the new order take effect.
    Saves().equip.UpdateSortType(Order::ListType::Sale, int(Order::SortingCondition::Favorite));
    screen->List->SetupList();
    const std::vector<std::int64_t> before = Shown();
    const auto isLocked = [](std::int64_t id) { return EquipFunction::GetEquipItem(id).favorite; };
    // The place right behind the first unlocked piece. With two locked ones in front that is 2 + 1
    // = 3, and a fresh sort would pull it ahead of the one at 2.
    const auto behindAnother = int(std::ranges::find_if_not(before, isLocked) - before.begin()) + 1;
    const EquipGeneralIcon& icon = *Entry<NvEquipListIcon>(*screen->List->List, behindAnother).EquipIcon;
    // A hold opens the details, where a tap would pick the piece for sale.
    finger.Hold(icon.Button->GetGameObject(), 1);
    Tap(*Screen<EquipDetailDialog>().FavoriteButton);
    Tap(*Screen<EquipDetailDialog>().buttons[0]);
    Screen<EquipListAndSale>();
    EXPECT_TRUE(isLocked(before[std::size_t(behindAnother)]));
    EXPECT_EQ(Shown(), before);
}

TEST_F(EquipSaleTest, AFullJarIsToldOf) {
    constexpr std::int64_t LIMIT = 999'999'999;
    // One below the limit, so a price above 1 overflows: a piece worth 50 would make
    // 1'000'000'048, which is cut to 999'999'999.
    Change([](StandIn::Player& player) { player.Get<StandIn::Items>().zeny = LIMIT - 1; });
    Download();
    Screen<EquipListAndSale>();
    TapPiece(Shown()[1]);
    // Refusing comes first because agreeing uses the piece up. The second round picks nothing
    // anew, so a refusal has to leave the selection as it was.
    for (const bool isSure : {false, true}) {
        Tap(*screen->SaleButton);
        Tap(*Screen<ItemConfirmationDialog>().yesButton, 1);
        // Of the same type as the dialog just answered; the warning shows that it is the second
        // one.
        const auto& overflow = Screen<ItemConfirmationDialog>();
        EXPECT_TRUE(overflow.warning->Active());
        Tap(isSure ? *overflow.yesButton : *overflow.noButton, 1);
        Screen<EquipListAndSale>();
        EXPECT_EQ(Player().item.Zeny(), isSure ? LIMIT : LIMIT - 1);
    }
}

TEST_F(EquipSaleTest, WhoMakesRoomForABattleGoesBackToIt) {
    static constexpr std::int32_t BATTLE = StoryMasterId::Tutorial2;
    const std::int64_t limit = ItemParameter::GetItemCountLimit(ItemCategory::EQUIPMENT, -1);
    // Fills the client's list alone, reading its size anew in each round. If the limit were 500
    // with 20 owned, 480 would be added, with ids 100'001 to 100'480.
    for (std::int64_t id = 1; std::int64_t(EquipFunction::UserEquip().size()) < limit; id++)
        Player().item.equipItems.emplace_back(EquipmentInfo{.equipmentInsId = 100'000 + id, .equipmentId = 1});
    TapTo<StoryDetail>([](StoryDetail& detail) {
        detail.Setup(StoryFunction::GetBattleType(BATTLE), StoryFunction::GetStoryTopId(BATTLE), BATTLE,
                     DifficultyType::Normal);
    });
    Tap(*Screen<StoryDetail>().startButton);
    // With no room left, starting the battle asks first, and the right button leads to the list.
    Tap(*Screen<CommonDialog>().buttonRight, 1);
    Screen<EquipListAndSale>();
    // Back leads to the battle from which the list was opened, not to CharacterTop as after an
    // ordinary sale.
    game.PressBackKey();
    Screen<StoryDetail>();
    EXPECT_TRUE(game.Shows(StoryFunction::GetBattleName(BATTLE)));
}

TEST_F(EquipSaleTest, PiecesLeaveMaterialsAndFavouritesStay) {
    // Switches from selling to disassembling. The pieces are read only after that, from the list
    // as it then stands.
    Tap(*screen->ModeButton);
    const std::int64_t first = Shown()[1], second = Shown()[2];
    const auto favourite =
        std::ranges::find_if(Shown(), [](std::int64_t id) { return EquipFunction::GetEquipItem(id).favorite; });
    // A favourite is turned down with a notice and must not join the two pieces picked next.
    screen->List->Click(*favourite);
    Tap(*Screen<CommonDialog>().buttonCenter);
    Screen<EquipListAndSale>();
    TapPiece(first);
    TapPiece(second);
    const std::vector<ItemParamData> remains = EquipFunction::GetRemains({first, second});
    ASSERT_EQ(remains.size(), 1U) << "the same of both";
    // Counts anew on each call, so the same lambda gives the number before and after.
    const auto owned = [&remains] { return ItemParameter::GetItemNum(remains[0].itemType, remains[0].itemId); };
    const std::int64_t before = owned();
    Lose(DisassembleEquipmentRequest::CmdId);
    // The dialog may hold hidden icons too, so the first visible one is tapped.
    const auto icons = Screen<EquipDisassemblyConfirmation>().GetGameObject().GetInChildren<ItemIcon>();
    Tap(**std::ranges::find_if(icons, [](const auto* icon) { return icon->GetGameObject().Active(); }), 1);
    EXPECT_TRUE(game.Shows(ItemParameter::GetItemName(remains[0].itemType, remains[0].itemId)));
    game.PressBackKey();
    Tap(*Screen<EquipDisassemblyConfirmation>().buttons[1]);
    Tap(*Screen<CommonDialog>().buttonRight); // try again
    Screen<EquipListAndSale>();
    // The materials are added once, despite the double tap and the second try.
    EXPECT_EQ(owned(), before + remains[0].count);
    EXPECT_FALSE(IsOwned(first));
    EXPECT_FALSE(IsOwned(second));
    // Searched for again, because the list has changed since the first search and the old iterator
    // may no longer hold.
    EXPECT_TRUE(IsOwned(
        *std::ranges::find_if(Shown(), [](std::int64_t id) { return EquipFunction::GetEquipItem(id).favorite; })));
}

TEST_F(EquipSaleTest, MaterialsThatDontFitWaitAmongThePresents) {
    const std::int64_t piece = Shown()[1];
    const ItemParamData left = EquipFunction::GetRemains({piece}).at(0);
    // Only the server is told that the stock is full. No download follows, so the client has to
    // learn of the overflow from the reply.
    Change([&left](StandIn::Player& player) {
        player.Get<StandIn::Items>().counts[{ItemCategory::Type(left.itemType), left.itemId}] =
            std::int32_t(ItemParameter::GetItemCountLimit(left.itemType, left.itemId));
    });
    Tap(*screen->ModeButton);
    TapPiece(piece);
    Tap(*screen->SaleButton);
    Tap(*Screen<EquipDisassemblyConfirmation>().buttons[1], 1);
    Screen<CommonDialog>();
    EXPECT_TRUE(game.Shows(Localized("STR_0700")));
    Tap(*Screen<CommonDialog>().buttonCenter);
    Screen<EquipListAndSale>();
}

}
