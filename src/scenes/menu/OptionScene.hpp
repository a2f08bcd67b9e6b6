#pragma once

#include "data/texts/LanguageMasterData.hpp"
#include "scenes/menu/OptionSlider.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/TabButtonExpansion.hpp"
#include "shell/widgets/TextExpansion.hpp"
#include "shell/widgets/ToggleGroup.hpp"

/// What the player can set on this device. Each change counts at once.
class OptionScene : public SceneBase {
public:
    static constexpr const char* TAG = "OptionScene";

    Ref<TabButtonGroup> categoryButton;
    std::array<Ref<GameObject>, 3> pages; // sound, picture, other
    Ref<ToggleGroup> soundToggle;
    Ref<OptionSlider> bgmSlider, seSlider, voiceSlider, environmentalSoundSlider;
    Ref<OptionSlider> drawQualitySlider;
    Ref<TextExpansion> charaIllustQualityText;
    Ref<ButtonExpansion> charaIllustQualityButton;
    Ref<ToggleGroup> powerSaveToggle, tapEffectToggle, cardAnimationToggle;
    Ref<ToggleGroup> pushNoticeEventToggle, pushNoticeStaminaToggle;
    Ref<TextExpansion> noPushText; // where such messages don't reach the device
    Ref<TextExpansion> viewLanguageText;
    Ref<ButtonExpansion> languageButton, bulkDownloadButton;
    FIELDS_OF(SceneBase, categoryButton, pages, soundToggle, bgmSlider, seSlider, voiceSlider, environmentalSoundSlider,
              drawQualitySlider, charaIllustQualityText, charaIllustQualityButton, powerSaveToggle, tapEffectToggle,
              cardAnimationToggle, pushNoticeEventToggle, pushNoticeStaminaToggle, noPushText, viewLanguageText,
              languageButton, bulkDownloadButton)
    OPERATIONS(SetupView, OnSoundTogglePressed, OnBgmSliderChanged, OnSeSliderChanged, OnVoiceSliderChanged,
               OnEnvironmentalSoundSliderChanged, OnDrawQualitySliderChanged, OnCharaIllustQualityChangeButtonPressed,
               OnPowerSaveSwitchTabButtonPressed, OnTapEffectSwitchTabButtonPressed,
               OnCardAnimationSwitchTabButtonPressed, OnEventTogglePressed, OnStaminaTogglePressed,
               OnLaunguageChangeButtonPressed, OnBulkDonwloadButtonPressed)

    /// For the tools, in which there is no menu around it.
    void DebugSetting() { SetSceneType(SceneType::Info); }

    void SetUpScene() override;
    void Dispose() override;

    void SetupView(int page);
    void OnSoundTogglePressed(bool isOn);
    void OnBgmSliderChanged(int level);
    void OnSeSliderChanged(int level);
    void OnVoiceSliderChanged(int level);
    void OnEnvironmentalSoundSliderChanged(int level);
    void OnDrawQualitySliderChanged(int position);
    void OnPowerSaveSwitchTabButtonPressed(bool isOn);
    void OnTapEffectSwitchTabButtonPressed(bool isOn);
    void OnCardAnimationSwitchTabButtonPressed(bool isOn);
    void OnEventTogglePressed(bool isOn);
    void OnStaminaTogglePressed(bool isOn);

    /// Fetches ahead what the game would else fetch when it is first needed.
    void OnBulkDonwloadButtonPressed();

    // These two begin the game anew
    void OnCharaIllustQualityChangeButtonPressed();
    void OnLaunguageChangeButtonPressed();

private:
    Routine CharaIllustQualityChange();
    Routine LanguageChangeFlow();
    Routine BulkDownloadProc();
    Routine RestartProc();
};
