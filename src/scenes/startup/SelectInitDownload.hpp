#pragma once

#include "scenes/startup/InitialDownload.hpp"
#include "shell/dialogs/ChoiceDialogs.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/framework/SceneBase.hpp"

/// Offers what is needed first, or all data at once. There is no way back.
class SelectInitialLoadDialog : public SubSelectDialog {
public:
    static constexpr const char* TAG = "SelectInitialLoadDialog";

    Ref<TextExpansion> hintText;
    FIELDS_OF(SubSelectDialog, hintText)

protected:
    void DoneStart() override;
};

/// Brings a new player's first data, as much as he likes, and leads on.
class SelectInitDownload : public SceneBase {
public:
    static constexpr const char* TAG = "SelectInitDownload";

protected:
    void DoneStart() override;

private:
    Routine SelectFlow();
    /// Whether it shall be all.
    Question AskHowMuch() const;
    /// Asks until he is sure.
    Routine ChooseProc(CallbackOf<bool> choose) const;

    InitialDownload missing;
    std::int64_t allAssetSize = 0;
};
