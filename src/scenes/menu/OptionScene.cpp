#include "scenes/menu/OptionScene.hpp"

#include "assets/sound/SoundPlayer.hpp"
#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/LanguageExtension.hpp"
#include "data/texts/NumberedText.hpp"
#include "engine/Application.hpp"
#include "engine/core/AnswerOf.hpp"
#include "engine/device/Device.hpp"
#include "protocol/messages/account/SettingMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/CustomMessage.hpp"
#include "scenes/menu/LanguageSelect.hpp"
#include "scenes/startup/LanguageSelectFlow.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/PictureSettings.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/downloads/AssetDownloadFlow.hpp"
#include "shell/downloads/NvAssetBundleManager.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/platform/NwPushManager.hpp"
#include "shell/platform/QvLocalPush.hpp"

namespace {

using Saved::ScreenQuality;
using QualityKind = NvAssetBundleManager::QualityKind;

constexpr const char* DOWNLOADER_TAG = "AllAssetBundleDownloader";

void Apply() {
    GeneralRoot::Instance()->SetupOption(true);
}

std::string GetQualityName(std::int32_t kind) {
    return Localized(QualityKind(kind) == QualityKind::Compact ? "OPT_0206" : "OPT_0205");
}

/// In the language that is asked about, whatever the game speaks now.
Question ConfirmLanguage(Language language) {
    return Question::In([language, number = std::int32_t(language)](CommonDialog& dialog) {
        const std::string name = NumberedText("GEN_{0:D4}", number);
        dialog.SetupYesNo(NumberedText("OPT_{0:D4}", 3 * number + 494) + "\n\n" +
                          Format(NumberedText("OPT_{0:D4}", 3 * number + 495), {name}) + "\n\n" +
                          NumberedText("OPT_{0:D4}", 3 * number + 496));
        dialog.rightButtonText->SetText(LanguageSelectFlow::Say(language, LanguageSelectFlow::Yes));
        dialog.leftButtonText->SetText(LanguageSelectFlow::Say(language, LanguageSelectFlow::No));
    });
}

}

void OptionScene::SetUpScene() {
    SceneBase::SetUpScene();
    SetBack();
    SetupView(0);
}

void OptionScene::SetupView(int page) {
    categoryButton->Setup(page);
    for (std::size_t i = 0; i < pages.size(); i++)
        pages[i]->SetActive(int(i) == page);
    const Saved::Common::Sound& sound = Saves().common.GetSound();
    soundToggle->Setup(!sound.isSilence_);
    bgmSlider->Setup(sound.bgmVolume_);
    seSlider->Setup(sound.seVolume_);
    voiceSlider->Setup(sound.voiceVolume_);
    environmentalSoundSlider->Setup(sound.environmentalSoundVolume_);

    const Saved::Common::Screen& screen = Saves().common.GetScreen();
    drawQualitySlider->Setup(int(ScreenQuality::Low) - int(screen.drawQuarity_));
    charaIllustQualityText->SetText(GetQualityName(screen._charaIllustQuarity_));
    powerSaveToggle->Setup(screen.powerSaving_ == PowerSaving::Save);
    tapEffectToggle->Setup(screen.isTapEffectView_);
    cardAnimationToggle->Setup(screen.isCardCharaAnimePlay_);

    const bool hasPush = Application::Current().GetDevice().push.isThere;
    pushNoticeEventToggle->GetGameObject().SetActive(hasPush);
    noPushText->GetGameObject().SetActive(!hasPush);
    pushNoticeEventToggle->Setup(Saves().common.GetOther().isEventNotice_);
    pushNoticeStaminaToggle->Setup(Saves().common.GetOther().isStaminaNotice_);
    viewLanguageText->SetText(LanguageExtension::ToLocalizedLanguageName(LanguageMasterData::ViewLanguage()));
}

void OptionScene::OnSoundTogglePressed(bool isOn) {
    Saves().common.UpdateIsSilence(!isOn);
    Apply();
}

void OptionScene::OnBgmSliderChanged(int level) {
    Saves().common.UpdateBgmVolume(level);
    Apply();
}

// Whoever sets a volume that isn't heard all the time hears how loud it is.

void OptionScene::OnSeSliderChanged(int level) {
    Saves().common.UpdateSeVolume(level);
    Apply();
    GeneralRoot::Instance()->PlaySe(SystemSound::sys_tap_xl);
}

void OptionScene::OnVoiceSliderChanged(int level) {
    Saves().common.UpdateVoiceVolume(level);
    Apply();
    GeneralRoot::Instance()->PlaySe(SystemSound::VoiceSample);
}

