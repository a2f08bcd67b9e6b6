#include "shell/chrome/GeneralRoot.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "assets/LanguageExtension.hpp"
#include "assets/sound/CueSheetWrapper.hpp"
#include "data/DataBaseRoot.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/Application.hpp"
#include "engine/core/Objects.hpp"
#include "engine/device/Device.hpp"
#include "engine/drawing/Renderer.hpp"
#include "engine/sound/Sound.hpp"
#include "scenes/story/NvTmpData.hpp"
#include "shell/chrome/CanvasOrder.hpp"
#include "shell/chrome/Footer.hpp"
#include "shell/chrome/Header.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/util/Utility.hpp"
#include "shell/widgets/TextExpansion.hpp"

#include <algorithm>
#include <array>

namespace {

constexpr float RATE4_3 = 0.75f;

}

void GeneralRoot::MadeUp() {
    UIBackground_->SetCanvasOrder(CanvasOrder::BACKGROUND);
    backgroundControl_->GetGameObject().SetParent(*UIBackground_->panelObject);
    bgmPlayer_->soundPlayer = soundPlayer_;
    UIRightCamera_->GetGameObject().SetActive(false);
    UILeftCamera_->GetGameObject().SetActive(false);
    UIFrontCamera_->depth = 1; // over those of the scenes
    UIAdditubeCamera_->depth = 2;
    UIAdditubeCamera_->clearMode = ClearMode::Nothing;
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
    Application::Current().GetDevice().touches.isMultiTouch = false;
    for (const std::string& sheet : {sysSoundPlayer_->SysCueSheetName, BgmPlayer::CueSheetOf(BgmState::Title),
                                     BgmPlayer::CueSheetOf(BgmState::Menu)})
        CueSheetWrapper::RegisterCueSheet(sheet, "", "", true);
    ListenToPlayer();
    SetPowerSaving(powerSaving, true);
    SetGraphicMode(graphicResolution, true);
}

void GeneralRoot::SetGraphicMode(GraphicResolution mode, bool isWidthSet) {
    constexpr std::array RESOLUTION_HEIGHT{1334, 1334, 1334, 1280, 1280, 640};
    baseScreenSize = Application::Current().GetDevice().screen.size;
    graphicResolution = mode;
    const auto chosen = static_cast<std::size_t>(mode);
    SetGraphicRate(mode == GraphicResolution::Native ? static_cast<int>(baseScreenSize.y)
                                                     : RESOLUTION_HEIGHT[chosen - 1],
                   isWidthSet);
}

/// Never larger than the screen.
void GeneralRoot::SetGraphicRate(int height, bool isWidthSet) {
    const float rate = std::min(static_cast<float>(height) / baseScreenSize.y, 1.0f);
    const Vector2 resolution{std::trunc(rate * baseScreenSize.x), std::trunc(rate * baseScreenSize.y)};
    Application::Current().GetRenderer().resolution = resolution;
    const bool isWide = isWidthSet && baseScreenSize.x / baseScreenSize.y > RATE4_3;
    ShowMargins(isWide ? (resolution.x - RATE4_3 * resolution.y) * 0.5f / resolution.x : 0);
}

void GeneralRoot::ShowMargins(float margin) {
    UILeftCamera_->viewport = {{0, 0}, {margin, 1}};
    UIRightCamera_->viewport = {{1 - margin, 0}, {margin, 1}};
    UILeftCamera_->GetGameObject().SetActive(margin > 0);
    UIRightCamera_->GetGameObject().SetActive(margin > 0);
}

float GeneralRoot::ScreenWidthRate() const {
    constexpr float RATE16_9 = 0.5625f;
    return baseScreenSize.x / baseScreenSize.y > RATE16_9 ? RATE4_3 : RATE16_9;
}

bool GeneralRoot::IsIphoneX() const {
    constexpr float NARROW = 0.5525f;
    return baseScreenSize.x / baseScreenSize.y < NARROW;
}

bool GeneralRoot::isPowerfullMemory() const {
    constexpr int MEGABYTES = 2000;
    return Application::Current().GetDevice().memoryMegabytes > MEGABYTES;
}

void GeneralRoot::SetPowerSaving(PowerSaving saving, bool isForce) {
    if (!isForce && (isForcePowerSetting || saving == powerSaving))
        return;
    powerSaving = saving;
    Application::Current().GetDevice().targetFrameRate = saving == PowerSaving::Save ? 30 : 60;
}

void GeneralRoot::ResetPowerSavingAsUserSetting() {
    SetPowerSaving(UserDataRoot::Instance()->localSaveData->common.GetScreen().powerSaving_, false);
}

void GeneralRoot::SetupOption(bool isSetPower) {
    constexpr float FULL = 4;
    const Saved::Common& settings = UserDataRoot::Instance()->localSaveData->common;
    const Saved::Common::Sound& sound = settings.GetSound();
    const auto set = [&sound](const char* category, int volume) {
        const float loudness = sound.isSilence_ ? 0 : static_cast<float>(volume) / FULL;
        Application::Current().GetSound().SetCategoryVolume(category, loudness);
    };
    set("BGM", sound.bgmVolume_);
    set("SE", sound.seVolume_);
    set("VOICE", sound.voiceVolume_);
    set("M_BGS", sound.environmentalSoundVolume_);
    if (settings.GetOther().isLanguageChosen_)
        Application::Current().GetDevice().culture = LanguageExtension::ToCode(settings.GetOther().viewLanguage_);
    if (isSetPower)
        ResetPowerSavingAsUserSetting();
    UITapEffect_->SetView(settings.GetScreen().isTapEffectView_);
}

void GeneralRoot::UICameraSetting(bool isUse3D) {
    UIFrontCamera_->clearMode = isUse3D ? ClearMode::Nothing : ClearMode::Color;
}

void GeneralRoot::SetAdditiveLayer(Canvas& canvas) {
    constexpr int ADDITIVE_UI_LAYER = 23;
    Utility::SetLayer(&canvas.GetGameObject(), ADDITIVE_UI_LAYER, true);
    canvas.camera = UIAdditubeCamera_;
}

void GeneralRoot::UpdateGeneralLocalizeText() {
    for (TextExpansion* text : GetGameObject().GetInChildren<TextExpansion>(true))
        text->UpdateFont();
}

void GeneralRoot::referenceRemove() {
    for (SharedIcon* const icon : GetGameObject().GetInChildren<SharedIcon>())
        icon->referenceRemove();
    for (const Maybe<Image>& image : {UILocalize_.zLv, UILocalize_.ene, UILocalize_.menu})
        if (image)
            image->sprite.clear();
}

void GeneralRoot::ClearCache() {
    AssetHolderRoot::Instance()->loader->AssetBundleCacingClear();
    DataBaseRoot::Instance()->MasterData->Delete();
    LocalSaveData& saved = *UserDataRoot::Instance()->localSaveData;
    saved.message.Clear();
    saved.message.Delete();
    saved.common.ClearQuarityClearFlg();
}

void GeneralRoot::OnPushHomeButton() {
    NvTmpData::Instance()->Clear();
    SceneRoot& root = *SceneRoot::Instance();
    for (const std::string& tag : root.LeftAtHomeSceneTags)
        root.AddDeleteReservationScene(tag);
    const Callback onFinish = Bound(this, [this] {
        androidBackButton_->DisposeGeneralAction();
        SceneRoot::Instance()->ChangeSceneData() = {};
    });
    root.ChangeInstantScene("Home", {}, onFinish);
}
