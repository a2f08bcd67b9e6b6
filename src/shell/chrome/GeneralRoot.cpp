#include "shell/chrome/GeneralRoot.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "assets/sound/BgmPlayer.hpp"
#include "assets/sound/CueSheetWrapper.hpp"
#include "assets/sound/SoundPlayer.hpp"
#include "data/DataBaseRoot.hpp"
#include "data/ItemParameter.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/LanguageExtension.hpp"
#include "engine/Application.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/core/Objects.hpp"
#include "engine/device/Device.hpp"
#include "engine/sound/Sound.hpp"
#include "engine/ui/Image.hpp"
#include "requests/CustomMessage.hpp"
#include "rules/story/NvTmpData.hpp"
#include "shell/chrome/AndroidBackButton.hpp"
#include "shell/chrome/BackgroundControl.hpp"
#include "shell/chrome/CanvasOrder.hpp"
#include "shell/chrome/Footer.hpp"
#include "shell/chrome/Header.hpp"
#include "shell/chrome/PictureSettings.hpp"
#include "shell/chrome/UIBackButton.hpp"
#include "shell/chrome/UIDialogFade.hpp"
#include "shell/chrome/UISceneTitle.hpp"
#include "shell/downloads/MasterDataLoader.hpp"
#include "shell/downloads/NvAssetBundleManager.hpp"
#include "shell/platform/Browser.hpp"
#include "shell/touch/TapEffect.hpp"
#include "shell/util/Define.hpp"
#include "shell/widgets/TextExpansion.hpp"
#include "shell/widgets/WordImage.hpp"

#include <algorithm>
#include <array>

void GeneralRoot::MadeUp() {
    UIBackground_->SetCanvasOrder(CanvasOrder::BACKGROUND);
    backgroundControl_->GetGameObject().SetParent(*UIBackground_->panelObject);
    HomePanel_->panelObject->SetParent(UIBackButton_->group->GetGameObject()); // only who may go back may go home
    bgmPlayer_->soundPlayer = soundPlayer_;
}

void GeneralRoot::Awake() {
    SingletonComponent::Awake();
    UIHeader_ = &Instantiate(header, GetGameObject());
    UIFooter_ = &Instantiate(footer, GetGameObject());
    PlaceMenuParts(0);
}

void GeneralRoot::ListenToPlayer() {
    UIHeader_->ListenToPlayer();
    UIFooter_->ListenToPlayer();
}

void GeneralRoot::ResetUserData() {
    UserDataRoot& root = *UserDataRoot::Instance();
    UserData& old = *root.userData;
    root.userData = &old.GetGameObject().Add<UserData>();
    root.userData->version = old.version; // the servers are the same
    ItemParameter& gains = *root.itemParameter;
    root.itemParameter = &gains.GetGameObject().Add<ItemParameter>();
    root.itemParameter->generalData = gains.generalData;
    Application::Current().GetObjects().Destroy(gains);
    NvTmpData::Instance()->Clear();
    NvTmpData::Instance()->reportData = {};
    root.sessionInfo = {};
    root.runState = {};
    Application::Current().GetObjects().Destroy(old);
    ListenToPlayer();
}

std::array<Ref<UIPanel>, 5> GeneralRoot::MenuParts() const {
    return {UIFooter_, UIHeader_, HomePanel_, UISceneTitle_, UIBackButton_};
}

void GeneralRoot::PlaceMenuParts(int sceneOrder) {
    for (const Ref<UIPanel>& part : MenuParts())
        part->SetCanvasOrder(sceneOrder + CanvasOrder::MENU_PARTS);
}

void GeneralRoot::PlaceBackdrop(int dialogOrder) const {
    UIBackgroundPanel_->SetCanvasOrder(dialogOrder - CanvasOrder::NEXT_SCENE + CanvasOrder::BACKDROP);
}

void GeneralRoot::Start() {
    Device& device = Application::Current().GetDevice();
    device.touches.isMultiTouch = false;
    device.onPageNotOpened.Add(
        Bound(this, [this](const std::string& address) { StartCoroutine(Browser::TellNotOpened(address)); }));
    for (const std::string& sheet : {sysSoundPlayer_->SysCueSheetName, BgmPlayer::CueSheetOf(BgmState::Title),
                                     BgmPlayer::CueSheetOf(BgmState::Menu)})
        CueSheetWrapper::RegisterCueSheet(sheet, "", "", true);
    for (ButtonExpansion* const home : HomePanel_->panelObject->GetInChildren<ButtonExpansion>(true))
        home->AddOnClickEvent(Bound(this, [this] { OnPushHomeButton(); }));
    ListenToPlayer();
}

