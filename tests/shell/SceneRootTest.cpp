#include "shell/framework/SceneRoot.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/device/Device.hpp"
#include "engine/loading/SceneFiller.hpp"
#include "engine/loading/Scenes.hpp"
#include "engine/ui/Surroundings.hpp"
#include "shell/chrome/BackdropHold.hpp"
#include "shell/chrome/Footer.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/Header.hpp"
#include "shell/chrome/UIBackButton.hpp"
#include "shell/chrome/UIFade.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/chrome/UISceneTitle.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "support/client/StandInWorld.hpp"
#include "support/client/TestGame.hpp"
#include "support/engine/ContentFolder.hpp"
#include "support/engine/Finger.hpp"

#include <gtest/gtest.h>

namespace {

/// Everything that happens, in its order.
std::string& Story() {
    static std::string story;
    return story;
}

class StoryScene : public SceneBase {
public:
    bool mayLeave = true;
    bool startsLate = false;
    bool getsNoReply = false;
    FIELDS_OF(SceneBase, mayLeave, startsLate, getsNoReply)

    void SetUpScene() override {
        Story() += "SetUpScene ";
        SceneBase::SetUpScene();
    }
    void BeforeLoad(Callback loadEvent) override {
        Story() += "BeforeLoad ";
        static Callback request;
        if (getsNoReply)
            request = std::move(loadEvent);
        else
            SceneBase::BeforeLoad(std::move(loadEvent));
    }
    Routine ChangeSceneCheckProc() override {
        SetChangeSceneEnable(mayLeave);
        co_return;
    }
    void Dispose() override {
        Story() += "Dispose ";
        SceneBase::Dispose();
    }

protected:
    void FadeinStart() override {
        Story() += Way() + "in ";
        SceneBase::FadeinStart();
    }
    void FadeoutStart() override {
        Story() += Way() + "out ";
        SceneBase::FadeoutStart();
    }
    void DoneStart() override {
        Story() += "DoneStart ";
        if (startsLate)
            StartCoroutine(StartLate());
        else
            SceneBase::DoneStart();
    }
    void DoneEnd() override {
        Story() += "DoneEnd ";
        SceneBase::DoneEnd();
    }

private:
    Routine StartLate() {
        constexpr Seconds PRODUCTION{0.5f};
        co_yield PRODUCTION;
        Story() += "late ";
        SceneBase::DoneStart();
    }
    static std::string Way() { return GeneralRoot::Instance()->GetUIBackButton()->IsBack() ? "back_" : ""; }
};

class SceneRootTest : public testing::Test {
protected:
    static TypeTable Types() {
        TypeTable types = GameTypes();
        types.Add<StoryScene>();
        return types;
    }
    static Content Files() {
        Content content = GameContent(CONTENT_FOLDER);
        const auto add = [&content](const std::string& tag, const std::string& fields) {
            content.Add("scenes/" + tag + ".json", R"({"component": "StoryScene")" + fields + "}");
        };
        add("Menu", "");
        add("Other", R"(, "sceneNameLocalizeId": "Title of the other")");
        add("Stubborn", R"(, "mayLeave": false)");
        add("Battle", R"(, "sceneType": 3)");
        add("Flow", R"(, "sceneType": 8)");
        add("Info", R"(, "sceneType": 2)");
        add("Waiting", R"(, "getsNoReply": true)");
        add("Late", R"(, "startsLate": true)");
        add("Still", R"(, "animationContller": null)");
        content.Add("scenes/NoScene.json", R"({"component": "Image"})");
        return content;
    }

    SceneRootTest() { ChangeTo("Menu"); }

    static Callback Tell(const std::string& what) {
        return Free([what] { Story() += what + " "; });
    }
    void ChangeTo(const std::string& tag) {
        engine.GoTo(tag);
        Story().clear();
    }
    static SceneRoot& root() { return *SceneRoot::Instance(); }
    static GeneralRoot& general() { return *GeneralRoot::Instance(); }

