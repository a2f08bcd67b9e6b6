#pragma once

#include "shell/dialogs/DialogBase.hpp"

// What dialogs are built from.

/// A button with a label.
class DialogButton : public Component {
public:
    Ref<TextExpansion> text;
    Ref<ButtonExpansion> button;
    FIELDS(text, button)

    void Setup(const std::string& buttonText, Callback callback, bool isCloseButton);
    void SetActive(bool isActive) { isActive ? Active() : Disable(); }
    void Active() { button->Active(); }
    void Disable() { button->Disable(); }
    const std::string& Subject() const { return text->text; }
    void SetSubject(const std::string& value) { text->SetText(value); }
};

/// A line to write in.
class DialogInputField : public Component {
public:
    Ref<InputField> inputField;
    EventOf<std::string> onValueChanged;
    FIELDS(inputField, onValueChanged)

    void Setup(const std::string& defaultText, CallbackOf<std::string> callback);
    void Active() { inputField->interactable = true; }
    void Disable() { inputField->interactable = false; }
};

/// Asks for a line of text. Only what its opener sets up is there.
class InputFieldDialog : public DialogBase {
public:
    static constexpr const char* TAG = "InputFieldDialog";

    Ref<DialogButton> leftButton, centerButton, rightButton;
    Ref<DialogInputField> inputField;
    Ref<TextExpansion> explainText;
    FIELDS_OF(DialogBase, explainText, inputField, leftButton, centerButton, rightButton)

    void SetUpScene() override;
    /// Ready texts.
    void Setup(const std::string& title, const std::string& explain);
};

/// A dialog whose first button has a result.
class DialogOK : public DialogBase {
public:
    FIELDS_OF(DialogBase)

    void Start() override;
    void SetButtonEvent(Callback okButtonEvent) { onOkButtonFinish = std::move(okButtonEvent); }
    void callOkButton() { onButtonFinish = onOkButtonFinish; }

private:
    Callback onOkButtonFinish;
};

/// The same, but what already listens to the button stays.
class ErrorDialog : public DialogOK {
public:
    static constexpr const char* TAG = "ErrorDialog";
    FIELDS_OF(DialogOK)

    void Start() override;
};
