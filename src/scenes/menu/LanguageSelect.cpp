#include "scenes/menu/LanguageSelect.hpp"

void LanguageSelect::Setup(std::shared_ptr<Language> language) {
    answer = std::move(language);
    for (std::size_t i = 0; i < languageSelectButton.size(); i++)
        languageSelectButton[i]->Setup(Language(i + 1),
                                       Bound(this, [this](Language pressed) { OnLanguageButtonPressed(pressed); }));
    OnLanguageButtonPressed(*answer);
}

void LanguageSelect::OnLanguageButtonPressed(Language language) {
    selectViewLanguage = language;
    for (const Ref<LanguageSelectButton>& button : languageSelectButton)
        button->ReflectSelectLanguage(language);
}
