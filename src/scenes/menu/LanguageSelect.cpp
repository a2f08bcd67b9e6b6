#include "scenes/menu/LanguageSelect.hpp"

#include "engine/Application.hpp"
#include "engine/files/Content.hpp"
#include "engine/loading/Scenes.hpp"
#include "engine/loading/WrittenTexts.hpp"

void LanguageSelect::Setup(std::shared_ptr<Language> language) {
    answer = std::move(language);
    for (std::size_t i = 0; i < languageSelectButton.size(); i++)
        languageSelectButton[i]->Setup(Language(i + 1),
                                       Bound(this, [this](Language pressed) { OnLanguageButtonPressed(pressed); }));
    OnLanguageButtonPressed(*answer);
}

/// The dialog speaks the language that is marked.
void LanguageSelect::OnLanguageButtonPressed(Language language) {
    selectViewLanguage = language;
    if (!cancelButton->GetGameObject().Active())
        *answer = language; // the back key closes the dialog, too
    const Content& app = Application::Current().GetScenes().GetContent();
    const Texts texts = ReadTexts(app, Languages::Of(language).code, "GEN");
    dialogTitle->SetText(texts.at("GEN_0000"));
    cancelButton->GetGameObject().GetInChildren<TextExpansion>(true).front()->SetText(texts.at("GEN_0091"));
    for (const Ref<LanguageSelectButton>& button : languageSelectButton)
        button->ReflectSelectLanguage(language);
}
