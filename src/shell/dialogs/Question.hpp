#pragma once

#include "data/texts/LanguageMasterData.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "shell/framework/OpenScenes.hpp"

/// A dialog that a routine waits for, and whose answer it then knows:
///
///     const Question sure = Question::YesNo(text);
///     co_yield sure;
///     if (!sure.IsYes())
///         co_return;
///
/// It opens as soon as nothing refuses it. When the routine ends before that, it never comes.
class Question {
public:
    /// Ready texts.
    static Question YesNo(const std::string& text);
    /// Only to be read.
    static Question Notice(const std::string& text);
    /// The same of something that the player wanted, but can't have.
    static Question Warning(const std::string& text);
    /// The same of something that has failed. It lies over all other dialogs, as the next one does.
    static Question Error(const std::string& text, const std::string& button = Localized(CommonDialog::kOkLocalizeId));
    /// Something has failed. The player has it tried again, or else goes to the title.
    static Question Retry(const std::string& text);

    /// Any scene that needs nothing of its opener.
    static Question Of(const std::string& tag) { return {{}, tag}; }
    /// Any other dialog, set up by `fill`.
    template <class T = CommonDialog, class Fill>
    static Question In(Fill fill, const std::string& tag = T::TAG) {
        return {FillScene<T>(std::move(fill), &PiledScene), tag};
    }

    /// Until it is closed.
    bool KeepWaiting() const;
    // What the dialog says
    bool IsYes() const { return state->isYes; }
    bool IsAnswered() const { return state->isAnswered; }

private:
    struct State : Object {
        Callback fill;
        std::string tag;
        Answer closed;
        bool isAsked = false;
        bool isYes = false, isAnswered = false;
    };

    Question(Callback fill, const std::string& tag);

    std::shared_ptr<State> state = std::make_shared<State>();
};