    TestGame engine{Types(), Files()};
};

TEST_F(SceneRootTest, OpensAndClosesInTheSettledOrder) {
    root().OpenScene("Flow", Tell("onLoad"), Tell("closeReady"), Tell("closeFinish"));
    engine.RunSeconds(1);
    EXPECT_EQ(std::exchange(Story(), ""), "SetUpScene onLoad BeforeLoad in DoneStart ");
    root().CloseScene();
    engine.RunSeconds(1);
    EXPECT_EQ(Story(), "out DoneEnd closeReady Dispose closeFinish ");
    EXPECT_EQ(root().CurrentSceneTag(), "Menu");
}

TEST_F(SceneRootTest, NobodySeesASceneBeforeItIsFilledIn) {
    const auto isSeen = [this] {
        const Scene* const scene = engine.GetApplication().GetScenes().Find("Info");
        return scene && Surroundings::Of(*scene->Root().Get<SceneBase>()->sceneObject).alpha > 0;
    };
    Device& device = engine.GetApplication().GetDevice();
    device.backKey.onPressed.Add(Free([] { SceneRoot::Instance()->OpenScene("Info"); }));
    device.backKey.Press();
    EXPECT_TRUE(engine.RunUntil([&] {
        const bool isFilledIn = Story().find("BeforeLoad") != std::string::npos;
        EXPECT_TRUE(isFilledIn || !isSeen());
        return isFilledIn;
    }));
}

TEST_F(SceneRootTest, ChangeEndsTheOldSceneOnceAndTellsWhenTheNewOneIsShown) {
    TapTo("Other", Tell("onLoad"), Tell("onFinish"), SceneChangeProductionType::Fade);
    engine.RunSeconds(2);
    EXPECT_EQ(Story(), "out DoneEnd Dispose SetUpScene onLoad BeforeLoad in DoneStart onFinish ");
    EXPECT_EQ(root().BeforeSceneTag(), "Menu");
    EXPECT_FALSE(engine.GetApplication().GetScenes().Find("Menu"));
}

TEST_F(SceneRootTest, EnteringTheActiveSceneLoadsItAfresh) {
    const Ref<SceneBase> before = root().ActiveScene();
    ChangeTo("Menu");
    EXPECT_FALSE(before);
    EXPECT_TRUE(root().ActiveScene()->IsUsable());
    EXPECT_EQ(root().NextSceneTag(), "EmptyScene");
}

TEST_F(SceneRootTest, RefusedLeaveCheckLeavesEverythingUsable) {
    ChangeTo("Stubborn");
    EXPECT_TRUE(root().ChangeInstantScene("Menu", Tell("onLoad"), {}, SceneChangeProductionType::Fade));
    engine.RunSeconds(1);
    EXPECT_EQ(Story(), "");
    EXPECT_TRUE(root().ActiveScene()->IsUsable());
    EXPECT_FALSE(general().GetUIRay()->IsBlocking());
    EXPECT_FALSE(general().GetUIFade()->Display());
}

TEST_F(SceneRootTest, RefusesWhatItCantDoWithoutTouchingAnything) {
    EXPECT_FALSE(root().ChangeInstantScene("Unknown"));
    EXPECT_FALSE(root().ChangeInstantScene("../SceneRoot"));
    EXPECT_FALSE(root().OpenScene("Menu"));
    EXPECT_TRUE(root().ChangeInstantScene("Other"));
    EXPECT_FALSE(root().ChangeInstantScene("Other"));
    engine.RunSeconds(1);
    EXPECT_EQ(root().CurrentSceneTag(), "Other");
}

TEST_F(SceneRootTest, SceneThatCantBeLoadedLeavesThePlayerWhereHeWas) {
    EXPECT_TRUE(root().ChangeInstantScene("NoScene", {}, {}, SceneChangeProductionType::Fade));
    engine.RunSeconds(2);
    EXPECT_EQ(root().CurrentSceneTag(), "Menu");
    EXPECT_TRUE(root().ActiveScene()->IsUsable());
    EXPECT_FALSE(general().GetUIRay()->IsBlocking());
    ChangeTo("Other");
    EXPECT_FALSE(engine.GetApplication().GetScenes().Find("NoScene"));
}

TEST_F(SceneRootTest, OneErrorDialogAtATimeEvenDuringAChange) {
    TapTo("Other");
    engine.Run(2);
    EXPECT_TRUE(root().OpenScene(CommonDialog::ERROR_TAG));
    EXPECT_FALSE(root().OpenScene(CommonDialog::ERROR_TAG));
    engine.RunSeconds(1);
    EXPECT_EQ(root().CurrentSceneTag(), CommonDialog::ERROR_TAG);
    root().CloseScene();
    engine.RunSeconds(1);
    EXPECT_TRUE(root().OpenScene(CommonDialog::ERROR_TAG));
}

TEST_F(SceneRootTest, PlayerCanAnswerWhileTheNewSceneIsStillCovered) {
    TapTo("Waiting", {}, {}, SceneChangeProductionType::Fade);
    engine.RunSeconds(1);
    ASSERT_TRUE(general().GetUIFade()->Display());
    OpenDialog<CommonDialog>([](CommonDialog& dialog) { dialog.SetupNotice("Lost"); });
    engine.RunSeconds(1);
    Finger(engine).Tap(dynamic_cast<CommonDialog&>(*root().PiledScene()).buttonCenter->GetGameObject());
    engine.RunSeconds(1);
    EXPECT_EQ(root().CurrentSceneTag(), "Waiting");
}

TEST_F(SceneRootTest, EveryOpenerOfATagHearsOfItsClose) {
    root().OpenScene("Flow", {}, {}, Tell("first"));
    engine.RunSeconds(1);
    root().OpenScene("Flow", {}, {}, Tell("second"));
    engine.RunSeconds(1);
    Story().clear();
    root().CloseScene();
    engine.RunSeconds(1);
    EXPECT_NE(Story().find("first second"), std::string::npos);
    EXPECT_EQ(root().CurrentSceneTag(), "Menu");
}

TEST_F(SceneRootTest, MenuPartsFollowTheTypeOfTheScene) {
    EXPECT_TRUE(general().UIFooter()->Display());
    EXPECT_TRUE(general().UIHeader()->IsDisp());
    EXPECT_FALSE(general().GetUIBackButton()->Display()) << "nobody has said where it leads";
    general().GetUIBackButton()->CallSetting(Free([] {}));
    EXPECT_TRUE(general().GetUIBackButton()->Display());
    ChangeTo("Other");
    EXPECT_EQ(general().GetUISceneTitle()->TitleText(), "Title of the other");

    ChangeTo("Battle");
    EXPECT_FALSE(general().UIFooter()->Display());
    EXPECT_FALSE(general().UIHeader()->IsDisp());
    EXPECT_FALSE(general().GetUISceneTitle()->Display());
    EXPECT_FALSE(general().GetUIBackButton()->Display());
    EXPECT_FALSE(general().UIBackground()->Display());
}

TEST_F(SceneRootTest, GoingBackLooksSoOnBothSidesOfTheChange) {
    UIBackButton& back = *general().GetUIBackButton();
    back.CallSetting("Other", {}, {}, SceneChangeProductionType::None);
    back.ButtonAction();
    engine.RunSeconds(1);
    EXPECT_EQ(Story(), "back_out DoneEnd Dispose SetUpScene BeforeLoad back_in DoneStart ");
    EXPECT_FALSE(back.IsBack());
}

TEST_F(SceneRootTest, ScreenThatWaitsForAReplyCanBeLeft) {
    ChangeTo("Waiting");
    EXPECT_TRUE(general().GetUIRay()->IsBlocking());
    ChangeTo("Other");
    EXPECT_TRUE(root().ActiveScene()->IsUsable());
    EXPECT_FALSE(general().GetUIRay()->IsBlocking());
}

TEST_F(SceneRootTest, ScreenMayStartLaterThanItsAnimationEnds) {
    TapTo("Late", {}, Tell("onFinish"));
    engine.RunSeconds(1);
    EXPECT_EQ(Story(), "out DoneEnd Dispose SetUpScene BeforeLoad in DoneStart late onFinish ");
}

TEST_F(SceneRootTest, BackButtonReturnsWithItsScene) {
    general().GetUIBackButton()->CallSetting(Free([] {}));
    root().OpenScene("Battle");
    engine.RunSeconds(1);
    EXPECT_FALSE(general().GetUIBackButton()->Display());
    root().CloseScene();
    engine.RunSeconds(1);
    EXPECT_TRUE(general().GetUIBackButton()->Display());
}

TEST_F(SceneRootTest, SceneWithoutAnimationIsThereWhenTheCoverGoes) {
    TapTo("Still", {}, {}, SceneChangeProductionType::Fade);
    while (general().GetUIFade()->GetPanelState() != UIPanel::PanelState::Out)
        engine.Run(1);
    EXPECT_EQ(root().ActiveScene()->DefaultGroup().alpha, 1);
}

TEST_F(SceneRootTest, ClosingInTheTutorialHoldsTheInputForASecond) {
    Saves().userData.UpdateUid(1);
    Player().tutorialData.state = Mirror::Tutorial::State::Downloaded;
    root().OpenScene("Flow");
    engine.RunSeconds(1);
    root().CloseScene();
    engine.RunSeconds(0.9);
    EXPECT_FALSE(root().IsCloseSceneNow());
    EXPECT_TRUE(general().GetUIRay()->IsBlocking());
    engine.RunSeconds(0.2);
    EXPECT_FALSE(general().GetUIRay()->IsBlocking());
}

TEST_F(SceneRootTest, SubScreenHidesWhatLiesBelowUntilItCloses) {
    const Ref<SceneBase> menu = root().ActiveScene();
    root().OpenScene("Info");
    engine.RunSeconds(1);
    EXPECT_FALSE(menu->IsUsable());
    EXPECT_FALSE(general().UIFooter()->Display());
    root().OpenScene("Flow");
    engine.RunSeconds(1);
    EXPECT_EQ(root().GetBackScene(root().PiledScene())->SceneTag(), "Info");
    root().CloseScene(root().GetBackScene(root().PiledScene())); // under the flow
    engine.RunSeconds(1);
    EXPECT_TRUE(menu->IsUsable());
    EXPECT_TRUE(general().UIFooter()->Display());
}

TEST_F(SceneRootTest, PooledSceneIsOnlyHiddenAndGoesWithTheSceneThatAskedForIt) {
    root().AddTemporaryPoolScene("Flow", Tell("pooled"));
    engine.RunSeconds(1);
    root().AddTemporaryPoolScene("Flow", Tell("at once"));
    EXPECT_EQ(Story(), "pooled at once ");
    const Ref<SceneBase> flow = root().LoadSceneList().at("Flow");
    root().OpenScene("Flow");
    engine.RunSeconds(1);
    root().CloseScene();
    engine.RunSeconds(1);
    EXPECT_TRUE(flow) << "still loaded";
    ChangeTo("Other");
    EXPECT_FALSE(flow);
}

TEST_F(SceneRootTest, ReservationsEndNoSceneTwiceAndLeaveThePlayerAScreen) {
    root().OpenScene("Flow");
    engine.RunSeconds(1);
    root().AddDeleteReservationScene("Menu");
    root().CloseScene();
    engine.RunSeconds(1);
    EXPECT_TRUE(root().ActiveScene()->IsUsable());

    root().AddDeleteReservationScene("Menu"); // under itself, as the home button does it
    Story().clear();
    TapTo("Other");
    engine.RunSeconds(1);
    EXPECT_EQ(Story(), "out DoneEnd Dispose SetUpScene BeforeLoad in DoneStart ");
}

TEST_F(SceneRootTest, SwitchingThePartyIsToldOnceWhenTheMenuIsLeft) {
    constexpr std::uint16_t UPDATE_MAIN_PARTY = 0x1305;
    StandInWorld world;
    UserDataRoot::Instance()->runState.isCommonAssetsReady = true;
    ChangeTo("Other");
    EXPECT_EQ(world.servers.agent.Received(UPDATE_MAIN_PARTY), 0);
    Player().party.activePartyIndex = 3;
    TapTo("Menu");
    ASSERT_TRUE(engine.RunUntil([&] { return world.servers.agent.Received(UPDATE_MAIN_PARTY) == 1; }));
    engine.RunSeconds(1);
    ChangeTo("Other");
    EXPECT_EQ(world.servers.agent.Received(UPDATE_MAIN_PARTY), 1);
}

TEST_F(SceneRootTest, DialogRunsItsButtonWhileItIsStillOnTop) {
    root().OpenScene(CommonDialog::TAG, Free([] {
                         TestGame::TopDialog().SetupYesNo(
                             "Sure?", Free([] { Story() += "yes on " + root().CurrentSceneTag() + " "; }));
                     }),
                     Tell("closeReady"), Tell("closeFinish"));
    engine.RunSeconds(1);
    Finger(engine).Tap(TestGame::TopDialog().buttonRight->GetGameObject());
    engine.RunSeconds(1);
    EXPECT_EQ(Story(), "yes on CommonDialog closeReady closeFinish ");
}

TEST_F(SceneRootTest, ForcedReturnHoldsTheInputWhereverItBegins) {
    root().OpenScene("Flow", {}, {}, Free([] { root().ForceHomeBack("Menu"); }));
    engine.RunSeconds(1);
    root().CloseScene();
    int changing = 0;
    for (int frame = 0; frame < 120; frame++) {
        engine.Run(1);
        changing += root().IsChange();
        EXPECT_TRUE(general().GetUIRay()->IsBlocking() || !root().IsChange()) << frame;
    }
    EXPECT_GT(changing, 0);
    EXPECT_FALSE(general().GetUIRay()->IsBlocking());
}

TEST_F(SceneRootTest, HeaderThatWasCoveredIsThereAfterAForcedReturn) {
    root().OpenScene("Info");
    engine.RunSeconds(1);
    EXPECT_FALSE(general().UIHeader()->IsDisp());
    root().ForceHomeBack("Other");
    engine.RunSeconds(2);
    EXPECT_EQ(root().CurrentSceneTag(), "Other");
    EXPECT_TRUE(general().UIHeader()->IsDisp());
}

TEST_F(SceneRootTest, OlderHoldLeavesANewerOneOverItsDialog) {
    root().OpenScene("Flow"); // holds the input until a moment after it is shown
    while (!root().PiledScene() || !root().PiledScene()->IsUsable())
        engine.Run(1);
    const InputHold request;
    engine.RunSeconds(0.5);
    EXPECT_GT(general().GetUIRay()->Order(), root().PiledScene()->CanvasOrder());
}

/// Where the last dialog has left it.
TEST_F(SceneRootTest, FullScreenLiesOverTheDarkThatIsHeld) {
    const BackdropHold dark;
    general().PlaceBackdrop(40);
    root().OpenScene("Info");
    engine.RunSeconds(1);
    EXPECT_GT(root().PiledScene()->CanvasOrder(), general().UIBackgroundPanel()->GetGameObject().Get<Canvas>()->order);
}

TEST_F(SceneRootTest, ChangeAskedForWhileASceneClosesWaitsForItsLeave) {
    root().OpenScene("Flow");
    engine.RunSeconds(1);
    root().CloseScene();
    EXPECT_TRUE(root().ChangeInstantScene("Other"));
    engine.RunSeconds(1);
    EXPECT_EQ(root().CurrentSceneTag(), "Other");
}

TEST_F(SceneRootTest, OnlyTheActiveSceneIsNeverClosed) {
    root().OpenScene("Flow");
    engine.RunSeconds(1);
    for (int time = 0; time < 2; time++) {
        root().CloseScene();
        engine.RunSeconds(1);
    }
    root().CloseScene(root().ActiveScene());
    engine.RunSeconds(1);
    EXPECT_TRUE(root().ActiveScene()->IsUsable());
    EXPECT_EQ(engine.Log().size(), 2U);
}

}
