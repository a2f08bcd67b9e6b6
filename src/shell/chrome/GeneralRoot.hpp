#pragma once

#include "assets/sound/SoundPlayer.hpp"
#include "scenes/missions/MissionManager.hpp"
#include "scenes/startup/UIMenuMask.hpp"
#include "shell/chrome/AndroidBackButton.hpp"
#include "shell/chrome/BackgroundControl.hpp"
#include "shell/chrome/MenuParts.hpp"
#include "shell/chrome/UIBackButton.hpp"
#include "shell/chrome/UIDialogFade.hpp"
#include "shell/chrome/UIFade.hpp"
#include "shell/chrome/UILoading.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/framework/SingletonComponent.hpp"
#include "shell/util/UIParameter.hpp"

/// The music of a screen. Skip leaves the music as it is.
enum class BgmState {
    Skip = -2,
    None,
    Title,
    Matching,
    CharacterSelect,
    Gacha,
    GachaProduction,
    GachaResult,
    BattleResult_Win,
    BattleResult_Lose,
    BattleResult_Draw,
    Menu,
    Story,
    Result
};

/// Cues of the system sheet.
enum class SystemSound { sys_tap_xs = 14, sys_window_in_cmn = 250, sys_window_in_gasha = 251 };

/// The parts of the interface that all scenes share, for the whole run.
class GeneralRoot : public SingletonComponent<GeneralRoot> {
public:
    FIELDS(UIParameter_, UIRay_, UIFade_, UIBackgroundPanel_, UIBackground_, backgroundControl_, UILoading_, UIFooter_,
           UIHeader_, HomePanel_, UITapEffect_, UISceneTitle_, UIBackButton_, androidBackButton_, missionManager_,
           uiTutorial_, soundPlayer_, sysSoundPlayer_)

    void MadeUp();
    void Start() override;

    const Ref<UIParameter>& GetUIParameter() const { return UIParameter_; }
    const Ref<UIRay>& GetUIRay() const { return UIRay_; }
    const Ref<UIFade>& GetUIFade() const { return UIFade_; }
    const Ref<UIDialogFade>& UIBackgroundPanel() const { return UIBackgroundPanel_; }
    const Ref<UIPanel>& UIBackground() const { return UIBackground_; }
    const Ref<BackgroundControl>& GetBackgroundControl() const { return backgroundControl_; }
    const Ref<UILoading>& GetUILoading() const { return UILoading_; }
    const Ref<Footer>& UIFooter() const { return UIFooter_; }
    const Ref<Header>& UIHeader() const { return UIHeader_; }
    const Ref<UIPanel>& HomePanel() const { return HomePanel_; }
    const Ref<UIPanel>& UITapEffect() const { return UITapEffect_; }
    const Ref<UISceneTitle>& GetUISceneTitle() const { return UISceneTitle_; }
    const Ref<UIBackButton>& GetUIBackButton() const { return UIBackButton_; }
    const Ref<AndroidBackButton>& GetAndroidBackButton() const { return androidBackButton_; }
    const Ref<MissionManager>& GetMissionManager() const { return missionManager_; }
    const Ref<UIMenuMask>& UiTutorial() const { return uiTutorial_; }
    const Ref<SoundPlayer>& GetSoundPlayer() const { return soundPlayer_; }
    const Ref<SoundPlayer>& SysSoundPlayer() const { return sysSoundPlayer_; }

    /// Header, footer, title and back button lie just over the scene that they belong to.
    void PlaceMenuParts(int sceneOrder);

    void PlayBgm(BgmState state);
    BgmState GetBgmState() const { return bgmState; }
    /// The slot of the system sound player.
    int PlaySe(SystemSound sound) { return sysSoundPlayer_->PlaySystemSound(static_cast<int>(sound)); }

private:
    Ref<UIParameter> UIParameter_;
    Ref<UIRay> UIRay_;
    Ref<UIFade> UIFade_;
    Ref<UIDialogFade> UIBackgroundPanel_;
    Ref<UIPanel> UIBackground_;
    Ref<BackgroundControl> backgroundControl_;
    Ref<UILoading> UILoading_;
    Ref<Footer> UIFooter_;
    Ref<Header> UIHeader_;
    Ref<UIPanel> HomePanel_;
    Ref<UIPanel> UITapEffect_;
    Ref<UISceneTitle> UISceneTitle_;
    Ref<UIBackButton> UIBackButton_;
    Ref<AndroidBackButton> androidBackButton_;
    Ref<MissionManager> missionManager_;
    Ref<UIMenuMask> uiTutorial_;
    Ref<SoundPlayer> soundPlayer_;
    Ref<SoundPlayer> sysSoundPlayer_;
    BgmState bgmState = BgmState::None;
    int playBackBgmId = -1;
};
