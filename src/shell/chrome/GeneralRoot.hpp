#pragma once

#include "assets/sound/SoundPlayer.hpp"
#include "data/records/PowerSaving.hpp"
#include "engine/drawing/Camera.hpp"
#include "engine/loading/Template.hpp"
#include "scenes/missions/MissionManager.hpp"
#include "scenes/startup/UIMenuMask.hpp"
#include "shell/chrome/AndroidBackButton.hpp"
#include "shell/chrome/BackgroundControl.hpp"
#include "shell/chrome/BgmPlayer.hpp"
#include "shell/chrome/FinalCamera.hpp"
#include "shell/chrome/SystemSound.hpp"
#include "shell/chrome/UIBackButton.hpp"
#include "shell/chrome/UIDialogFade.hpp"
#include "shell/chrome/UIFade.hpp"
#include "shell/chrome/UILoading.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/chrome/UISceneTitle.hpp"
#include "shell/dialogs/ItemNamePopup.hpp"
#include "shell/framework/SingletonComponent.hpp"
#include "shell/touch/ExtraTouchInputModule.hpp"
#include "shell/touch/TapEffect.hpp"
#include "shell/util/UIParameter.hpp"
#include "shell/widgets/UIFont.hpp"
#include "shell/widgets/UIMaterial.hpp"

#include <array>

class Footer;
class Header;

enum class GraphicResolution { Native, P1080, P720, P540, P360 };

/// An icon in the general interface, which outlives the pictures that it shows.
class SharedIcon {
public:
    virtual ~SharedIcon() = default;
    virtual void referenceRemove() = 0;
};

/// Pictures with words in them.
struct LocalizeTargetImage {
    Maybe<Image> zLv, ene, menu;
    FIELDS(zLv, ene, menu)
};

/// The parts of the interface that all scenes share, for the whole run.
class GeneralRoot : public SingletonComponent<GeneralRoot> {
public:
    GraphicResolution graphicResolution = GraphicResolution::P360;
    PowerSaving powerSaving = PowerSaving::Performance;
    Template<Header> header;
    Template<Footer> footer;
    FIELDS(graphicResolution, powerSaving, header, footer, UIParameter_, UIMaterial_, UIFont_, UIRay_, UIFade_,
           UIFlash_, UIBackgroundPanel_, UIBackground_, backgroundControl_, UILoading_, HomePanel_, UITapEffect_,
           UISceneTitle_, UIBackButton_, itemNamePopup_, androidBackButton_, missionManager_, uiTutorial_, finalCamera_,
           UIAdditubeCamera_, UIRightCamera_, UILeftCamera_, UIFrontCamera_, UILocalize_, UIEventSystem_, bgmPlayer_,
           soundPlayer_, sysSoundPlayer_)

    void MadeUp();
    void Awake() override;
    void Start() override;
    /// Forgets all that the servers have told of the player. What the device has saved stays.
    void ResetUserData();

    const Ref<UIParameter>& GetUIParameter() const { return UIParameter_; }
    const Ref<UIMaterial>& GetUIMaterial() const { return UIMaterial_; }
    const Ref<UIFont>& GetUIFont() const { return UIFont_; }
    const Ref<UIRay>& GetUIRay() const { return UIRay_; }
    const Ref<UIFade>& GetUIFade() const { return UIFade_; }
    const Ref<UIFlash>& GetUIFlash() const { return UIFlash_; }
    const Ref<UIDialogFade>& UIBackgroundPanel() const { return UIBackgroundPanel_; }
    const Ref<UIPanel>& UIBackground() const { return UIBackground_; }
    const Ref<BackgroundControl>& GetBackgroundControl() const { return backgroundControl_; }
    const Ref<UILoading>& GetUILoading() const { return UILoading_; }
    const Ref<Footer>& UIFooter() const { return UIFooter_; }
    const Ref<Header>& UIHeader() const { return UIHeader_; }
    const Ref<UIPanel>& HomePanel() const { return HomePanel_; }
    const Ref<TapEffect>& UITapEffect() const { return UITapEffect_; }
    const Ref<UISceneTitle>& GetUISceneTitle() const { return UISceneTitle_; }
    const Ref<UIBackButton>& GetUIBackButton() const { return UIBackButton_; }
    const Ref<ItemNamePopup>& GetItemNamePopup() const { return itemNamePopup_; }
    const Ref<AndroidBackButton>& GetAndroidBackButton() const { return androidBackButton_; }
    const Ref<MissionManager>& GetMissionManager() const { return missionManager_; }
    const Ref<UIMenuMask>& UiTutorial() const { return uiTutorial_; }
    const Ref<FinalCamera>& GetFinalCamera() const { return finalCamera_; }
    const Ref<Camera>& UIAdditubeCamera() const { return UIAdditubeCamera_; }
    const Ref<Camera>& UIFrontCamera() const { return UIFrontCamera_; }
    const LocalizeTargetImage& UILocalize() const { return UILocalize_; }
    const Ref<SoundPlayer>& GetSoundPlayer() const { return soundPlayer_; }
    const Ref<SoundPlayer>& SysSoundPlayer() const { return sysSoundPlayer_; }

