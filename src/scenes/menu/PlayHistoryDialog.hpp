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

/// Credits, or whose the rights are.
class CreditAndCopyright : public DialogBase {
public:
    static constexpr const char* TAG = "CreditAndCopyright";

    Ref<TextExpansion> Content;
    FIELDS_OF(DialogBase, Content)

    using DialogBase::Setting;
    void Setting(const std::string& messageId) override { Content->UpdateLocalize(messageId); }
};
