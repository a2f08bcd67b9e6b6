#include "ScreenTest.hpp"
#include "requests/TutorialFunction.hpp"
#include "rules/events/RankEventFunction.hpp"
#include "scenes/battle/Select6_3.hpp"
#include "scenes/characters/CharacterListScene.hpp"
#include "scenes/characters/TeamSkillDetailPopup.hpp"
#include "scenes/tutorial/TutorialGuideDialog.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIMenuMask.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "standin/agent/Settings.hpp"

namespace {

class GuideTest : public ScreenTest {};

TEST_F(GuideTest, PagesTurnAndTheLastOneIsRemembered) {
    Player().tutorialData.state = TutorialFunction::State::FinishedAll;
    constexpr auto flag = TutorialFunction::Flag::Train;
    SceneRoot::Instance()->OpenScene(TutorialGuideDialog::TAG,
                                     Free([] { dynamic_cast<TutorialGuideDialog&>(*PiledScene()).Setup(flag); }));
    auto& guide = Screen<TutorialGuideDialog>();
    EXPECT_FALSE(guide.leftArrow->GetGameObject().Active());
    Tap(*guide.rightArrow);
    WritePicture();
    EXPECT_FALSE(guide.rightArrow->GetGameObject().Active());
    EXPECT_FALSE(TutorialFunction::GetFlag(flag)) << "read, but not closed";
    game.PressBackKey();
    EXPECT_TRUE(game.RunUntil([] { return CurrentSceneTag() == "Home"; }));
    EXPECT_TRUE(TutorialFunction::GetFlag(flag));
    EXPECT_EQ(game.world.Get<StandIn::Settings>().entries["tutorial_002"], "1");
}

TEST_F(GuideTest, NobodySeesAGuideBeforeItsWords) {
    SceneRoot::Instance()->OpenScene(TutorialGuideDialog::TAG, Free([] {
                                         auto& guide = dynamic_cast<TutorialGuideDialog&>(*PiledScene());
                                         guide.SetCheckReturnTitle(false); // which would hide it a little longer
                                         guide.Setup(TutorialFunction::Flag::Train);
                                     }));
    EXPECT_TRUE(game.RunUntil([] {
        const auto* const guide = dynamic_cast<const TutorialGuideDialog*>(PiledScene().Get());
        const bool isSeen = guide && guide->GetSceneState() != SceneState::Done;
        EXPECT_FALSE(isSeen && guide->dialogText->text == "dialogText");
        return isSeen && guide->IsUsable();
    }));
}

TEST_F(GuideTest, TheLessonOfTeamSkillsBeginsWithALookAtThem) {
    constexpr std::int32_t LESSON = 1050;
    Player().tutorialData.state = TutorialFunction::State::FinishedAll;
    TapTo<Select6_3>([](Select6_3& team) { team.Setup(LESSON, 0, false); });
    const UIMenuMask& mask = *GeneralRoot::Instance()->UiTutorial();
    ASSERT_TRUE(game.RunUntil([&] { return mask.IsShow(); }));
    game.RunSeconds(1);
    WritePicture();
    const auto& team = dynamic_cast<const Select6_3&>(*ActiveScene());
    EXPECT_ANY_THROW(finger.Tap(team.nextButton->GetGameObject()));
    EXPECT_EQ(team.cosmos[0]->text, "6");
    EXPECT_EQ(team.enemyCosmoTexts[0]->text, "9") << "both sides begin with more than elsewhere";
    Tap(*team.teamSkillButton);
    Screen<TeamSkillDetailPopup>();
    game.PressBackKey(2);
    WritePicture();
    finger.Press({540, 960});
    finger.Release();
    game.RunSeconds(1);
    EXPECT_FALSE(mask.IsShow());
    EXPECT_EQ(&Screen<Select6_3>(), &team);
}

TEST_F(GuideTest, ScreensExplainThemselvesOnce) {
    Player().tutorialData.state = TutorialFunction::State::FinishedAll;
    game.GoTo(CharacterListScene::TAG);
    EXPECT_TRUE(game.RunUntil([] { return CurrentSceneTag() == TutorialGuideDialog::TAG; }));
    game.RunSeconds(1);
    ReadGuide();
    game.GoTo("Home");
    game.GoTo(CharacterListScene::TAG);
    game.RunSeconds(2);
    EXPECT_EQ(CurrentSceneTag(), CharacterListScene::TAG);
}

/// Each event explains itself anew, once it is open.
TEST_F(GuideTest, RankingEventExplainsItselfWhileItRuns) {
    Player().tutorialData.state = TutorialFunction::State::FinishedAll;
    Mirror::RankEvent& event = Player().rankEventData;
    event.groupId = 7;
    const auto enter = [&](RankEventStatus status) {
        event.status = std::int32_t(status);
        TutorialFunction::OnTriggerSceneDoneStart("RankEventTop");
        game.RunSeconds(1);
    };
    enter(RankEventStatus::PreOpen);
    EXPECT_EQ(CurrentSceneTag(), "Home");
    enter(RankEventStatus::Reward);
    EXPECT_TRUE(game.RunUntil([] { return CurrentSceneTag() == TutorialGuideDialog::TAG; }));
    game.RunSeconds(1);
    ReadGuide();
    enter(RankEventStatus::Open);
    EXPECT_EQ(CurrentSceneTag(), "Home");
}

/// Only the lifted control takes touches.
TEST_F(GuideTest, MaskLeavesOneControlFree) {
    OpenDialog<CommonDialog>([](CommonDialog& dialog) { dialog.SetupYesNo("?"); });
    const CommonDialog& dialog = Screen<CommonDialog>();
    const GameObject &free = dialog.buttonRight->GetGameObject(), &other = dialog.buttonLeft->GetGameObject();
    const Vector3 place = free.GetTransform().Position();
    UIMenuMask& mask = *GeneralRoot::Instance()->UiTutorial();
    mask.Show();
    mask.Setting(free.GetTransform());
    mask.UpdateMask(false);
    game.Run(2);
    EXPECT_ANY_THROW(finger.Tap(free)) << "it is only to be looked at";
    mask.UpdateMask(true);
    game.Run(2);
    WritePicture();
    EXPECT_EQ(free.GetTransform().Position(), place);
    EXPECT_ANY_THROW(finger.Tap(other));
    finger.Tap(free);
    mask.Hide();
    EXPECT_TRUE(game.RunUntil([] { return CurrentSceneTag() == "Home"; }));
}

}
