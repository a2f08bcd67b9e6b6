#include "shell/dialogs/Question.hpp"
#include "shell/framework/SceneRoot.hpp"

Question::Question(Callback fill, const std::string& tag) {
    state->fill = std::move(fill);
    state->tag = tag;
}

Question Question::YesNo(const std::string& text) {
    return In([text](CommonDialog& dialog) { dialog.SetupYesNo(text); });
}

Question Question::Notice(const std::string& text) {
    return In([text](CommonDialog& dialog) { dialog.SetupNotice(text); });
}

Question Question::Warning(const std::string& text) {
    return In([text](CommonDialog& dialog) {
        dialog.SetWarining();
        dialog.SetupNotice(text);
    });
}

Question Question::Error(const std::string& text, const std::string& button) {
    const auto fill = [=](CommonDialog& dialog) {
        dialog.SettingDirect("", text);
        dialog.SetupCenterButton(button);
    };
    return In(fill, CommonDialog::ERROR_TAG);
}

Question Question::Retry(const std::string& text) {
    const auto fill = [text](CommonDialog& dialog) {
        dialog.SettingDirect("", text);
        dialog.SetupLeftButton(Localized("GEN_1000"));
        dialog.SetupRightButton(Localized("GEN_1001"));
    };
    return In(fill, CommonDialog::ERROR_TAG);
}

bool Question::KeepWaiting() const {
    if (state->isAsked)
        return state->closed.KeepWaiting();
    if (state->tag == CommonDialog::ERROR_TAG && SceneRoot::Instance()->IsOpenErrorDialog())
        return true;
    State* const asked = state.get();
    const auto dialog = std::make_shared<Ref<SceneBase>>();
    const Callback onLoad = Bound(asked, [asked, dialog] {
        *dialog = PiledScene();
        asked->fill();
    });
    const Callback onAnswer = Bound(asked, [asked, dialog] {
        const auto* const asking = dynamic_cast<const DialogBase*>(dialog->Get());
        asked->isYes = asking && asking->IsYes();
        asked->isAnswered = asking && asking->IsAnswered();
    });
    state->isAsked = SceneRoot::Instance()->OpenScene(state->tag, onLoad, onAnswer, state->closed.Hand());
    return true;
}
