#include "scenes/startup/LanguageSelectFlow.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/LanguageExtension.hpp"
#include "data/texts/NumberedText.hpp"
#include "engine/Application.hpp"
#include "engine/device/Device.hpp"
#include "scenes/menu/LanguageSelect.hpp"
#include "scenes/startup/LocalizeLoad.hpp"
#include "shell/chrome/BackdropHold.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/platform/NwPushManager.hpp"

namespace {

/// In that language itself.
Question Confirm(Language language) {
    return Question::In([language](CommonDialog& dialog) {
        const auto say = [language](LanguageSelectFlow::Words words) {
            return LanguageSelectFlow::Say(language, words);
        };
        dialog.SettingDirect("", Format(say(LanguageSelectFlow::Asked) + "\n\n" + say(LanguageSelectFlow::Meaning) +
                                            "\n\n" + say(LanguageSelectFlow::Later),
                                        {NumberedText("GEN_{0:D4}", std::int32_t(language))}));
        dialog.SetupRightButton(say(LanguageSelectFlow::Yes));
        dialog.SetupLeftButton(say(LanguageSelectFlow::No));
    });
}

}

std::string LanguageSelectFlow::Say(Language language, Words words) {
    constexpr int FIRST = 95, COUNT = 5;
    return NumberedText("GEN_{0:D4}", COUNT * int(language) + FIRST + words);
}

void LanguageSelectFlow::DoneStart() {
    SceneBase::DoneStart();
    StartCoroutine(SelectProc());
}

Routine LanguageSelectFlow::SelectProc() {
    const auto chosen = std::make_shared<Language>();
    for (bool isSure = false; !isSure;) {
        const BackdropHold backdrop;
        *chosen = LanguageExtension::OfCulture(Application::Current().GetDevice().culture);
        co_yield Question::In<LanguageSelect>([chosen](LanguageSelect& dialog) {
            dialog.Setup(chosen);
            dialog.SetCancelButtonActive(false);
        });
        const Question sure = Confirm(*chosen);
        co_yield sure;
        isSure = sure.IsYes();
    }
    Saved::Common& options = Saves().common;
    options.UpdateViewLanguage(*chosen);
    options.UpdateVoiceLanguage(Language::Japanese);
    NwPushManager::SetTag("LanguageCode", Languages::Of(*chosen).code);
    const Ref<CommonHolder> texts = AssetHolderRoot::Instance()->commonHolder;
    texts->DisposeHolder(CommonHolder::AssetTags::LocalLangage);
    co_yield texts->AddLocalLanguageProc(*chosen); // the next screen already speaks it
    co_yield GoTo<LocalizeLoad>([tag = nextTag](LocalizeLoad& next) { next.nextTag = tag; }, LocalizeLoad::TAG,
                                SceneChangeProductionType::Fade);
}
