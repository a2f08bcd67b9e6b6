#include "scenes/startup/LanguageSelectFlow.hpp"

#include "assets/NumberedText.hpp"
#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "scenes/menu/LanguageSelect.hpp"
#include "scenes/startup/LocalizeLoad.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/platform/NwPushManager.hpp"

namespace {

/// In that language itself, whatever the game speaks now.
Question Confirm(Language language) {
    return Question::In([number = std::int32_t(language)](CommonDialog& dialog) {
        const auto text = [number](int part) { return NumberedText("GEN_{0:D4}", 5 * number + 95 + part); };
        dialog.SettingDirect(
            "", Format(text(0) + "\n\n" + text(1) + "\n\n" + text(2), {NumberedText("GEN_{0:D4}", number)}));
        dialog.SetupRightButton(text(3), {});
        dialog.SetupLeftButton(text(4), {});
    });
}

}

void LanguageSelectFlow::DoneStart() {
    SceneBase::DoneStart();
    StartCoroutine(SelectProc());
}

Routine LanguageSelectFlow::SelectProc() {
    const auto chosen = std::make_shared<Language>();
    for (bool isSure = false; !isSure;) {
        *chosen = LanguageMasterData::ViewLanguage();
        co_yield Question::In<LanguageSelect>([chosen](LanguageSelect& dialog) {
            dialog.Setup(chosen);
            dialog.SetCancelButtonActive(false);
        });
        const Question sure = Confirm(*chosen);
        co_yield sure;
        isSure = sure.IsYes();
    }
    Saved::Common& options = UserDataRoot::Instance()->localSaveData->common;
    options.UpdateViewLanguage(*chosen);
    options.UpdateVoiceLanguage(Language::Japanese);
    NwPushManager::SetTag("LanguageCode", languageISO639Codes[std::size_t(*chosen)]);
    SceneRoot::Instance()->ChangeInstantScene(LocalizeLoad::TAG);
}
