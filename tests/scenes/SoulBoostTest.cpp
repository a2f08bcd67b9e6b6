#include "ScreenTest.hpp"
#include "data/master/BoostGroup.hpp"
#include "protocol/messages/growth/PartyMessages.hpp"
#include "rules/story/NvTmpData.hpp"
#include "scenes/boards/BoostDialogs.hpp"
#include "scenes/boards/SoulBoostBoardScene.hpp"
#include "scenes/boards/SoulBoostCharacterSelect.hpp"
#include "scenes/characters/CharacterDetailed.hpp"
#include "scenes/characters/CharacterListScene.hpp"
#include "scenes/home/Home.hpp"
#include "scenes/items/ItemCostDialog.hpp"
#include "scenes/story/StoryDetail.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "standin/agent/Characters.hpp"
#include "standin/agent/Items.hpp"
#include "support/client/DataBase.hpp"
#include "support/client/PlayedDevice.hpp"

namespace {

using namespace Zephyk::Api;

constexpr std::int32_t HERO = 5;
using Panels = std::vector<std::int32_t>;

class SoulBoostTest : public ScreenTest {
protected:
    SoulBoostTest() { Enter(); }

    void Enter() {
        Download();
        TapTo<SoulBoostBoardScene>([](SoulBoostBoardScene& scene) { scene.Setting(HERO); });
        screen = &Screen<SoulBoostBoardScene>();
    }

    const Panels& TapPanels(const Panels& panels) {
        for (const std::int32_t panel : panels)
            Tap(*screen->BoostBoard->Panel(panel).PanelButton, 0.3);
        return NvBoostTempData::Instance()->SelectPanelIdList;
    }

    /// By a nervous player, over a link that loses the reply.
    void Boost(std::uint16_t command) {
        const std::int64_t zeny = Player().item.Zeny(), price = NvTmpData::Instance()->boostData.zeny;
        LoseReply(command);
        TapTwice(*screen->BoostButton);
        TapTwice(*Screen<BoostConfirmationDialog>().buttons[1]);
        Tap(*Screen<CommonDialog>().buttonRight); // try again
        Tap(*Screen<BoostDoneDialog>().buttons[0]);
        Screen<SoulBoostBoardScene>();
        EXPECT_GT(price, 0);
        EXPECT_EQ(game.world.Get<StandIn::Items>().zeny, zeny - price) << "paid once";
        EXPECT_EQ(Player().item.Zeny(), zeny - price);
    }

