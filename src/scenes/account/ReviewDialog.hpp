#pragma once

#include "shell/dialogs/DialogBase.hpp"

/// Asks once whether the player would review the game in the store, or has something to tell its makers.
class ReviewDialog : public DialogBase {
public:
    static constexpr const char* TAG = "ReviewDialog";
    enum class Choice { Review, Cancel, Inquiry };
    FIELDS_OF(DialogBase)
    OPERATIONS(OnReview, OnContact)

    void SetUpScene() override;
    void OnReview();
    void OnContact() { choice = Choice::Inquiry; }
    /// The player wants to write.
    bool IsYes() const override { return choice == Choice::Inquiry; }

    /// Whatever the answer is, the device never asks again.
    static Routine CoJudge();

private:
    Choice choice = Choice::Cancel;
};
