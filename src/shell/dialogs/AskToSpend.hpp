#pragma once

#include "shell/dialogs/Question.hpp"

/// What something costs, and what for.
struct Spending {
    std::int32_t itemType = 0, itemId = 0;
    std::int64_t cost = 0;
    std::string title, message;
    // By the ids of texts
    std::string yes = CommonDialog::kYesLocalizeId, no = CommonDialog::kNoLocalizeId;
};

/// Shows the cost and how much of that item the player has. Taking it is up to the caller.
Question AskToSpend(const Spending& spending);
