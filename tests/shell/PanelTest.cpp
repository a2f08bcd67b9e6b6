#include "assets/sound/SoundPlayer.hpp"
#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/device/Device.hpp"
#include "engine/drawing/Renderer.hpp"
#include "engine/sound/Sound.hpp"
#include "shell/chrome/BackgroundControl.hpp"
#include "shell/chrome/FinalCamera.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/PictureSettings.hpp"
#include "shell/chrome/UIFade.hpp"
#include "shell/chrome/UILoading.hpp"
#include "support/client/TestGame.hpp"

#include <gtest/gtest.h>

namespace {

class PanelTest : public testing::Test {
protected:
    PanelTest() { engine.Speak(Language::English); }
    static GeneralRoot& general() { return *GeneralRoot::Instance(); }

    TestGame engine;
};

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

TEST_F(PanelTest, BackgroundWaitsForItsPicture) {
    BackgroundControl& background = *general().GetBackgroundControl();
    const std::string own = background.MainBg->sprite;
    background.Reset();
    background.SetBg(BackgroundType::StoryTop, -1, true);
    EXPECT_EQ(background.MainBg->sprite, own);
    BgSettingData pictures;
    pictures.ImageList = {{BackgroundType::StoryTop, "story"}};
    background.Use(pictures);
    EXPECT_EQ(background.MainBg->sprite, "story");
    background.Reset();
    EXPECT_EQ(background.MainBg->sprite, own) << "the other one goes";
}

TEST_F(PanelTest, WhatMovesOnABackgroundComesWithIt) {
    BackgroundControl& background = *general().GetBackgroundControl();
    general().UIBackground()->SetDisplay(true);
    background.MainBg->sprite = "";
    engine.Run(2);
    EXPECT_FALSE(background.moving->Active());
    engine.GetApplication().GetScenes().unpacksPicturesFirst = true;
    background.Reset();
    ASSERT_TRUE(background.MainBg->IsUnpacking());
    EXPECT_FALSE(background.moving->Active());
    EXPECT_TRUE(engine.RunUntil([&] { return background.moving->Active(); }));
    EXPECT_FALSE(background.MainBg->IsUnpacking());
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
    engine.Run(3);
    EXPECT_EQ(heard(), "bgm_title ");
    general().PlayBgm(BgmState::Menu);
    engine.Run(3);
    EXPECT_EQ(heard(), "bgm_title bgm_home ") << "the old one fades away";
    engine.RunSeconds(1.1);
    EXPECT_EQ(heard(), "bgm_home ");
    general().PlayBgm(BgmState::Title);
    general().PlayBgm(BgmState::Menu);
    engine.RunSeconds(1.1);
    EXPECT_EQ(heard(), "bgm_home ") << "of two changes in one frame only the last is heard";
    general().PlayBgm(BgmState::None);
    engine.RunSeconds(1.1);
    EXPECT_EQ(heard(), "");
}

TEST_F(PanelTest, TitleMusicWaitsWhileThePlayerLooksForAnOpponent) {
    const auto title = [] {
        return general().GetSoundPlayer()->FindPlayback(
            [](const SoundPlayer::Playback& playback) { return playback.cueSheetName == "bgm_title"; });
    };
    general().PlayBgm(BgmState::Title);
    engine.RunSeconds(1);
    general().PlayBgm(BgmState::Matching);
    engine.RunSeconds(2);
    ASSERT_EQ(title().size(), 1u);
    EXPECT_GT(title().front()->stoppedPos, 500);
    EXPECT_FALSE(title().front()->IsPlaying());
    general().PlayBgm(BgmState::Title);
    engine.Run(4);
    ASSERT_EQ(title().size(), 1u);
    EXPECT_TRUE(title().front()->IsPlaying());
}

TEST_F(PanelTest, PictureIsNeverLargerThanTheScreen) {
    struct Case {
        Vector2 screen;
        GraphicResolution mode;
        Vector2 picture;
        float margin;
    };
    const Case cases[] = {{{1080, 2340}, GraphicResolution::P1080, {615, 1334}, 0},
                          {{1536, 2048}, GraphicResolution::Native, {1536, 2048}, 0},
                          {{1600, 2000}, GraphicResolution::Native, {1600, 2000}, 0.03125f},
                          {{540, 960}, GraphicResolution::P360, {540, 960}, 0}};
    Application& application = engine.GetApplication();
    for (const Case& one : cases) {
        application.GetDevice().screen.size = one.screen;
        general().Picture()->SetGraphicMode(one.mode, true);
        EXPECT_EQ(application.GetRenderer().resolution, one.picture) << one.screen.x;
        const std::vector<Camera*> cameras = application.FindAll<Camera>();
        const bool hasMargins = std::ranges::any_of(
            cameras, [&one](const Camera* camera) { return camera->viewport.size.x == one.margin; });
        EXPECT_EQ(hasMargins, one.margin > 0) << one.screen.x;
    }
    application.GetDevice().screen.size = {1080, 1440};
    engine.Run(1);
    EXPECT_EQ(application.GetRenderer().resolution, (Vector2{960, 1280})) << "its window got another shape";
}

TEST_F(PanelTest, WhatLiesUnderAMenuIsSeenAlsoWhenItsFirstFrameIsLong) {
    Application& application = engine.GetApplication();
    application.GetRenderer().drawsEveryFrame = true;
    FinalCamera& camera = *general().GetFinalCamera();
    camera.SetUp(1000);
    camera.PlayMenuFadein(true, {});
    engine.Run(1);
    application.Step(1);
    EXPECT_TRUE(camera.menu->texture);
}

TEST_F(PanelTest, PowerSavingWaitsForTheLock) {
    const int& frameRate = engine.GetApplication().GetDevice().targetFrameRate;
    general().Picture()->SetForcePowerSetting(true);
    general().Picture()->SetPowerSaving(PowerSaving::Save, false);
    EXPECT_EQ(frameRate, 60);
    general().Picture()->SetPowerSaving(PowerSaving::Save, true);
    EXPECT_EQ(frameRate, 30);
    general().Picture()->SetForcePowerSetting(false);
    Saves().common.UpdatePowerSaving(PowerSaving::Performance);
    general().Picture()->ResetPowerSavingAsUserSetting();
    EXPECT_EQ(frameRate, 60);
}

}
