#include "shell/dialogs/DialogParts.hpp"

#include "shell/framework/SceneRoot.hpp"

void DialogButton::Setup(const std::string& buttonText, Callback callback, bool isCloseButton) {
    SetSubject(buttonText);
    button->GetGameObject().SetActive(true);
    if (callback)
        button->AddOnClickEvent(std::move(callback), false);
    if (isCloseButton)
        button->AddOnClickEvent(Free([] { SceneRoot::Instance()->CloseScene(); }), false);
}

void DialogInputField::Setup(const std::string& defaultText, CallbackOf<std::string> callback) {
    inputField->SetText(defaultText);
    GetGameObject().SetActive(true);
    if (!callback)
        return;
    inputField->onValueChanged.Add(Bound(this, [this, callback](const std::string& text) {
        onValueChanged(text);
        callback(text);
    }));
}

void InputFieldDialog::SetUpScene() {
    for (const Component* const part :
         std::initializer_list<const Component*>{explainText.Get(), inputField.Get(), leftButton->button.Get(),
                                                 centerButton->button.Get(), rightButton->button.Get()})
        part->GetGameObject().SetActive(false);
    DialogBase::SetUpScene();
}

void InputFieldDialog::Setup(const std::string& title, const std::string& explain) {
    SettingDirect(title, "");
    explainText->GetGameObject().SetActive(!explain.empty());
    explainText->SetText(explain);
}

void DialogOK::Start() {
    if (!buttons.empty())
        buttons.front()->AddOnClickEvent(Bound(this, [this] { callOkButton(); }));
    DialogBase::Start();
}

void ErrorDialog::Start() {
    if (!buttons.empty())
        buttons.front()->AddOnClickEvent(Bound(this, [this] { callOkButton(); }), false);
    DialogBase::Start();
}
