#pragma once

#include "data/texts/LanguageExtension.hpp"
#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// One of the languages to choose from.
class LanguageSelectButton : public ButtonExpansion {
public:
    Ref<Image> activeImage, inactiveImage;
    Ref<TextExpansion> Label;
    FIELDS_OF(ButtonExpansion, activeImage, inactiveImage, Label)
    OPERATIONS(OnTouchButton)

    void Setup(Language language, CallbackOf<Language> whenPressed);
    void OnTouchButton() { onPressed(showingLanguage); }
    void ReflectSelectLanguage(Language selectedLanguage);

private:
    Language showingLanguage = Language::None;
    CallbackOf<Language> onPressed;
};
