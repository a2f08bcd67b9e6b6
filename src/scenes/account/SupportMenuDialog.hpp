#pragma once

#include "shell/dialogs/DialogBase.hpp"

/// What players may need before they enter the game.
class SupportMenuDialog : public DialogBase {
public:
    static constexpr const char* TAG = "SupportMenuDialog";
    enum class SelectType { None, Infomation, CashClear, AccountCooperation, Question, Dl, OfficialWeb, SNS1, SNS2 };

    std::vector<Ref<ButtonExpansion>> choices;      // by their type, from the news on
    std::vector<Ref<ButtonExpansion>> NonUseButton; // for players with an account
    FIELDS_OF(DialogBase, choices, NonUseButton)
    OPERATIONS(SetSelectType)

    void SetUpScene() override;
    void SetSelectType(int type);

private:
    Routine OnCCButtonPressed();
    Routine OnDLButtonPressed();
    static void OnWebSite(const std::string& setting);
};