    /// Header, footer, title and back button. They lie just over the scene that they belong to.
    std::array<Ref<UIPanel>, 5> MenuParts() const;
    void PlaceMenuParts(int sceneOrder);
    /// The backdrop lies just under the dialog that fades it in.
    void PlaceBackdrop(int dialogOrder) const;

    // Picture
    /// With `isWidthSet` the margins of screens wider than 3:4 have cameras of their own.
    void SetGraphicMode(GraphicResolution mode, bool isWidthSet);
    void SetGraphicRate(int height, bool isWidthSet);
    /// 9:16, or 3:4 for wider screens.
    float ScreenWidthRate() const;
    bool IsIphoneX() const;
    Vector2 BaseScreenSize() const { return baseScreenSize; }
    bool isPowerfullMemory() const;
    /// Without force it waits until the lock is off.
    void SetPowerSaving(PowerSaving saving, bool isForce);
    void SetForcePowerSetting(bool value) { isForcePowerSetting = value; }
    void ResetPowerSavingAsUserSetting();
    /// The player's settings.
    void SetupOption(bool isSetPower);
    /// What the cameras of a 3D scene have drawn stays under the interface.
    void UICameraSetting(bool isUse3D);
    void SetAdditiveLayer(Canvas& canvas);

    // Music and sounds
    void PlayBgm(BgmState state) { bgmPlayer_->PlayBgm(state); }
    void StopBgm() { bgmPlayer_->StopBgm(); }
    void PauseBgm() { bgmPlayer_->PauseBgm(); }
    void ResumeBgm() { bgmPlayer_->ResumeBgm(); }
    void SetNextBlock(int nextIndex) { bgmPlayer_->SetNextBlock(nextIndex); }
    BgmState GetBgmState() const { return bgmPlayer_->GetBgmState(); }
    bool isTempBgm() const { return bgmPlayer_->isTempBgm(); }
    void PlayJingle(const std::string& cueName) { soundPlayer_->PlaySound(cueName, 0); }
    /// The slot of the system sound player.
    int PlaySe(SystemSound sound) { return PlaySe(static_cast<int>(sound)); }
    int PlaySe(int cueId) { return sysSoundPlayer_->PlaySystemSound(cueId); }
    void StopSe(SystemSound sound) { StopSe(static_cast<int>(sound)); }
    void StopSe(int cueId) { sysSoundPlayer_->StopSoundByCueId(cueId, true); }
    void StopSoundAll() { sysSoundPlayer_->StopSoundAll(false); }

    /// After a change of the language.
    void UpdateGeneralLocalizeText();
    /// Lets go of the pictures that will be unloaded.
    void referenceRemove();
    /// Forgets what can be downloaded again.
    void ClearCache();
    void OnPushHomeButton();

private:
    void ListenToPlayer();
    void ShowMargins(float margin);

    Ref<UIParameter> UIParameter_;
    Ref<UIMaterial> UIMaterial_;
    Ref<UIFont> UIFont_;
    Ref<UIRay> UIRay_;
    Ref<UIFade> UIFade_;
    Ref<UIFlash> UIFlash_;
    Ref<UIDialogFade> UIBackgroundPanel_;
    Ref<UIPanel> UIBackground_;
    Ref<BackgroundControl> backgroundControl_;
    Ref<UILoading> UILoading_;
    Ref<Footer> UIFooter_;
    Ref<Header> UIHeader_;
    Ref<UIPanel> HomePanel_;
    Ref<TapEffect> UITapEffect_;
    Ref<UISceneTitle> UISceneTitle_;
    Ref<UIBackButton> UIBackButton_;
    Ref<ItemNamePopup> itemNamePopup_;
    Ref<AndroidBackButton> androidBackButton_;
    Ref<MissionManager> missionManager_;
    Ref<UIMenuMask> uiTutorial_;
    Ref<FinalCamera> finalCamera_;
    Ref<Camera> UIAdditubeCamera_, UIRightCamera_, UILeftCamera_, UIFrontCamera_;
    LocalizeTargetImage UILocalize_;
    Ref<ExtraTouchInputModule> UIEventSystem_;
    Ref<BgmPlayer> bgmPlayer_;
    Ref<SoundPlayer> soundPlayer_;
    Ref<SoundPlayer> sysSoundPlayer_;
    Vector2 baseScreenSize;
    bool isForcePowerSetting = false;
};
