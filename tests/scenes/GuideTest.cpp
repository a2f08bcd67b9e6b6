#include "ScreenTest.hpp"
#include "scenes/startup/TutorialFunction.hpp"
#include "scenes/tutorial/TutorialGuideDialog.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "standin/agent/Settings.hpp"

namespace {

class GuideTest : public ScreenTest {};

TEST_F(GuideTest, PagesTurnAndTheLastOneIsRemembered) {
    Player().tutorialData.state = TutorialFunction::State::FinishedAll;
    constexpr auto flag = TutorialFunction::Flag::Train;
    SceneRoot::Instance()->OpenScene(
        TutorialGuideDialog::TAG,
        Free([] { dynamic_cast<TutorialGuideDialog&>(*SceneRoot::Instance()->PiledScene()).Setup(flag); }));
    auto& guide = Screen<TutorialGuideDialog>();
    EXPECT_FALSE(guide.leftArrow->GetGameObject().Active());
    Tap(*guide.rightArrow);
    WritePicture();
    EXPECT_FALSE(guide.rightArrow->GetGameObject().Active());
    EXPECT_FALSE(TutorialFunction::GetFlag(flag)) << "read, but not closed";
    game.PressBackKey();
    EXPECT_TRUE(game.RunUntil([] { return SceneRoot::Instance()->CurrentSceneTag() == "Home"; }));
    EXPECT_TRUE(TutorialFunction::GetFlag(flag));
    EXPECT_EQ(game.world.Get<StandIn::Settings>().entries["tutorial_002"], "1");
}

/// Wherever it lies, only the lifted control takes touches.
TEST_F(GuideTest, MaskLeavesOneControlFree) {
    UIMenuMask& mask = *GeneralRoot::Instance()->UiTutorial();
    GameObject& scene = SceneRoot::Instance()->ActiveScene()->GetGameObject();
    const auto buttons = scene.GetInChildren<ButtonExpansion>();
    ButtonExpansion &free = *buttons.at(0), &other = *buttons.at(1);
    int presses = 0;
    free.AddOnClickEvent(Free([&presses] { presses++; }));
    const Vector3 place = free.GetTransform().Position();
    mask.Show();
    mask.Setting(free.GetTransform());
    mask.UpdateMask(true);
    game.Run(2);
    WritePicture();
    EXPECT_EQ(free.GetTransform().Position(), place);
    Tap(free);
    EXPECT_EQ(presses, 1);
    EXPECT_ANY_THROW(finger.Tap(other.GetGameObject()));
    mask.UpdateMask(false);
    game.Run(2);
    EXPECT_ANY_THROW(finger.Tap(free.GetGameObject())) << "it is only to be looked at";
    mask.Hide();
    game.Run(2);
    EXPECT_NO_THROW(finger.Tap(other.GetGameObject()));
}

}
