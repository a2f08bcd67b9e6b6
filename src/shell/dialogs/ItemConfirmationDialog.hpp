#pragma once

#include "shell/dialogs/CommonDialog.hpp"

/// Asks before something is spent. Two amounts stand below the question, such as the price and what the player has.
class ItemConfirmationDialog : public CommonDialog {
public:
    static constexpr const char* TAG = "ItemConfirmationDialog";

    struct Amount {
        std::string subject, value;
    };

    Ref<TextExpansion> subjectAText, valAText, subjectBText, valBText;
    FIELDS_OF(CommonDialog, subjectAText, valAText, subjectBText, valBText)

    /// An empty title leaves the title out.
    void Setup(const std::string& title, const std::string& message, const Amount& a, const Amount& b);
    // Marks an amount that isn't enough
    void ChangeColorValAText(Color color) { valAText->color = color; }
    void ChangeColorValBText(Color color) { valBText->color = color; }
};
