#pragma once

#include "shell/dialogs/DialogBase.hpp"

/// How long the player has been here, and whom he has met.
class PlayHistoryDialog : public DialogBase {
public:
    static constexpr const char* TAG = "PlayHistoryDialog";

    Ref<TextExpansion> totalLoginDays, totalOwnCharacters;
    FIELDS_OF(DialogBase, totalLoginDays, totalOwnCharacters)

    void SetUpScene() override;
};
