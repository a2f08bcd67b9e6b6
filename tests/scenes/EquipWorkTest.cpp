#include "ScreenTest.hpp"
#include "data/ItemParameter.hpp"
#include "data/records/LocalSaveData.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "protocol/messages/growth/EquipmentMessages.hpp"
#include "rules/story/NvTmpData.hpp"
#include "rules/story/StoryFunction.hpp"
#include "scenes/characters/CharacterDetailed.hpp"
#include "scenes/characters/CharacterSelect.hpp"
#include "scenes/characters/CharacterTop.hpp"
#include "scenes/equipment/EquipChangeConfirmDialog.hpp"
#include "scenes/equipment/EquipChangeSelect.hpp"
#include "scenes/equipment/EquipListAndSale.hpp"
#include "scenes/equipment/EquipSaleDialogs.hpp"
#include "scenes/equipment/EquipWorkDialogs.hpp"
#include "scenes/equipment/EquipWorkScene.hpp"
#include "scenes/home/Home.hpp"
#include "scenes/items/ItemCostDialog.hpp"
#include "scenes/shops/Shop.hpp"
#include "scenes/story/StoryDetail.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "shell/dialogs/FilterPopup.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "standin/agent/Equipment.hpp"
#include "standin/agent/Items.hpp"
#include "support/client/PlayedDevice.hpp"

namespace {

using master::ItemCategory;
using namespace Zephyk::Api;

class EquipWorkTest : public ScreenTest {
protected:
    explicit EquipWorkTest(SmallGame::Screens screens = SmallGame::Screens::Small) : ScreenTest(screens) { Download(); }

    static EquipTempData& Temp() { return NvTmpData::Instance()->equipData; }
    void Choose(const EquipWorkScene& screen, int place) {
        Tap(*Entry<NvEquipListIcon>(*screen.List->List, place).EquipIcon->Button);
    }
    static std::int64_t Owned(const ItemParamData& item) {
        return ItemParameter::GetItemNum(item.itemType, item.itemId);
    }
    /// From his own page, for something that he could wear.
    EquipCreate& CreateForHero() {
        CharacterDetailed::Open(HERO);
        Tap(*Screen<CharacterDetailed>().NomalObject->equipment.button, 1);
        ReadGuide();
        Tap(*Screen<EquipChangeSelect>().workButton, 1);
        ReadGuide();
        return Screen<EquipCreate>();
    }
    /// Two taps at once, and the first reply never comes.
    template <class Request>
    void PayOnce(EquipWorkScene& screen) {
        LoseReply(Request::CmdId);
        for (int finger = 0; finger < 2; finger++)
            screen.OnPowerup();
        Tap(*Screen<EquipConfirmationDialog>().buttons[1]);
        Tap(*Screen<CommonDialog>().buttonRight); // try again
        Screen<EquipPowerupDoneDialog>();
    }
    StandIn::Equipment OnServer() { return game.world.Get<StandIn::Equipment>(); }

