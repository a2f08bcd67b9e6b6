#include "assets/AssetHolderRoot.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "engine/device/Device.hpp"
#include "protocol/messages/shop/HomeMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "scenes/home/Home.hpp"
#include "scenes/home/LoginBonusBoard.hpp"
#include "scenes/startup/Attention.hpp"
#include "scenes/startup/InitialLoad.hpp"
#include "scenes/startup/Title.hpp"
#include "scenes/startup/TutorialFunction.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/dialogs/ChoiceDialogs.hpp"
#include "shell/dialogs/CommonPopupBannerDialog.hpp"
#include "standin/agent/GrownPlayer.hpp"
#include "standin/agent/Logins.hpp"
#include "standin/agent/Profile.hpp"
#include "support/client/StandInWorld.hpp"
#include "support/client/TestGame.hpp"
#include "support/engine/Finger.hpp"
#include "support/engine/TemporaryFolder.hpp"

#include <gtest/gtest.h>

namespace {

/// The whole game on a fresh device, whose player has come far.
class StartTest : public testing::Test {
protected:
    StartTest() {
        AssetHolderRoot::Instance()->DisposeAllHolder(); // a start has nothing yet
        game.GetApplication().GetDevice().dataFolder = folder.Path();
        world.Serve(data, GameContent(CONTENT_FOLDER));
        const auto lock = world.servers.world.Lock();
        StandIn::Grow(Player());
        Player().Get<StandIn::Logins>().lastDay = StandIn::GameDay(Player().Now()); // he was here today
    }

    StandIn::Player& Player() { return world.servers.world.GetPlayer(StandInWorld::UID); }

    void Begin() { SceneRoot::Instance()->ChangeInstantScene(InitialLoad::TAG); }

    /// On top, and waits for the player.
    bool Reaches(const std::string& tag) {
        return game.RunUntil([&tag] {
            const Ref<SceneBase> top = SceneRoot::Instance()->CurrentScene();
            return top && top->SceneTag() == tag && top->IsUsable() && top->MayClose();
        });
    }

    /// In the middle of the screen.
    void Touch() {
        finger.Press(game.GetApplication().GetDevice().screen.size * 0.5f);
        finger.Release();
    }

    void EnterHome() {
        Begin();
        ASSERT_TRUE(Reaches(Attention::TAG));
        Touch();
        ASSERT_TRUE(Reaches(Title::TAG));
        game.RunSeconds(1.5); // the logo comes in
        Touch();
    }

    TemporaryFolder folder;
    TestGame game;
    StandInWorld world;
    StandIn::DataServer data;
    Finger finger{game};
};

TEST_F(StartTest, TwoTouchesLeadHomeWhereTheLeaderSpeaks) {
    EnterHome();
    ASSERT_TRUE(Reaches(Home::TAG));
    EXPECT_EQ(TutorialFunction::GetState(), TutorialFunction::State::FinishedAll);
    EXPECT_EQ(GeneralRoot::Instance()->GetBgmState(), BgmState::Menu);

    const SoundPlayer& player = *GeneralRoot::Instance()->SysSoundPlayer();
    const std::string voice = "vo_0001_aki";
    EXPECT_FALSE(player.IsPlaying(voice));
    Touch();
    game.Run(3);
    EXPECT_TRUE(player.IsPlaying(voice));
    EXPECT_EQ(game.Log(), std::vector<std::string>{});
}

TEST_F(StartTest, BackKeyQuitsAtTheTitle) {
    Begin();
    ASSERT_TRUE(Reaches(Attention::TAG));
    Touch();
    ASSERT_TRUE(Reaches(Title::TAG));
    game.RunSeconds(1.5);
    game.PressBackKey();
    ASSERT_TRUE(Reaches(CommonDialog::TAG));
    finger.Tap(game.TopDialog().buttonRight->GetGameObject());
    game.RunSeconds(2);
    EXPECT_TRUE(game.GetApplication().GetDevice().wantsToQuit);
}

TEST_F(StartTest, NewDayBringsItsPresentsOnTheWayHome) {
    {
        const auto lock = world.servers.world.Lock();
        Player().Get<StandIn::Logins>() = {};
    }
    EnterHome();
    for (const std::string board :
         {LoginBonusBoard::EVENT_TAG, LoginBonusBoard::EVENT_TAG, LoginBonusBoard::DAILY_TAG}) {
        ASSERT_TRUE(Reaches(LoginBonusGetDialog::TAG));
        game.PressBackKey();
        ASSERT_TRUE(Reaches(board));
        game.PressBackKey();
    }
    ASSERT_TRUE(Reaches(CommonPopupBannerDialog::TAG)); // the day's news, at home
    game.PressBackKey();
    EXPECT_TRUE(Reaches(Home::TAG));
    EXPECT_EQ(game.Log(), std::vector<std::string>{});
}

TEST_F(StartTest, MessagesAreShownOnceOneAfterTheOther) {
    {
        const auto lock = world.servers.world.Lock();
        Player().Get<StandIn::Profile>().unreadMessages = {{3, "Thank you"}, {8, "And good luck"}};
    }
    EnterHome();
    for (const char* const text : {"Thank you", "And good luck"}) {
        ASSERT_TRUE(Reaches(NoticeMessageDialog::TAG));
        EXPECT_TRUE(game.ShowsPart(text));
        game.PressBackKey();
    }
    ASSERT_TRUE(Reaches(Home::TAG));
    EXPECT_EQ(world.servers.agent.Received(Zephyk::Api::GetPersonalMessageRequest::CmdId), 3);
}

TEST_F(StartTest, ClosedGameSaysSoAndGoesOnOnceItIsServed) {
    data.SetFile("status.php", R"({"status": 1})");
    Begin();
    ASSERT_TRUE(Reaches(CommonDialog::ERROR_TAG));
    EXPECT_TRUE(game.ShowsPart("SS009999"));
    data.SetFile("status.php", R"({"status": 0})");
    data.SetFile("maintenance.json", R"({"andJp": true})");
    finger.Tap(TestGame::TopDialog().buttonCenter->GetGameObject());
    game.RunSeconds(1);
    ASSERT_TRUE(Reaches(CommonDialog::ERROR_TAG));
    EXPECT_EQ(world.servers.login.Received(0), 0) << "nobody logs in during maintenance";
    data.SetFile("maintenance.json", "{}");
    finger.Tap(TestGame::TopDialog().buttonCenter->GetGameObject());
    game.RunSeconds(1);
    EXPECT_TRUE(Reaches(Attention::TAG));
}

}
