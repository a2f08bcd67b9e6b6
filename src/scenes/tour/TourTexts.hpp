#pragma once

#include "scenes/tour/TourPage.hpp"
#include "shell/widgets/LanguageSelectButton.hpp"
#include "shell/widgets/TextCountUp.hpp"

/// Texts in all languages.
class TourTexts : public TourPage {
public:
    std::vector<Ref<LanguageSelectButton>> languages;
    Ref<TextExpansion> squeezed, coloured, gold;
    Ref<TextCountUp> count;
    Ref<ButtonExpansion> countButton;
    FIELDS_OF(TourPage, languages, squeezed, coloured, gold, count, countButton)
    OPERATIONS_OF(TourPage, OnCount)

    void SetUpScene() override;
    void OnCount();

private:
    void Choose(Language language);
    Routine ChooseProc(Language language);
    void ShowChoice();
};
