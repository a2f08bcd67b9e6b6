#include "scenes/tour/TourTexts.hpp"

#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UISceneTitle.hpp"

void TourTexts::SetUpScene() {
    TourPage::SetUpScene();
    for (std::size_t i = 0; i < languages.size(); i++)
        languages[i]->Setup(static_cast<Language>(i + 1), Bound(this, [this](Language language) { Choose(language); }));
    ShowChoice();
    count->Setting(0);
}

void TourTexts::Choose(Language language) {
    StartCoroutine(ChooseProc(language));
}

Routine TourTexts::ChooseProc(Language language) {
    co_yield GeneralRoot::Instance()->ChangeLanguageProc(language);
    GeneralRoot::Instance()->GetUISceneTitle()->SetLocalizeId(sceneNameLocalizeId, SceneTag());
    ShowChoice();
    count->Setting();
}

void TourTexts::ShowChoice() {
    for (const Ref<LanguageSelectButton>& button : languages)
        button->ReflectSelectLanguage(LanguageMasterData::ViewLanguage());
}

void TourTexts::OnCount() {
    count->Play(0, 9'999'999'999);
}
