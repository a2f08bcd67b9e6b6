#pragma once

#include "shell/dialogs/DialogBase.hpp"

/// Leads players who need help to the support, which learns who they are.
class InquiryDialog : public DialogBase {
public:
    static constexpr const char* TAG = "InquiryDialog";

    Ref<TextExpansion> playerIdText;
    Ref<ButtonExpansion> copyButton, inquiryButton;
    FIELDS_OF(DialogBase, playerIdText, copyButton, inquiryButton)
    OPERATIONS(OnCopy, OnInquiry)

    void SetUpScene() override;
    void OnCopy();
    void OnInquiry();
};
