#include "shell/widgets/LanguageSelectButton.hpp"

void LanguageSelectButton::Setup(Language language, CallbackOf<Language> whenPressed) {
    showingLanguage = language;
    onPressed = std::move(whenPressed);
    Label->text = LanguageExtension::ToLocalizedLanguageName(language);
}

void LanguageSelectButton::ReflectSelectLanguage(Language selectedLanguage) {
    activeImage->GetGameObject().SetActive(showingLanguage == selectedLanguage);
    inactiveImage->GetGameObject().SetActive(showingLanguage != selectedLanguage);
}