    Ref<SoulBoostBoardScene> screen;
};

TEST_F(SoulBoostTest, WhoIsChosenForAKiteIsMarkedInThatListOnly) {
    const auto marks = [](const NvCharacterList& list) {
        const auto icons = list.GetGameObject().GetInChildren<NvCharacterListIcon>();
        return std::ranges::count_if(icons, [](const auto* icon) { return icon->Cursol->alpha > 0; });
    };
    const NvCharacterList& choice = *Go<SoulBoostCharacterSelect>().List;
    choice.Click(choice.Characters().front().id);
    EXPECT_EQ(marks(choice), 1);
    EXPECT_EQ(marks(*Go<CharacterListScene>().List), 0);
}

TEST_F(SoulBoostTest, PanelsHangTogetherAndArePaidOnce) {
    // One below the other, from the core on
    EXPECT_EQ(TapPanels({24}), Panels{}) << "nothing leads there yet";
    EXPECT_EQ(TapPanels({4, 12, 24}), (Panels{4, 12, 24}));
    EXPECT_EQ(TapPanels({12}), Panels{4}) << "24 has lost its way";
    EXPECT_EQ(TapPanels({SoulBoostBoard::CORE}), Panels{}) << "30 panels are missing";
    EXPECT_TRUE(game.Shows(Format(LanguageMasterData::GetLocalizeText("BST_0003"), {30})));
    WritePicture();
    Tap(*screen->InfoWindow->PowerupCoreButton);
    Tap(*Screen<SoulBoostPanelInfoDetailDialog>().buttons[0]);
    Screen<SoulBoostBoardScene>();
    TapPanels({4, 12});
    WritePicture();

    const std::int32_t health = Player().unit.GetUnit(HERO)->parameter.health;
    Boost(UnlockBoostPanelRequest::CmdId);
    const auto& unit = *Player().unit.GetUnit(HERO);
    EXPECT_EQ(unit.boost[0].releaseFlags, 1U << 4 | 1U << 12);
    EXPECT_EQ(game.world.Get<StandIn::Characters>().Find(HERO).boostList[0].boostFlag, 1 << 4 | 1 << 12);
    EXPECT_GT(unit.parameter.health, health);
    EXPECT_EQ(TapPanels({24}), Panels{24});
}

TEST_F(SoulBoostTest, APanelMayRaiseNothing) {
    ChangeRows<BoostGroup>(+[](boost_param_master& row) {
        for (boost_param_master::Table& panel : row.table)
            if (panel.boost_id == 1)
                panel.boost_status1_id = -1;
    });
    Go<SoulBoostCharacterSelect>();
    Enter();
    EXPECT_EQ(TapPanels({1}), Panels{1});
    WritePicture();
}

TEST_F(SoulBoostTest, ALongTouchChoosesTheWholeWay) {
    const auto hold = [this](std::int32_t panel) {
        finger.Press(screen->BoostBoard->Panel(panel).PanelButton->GetGameObject());
        game.RunSeconds(1);
        finger.Release();
        game.RunSeconds(0.3);
        return NvBoostTempData::Instance()->SelectPanelIdList;
    };
    for (const float way : {200.0f, -200.0f}) {
        finger.Press(Finger::CenterOf(screen->BoostBoard->Panel(24).GetGameObject()));
        finger.MoveBy({0, way});
        game.RunSeconds(1);
        finger.Release();
        game.RunSeconds(0.5);
        EXPECT_EQ(NvBoostTempData::Instance()->SelectPanelIdList, Panels{}) << "the board was moved";
    }
    EXPECT_EQ(hold(24), (Panels{4, 12, 24}));
    WritePicture();
    EXPECT_EQ(TapPanels({4}), Panels{}) << "all hung on it";
    Player().item.UpdateVzpt(2);
    EXPECT_EQ(hold(24), (Panels{4, 12})) << "as far as the thread reaches";
}

TEST_F(SoulBoostTest, AFriendIsChosenByATapAndLookedAtByALongOne) {
    SoulBoostCharacterSelect& select = Go<SoulBoostCharacterSelect>();
    EXPECT_TRUE(select.NameObjects[0]->Active());
    const ButtonExpansion& second = *Entry<NvCharacterListIcon>(*select.List->IconList, 1).Icon->Button;
    const std::int32_t id = select.List->Characters()[1].id;
    Tap(second);
    WritePicture();
    EXPECT_TRUE(select.NameObjects[1]->Active());
    finger.Press(second.GetGameObject());
    game.RunSeconds(1);
    finger.Release();
    EXPECT_EQ(Screen<CharacterDetailed>().CharacterId(), id);
    game.PressBackKey();
    Tap(*Entry<NvCharacterListIcon>(*Screen<SoulBoostCharacterSelect>().List->IconList, 1).Icon->Button);
    Tap(*Screen<SoulBoostCharacterSelect>().OkButton);
    Screen<SoulBoostBoardScene>();
    EXPECT_EQ(NvBoostTempData::Instance()->CharacterId(), id);
}

TEST_F(SoulBoostTest, TheCoreLeadsToTheNextClass) {
    Change([](StandIn::Player& player) {
        CharacterInfo& hero = player.Get<StandIn::Characters>().Find(HERO);
        constexpr std::int64_t THIRTY_PANELS = (std::int64_t(1) << 31) - 2, LEVEL_100 = 130'000;
        hero.boostList[0].boostFlag = THIRTY_PANELS;
        StandIn::Characters::AddExperience(hero, LEVEL_100);
    });
    Go<SoulBoostCharacterSelect>();
    Enter();
    EXPECT_EQ(TapPanels({SoulBoostBoard::CORE}), Panels{SoulBoostBoard::CORE});
    Boost(UnlockBoostBoardRequest::CmdId);
    EXPECT_EQ(Player().unit.GetUnit(HERO)->boost.size(), 2U);
    EXPECT_EQ(game.world.Get<StandIn::Characters>().Find(HERO).boostList.size(), 2U);
    EXPECT_EQ(screen->Header->ClassName->text, LanguageMasterData::GetLocalizeText("PRM_0102"));
    EXPECT_EQ(TapPanels({1}), Panels{1});
    Tap(*screen->Header->ArrowButton[1]);
    EXPECT_EQ(NvBoostTempData::Instance()->SelectClassId, 1);
}

TEST_F(SoulBoostTest, AMissingMaterialLeadsToItsBattleAndBackToTheSameFriend) {
    TapPanels({1});
    Tap(*screen->InfoWindow->CostButton);
    const auto& rows = Screen<ItemCostDialog>().Items();
    ASSERT_EQ(rows.size(), 1U);
    Tap(*rows[0]->InfoList[0]->button);
    const StoryDetail& battle = Screen<StoryDetail>();
    EXPECT_EQ(NvTmpData::Instance()->storyData.storyMasterId, 10100400);
    EXPECT_TRUE(battle.startButton);
    game.PressBackKey();
    Screen<SoulBoostBoardScene>();
    EXPECT_EQ(NvBoostTempData::Instance()->CharacterId(), HERO);
    game.PressBackKey();
    Screen<SoulBoostCharacterSelect>();

    CharacterDetailed::Open(HERO);
    Tap(*Screen<CharacterDetailed>().NomalObject->kite.button);
    screen = &Screen<SoulBoostBoardScene>();
    TapPanels({1});
    Tap(*screen->InfoWindow->CostButton);
    Tap(*Screen<ItemCostDialog>().Items()[0]->InfoList[0]->button);
    Screen<StoryDetail>();
    game.PressBackKey();
    Screen<SoulBoostBoardScene>();
    game.PressBackKey();
    EXPECT_EQ(Screen<CharacterDetailed>().CharacterId(), HERO);
}

TEST_F(SoulBoostTest, ALookOnTheWayToABattleLeadsBackToIt) {
    constexpr std::int32_t BATTLE = 10100400;
    TapTo<StoryDetail>([](StoryDetail& detail) {
        detail.Setup(StoryType::Episode, StoryFunction::GetStoryTopId(BATTLE), BATTLE, DifficultyType::Normal);
    });
    Screen<StoryDetail>();
    CharacterDetailed::Open(HERO);
    Tap(*Screen<CharacterDetailed>().NomalObject->kite.button);
    screen = &Screen<SoulBoostBoardScene>();
    TapPanels({1, SoulBoostBoard::CORE, 1});
    game.PressBackKey();
    Screen<CharacterDetailed>();
    game.PressBackKey();
    Screen<StoryDetail>();
    EXPECT_EQ(NvTmpData::Instance()->storyData.storyMasterId, BATTLE);
}

TEST_F(SoulBoostTest, WhatLiesBetweenTheFingersStaysThere) {
    constexpr int UPPER = 1, RIGHT = 3; // a finger on each of these panels
    const auto placeOf = [this](int panel) {
        return Finger::CenterOf(screen->BoostBoard->Panel(panel).GetGameObject());
    };
    const auto middle = [&] { return (placeOf(UPPER) + placeOf(RIGHT)) / 2; };
    const Vector2 place = middle(), way = (placeOf(RIGHT) - placeOf(UPPER)) / 8;
    Touches& touches = game.GetApplication().GetDevice().touches;
    for (const int finger : {UPPER, RIGHT})
        touches.Press(finger, placeOf(finger));
    game.Run(2);
    touches.Move(UPPER, placeOf(UPPER) - way);
    touches.Move(RIGHT, placeOf(RIGHT) + way);
    game.Run(1);
    EXPECT_GT(screen->FiledPinch->Zoom(), 1);
    EXPECT_LT((middle() - place).Length(), 2);
    for (const int finger : {UPPER, RIGHT})
        touches.Release(finger);
    game.Run(2);
    EXPECT_EQ(NvBoostTempData::Instance()->SelectPanelIdList, Panels{}) << "that was no tap";
}

/// The server has opened the panel, but the game is killed before it hears of that.
TEST(SoulBoost, IsPaidOnceThoughTheGameIsKilled) {
    constexpr std::int64_t UID = 7;
    AllServers servers;
    const TemporaryFolder folder;
    const auto zeny = [&] {
        const auto lock = servers.game.world.Lock();
        return servers.game.world.GetPlayer(UID).Get<StandIn::Items>().zeny;
    };
    std::int64_t price = 0, before = 0;
    {
        PlayedDevice device(servers, folder.Path());
        device.SignIn(servers, UID);
        device.Begin();
        ASSERT_TRUE(device.PlayTo(Home::TAG));
        TapTo<SoulBoostBoardScene>([](SoulBoostBoardScene& scene) { scene.Setting(HERO); });
        ASSERT_TRUE(device.Reaches(SoulBoostBoardScene::TAG));
        before = zeny();
        servers.game.agent.SetOrder(UnlockBoostPanelRequest::CmdId, {.reply = StandIn::Order::Reply::None});
        const auto& kite = dynamic_cast<SoulBoostBoardScene&>(*ActiveScene());
        device.finger.Tap(kite.BoostBoard->Panel(1).PanelButton->GetGameObject());
        device.game.RunSeconds(0.5);
        price = NvTmpData::Instance()->boostData.zeny;
        device.finger.Tap(kite.BoostButton->GetGameObject());
        ASSERT_TRUE(device.Reaches(BoostConfirmationDialog::TAG));
        device.finger.Tap(device.game.TopDialog<BoostConfirmationDialog>().buttons[1]->GetGameObject());
        ASSERT_TRUE(device.game.RunUntil([&] { return zeny() < before; }));
    }
    PlayedDevice device(servers, folder.Path());
    device.Begin();
    ASSERT_TRUE(device.PlayTo(Home::TAG));
    const UserData& player = Player();
    EXPECT_EQ(player.item.Zeny(), before - price);
    EXPECT_EQ(player.unit.GetUnit(HERO)->boost[0].releaseFlags, 1U << 1);
    EXPECT_EQ(zeny(), before - price);
}

}