    static constexpr std::int32_t HERO = 3;
};

TEST_F(EquipWorkTest, EquipmentIsMadeOnce) {
    Tap(*Go<CharacterTop>().ways[4].button, 1);
    ReadGuide();
    auto& screen = Screen<EquipCreate>();
    EXPECT_TRUE(screen.Empty->GetGameObject().Active());
    Choose(screen, 0);
    WritePicture();
    const std::vector<ItemParamData> cost = EquipFunction::GetCostData(Temp().SelectId, 1, EquipFunction::MODE::Create);
    std::vector<std::int64_t> before;
    std::ranges::transform(cost, std::back_inserter(before), Owned);
    const std::size_t pieces = EquipFunction::UserEquip().size();

    PayOnce<CreateEquipmentRequest>(screen);
    EXPECT_NE(Screen<EquipPowerupDoneDialog>().AbilityText->text, "");
    EXPECT_EQ(Screen<EquipPowerupDoneDialog>().FinishLabel->text, Localized("EQM_0301", {300})) << "it fits nobody yet";
    Tap(*Screen<EquipPowerupDoneDialog>().buttons[0]);
    Screen<EquipCreate>();
    EXPECT_EQ(EquipFunction::UserEquip().size(), pieces + 1);
    EXPECT_EQ(OnServer().owned.size(), pieces + 1);
    for (std::size_t i = 0; i < cost.size(); i++)
        EXPECT_EQ(Owned(cost[i]), before[i] - cost[i].count);
    Download(); // as after a restart
    EXPECT_EQ(EquipFunction::UserEquip().size(), pieces + 1);
    Screen<EquipCreate>();
    Tap(*screen.OtherButton);
    Screen<EquipPowerup>();
    game.PressBackKey();
    Screen<CharacterTop>();
}

TEST_F(EquipWorkTest, APieceGetsTwoMoreAbilities) {
    auto& screen = Go<EquipPowerup>();
    Choose(screen, 1);
    const std::int64_t id = Temp().SelectUniqeId;
    const auto abilities = [id] { return EquipFunction::GetEquipItem(id).ability; };
    ASSERT_EQ(abilities().size(), 1U);
    const std::int64_t zeny = Player().item.Zeny();
    const std::int32_t price =
        EquipFunction::GetCostData(EquipFunction::GetEquipItem(id).equipId, 1, EquipFunction::MODE::Powerup)[0].count;
    const std::string promised = screen.Performance->values[0]->resultText->text;
    WritePicture();
    PayOnce<UnlockEquipmentRequest>(screen);
    EXPECT_EQ(Screen<EquipPowerupDoneDialog>().Performance->values[0]->resultText->text, promised);
    Tap(*Screen<EquipPowerupDoneDialog>().buttons[0]);
    Screen<EquipPowerup>();
    ASSERT_EQ(abilities().size(), 2U);
    EXPECT_EQ(zeny - Player().item.Zeny(), price);
    EXPECT_EQ(screen.Performance->values[0]->valueText->text, promised);

    Tap(*screen.PowerupButton);
    Tap(*Screen<EquipConfirmationDialog>().buttons[1], 1);
    Tap(*Screen<EquipPowerupDoneDialog>().buttons[0]);
    Screen<EquipPowerup>();
    EXPECT_TRUE(screen.MaxLabel->GetGameObject().Active());
    screen.OnPowerup();
    game.RunSeconds(1);
    Screen<EquipPowerup>();
    Download();
    EXPECT_EQ(abilities().size(), 3U);
    EXPECT_EQ(abilities()[2].ability_id, OnServer().Find(id).slot3AbilityId);
}

TEST_F(EquipWorkTest, NobodyPaysWhatHeDoesNotHave) {
    Change([](StandIn::Player& player) {
        player.Get<StandIn::Items>().zeny = 10;
        player.Get<StandIn::Items>().counts[{ItemCategory::GENERIC_MATERIAL, 6}] = 0;
    });
    Download();
    auto& screen = Go<EquipPowerup>();
    const auto& shown = Temp().Equiplist();
    const auto placeOf = [&](std::int32_t kind) {
        return int(std::ranges::find_if(
                       shown, [kind](std::int64_t id) { return EquipFunction::GetEquipItem(id).equipId == kind; }) -
                   shown.begin());
    };
    Choose(screen, placeOf(7)); // which material 7 makes better
    Tap(*screen.PowerupButton);
    Tap(*Screen<EquipConfirmationDialog>().buttons[1]);
    Tap(*Screen<CommonDialog>().buttonCenter);
    Screen<EquipPowerup>();
    Choose(screen, placeOf(1));
    screen.OnPowerup(); // a material is missing
    game.RunSeconds(1);
    Screen<EquipPowerup>();
    Tap(*screen.ItemButton);
    Screen<ItemCostDialog>();
    EXPECT_EQ(game.world.servers.agent.Received(UnlockEquipmentRequest::CmdId), 0);
}

TEST_F(EquipWorkTest, WhoFightsForAMaterialComesBackToItsPieceAndHisFriend) {
    EquipCreate& screen = CreateForHero();
    Choose(screen, int(Temp().CreateList().size()) - 1); // a plain piece, whose sail cloth the first battles bring
    const std::int32_t wanted = Temp().SelectId;
    Tap(*screen.ItemButton);
    Tap(*Screen<ItemCostDialog>().Items()[1]->InfoList[0]->button, 1);
    Screen<StoryDetail>();
    game.PressBackKey();
    EXPECT_FALSE(Screen<EquipCreate>().Empty->GetGameObject().Active());
    EXPECT_EQ(Temp().SelectId, wanted);
    game.PressBackKey();
    Screen<EquipChangeSelect>();
    game.PressBackKey();
    EXPECT_EQ(Screen<CharacterDetailed>().CharacterId(), HERO);
}

TEST_F(EquipWorkTest, AFriendsEmptyPlaceComesBeforeASavedFilter) {
    constexpr std::uint8_t SHOES_ALONE = 0b011111, ALL = 0b111111;
    Saved::Equip& lists = Saves().equip;
    lists.UpdateFilterParam(NvEquipList::ListType::Create, {.part = SHOES_ALONE});
    const EquipCreate& screen = CreateForHero();
    const std::size_t forThisPlace = Temp().CreateList().size();
    EXPECT_GT(forThisPlace, 0U);
    finger.Press(Finger::CenterOf(screen.ItemButton->GetGameObject())); // nothing is chosen that could need any
    finger.Release();
    game.RunSeconds(1);
    Screen<EquipCreate>();
    const auto filter = [&](std::size_t part) {
        Tap(*screen.List->FilterButton);
        const auto& popup = Screen<FilterPopup>();
        Tap(*popup.ButtonField.at(0).Buttons[part]);
        WritePicture();
        Tap(*popup.buttons[0]);
        Screen<EquipCreate>();
    };
    filter(1);
    EXPECT_GT(Temp().CreateList().size(), forThisPlace) << "he looks at more";
    filter(1);
    filter(0);
    WritePicture();
    EXPECT_TRUE(game.Shows(Localized("EQM_3800")));
    EXPECT_EQ(Temp().ChangePartFilter, ALL);
    EXPECT_EQ(lists.GetFilterParam(NvEquipList::ListType::Create).part, SHOES_ALONE);
}

TEST_F(EquipWorkTest, NewPiecesAreNewUntilTheyWereListed) {
    Saves().userData.UpdateViewUniEquipeIdList({EquipFunction::GetEquipItemAt(1).id});
    const auto isNew = [] { return Temp().isNewEquipeIcon(EquipFunction::GetEquipItemAt(0).id); };
    Go<EquipCreate>();
    Go<EquipPowerup>();
    EXPECT_TRUE(isNew());
    Go<EquipPowerup>();
    EXPECT_FALSE(isNew());
}

TEST_F(EquipWorkTest, OnlyWhatIsReadyIsListedIfThePlayerLikes) {
    Change(
        [](StandIn::Player& player) { player.Get<StandIn::Items>().counts[{ItemCategory::GENERIC_MATERIAL, 6}] = 0; });
    Download();
    auto& screen = Go<EquipPowerup>();
    const std::size_t all = Temp().Equiplist().size();
    Tap(*screen.List->FilterButton);
    auto& filter = Screen<FilterPopup>();
    Tap(*filter.ButtonField.at(3).Buttons[1]);
    Tap(*filter.buttons[0]);
    Screen<EquipPowerup>();
    const std::vector<std::int64_t>& shown = Temp().Equiplist();
    EXPECT_LT(shown.size(), all);
    EXPECT_TRUE(std::ranges::all_of(shown, [](std::int64_t id) {
        const EquipFunction::EquipItem& piece = EquipFunction::GetEquipItem(id);
        return EquipFunction::IsCheckCost(piece.equipId, EquipFunction::MODE::Powerup, piece.ability.size());
    }));
}

TEST_F(EquipWorkTest, AFavouriteIsAskedAbout) {
    const auto favourite = std::ranges::find_if(EquipFunction::UserEquip(), &EquipFunction::EquipItem::favorite);
    TapTo<EquipPowerup>([id = favourite->id](EquipPowerup& scene) { scene.Setting({}, id); });
    auto& screen = Screen<EquipPowerup>();
    Tap(*screen.PowerupButton);
    Tap(*Screen<EquipConfirmationDialog>().buttons[1]);
    EXPECT_TRUE(game.Shows(Localized("EQM_1500")));
    Tap(*Screen<CommonDialog>().buttonLeft);
    Screen<EquipPowerup>();
    EXPECT_EQ(game.world.servers.agent.Received(UnlockEquipmentRequest::CmdId), 0);
}

class EquipRoomTest : public EquipWorkTest {
protected:
    EquipRoomTest() : EquipWorkTest(SmallGame::Screens::Real) {}

