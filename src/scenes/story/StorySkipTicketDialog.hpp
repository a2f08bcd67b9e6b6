#pragma once

#include "shell/dialogs/DialogBase.hpp"

/// Asks before a battle is skipped, and shows what that costs. A routine waits for it with a Question.
class StorySkipTicketDialog : public DialogBase {
public:
    static constexpr const char* TAG = "StorySkipTicketDialog";

    Ref<TextExpansion> userTicketCountText, costTicketCountText, userStaminaCountText, costStaminaCountText;
    FIELDS_OF(DialogBase, userTicketCountText, costTicketCountText, userStaminaCountText, costStaminaCountText)
    OPERATIONS(OnYesButtonPressed)

    using DialogBase::Setting;
    void Setting(std::int32_t costStamina, std::int32_t costTicket);
    void OnYesButtonPressed() { Agree(); }
};
