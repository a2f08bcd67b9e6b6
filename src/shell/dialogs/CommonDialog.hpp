#pragma once

#include "shell/dialogs/DialogBase.hpp"

/// The dialog that all screens share: a text and up to three buttons.
class CommonDialog : public DialogBase {
public:
    static constexpr const char* TAG = "CommonDialog";
    static constexpr const char* ERROR_TAG = "CommonErrorDialog";

    Ref<ButtonExpansion> buttonLeft;
    Ref<ButtonExpansion> buttonCenter;
    Ref<ButtonExpansion> buttonRight;
    Ref<Text> leftButtonText;
    Ref<Text> centerButtonText;
    Ref<Text> rightButtonText;
    FIELDS_OF(DialogBase, buttonLeft, buttonCenter, buttonRight, leftButtonText, centerButtonText, rightButtonText)
    OPERATIONS(OnLeftButtonPressed, OnCenterButtonPressed, OnRightButtonPressed)

    /// For the onLoad of an opener: there the dialog is on top and not yet shown.
    static CommonDialog& OnTop();
    void SetupNotice(const std::string& message, Callback onOk);
    void SetupYesNo(const std::string& message, Callback onYes, Callback onNo);

    void BeforeLoad(Callback loadEvent) override;
    void SceneCloseAction(Callback customAction = {}) override;
    void Dispose() override;

    void OnLeftButtonPressed() { onButtonFinish = leftButtonCallback; }
    void OnCenterButtonPressed() { onButtonFinish = centerButtonCallback; }
    void OnRightButtonPressed() { onButtonFinish = rightButtonCallback; }

private:
    bool isNotice = true;
    Callback leftButtonCallback;
    Callback centerButtonCallback;
    Callback rightButtonCallback;
};