    static void FillAllRoom() {
        const std::int64_t limit = ItemParameter::GetItemCountLimit(ItemCategory::EQUIPMENT, -1);
        for (std::int64_t id = 1; std::int64_t(EquipFunction::UserEquip().size()) < limit; id++)
            Player().item.equipItems.emplace_back(EquipmentInfo{.equipmentInsId = 100'000 + id, .equipmentId = 1});
    }
};

/// Made, worn, improved and taken apart, each from where a player would look for it.
TEST_F(EquipRoomTest, ANewPlayersFirstPieceGoesAllTheWay) {
    Change([](StandIn::Player& player) {
        player.Get<StandIn::Equipment>() = {};
        auto& items = player.Get<StandIn::Items>() = {};
        for (const std::int32_t cloth : {2, 6}) // from his first battles
            items.counts[{ItemCategory::GENERIC_MATERIAL, cloth}] = 3;
        items.zeny = 4'000;
    });
    Download();
    const auto tapFirst = [this](const NvEquipList& list) {
        Tap(*Entry<NvEquipListIcon>(*list.List, 0).EquipIcon->Button);
    };
    const auto work = [this](const EquipWorkScene& screen) {
        Tap(*screen.PowerupButton);
        Tap(*Screen<EquipConfirmationDialog>().buttons[1], 1);
        Tap(*Screen<EquipPowerupDoneDialog>().buttons[0], 1);
    };
    const std::size_t pieces = EquipFunction::UserEquip().size();
    EquipCreate& workshop = CreateForHero();
    Choose(workshop, int(Temp().CreateList().size()) - 1); // the only kind for a beginner
    work(workshop);
    game.PressBackKey(1);
    auto& wardrobe = Screen<EquipChangeSelect>();
    const std::int64_t piece = Temp().Equiplist().front();
    EXPECT_TRUE(Temp().isNewEquipeIcon(piece));
    EXPECT_FALSE(Temp().isNewEquipeIcon(Temp().Equiplist().back())) << "he had that before";
    tapFirst(*wardrobe.List);
    Tap(*Screen<EquipChangeConfirmDialog>().buttons[1], 1);
    Tap(*wardrobe.decideButton, 1);
    Screen<CharacterDetailed>();
    EXPECT_TRUE(EquipFunction::CheckCharacterEquip(piece));

    auto& better = Go<EquipPowerup>();
    tapFirst(*better.List);
    work(better);
    EXPECT_EQ(EquipFunction::GetEquipItem(piece).ability.size(), 2U);
    auto& all = Go<EquipListAndSale>();
    Tap(*all.ModeButton);
    tapFirst(*all.List);
    Tap(*Screen<EquipSelectConfirmationPopup>().buttons[1]);
    Screen<EquipListAndSale>();
    all.OnRequest();
    Tap(*Screen<EquipDisassemblyConfirmation>().buttons[1], 1);
    Screen<EquipListAndSale>();
    EXPECT_EQ(EquipFunction::UserEquip().size(), pieces);
    EXPECT_FALSE(Player().item.GetEquip(piece));
}

/// Where the server has no room, the piece is lost, and this client hasn't known it.
TEST_F(EquipRoomTest, APieceThatFindsNoRoomIsToldOf) {
    EquipCreate& workshop = CreateForHero();
    Choose(workshop, int(Temp().CreateList().size()) - 1);
    Change([limit = ItemParameter::GetItemCountLimit(ItemCategory::EQUIPMENT, -1)](StandIn::Player& player) {
        auto& equipment = player.Get<StandIn::Equipment>();
        while (std::int64_t(equipment.owned.size()) < limit)
            equipment.Add(1);
    });
    game.world.servers.agent.SetOrder(CreateEquipmentRequest::CmdId,
                                      {.status = StatusCode::ERROR_GIVE_ITEMS_OVERFLOW_TO_DROP});
    Tap(*workshop.PowerupButton);
    Tap(*Screen<EquipConfirmationDialog>().buttons[1], 1);
    Screen<EquipLimitConfirmationDialog>();
}

/// Then he goes on with the same piece for the same friend, whether he sold some or looked into the shop.
TEST_F(EquipRoomTest, WithoutRoomSomethingMustGoFirst) {
    Choose(CreateForHero(), 0);
    const std::int32_t wanted = Temp().SelectId;
    FillAllRoom();
    for (const bool isShop : {true, false}) {
        Tap(*Screen<EquipCreate>().PowerupButton);
        Tap(*Screen<EquipConfirmationDialog>().buttons[1]);
        Tap(*Screen<EquipLimitConfirmationDialog>().buttons[isShop ? 1 : 2], 1);
        isShop ? void(Screen<Shop>()) : void(Screen<EquipListAndSale>());
        ReadGuide();
        game.PressBackKey();
        Screen<EquipCreate>();
        EXPECT_EQ(Temp().SelectId, wanted);
    }
    game.PressBackKey();
    Screen<EquipChangeSelect>();
    game.PressBackKey();
    EXPECT_EQ(Screen<CharacterDetailed>().CharacterId(), HERO);
    EXPECT_EQ(game.world.servers.agent.Received(CreateEquipmentRequest::CmdId), 0);
}

/// He looks at his party before a battle, and at a friend who lacks a hat. The battle must still be known when he is
/// back, and no material may lead him to another one meanwhile.
TEST_F(EquipRoomTest, MayBeMadeOnTheWayToABattle) {
    static constexpr std::int32_t BATTLE = StoryMasterId::Tutorial2;
    TapTo<StoryDetail>([](StoryDetail& detail) {
        detail.Setup(StoryFunction::GetBattleType(BATTLE), StoryFunction::GetStoryTopId(BATTLE), BATTLE,
                     DifficultyType::Normal);
    });
    Screen<StoryDetail>();
    TapTo(CharacterSelect::TAG);
    Screen<CharacterSelect>().List->LongClick(1);
    Tap(*Screen<CharacterDetailed>().NomalObject->equipment.button, 1);
    ReadGuide();
    Tap(*Screen<EquipChangeSelect>().workButton, 1);
    ReadGuide();
    Choose(Screen<EquipCreate>(), 0);
    FillAllRoom();
    Tap(*Screen<EquipCreate>().PowerupButton);
    Tap(*Screen<EquipConfirmationDialog>().buttons[1]);
    Tap(*Screen<EquipLimitConfirmationDialog>().buttons[2], 1);
    Screen<EquipListAndSale>();
    ReadGuide();
    game.PressBackKey();
    EXPECT_FALSE(Screen<EquipCreate>().ItemButton->GetGameObject().Active());
    game.PressBackKey();
    Screen<EquipChangeSelect>();
    game.PressBackKey();
    Screen<CharacterDetailed>();
    game.PressBackKey();
    Screen<CharacterSelect>();
    game.PressBackKey();
    Screen<StoryDetail>();
    EXPECT_TRUE(game.Shows(StoryFunction::GetBattleName(BATTLE)));
}

/// The server has the money, but the game is killed before it hears of that.
TEST(EquipWork, IsPaidOnceThoughTheGameIsKilled) {
    constexpr std::int64_t UID = 7;
    AllServers servers;
    const TemporaryFolder folder;
    const auto zeny = [&] {
        const auto lock = servers.game.world.Lock();
        return servers.game.world.GetPlayer(UID).Get<StandIn::Items>().zeny;
    };
    std::int64_t piece = 0;
    {
        PlayedDevice device(servers, folder.Path());
        device.SignIn(servers, UID);
        device.Begin();
        ASSERT_TRUE(device.PlayTo(Home::TAG));
        TapTo<EquipPowerup>([&piece](EquipPowerup& scene) {
            piece = EquipFunction::GetEquipItemAt(0).id;
            scene.Setting({}, piece);
        });
        ASSERT_TRUE(device.Reaches(EquipPowerup::TAG));
        const std::int64_t before = zeny();
        servers.game.agent.SetOrder(UnlockEquipmentRequest::CmdId, {.reply = StandIn::Order::Reply::None});
        dynamic_cast<EquipPowerup&>(*ActiveScene()).OnPowerup();
        ASSERT_TRUE(device.Reaches(EquipConfirmationDialog::TAG));
        device.finger.Tap(device.game.TopDialog<EquipConfirmationDialog>().buttons[1]->GetGameObject());
        ASSERT_TRUE(device.game.RunUntil([&] { return zeny() < before; }));
    }
    PlayedDevice device(servers, folder.Path());
    device.Begin();
    ASSERT_TRUE(device.PlayTo(Home::TAG));
    EXPECT_EQ(Player().item.Zeny(), zeny());
    EXPECT_EQ(EquipFunction::GetEquipItem(piece).ability.size(), 2U);
}

}