void GeneralRoot::SetupOption(bool isSetPower) {
    constexpr float FULL = 4;
    const Saved::Common& settings = Saves().common;
    const Saved::Common::Sound& sound = settings.GetSound();
    const auto set = [&sound](const char* category, int volume) {
        const float loudness = sound.isSilence_ ? 0 : static_cast<float>(volume) / FULL;
        Application::Current().GetSound().SetCategoryVolume(category, loudness);
    };
    set("BGM", sound.bgmVolume_);
    set("SE", sound.seVolume_);
    set("VOICE", sound.voiceVolume_);
    set("M_BGS", sound.environmentalSoundVolume_);
    if (isSetPower)
        picture_->ResetPowerSavingAsUserSetting();
    UITapEffect_->SetDisplay(settings.GetScreen().isTapEffectView_);
    UITapEffect_->SetView(settings.GetScreen().isTapEffectView_);
}

Routine GeneralRoot::ChangeLanguageProc(Language language) {
    Saves().common.UpdateViewLanguage(language);
    NvAssetBundleManager::Instance()->SetLanguage(language);
    co_yield AssetHolderRoot::Instance()->LoadLanguageProc();
    for (TextExpansion* const text : Application::Current().FindAll<TextExpansion>(true))
        text->UpdateFont();
    for (WordImage* const image : Application::Current().FindAll<WordImage>(true))
        image->UpdateLanguage();
}

void GeneralRoot::UpdateGeneralLocalizeText() {
    for (TextExpansion* text : GetGameObject().GetInChildren<TextExpansion>(true))
        text->UpdateFont();
    if (const auto backgrounds = AssetHolderRoot::Instance()->commonHolder->GetBgSetting())
        backgroundControl_->Use(*backgrounds);
}

void GeneralRoot::referenceRemove() {
    backgroundControl_->Reset();
    for (const Maybe<Image>& image : {UILocalize_.zLv, UILocalize_.ene, UILocalize_.menu})
        if (image)
            image->sprite.clear();
}

void GeneralRoot::ClearCache() {
    AssetHolderRoot::Instance()->loader->AssetBundleCacingClear();
    DataBaseRoot::Instance()->MasterData->loader->Delete();
    CustomMessage::Forget();
    Saves().common.ClearQuarityClearFlg();
}

void GeneralRoot::OnPushHomeButton() {
    UIFooter_->ChangeInstantScene(Define::homeSceneTag);
}

// What scenes call through here, so that they needn't know who does it

void GeneralRoot::PlayBgm(BgmState state) {
    bgmPlayer_->PlayBgm(state);
}

void GeneralRoot::StopBgm() {
    bgmPlayer_->StopBgm();
}

void GeneralRoot::PauseBgm() {
    bgmPlayer_->PauseBgm();
}

void GeneralRoot::ResumeBgm() {
    bgmPlayer_->ResumeBgm();
}

void GeneralRoot::SetNextBlock(int nextIndex) {
    bgmPlayer_->SetNextBlock(nextIndex);
}

BgmState GeneralRoot::GetBgmState() const {
    return bgmPlayer_->GetBgmState();
}

bool GeneralRoot::isTempBgm() const {
    return bgmPlayer_->isTempBgm();
}

void GeneralRoot::PlayJingle(const std::string& cueName) {
    soundPlayer_->PlaySound(cueName, 0);
}

/// What several say at the same moment, such as all who rise a level, is heard once: together it would be the loudest
/// sound of the game.
int GeneralRoot::PlaySe(int cueId) {
    constexpr double MOMENT = 0.1; // seconds
    const double now = Clock().UnscaledTime();
    auto& [begin, slot] = lastSounds.try_emplace(cueId, now, -1).first->second;
    if (now - begin >= MOMENT || !sysSoundPlayer_->IsPlaying(slot)) {
        begin = now;
        slot = sysSoundPlayer_->PlaySystemSound(cueId);
    }
    return slot;
}

void GeneralRoot::StopSe(int cueId) {
    sysSoundPlayer_->StopSoundByCueId(cueId, true);
}

void GeneralRoot::StopSoundAll() {
    sysSoundPlayer_->StopSoundAll(false);
}
