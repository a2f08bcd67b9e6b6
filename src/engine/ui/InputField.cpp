#include "engine/ui/InputField.hpp"

#include "engine/Application.hpp"
#include "engine/text/Utf8.hpp"

#include <algorithm>
#include <cctype>

void InputField::SetText(const std::string& value) {
    std::string accepted = Accept(value);
    if (accepted == text)
        return;
    text = std::move(accepted);
    Show();
    onValueChanged(text);
}

std::string InputField::Accept(const std::string& value) const {
    std::string accepted = value;
    std::erase_if(accepted, [this](char character) {
        const auto byte = static_cast<unsigned char>(character);
        if (contentType == InputContent::IntegerNumber)
            return !std::isdigit(byte) && character != '-';
        return (contentType == InputContent::Alphanumeric && !std::isalnum(byte)) || character == '\n';
    });
    return characterLimit > 0 ? CutToUtf16Units(accepted, static_cast<std::size_t>(characterLimit)) : accepted;
}

void InputField::OnPointerClick(const PointerEvent&) {
    if (!IsInteractable() || isFocused)
        return;
    isFocused = true;
    textBefore = text;
    Application::Current().GetDevice().keyboard.Open(text);
}

void InputField::Update() {
    Keyboard& keyboard = Application::Current().GetDevice().keyboard;
    if (!isFocused)
        return;
    SetText(keyboard.status == Keyboard::Status::Canceled ? textBefore : keyboard.text);
    keyboard.text = text; // what was refused disappears there too
    if (keyboard.status != Keyboard::Status::Visible)
        EndEdit();
}

void InputField::OnDisable() {
    if (isFocused)
        EndEdit();
}

void InputField::EndEdit() {
    isFocused = false;
    Application::Current().GetDevice().keyboard.status = Keyboard::Status::Closed;
    onEndEdit(text);
}

void InputField::Show() const {
    textComponent->text = text;
    if (placeholder)
        placeholder->GetGameObject().SetActive(text.empty());
}
