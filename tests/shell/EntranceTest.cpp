#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/device/Device.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/NetworkConfig.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIFade.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "support/client/SmallGame.hpp"
#include "support/engine/Finger.hpp"

#include <gtest/gtest.h>

namespace {

/// What is checked on the way into a menu.
class EntranceTest : public testing::Test {
protected:
    static SceneRoot& Root() { return *SceneRoot::Instance(); }

    bool Asks(const char* textId) {
        return game.RunUntil([] { return Root().CurrentSceneTag() == CommonDialog::ERROR_TAG; }) &&
               (game.RunSeconds(0.5), game.ShowsNow(LanguageMasterData::GetLocalizeText(textId)));
    }
    void Answer() {
        Finger(game).Tap(game.TopDialog().buttonCenter->GetGameObject());
        game.RunSeconds(0.5);
    }
    static void SetLoginCheck(std::int64_t check, std::int64_t response) {
        Zephyk::Api::CheckNewDayResponse reply;
        reply.common.serverTime = check;
        Player().login.UpdateNewDayResponse(reply);
        Player().login.UpdateLastResponseReceiveTime(response);
    }

    SmallGame game;
};

TEST_F(EntranceTest, GameDayChangesAtItsHour) {
    constexpr std::int64_t HOUR = 3'600'000, MIDNIGHT = 20'000 * 24 * HOUR;
    struct Case {
        int check, response; // hours after a midnight in UTC
        bool isNewDay;
    };
    for (const Case& one :
         {Case{5, 7, true}, {7, 29, false}, {5, 26, true}, {7, 30, true}, {7, 8, false}, {8, 7, false}}) {
        SetLoginCheck(MIDNIGHT + one.check * HOUR, MIDNIGHT + one.response * HOUR);
        EXPECT_EQ(SceneBase::IsLoginCheck(MIDNIGHT + one.response * HOUR), one.isNewDay)
            << one.check << " " << one.response;
    }
    SetLoginCheck(0, MIDNIGHT);
    EXPECT_FALSE(SceneBase::IsLoginCheck(MIDNIGHT)) << "nobody has logged in yet";
}

TEST_F(EntranceTest, NewGameDayLeadsToTheTitle) {
    constexpr std::int64_t DAY = 86'400'000;
    game.GoTo("Home");
    SetLoginCheck(20'000 * DAY, 20'001 * DAY);
    TapTo("Slow", {}, {}, SceneChangeProductionType::Fade);
    ASSERT_TRUE(Asks("GEN_1100"));
    const UIFade& cover = *GeneralRoot::Instance()->GetUIFade();
    EXPECT_TRUE(cover.Display());
    EXPECT_LT(cover.GetGameObject().Get<Canvas>()->order, game.TopDialog().CanvasOrder()) << "nobody sees the question";
    Answer();
    game.RunSeconds(4);
    EXPECT_EQ(Root().CurrentSceneTag(), "InitialLoad");
    EXPECT_TRUE(Root().ActiveScene()->IsUsable());
    EXPECT_FALSE(GeneralRoot::Instance()->GetUIRay()->IsBlocking());
}

TEST_F(EntranceTest, TheBackKeyAgreesToANewDayThatStopsADialog) {
    constexpr std::int64_t DAY = 86'400'000;
    game.GoTo("Home");
    SetLoginCheck(20'000 * DAY, 20'001 * DAY);
    OpenDialog<CommonDialog>([](CommonDialog& dialog) { dialog.SetupNotice(""); });
    ASSERT_TRUE(Asks("GEN_1100"));
    game.PressBackKey();
    EXPECT_TRUE(game.RunUntil([] { return Root().CurrentSceneTag() == "InitialLoad"; }));
}

TEST_F(EntranceTest, OldAppCanOnlyGoToTheStore) {
    game.GoTo("Home");
    NetworkConfig::Instance()->appVersion = "2.0.1";
    Player().version.romRequireMajorVersion = 1;
    Player().version.romRequireMinorVersion = 5;
    game.GoTo("Slow");
    EXPECT_EQ(Root().CurrentSceneTag(), "Slow") << "2.0 is newer than 1.5";

    Player().version.romRequireMajorVersion = 2;
    TapTo("Home");
    for (int time = 0; time < 2; time++) {
        ASSERT_TRUE(Asks("TIT_0200"));
        game.PressBackKey();
        ASSERT_EQ(Root().CurrentSceneTag(), CommonDialog::ERROR_TAG);
        Answer();
        EXPECT_EQ(game.GetApplication().GetDevice().browserAddress, NetworkConfig::Instance()->StoreURL());
    }
    Player().version.romRequireMinorVersion = 0;
    Answer();
    game.RunSeconds(1);
    EXPECT_EQ(Root().CurrentSceneTag(), "Home");
}

TEST_F(EntranceTest, PlayersDataComesInEqualSteps) {
    int steps = 0;
    ASSERT_TRUE(game.Finish(Root().DownloadUserData(Free([&steps] { steps++; }))));
    EXPECT_EQ(steps, SceneRoot::DOWNLOAD_STEPS);
}

}
