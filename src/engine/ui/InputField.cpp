#include "engine/ui/InputField.hpp"

#include "engine/Application.hpp"
#include "engine/device/Device.hpp"
#include "engine/text/Utf8.hpp"
#include "engine/ui/EventSystem.hpp"
#include "engine/ui/Image.hpp"

#include <algorithm>
#include <cctype>
#include <limits>

namespace {

Keyboard& TheKeyboard() {
    return Application::Current().GetDevice().keyboard;
}

}

void InputField::MadeUp() {
    Control::MadeUp();
    if (caret || !textComponent)
        return;
    GameObject& mark = textComponent->GetGameObject().AddChild("caret");
    mark.SetActive(false);
    Image& image = mark.Add<Image>();
    image.color = {0.3f, 0.5f, 1, 0.5f};
    image.raycastTarget = false;
    caret = &mark.GetTransform();
}

void InputField::SetText(const std::string& value) {
    const std::string before = std::exchange(text, Accept(value));
    if (isFocused && TheKeyboard().IsOpenFor(keyboardUse))
        TheKeyboard().SetText(text); // what was refused disappears there too
    if (text == before)
        return;
    Show();
    onValueChanged(text);
}

std::string InputField::Accept(std::string_view value) const {
    std::string accepted;
    const std::size_t limit =
        characterLimit > 0 ? static_cast<std::size_t>(characterLimit) : std::numeric_limits<std::size_t>::max();
    for (std::size_t units = 0; !value.empty();) {
        const std::string_view character = value.substr(0, FirstCharacter(value).length);
        value.remove_prefix(character.size());
        if (!Takes(character.front(), accepted.empty()))
            continue;
        units += CountUtf16Units(character);
        if (units > limit)
            break;
        accepted += character;
    }
    return accepted;
}

bool InputField::Takes(char character, bool isFirst) const {
    const auto byte = static_cast<unsigned char>(character);
    switch (contentType) {
    case InputContent::IntegerNumber:
        return std::isdigit(byte) || (isFirst && character == '-');
    case InputContent::Alphanumeric:
        return std::isalnum(byte);
    case InputContent::Standard:
        break;
    }
    return character != '\n' && character != '\r';
}

void InputField::OnPointerClick(const PointerEvent&) {
    if (!IsInteractable() || isFocused)
        return;
    isFocused = true;
    textBefore = text;
    keyboardUse = TheKeyboard().Open(text);
}

void InputField::Update() {
    if (!isFocused)
        return;
    const Keyboard& keyboard = TheKeyboard();
    if (!keyboard.IsOpenFor(keyboardUse))
        return EndEdit();
    const Keyboard::Status status = keyboard.GetStatus();
    SetText(status == Keyboard::Status::Canceled ? textBefore : std::string(keyboard.Text()));
    ShowCaret(keyboard.GetSelection());
    const bool isLeft = !IsInteractable() || Application::Current().GetEvents().IsTouchedOutside(GetGameObject());
    if (status != Keyboard::Status::Visible || isLeft)
        EndEdit();
}

void InputField::EndEdit() {
    if (!std::exchange(isFocused, false))
        return;
    bool isSubmitted = false;
    if (Keyboard& keyboard = TheKeyboard(); keyboard.IsOpenFor(keyboardUse)) {
        isSubmitted = keyboard.GetStatus() == Keyboard::Status::Done;
        keyboard.Close();
    }
    if (caret)
        caret->GetGameObject().SetActive(false);
    if (isSubmitted)
        onSubmit(text);
    onEndEdit(text);
}

void InputField::Show() const {
    textComponent->richText = false; // a player's brackets are no tags
    textComponent->text = text;
    if (placeholder)
        placeholder->GetGameObject().SetActive(text.empty());
}

void InputField::ShowCaret(const Keyboard::Selection& selection) const {
    if (!caret || !isFocused)
        return;
    const auto widthTo = [this](std::size_t end) {
        const TextRun run{.text = text.substr(0, end), .size = textComponent->fontSize, .color = {}};
        return TextLayout(Font::Of(textComponent->script), {run}).Size().x;
    };
    constexpr float CARET_WIDTH = 4;
    const float start = widthTo(selection.start), end = widthTo(selection.end);
    const float side = AlignmentAlong(textComponent->alignment, Axis::Horizontal);
    caret->anchorMin = {side, 0};
    caret->anchorMax = {side, 1};
    caret->pivot = {0, 0.5f};
    caret->anchoredPosition = Vector2{start - side * widthTo(text.size()), 0};
    caret->sizeDelta = {std::max(end - start, CARET_WIDTH), 0};
    caret->GetGameObject().SetActive(true);
}
