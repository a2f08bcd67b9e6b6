#include "battle/BattleManager.hpp"
#include "battle/judgment/JudgmentGameManager.hpp"
#include "battle/sequence/SequenceManager.hpp"
#include "battle/team/TeamManager.hpp"
#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/device/Device.hpp"
#include "engine/filters/Filters.hpp"
#include "requests/RequestError.hpp"
#include "shell/chrome/FinalCamera.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/PictureSettings.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "shell/dialogs/CommonPopupBannerDialog.hpp"
#include "shell/dialogs/CommonRewardDialog.hpp"
#include "shell/dialogs/CommonTextDialog.hpp"
#include "shell/dialogs/DialogParts.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "support/client/SmallGame.hpp"
#include "support/engine/Finger.hpp"

#include <gtest/gtest.h>

namespace {

using Arguments = std::vector<FormatValue>;

class DialogTest : public testing::Test {
protected:
    DialogTest() {
        game.Speak(Language::English);
        game.GoTo("Home");
    }

    static SceneRoot& Root() { return *SceneRoot::Instance(); }

    template <class T, class Fill>
    T& Open(const std::string& tag, Fill fill) {
        EXPECT_TRUE(OpenDialog<T>(fill, {}, tag));
        game.RunSeconds(1);
        return game.TopDialog<T>();
    }
    Callback Tell(const std::string& what) {
        return Free([this, what] { story += what; });
    }

