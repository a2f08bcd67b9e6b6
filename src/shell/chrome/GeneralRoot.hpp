#pragma once

#include "assets/sound/BgmState.hpp"
#include "engine/core/SingletonComponent.hpp"
#include "engine/loading/Template.hpp"
#include "shell/chrome/SystemSound.hpp"

#include <array>
#include <map>
#include <utility>

class AndroidBackButton;
class BackgroundControl;
class BgmPlayer;
class ExtraTouchInputModule;
class FinalCamera;
class Footer;
class Header;
class Image;
class ItemNamePopup;
class MissionManager;
class PictureSettings;
class SoundPlayer;
class TapEffect;
class UIBackButton;
class UIDialogFade;
class UIFade;
class UIFlash;
class UIFont;
class UILoading;
class UIMaterial;
class UIMenuMask;
class UIPanel;
class UIParameter;
class UIRay;
class UISceneTitle;
enum class Language;

/// Pictures with words in them.
struct LocalizeTargetImage {
    Maybe<Image> zLv, ene, menu;
    FIELDS(zLv, ene, menu)
};

/// The parts of the interface that all scenes share, for the whole run. Whoever uses one includes its header.
class GeneralRoot : public SingletonComponent<GeneralRoot> {
public:
    Template<Header> header;
    Template<Footer> footer;
    FIELDS(header, footer, UIParameter_, UIMaterial_, UIFont_, UIRay_, UIFade_, UIFlash_, UIBackgroundPanel_,
           UIBackground_, backgroundControl_, UILoading_, HomePanel_, UITapEffect_, UISceneTitle_, UIBackButton_,
           itemNamePopup_, androidBackButton_, missionManager_, uiTutorial_, finalCamera_, picture_, UILocalize_,
           UIEventSystem_, bgmPlayer_, soundPlayer_, sysSoundPlayer_)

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
    const Ref<PictureSettings>& Picture() const { return picture_; }
    const LocalizeTargetImage& UILocalize() const { return UILocalize_; }
    const Ref<SoundPlayer>& GetSoundPlayer() const { return soundPlayer_; }
    const Ref<SoundPlayer>& SysSoundPlayer() const { return sysSoundPlayer_; }

    /// Header, footer, title and back button. They lie just over the scene that they belong to.
    std::array<Ref<UIPanel>, 5> MenuParts() const;
    void PlaceMenuParts(int sceneOrder);
    /// The backdrop lies just under the dialog that fades it in.
    void PlaceBackdrop(int dialogOrder) const;

    /// The player's settings.
    void SetupOption(bool isSetPower);

    // Music and sounds
    void PlayBgm(BgmState state);
    void StopBgm();
    void PauseBgm();
    void ResumeBgm();
    void SetNextBlock(int nextIndex);
    BgmState GetBgmState() const;
    bool isTempBgm() const;
    void PlayJingle(const std::string& cueName);
    /// The slot of the system sound player.
    int PlaySe(SystemSound sound) { return PlaySe(static_cast<int>(sound)); }
    int PlaySe(int cueId);
    void StopSe(SystemSound sound) { StopSe(static_cast<int>(sound)); }
    void StopSe(int cueId);
    void StopSoundAll();

    /// From now on the player reads another language, on this screen too.
    Routine ChangeLanguageProc(Language language);
    /// Fonts and backgrounds have come.
    void UpdateGeneralLocalizeText();
    /// Lets go of the pictures that will be unloaded.
    void referenceRemove();
    /// Forgets what can be downloaded again.
    void ClearCache();
    void OnPushHomeButton();

private:
    void ListenToPlayer();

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
    Ref<PictureSettings> picture_;
    LocalizeTargetImage UILocalize_;
    Ref<ExtraTouchInputModule> UIEventSystem_;
    Ref<BgmPlayer> bgmPlayer_;
    Ref<SoundPlayer> soundPlayer_;
    Ref<SoundPlayer> sysSoundPlayer_;
    std::map<int, std::pair<double, int>> lastSounds; // by cue: when each began, and its slot
};
