#include "data/TimeFunction.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/device/Device.hpp"
#include "protocol/messages/online/MatchMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/FriendInvitations.hpp"
#include "shell/chrome/FinalCamera.hpp"
#include "shell/chrome/Footer.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/Header.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "support/client/SmallGame.hpp"
#include "support/engine/Finger.hpp"

#include <gtest/gtest.h>

namespace {

class MenuTest : public testing::Test {
protected:
    MenuTest() { game.GoTo("Slow"); }

    static SceneRoot& Root() { return *SceneRoot::Instance(); }
    static GeneralRoot& General() { return *GeneralRoot::Instance(); }
    static Footer& TheFooter() { return *General().UIFooter(); }
    void Tap(const ButtonExpansion& button) {
        finger.Tap(button.GetGameObject());
        game.RunSeconds(1);
    }
    void Tap(FooterButton button) { Tap(*TheFooter().SubView().GetWay(button).button); }
    void OpenMenu() { Tap(*TheFooter().defaultMenuButton.button); }
    void ExpectRest(const std::string& sceneTag) {
        game.RunUntil([] { return !General().GetUIRay()->IsBlocking() && Root().CurrentScene()->IsUsable(); });
        EXPECT_EQ(Root().CurrentSceneTag(), sceneTag);
        EXPECT_FALSE(TheFooter().IsOpenSubView());
        EXPECT_FALSE(TheFooter().SubView().Display());
        EXPECT_FALSE(General().GetFinalCamera()->Display());
        EXPECT_FALSE(General().GetUIRay()->IsBlocking());
        EXPECT_TRUE(Root().CurrentScene()->IsUsable());
    }