    std::string story;
    SmallGame game;
    Finger finger{game};
};

TEST_F(DialogTest, BackKeyAnswersInThePlayersPlace) {
    struct Case {
        std::string tag, answer;
        bool hasLeft, hasCenter, hasRight;
    };
    for (const Case& one :
         {Case{CommonDialog::TAG, "left", true, true, true}, Case{CommonDialog::TAG, "center", false, true, true},
          Case{CommonDialog::TAG, "", false, false, true}, Case{CommonDialog::ERROR_TAG, "right", true, true, true},
          Case{CommonDialog::ERROR_TAG, "center", true, true, false}}) {
        story.clear();
        Open<CommonDialog>(one.tag, [&](CommonDialog& dialog) {
            dialog.SettingDirect("", "?");
            if (one.hasLeft)
                dialog.SetupLeftButton(Tell("left"));
            if (one.hasCenter)
                dialog.SetupCenterButton(Tell("center"));
            if (one.hasRight)
                dialog.SetupRightButton(Tell("right"));
        });
        game.PressBackKey();
        EXPECT_EQ(story, one.answer) << one.tag;
        EXPECT_FALSE(Root().PiledScene());
    }
}

TEST_F(DialogTest, DialogWithoutAWayBackSaysSo) {
    Open<CommonDialog>(CommonDialog::TAG, [](CommonDialog& dialog) {
        dialog.noneBackKey = true;
        dialog.SetupNotice("Wait");
    });
    game.PressBackKey();
    EXPECT_TRUE(game.Shows("You can’t go back now"));
    EXPECT_TRUE(Root().PiledScene());
    finger.Tap(game.TopDialog().buttonCenter->GetGameObject());
    game.RunSeconds(2);
    Open<CommonDialog>(CommonDialog::TAG, [](CommonDialog& dialog) { dialog.SetupNotice("Go"); });
    game.PressBackKey();
    EXPECT_FALSE(Root().PiledScene()) << "the next one closes again";
}

TEST_F(DialogTest, NothingIsLeftOfAnEarlierUse) {
    const auto close = [this] {
        game.PressBackKey();
        ASSERT_TRUE(game.RunUntil([] { return !Root().PiledScene(); }));
    };
    Open<CommonDialog>(CommonDialog::TAG, [](CommonDialog& dialog) {
        dialog.Setting("", "GEN_0304"); // hides the title
        dialog.SetupLeftButton();
        dialog.SetupRightButton();
        dialog.SetWarining();
    });
    EXPECT_TRUE(game.Shows("You can’t go back now"));
    EXPECT_TRUE(game.TopDialog().wariningObj->Active());
    close();
    Open<CommonDialog>(CommonDialog::TAG, [](CommonDialog& dialog) {
        dialog.SettingDirect("Title", "Message");
        dialog.SetupCenterButton("Buy");
    });
    game.TopDialog().SetSystemText(); // takes up the texts anew
    const std::vector<std::string> texts = game.ShownTexts();
    EXPECT_EQ(std::vector(texts.end() - 3, texts.end()), (std::vector<std::string>{"Title", "Message", "Buy"}));
    EXPECT_FALSE(game.TopDialog().wariningObj->Active());
}

TEST_F(DialogTest, MessageTakesArguments) {
    Open<CommonDialog>(CommonDialog::TAG, [](CommonDialog& dialog) {
        dialog.SetupCenterButton();
        dialog.Setting("TOU_0163", Arguments{"Sir"});
    });
    EXPECT_TRUE(game.Shows("Hello, Sir!"));
    game.TopDialog().Setting("{1} and {0}", Arguments{"one", "two"});
    EXPECT_TRUE(game.Shows("two and one")) << "an unknown id is a text";
}

TEST_F(DialogTest, ErrorDialogRunsItsResultOnceAndKeepsOtherListeners) {
    ErrorDialog& dialog = Open<ErrorDialog>(ErrorDialog::TAG, [this](ErrorDialog& opened) {
        opened.SettingDirect("", "Broken");
        opened.SetButtonEvent(Tell("result "));
        opened.buttons.front()->AddOnClickEvent(Tell("listener "), false);
    });
    finger.Tap(dialog.buttons.front()->GetGameObject());
    game.RunSeconds(1);
    EXPECT_EQ(story, "listener result ");
    EXPECT_FALSE(Root().PiledScene());
}

TEST_F(DialogTest, OnlyALongTextScrolls) {
    for (const int lines : {3, 200}) {
        std::string text;
        for (int line = 0; line < lines; line++)
            text += "Somebody who helped\n";
        auto& dialog =
            Open<CommonTextScrollDialog>(CommonTextScrollDialog::TAG, [text](CommonTextScrollDialog& opened) {
                opened.SettingDirect("Credits", text);
            });
        const float top = dialog.dialogText->GetTransform().Position().y;
        EXPECT_EQ(dialog.ScrollChecker->isScroll(), lines == 200);
        finger.Press(dialog.ScrollChecker->GetGameObject());
        finger.MoveBy({0, 300});
        if (lines == 200)
            EXPECT_GT(dialog.dialogText->GetTransform().Position().y, top + 200);
        else
            EXPECT_EQ(dialog.dialogText->GetTransform().Position().y, top);
        finger.Release();
        finger.Tap(dialog.buttons.front()->GetGameObject());
        game.RunSeconds(1);
        ASSERT_FALSE(Root().PiledScene());
    }
}

TEST_F(DialogTest, AnnouncementGoesWithTheNextTap) {
    const auto announce = [this](bool isDirect) {
        Open<CommonRewardDialog>(CommonRewardDialog::TAG, [isDirect](CommonRewardDialog& dialog) {
            if (isDirect)
                dialog.SetDirectOpen();
            Zephyk::Api::RatingTopInfoResponse season;
            season.seasonNameId = 1;
            season.beginDate = 1'700'000'000'000;
            season.endDate = 1'702'000'000'000;
            dialog.Setting(season);
        });
        finger.Press({540, 200});
        finger.Release();
        game.RunSeconds(1);
    };
    announce(false);
    EXPECT_FALSE(Root().PiledScene());
    announce(true);
    EXPECT_TRUE(Root().PiledScene()) << "a developer wants to look at it";
    EXPECT_TRUE(game.TopDialog<CommonRewardDialog>().Detail->text.starts_with("Season of Open Skies\n11/15/2023"))
        << game.TopDialog<CommonRewardDialog>().Detail->text;
}

TEST_F(DialogTest, BannerIsShownWhenThereIsOne) {
    for (const auto& [name, isShown] : {std::pair{"dewdrops", true}, std::pair{"nobody knows it", false}}) {
        auto& dialog = Open<CommonPopupBannerDialog>(
            CommonPopupBannerDialog::TAG, [name = name](CommonPopupBannerDialog& opened) { opened.Setting(name); });
        EXPECT_EQ(dialog.Banner->Enabled() && dialog.Banner->Picture(), isShown) << name;
        game.PressBackKey();
        ASSERT_TRUE(game.RunUntil([] { return !Root().PiledScene(); }));
    }
}

TEST_F(DialogTest, BackKeyIsDeadInAGuidedBattle) {
    Open<CommonDialog>(CommonDialog::TAG, [](CommonDialog& dialog) { dialog.SetupNotice("Now attack"); });
    auto& battle = game.AddObject("battle").Add<BattleManager>();
    battle.battleSetting.spec = {.mode = BattleSetting::Mode::Tutorial, .modeParam = BattleSetting::Instruction};
    game.PressBackKey();
    EXPECT_TRUE(game.Shows("You can’t go back now"));
    EXPECT_TRUE(Root().PiledScene());
    battle.battleSetting.spec = {};
    game.PressBackKey();
    EXPECT_FALSE(Root().PiledScene());
}

/// A part of the game is closed while an error is just being told, or goes.
TEST_F(DialogTest, NoticeOfWhatIsClosedComesThroughAnErrorThatIsHalfOpen) {
    constexpr std::int32_t DRAWS_ARE_CLOSED = 30004;
    UserDataRoot::Instance()->runState.isCommonAssetsReady = true;
    const auto isShown = [](const std::string& tag) {
        const Ref<SceneBase> top = CurrentScene();
        return top && top->SceneTag() == tag && top->MayClose();
    };
    for (const bool isClosing : {false, true})
        for (int frames = 1; frames < 30; frames += 4) {
            SCOPED_TRACE((isClosing ? "closing " : "opening ") + std::to_string(frames));
            OpenDialog<CommonDialog>([](CommonDialog& dialog) { dialog.SetupNotice("Broken"); }, {},
                                     CommonDialog::ERROR_TAG);
            if (isClosing) {
                ASSERT_TRUE(game.RunUntil([&] { return isShown(CommonDialog::ERROR_TAG); }));
                CloseScene(PiledScene());
            }
            game.Run(frames);
            Root().OpenSceneMaintenanceError(DRAWS_ARE_CLOSED);
            ASSERT_TRUE(game.RunUntil([&] { return isShown(CommonDialog::ERROR_TAG) && !game.ShowsNow("Broken"); }));
            game.PressBackKey();
            ASSERT_TRUE(game.RunUntil([&] { return isShown("Home"); }));
        }
}

/// On the first walk through the game the scenes below a dialog expect its answer.
TEST_F(DialogTest, BackKeyLeadsFromAnAdvertisedDialogToTheTitle) {
    Root().OpenScene("Advertising");
    game.RunSeconds(1);
    const auto open = [this] {
        Open<CommonDialog>(CommonDialog::TAG,
                           [this](CommonDialog& dialog) { dialog.SetupNotice("Name?", Tell("ok ")); });
    };
    open();
    Root().SetAccountCooperation(true);
    game.PressBackKey();
    EXPECT_EQ(story, "ok ");
    EXPECT_EQ(Root().CurrentSceneTag(), "Advertising");

    Root().SetAccountCooperation(false);
    open();
    game.PressBackKey();
    game.RunSeconds(3);
    EXPECT_EQ(story, "ok ");
    EXPECT_EQ(Root().CurrentSceneTag(), "InitialLoad");
    EXPECT_FALSE(Root().IsForceTitleBack());
    EXPECT_TRUE(game.RunUntil([] { return Root().ActiveScene()->IsUsable(); }));
}

TEST_F(DialogTest, GreyMenuStaysAsLongAsADialogLiesOverIt) {
    const FinalCamera& cover = *GeneralRoot::Instance()->GetFinalCamera();
    const auto openOverMenu = [this](const char* tag) {
        Open<DialogBase>(tag, [](DialogBase& dialog) {
            dialog.isInDialog = true;
            dialog.SettingDirect("", "Look");
        });
    };
    openOverMenu(CommonTextDialog::TAG);
    const std::shared_ptr<const Texture> menu = cover.menu->texture;
    openOverMenu(ErrorDialog::TAG);
    EXPECT_NE(cover.menu->texture, menu);
    game.PressBackKey();
    EXPECT_TRUE(cover.Display());
    EXPECT_EQ(cover.menu->texture, menu);
    Root().ForceHomeBack("Home");
    game.RunSeconds(3);
    EXPECT_FALSE(cover.Display()) << "the dialog has gone without a fade";
}

/// A pause within another one changes nothing; the end of a battle is grey, too.
TEST_F(DialogTest, BattleIsHeldUntilItsLastPauseEnds) {
    FinalCamera& final = *GeneralRoot::Instance()->GetFinalCamera();
    auto& camera = final.GetGameObject().AddChild("motion").Add<Camera>();
    final.SetUp(camera);
    const FinalGauss& look = *camera.GetGameObject().Get<FinalGauss>();
    const auto after = [&](const std::function<void()>& change) {
        change();
        game.RunSeconds(0.5);
        return camera.Enabled();
    };
    EXPECT_FALSE(after([&] { final.Pause(true, {}); }));
    EXPECT_FALSE(after([&] { final.Pause(true, {}); }));
    EXPECT_FALSE(after([&] { final.Pause(false, {}); }));
    EXPECT_EQ(look.grayRate, 0);
    EXPECT_TRUE(after([&] { final.Pause(false, {}); }));
    EXPECT_FALSE(look.Enabled());
    EXPECT_FALSE(after([&] { final.PlayFadein({}, true, true); }));
    EXPECT_GT(look.grayRate, 0.5f);
    EXPECT_GT(look.iterations, 0);
    EXPECT_TRUE(after([&] { final.PlayFadeOut({}, true); }));
    EXPECT_EQ(look.grayRate, 0);
    EXPECT_FALSE(look.Enabled());
}

TEST_F(DialogTest, BackdropReturnsBelowTheDialogThatIsLeft) {
    const UIDialogFade& backdrop = *GeneralRoot::Instance()->UIBackgroundPanel();
    const Canvas& canvas = *backdrop.GetGameObject().Get<Canvas>();
    const auto say = [](DialogBase& dialog) { dialog.SettingDirect("", "Look"); };
    const DialogBase& below = Open<DialogBase>(CommonTextDialog::TAG, say);
    Open<DialogBase>(ErrorDialog::TAG, say);
    EXPECT_GT(canvas.order, below.CanvasOrder());
    game.PressBackKey();
    EXPECT_TRUE(backdrop.Display());
    EXPECT_LT(canvas.order, below.CanvasOrder());
}

TEST_F(DialogTest, CacheClearForgetsWhatTheServerCanTellAgain) {
    LocalSaveData& saved = Saves();
    saved.message.UpdateData(1, "Hello");
    saved.common.UpdateCharaIllustQuality(1);
    GeneralRoot::Instance()->ClearCache();
    EXPECT_FALSE(saved.message.IsContain(1));
    EXPECT_EQ(saved.common.GetScreen()._charaIllustQuarity_clear_, 0);
    EXPECT_TRUE(saved.common.IsDirty());
}

TEST_F(DialogTest, ScreenMayAskWhenItIsClosed) {
    Root().OpenScene("Asking");
    game.RunSeconds(1);
    for (const bool isYes : {false, true}) {
        Root().CloseScene();
        game.RunSeconds(1);
        ASSERT_EQ(Root().CurrentSceneTag(), CommonDialog::TAG);
        finger.Tap((isYes ? game.TopDialog().buttonRight : game.TopDialog().buttonLeft)->GetGameObject());
        game.RunSeconds(1);
        EXPECT_EQ(Root().CurrentSceneTag(), isYes ? "Home" : "Asking");
    }
}

/// One after the other, as they were asked for, and each with its own buttons only.
TEST_F(DialogTest, DialogsOfOneTagWaitTheirTurn) {
    const auto notice = [this](const std::string& text) {
        EXPECT_TRUE(
            OpenDialog<CommonDialog>([=, this](CommonDialog& dialog) { dialog.SetupNotice(text, Tell(text + " ")); }));
    };
    Open<CommonDialog>(CommonDialog::TAG, [&](CommonDialog& dialog) {
        dialog.SetupYesNo("Sell?", Free([this, notice] {
                              story += "sold ";
                              notice("Level up!");
                          }));
    });
    notice("News");
    {
        const Ref<GameObject> gone = &game.AddObject("gone");
        OpenDialog<CommonDialog>(Bound(gone.Get(), [](CommonDialog&) {}));
        game.GetApplication().GetObjects().Destroy(*gone);
    }
    game.RunSeconds(1);
    EXPECT_TRUE(game.Shows("Sell?"));
    finger.Tap(game.TopDialog().buttonRight->GetGameObject());
    for (int dialog = 0; dialog < 2; dialog++) {
        game.RunSeconds(1);
        finger.Tap(game.TopDialog().buttonCenter->GetGameObject());
    }
    game.RunSeconds(1);
    EXPECT_EQ(story, "sold News Level up! ");
    EXPECT_FALSE(Root().PiledScene());
}

TEST_F(DialogTest, QuestionWaitsUntilItCanBeAskedAndKnowsTheAnswer) {
    const auto ask = [](std::string* answers) -> Routine {
        const Question question = Question::YesNo("Sure?");
        co_yield question;
        *answers += question.IsYes() ? "yes " : "no ";
    };
    for (const bool isYes : {true, false}) {
        TapTo("Slow");
        while (!Root().IsChange())
            game.Run(1);
        EXPECT_FALSE(OpenDialog<CommonDialog>([](CommonDialog&) {}));
        Root().StartCoroutine(ask(&story));
        game.RunSeconds(2);
        finger.Tap((isYes ? game.TopDialog().buttonRight : game.TopDialog().buttonLeft)->GetGameObject());
        game.RunSeconds(1);
    }
    const RoutineHandle given = Root().StartCoroutine(ask(&story));
    Root().StopCoroutine(given);
    EXPECT_EQ(story, "yes no ");
}

/// Else a request that fails would answer for the player, and lead him to the title.
TEST_F(DialogTest, ErrorThatALaterOneReplacesHasNoAnswer) {
    const auto ask = [](std::string* answers) -> Routine {
        const Question again = Question::Retry("Lost");
        co_yield again;
        *answers += !again.IsAnswered() ? "replaced " : again.IsYes() ? "again " : "title ";
    };
    for (const bool isReplaced : {true, false}) {
        Root().StartCoroutine(ask(&story));
        game.RunSeconds(1);
        if (isReplaced)
            Root().StartCoroutine(Root().CommonErrorDialogCheckProc());
        else
            finger.Tap(game.TopDialog().buttonLeft->GetGameObject());
        game.RunSeconds(1);
    }
    EXPECT_EQ(story, "replaced title ");
}

TEST_F(DialogTest, NothingButTheStoreLeadsOnFromAnAppThatIsTooOld) {
    constexpr int TOO_OLD = 900501;
    Root().StartCoroutine(ShowDefaultErrorDialog(RequestError::NoLogin(TOO_OLD), true, Tell("again")));
    game.RunSeconds(1);
    finger.Tap(game.TopDialog().buttonCenter->GetGameObject());
    game.RunSeconds(1);
    EXPECT_EQ(story, "again");
    EXPECT_FALSE(Root().IsForceTitleBack());
}

TEST_F(DialogTest, QuestionThatNobodyWaitsForAnyMoreNeverComes) {
    {
        const Question question = Question::Notice("Late");
        EXPECT_TRUE(question.KeepWaiting());
        EXPECT_FALSE(Root().PiledScene()) << "its dialog is still loaded";
    }
    game.RunSeconds(1);
    EXPECT_FALSE(Root().PiledScene());
}

TEST_F(DialogTest, AnnouncementOutlastsAnErrorOverIt) {
    Open<CommonRewardDialog>(CommonRewardDialog::TAG,
                             [](CommonRewardDialog& dialog) { dialog.Setting("Great", "You won", -1, -1); });
    Open<CommonDialog>(CommonDialog::ERROR_TAG, [](CommonDialog& dialog) { dialog.SetupNotice("Lost"); });
    finger.Tap(game.TopDialog().buttonCenter->GetGameObject());
    game.RunSeconds(1);
    EXPECT_EQ(Root().CurrentSceneTag(), CommonRewardDialog::TAG);
    finger.Press({540, 200});
    finger.Release();
    game.RunSeconds(1);
    EXPECT_FALSE(Root().PiledScene());
}

}