void OptionScene::OnEnvironmentalSoundSliderChanged(int level) {
    Saves().common.UpdateEnvironmentalSoundVolume(level);
    Apply();
    GeneralRoot::Instance()->PlaySe(SystemSound::AmbienceSample);
}

void OptionScene::OnDrawQualitySliderChanged(int position) {
    Saves().common.UpdateDrawQuality(ScreenQuality(int(ScreenQuality::Low) - position));
    GeneralRoot::Instance()->Picture()->SetPowerSaving(Saves().common.GetScreen().powerSaving_, true);
}

void OptionScene::OnPowerSaveSwitchTabButtonPressed(bool isOn) {
    Saves().common.UpdatePowerSaving(isOn ? PowerSaving::Save : PowerSaving::Performance);
    Apply();
}

void OptionScene::OnTapEffectSwitchTabButtonPressed(bool isOn) {
    Saves().common.UpdateIsTapEffectView(isOn);
    Apply();
}

void OptionScene::OnCardAnimationSwitchTabButtonPressed(bool isOn) {
    Saves().common.UpdateIsCharaAnimPlay(isOn);
}

void OptionScene::OnEventTogglePressed(bool isOn) {
    NwPushManager::SetTag("Active", isOn ? "True" : "False");
    Saves().common.UpdateIsEventNotice(isOn);
}

/// The device learns it once the player has made up his mind.
void OptionScene::OnStaminaTogglePressed(bool isOn) {
    Saves().common.UpdateIsStaminaNotice(isOn);
}

void OptionScene::Dispose() {
    if (Saves().common.GetOther().isStaminaNotice_)
        QvLocalPush::Instance()->RegisterFullStamina();
    else
        QvLocalPush::Instance()->RemoveALL();
    SceneBase::Dispose();
}

void OptionScene::OnCharaIllustQualityChangeButtonPressed() {
    Act(CharaIllustQualityChange());
}

Routine OptionScene::CharaIllustQualityChange() {
    const bool isCompact = QualityKind(Saves().common.GetScreen()._charaIllustQuarity_) == QualityKind::Compact;
    const auto kind = std::int32_t(isCompact ? QualityKind::Quality : QualityKind::Compact);
    const Question sure = Question::YesNo(Localized("OPT_0400", {GetQualityName(kind)}));
    co_yield sure;
    if (!sure.IsYes())
        co_return;
    Saves().common.UpdateCharaIllustQuality(kind);
    co_yield RestartProc();
}

void OptionScene::OnLaunguageChangeButtonPressed() {
    Act(LanguageChangeFlow());
}

/// Nothing has changed before the server agrees.
Routine OptionScene::LanguageChangeFlow() {
    const auto chosen = std::make_shared<Language>(LanguageMasterData::ViewLanguage());
    co_yield Question::In<LanguageSelect>([chosen](LanguageSelect& dialog) { dialog.Setup(chosen); });
    if (*chosen == LanguageMasterData::ViewLanguage())
        co_return;
    const Question sure = ConfirmLanguage(*chosen);
    co_yield sure;
    if (!sure.IsYes())
        co_return;
    AnswerOf<Zephyk::Api::SetOptionsResponse> accepted;
    co_yield ClientRequest::SetOptions(
        {.userSetting = {.languageId = LanguageExtension::ToAdvertiseLanguageId(*chosen)}}, accepted.Hand());
    if (!accepted)
        co_return;
    Saves().common.UpdateViewLanguage(*chosen);
    Saves().common.UpdateVoiceLanguage(Language::Japanese);
    CustomMessage::Forget();
    Apply();
    NwPushManager::SetTag("LanguageCode", Languages::Of(*chosen).code);
    co_yield RestartProc();
}

void OptionScene::OnBulkDonwloadButtonPressed() {
    Act(BulkDownloadProc());
}

Routine OptionScene::BulkDownloadProc() {
    Answer wanted;
    co_yield AssetDownloadFlow::AllAssetBundleLoadCheck({}, wanted.Hand(), false);
    if (wanted.HasCome())
        while (!SceneRoot::Instance()->OpenScene(DOWNLOADER_TAG, {}, {}, {}, SceneChangeProductionType::Fade))
            co_yield NextFrame;
}

/// With the new options, which are written before.
Routine OptionScene::RestartProc() {
    co_yield Saves().common.SaveProc();
    GeneralRoot::Instance()->GetSoundPlayer()->StopSoundAll(false);
    GeneralRoot::Instance()->StopSoundAll();
    SceneRoot::Instance()->ForceTitleBack();
}
