#include "scenes/GameTypes.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "support/engine/TestEngine.hpp"

#include <gtest/gtest.h>

namespace {

class PanelTest : public testing::Test {
protected:
    PanelTest() : engine(GameTypes(), Content(CONTENT_FOLDER)) {
        engine.GetApplication().GetDevice().culture = "en-US";
        for (const char* first : {"GeneralRoot", "SceneRoot"})
            engine.GetApplication().GetScenes().Load(first);
        engine.Run(2);
    }
    static GeneralRoot& general() { return *GeneralRoot::Instance(); }

    TestEngine engine;
};

TEST_F(PanelTest, BlockerCountsItsHolders) {
    UIRay& ray = *general().GetUIRay();
    ray.Active();
    ray.Active();
    ray.Disable();
    EXPECT_TRUE(ray.Display());
    ray.Disable();
    EXPECT_FALSE(ray.Display());
    ray.Disable();
    EXPECT_EQ(ray.ReferringCount(), 0);
    EXPECT_EQ(engine.Log().size(), 1U);
}

TEST_F(PanelTest, LoadingOverlayDoesNotFlickerBetweenTwoHolds) {
    UILoading& loading = *general().GetUILoading();
    loading.Active(false);
    engine.Run(3);
    loading.Disable();
    engine.Run(3);
    loading.Active(false);
    engine.RunSeconds(0.5);
    EXPECT_TRUE(loading.Display());
    loading.Disable();
    engine.Run(3);
    EXPECT_TRUE(loading.Display());
    engine.RunSeconds(0.1);
    EXPECT_FALSE(loading.Display());
}

TEST_F(PanelTest, LoadingOverlayShowsOneViewAtATime) {
    UILoading& loading = *general().GetUILoading();
    const auto shown = [&loading] {
        const auto isShown = [](const LoadTextGroup& group) { return group.group[0]->GetGameObject().Active(); };
        return std::string(isShown(loading.loadTop) ? "load " : "") + (isShown(loading.connectTop) ? "connect " : "") +
               (isShown(loading.downloadTop) ? "download " : "");
    };
    loading.Active(false);
    EXPECT_EQ(shown(), "load ");
    loading.GageActive();
    loading.SetupDLGage(0.4567f);
    EXPECT_EQ(shown(), "download ");
    EXPECT_EQ(loading.progressText->text, "45.7%");
    loading.GageFinish();
    engine.RunSeconds(0.1);
    EXPECT_EQ(loading.GageValue(), 1);
    loading.Active(true);
    loading.Active(false);
    EXPECT_EQ(shown(), "connect ") << "a download that runs keeps the view";
}

TEST_F(PanelTest, FadeRestsOnlyWhenTheScreenIsCoveredOrFree) {
    UIFade& fade = *general().GetUIFade();
    fade.SetFadeParam(UIFade::colorWhite, 0.2f);
    fade.PlayFadeIn();
    engine.RunSeconds(0.1);
    EXPECT_EQ(fade.GetPanelState(), UIPanel::PanelState::In);
    EXPECT_NEAR(fade.image->color.a, 0.75f, 0.1f) << "fast at first";
    engine.RunSeconds(0.15);
    EXPECT_EQ(fade.GetPanelState(), UIPanel::PanelState::Wait);
    EXPECT_TRUE(fade.panel->IsActiveAndEnabled());
    EXPECT_EQ(fade.panel->color, UIFade::colorWhite);
    fade.PlayFadeOut();
    engine.RunSeconds(0.3);
    EXPECT_EQ(fade.GetPanelState(), UIPanel::PanelState::Wait);
    EXPECT_FALSE(fade.Display());
}

TEST_F(PanelTest, BackdropGoesWithTheLastDialog) {
    UIDialogFade& backdrop = *general().UIBackgroundPanel();
    backdrop.PlayFadeIn();
    backdrop.PlayFadeIn();
    engine.RunSeconds(0.4);
    backdrop.PlayFadeOut();
    engine.RunSeconds(0.4);
    EXPECT_TRUE(backdrop.Display());
    EXPECT_FLOAT_EQ(backdrop.fade->color.a, 0.6f);
    backdrop.PlayFadeOut();
    engine.RunSeconds(0.4);
    EXPECT_FALSE(backdrop.Display());
}

TEST_F(PanelTest, OldBackgroundStaysBehindTheNewOneWhileItFades) {
    BackgroundControl& background = *general().GetBackgroundControl();
    background.settings.ImageList = {{BackgroundType::Main, "main"}, {BackgroundType::StoryTop, "story"}};
    background.settings.SubBgList = {{3, "sub"}};
    background.MainBg->sprite = "main";
    background.SetBg(BackgroundType::StoryTop, 3, true);
    EXPECT_EQ(background.MainBg->sprite, "story");
    EXPECT_EQ(background.SubBg->sprite, "sub");
    EXPECT_FALSE(background.AdditionalBg->Enabled());
    background.SetBg(BackgroundType::StoryMenu, -1, true);
    EXPECT_EQ(background.MainBg->sprite, "story") << "there is no picture for it";
    EXPECT_FALSE(background.SubBg->Enabled());
}

TEST_F(PanelTest, OneMusicAtATime) {
    const auto heard = [this] {
        std::string names;
        for (const SoundingCue& cue : engine.GetApplication().GetSound().Sounding())
            names += cue.cueSheetName + " ";
        return names;
    };
    general().PlayBgm(BgmState::Title);
    general().PlayBgm(BgmState::Title);
    general().PlayBgm(BgmState::Skip);
    EXPECT_EQ(heard(), "bgm_title ");
    general().PlayBgm(BgmState::Menu);
    EXPECT_EQ(heard(), "bgm_title bgm_home ") << "the old one fades away";
    engine.RunSeconds(1.1);
    EXPECT_EQ(heard(), "bgm_home ");
    general().PlayBgm(BgmState::None);
    engine.RunSeconds(1.1);
    EXPECT_EQ(heard(), "");
}

}
