#pragma once

#include "shell/dialogs/DialogBase.hpp"
#include "shell/widgets/LanguageSelectButton.hpp"

/// Lists the languages that the game speaks.
class LanguageSelect : public DialogBase {
public:
    static constexpr const char* TAG = "LanguageSelect";

    std::vector<Ref<LanguageSelectButton>> languageSelectButton; // in the order of Language, from Japanese on
    Ref<ButtonExpansion> cancelButton;
    FIELDS_OF(DialogBase, languageSelectButton, cancelButton)
    OPERATIONS(OnPushOk)

    /// The language is the one to begin with, and becomes the chosen one when the player agrees.
    void Setup(std::shared_ptr<Language> language);
    /// The first choice of all can't be put off.
    void SetCancelButtonActive(bool isActive) { cancelButton->GetGameObject().SetActive(isActive); }

    void OnPushOk() { *answer = selectViewLanguage; }

private:
    void OnLanguageButtonPressed(Language language);

    Language selectViewLanguage = Language::None;
    std::shared_ptr<Language> answer;
};
