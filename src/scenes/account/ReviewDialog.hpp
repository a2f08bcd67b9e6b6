#pragma once

#include "shell/dialogs/DialogBase.hpp"

/// Asks once whether the player would review the game in the store, or has something to tell its makers.
class ReviewDialog : public DialogBase {
public:
    static constexpr const char* TAG = "ReviewDialog";
    FIELDS_OF(DialogBase)
    OPERATIONS(OnReview, OnContact)

    void SetUpScene() override;
    void OnReview();
    void OnContact() { Agree(); }

    /// Whatever the answer is, the device never asks again.
    static Routine CoJudge();
};