    SmallGame game;
    Finger finger{game};
};

TEST_F(MenuTest, LeadsToEveryScreenThatExists) {
    OpenMenu();
    EXPECT_TRUE(TheFooter().SubView().Display());
    Tap(FooterButton::Gasha);
    ASSERT_TRUE(game.RunUntil([] { return Root().CurrentScene()->MayClose(); }));
    ExpectRest("GachaTop");
    OpenMenu();
    Tap(FooterButton::Home);
    game.RunSeconds(1);
    ExpectRest("Home");
}

TEST_F(MenuTest, ClosesByItsButtonTheBackKeyAndATapBesides) {
    for (int way = 0; way < 3; way++) {
        OpenMenu();
        if (way == 0)
            Tap(FooterButton::Close);
        else if (way == 1)
            game.PressBackKey();
        else {
            finger.Press({20, 900});
            finger.Release();
            game.RunSeconds(1);
        }
        ExpectRest("Slow");
    }
}

TEST_F(MenuTest, LeavesWhatLiesOverTheScreen) {
    Root().OpenScene("Home");
    game.RunSeconds(2);
    OpenMenu();
    Tap(FooterButton::Shop);
    game.RunSeconds(2);
    ExpectRest("Shop");
    EXPECT_FALSE(Root().PiledScene());
}

TEST_F(MenuTest, ScreenOverTheMenuLeadsBackToIt) {
    OpenMenu();
    Tap(FooterButton::UserInfo);
    EXPECT_TRUE(game.RunUntil([] { return Root().CurrentScene()->MayClose(); }));
    EXPECT_EQ(Root().CurrentSceneTag(), "PlayerInfo");
    game.PressBackKey(2);
    EXPECT_EQ(Root().CurrentSceneTag(), "Slow");
    EXPECT_TRUE(TheFooter().SubView().Display());
    game.PressBackKey();
    ExpectRest("Slow");
}

TEST_F(MenuTest, IsGoneWhenTheGameMovesOnByItself) {
    OpenMenu();
    TapTo("Home");
    game.RunSeconds(2);
    ExpectRest("Home");
    OpenMenu();
    Root().ForceHomeBack("Slow");
    game.RunSeconds(4);
    ExpectRest("Slow");
}

TEST_F(MenuTest, BadgesCountWhatWaits) {
    struct Case {
        std::int32_t missions, friends, presents, limitedPresents;
    };
    const auto numberOn = [](FooterButton button) { return TheFooter().SubView().GetWay(button).badge->GetNumber(); };
    for (const Case& one : {Case{}, {3, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 4, 2}, {}}) {
        Zephyk::Api::NotificationStatus status;
        status.missionCount = one.missions;
        status.friendCount = one.friends;
        status.presentCount = one.presents;
        status.limitedPresentCount = one.limitedPresents;
        Player().notification.UpdateData(status);
        EXPECT_EQ(numberOn(FooterButton::Mission), one.missions);
        EXPECT_EQ(numberOn(FooterButton::Friend), one.friends);
        EXPECT_EQ(numberOn(FooterButton::PresentBox), one.presents + one.limitedPresents);
        EXPECT_EQ(TheFooter().IsMarked(), one.missions + one.friends + one.presents + one.limitedPresents > 0);
    }
}

TEST_F(MenuTest, MarkOfTheButtonIsAwayWhileTheMenuLiesOverIt) {
    Zephyk::Api::NotificationStatus status;
    status.presentCount = 1;
    Player().notification.UpdateData(status);
    const GameObject& mark = *TheFooter().defaultMenuButton.AttentionIcon;
    EXPECT_TRUE(mark.Active());
    OpenMenu();
    EXPECT_FALSE(mark.Active());
    game.PressBackKey();
    EXPECT_TRUE(mark.Active());
}

TEST_F(MenuTest, FriendsWhoInviteThePlayerAreMarked) {
    ClientRequest::Instance()->Hello();
    ASSERT_TRUE(game.RunUntil([] { return ClientRequest::Instance()->IsServerConnected(); }));
    const std::vector<FriendInvitations::Invitation>& invitations = FriendInvitations::Instance()->List();
    const auto invite = [&](std::int64_t friendId, const std::string& token) {
        Zephyk::Api::FriendMatchTokenReceivedResponse push;
        push.from = friendId;
        push.token.value = token;
        game.world.servers.agent.Push(StandInWorld::UID, push);
        EXPECT_TRUE(game.RunUntil([&] { return !invitations.empty() && invitations.back().token == token; }));
    };
    invite(7, "old");
    invite(9, "other");
    invite(7, "new");
    EXPECT_EQ(invitations.size(), 2U);
    const GameObject& mark = TheFooter().defaultMenuButton.FriendInvitation->GetGameObject();
    const GameObject& button = TheFooter().SubView().GetWay(FooterButton::Invitation).button->GetGameObject();
    EXPECT_TRUE(mark.Active() && button.Active());
    FriendInvitations::Instance()->Remove(7);
    EXPECT_TRUE(mark.Active());
    FriendInvitations::Instance()->Remove(9);
    EXPECT_FALSE(mark.Active() || button.Active());

    invite(7, "for this player");
    General().ResetUserData(); // on the way to the title
    EXPECT_TRUE(mark.Active() && button.Active()) << "his friend still waits";
    Saves().userData.UpdateGuidAndKey("00000008-0000-0000-0000-000000000000", "00000000-0000-0000-0000-000000000001");
    game.world.servers.agent.DropAll();
    ASSERT_TRUE(game.RunUntil([] { return !ClientRequest::Instance()->IsServerConnected(); }));
    ClientRequest::Instance()->Hello();
    EXPECT_TRUE(game.RunUntil([&] { return invitations.empty(); })) << "another player has come";
}

TEST_F(MenuTest, StaminaCountsDownUntilItIsFull) {
    const LifeView& life = *General().UIHeader()->lifeView;
    constexpr std::int64_t NOW = 1'800'000'000'000;
    std::int64_t passed = 0;
    game.GetApplication().GetDevice().clock.uptime = [&passed] { return passed; };
    TimeFunction::SetServerTime(NOW);
    Player().common.stamina.staminaMax = 50;
    Player().common.stamina.recoveryTime = NOW + 65'000;
    game.GoTo("Home");
    EXPECT_EQ(life.restStaminaText->text, "49");
    EXPECT_EQ(life.lifeLimitText->text, "01:05");
    passed = 65'000;
    game.RunSeconds(1.1);
    EXPECT_EQ(life.restStaminaText->text, "50");
    EXPECT_EQ(life.lifeLimitText->text, "00:00");
    EXPECT_EQ(life.gauge->fillAmount, 1);
    Tap(*life.button);
    EXPECT_TRUE(game.Shows(LanguageMasterData::GetLocalizeText("CMN_0212")));
    game.PressBackKey(2);
    Player().common.stamina.recoveryTime += 600'000;
    Touches& touches = game.GetApplication().GetDevice().touches;
    for (const int other : {11, 12}) // two fingers want only one
        touches.Press(other, Finger::CenterOf(life.button->GetGameObject()));
    game.Run(2);
    for (const int other : {11, 12})
        touches.Release(other);
    game.RunSeconds(1);
    EXPECT_EQ(Root().CurrentSceneTag(), "RecoveryMethodSelectDialog");
    game.PressBackKey(3);
    EXPECT_EQ(Root().CurrentSceneTag(), "Home");
}

TEST_F(MenuTest, AnotherPlayerIsShownAfterTheTitle) {
    Player().common.SetPlayerLevel(7);
    Root().ForceTitleBack();
    game.RunSeconds(4);
    EXPECT_EQ(Player().common.PlayerLevel(), 0);
    Zephyk::Api::NotificationStatus status;
    status.missionCount = 1;
    Player().notification.UpdateData(status);
    EXPECT_TRUE(TheFooter().IsMarked());
}

}
