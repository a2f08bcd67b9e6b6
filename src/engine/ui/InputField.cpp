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

InputMethod& TheInputMethod() {
    return Application::Current().GetDevice().inputMethod;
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
    TheInputMethod().unfinished.clear();
    keyboardUse = TheKeyboard().Open(text);
}

void InputField::Update() {
    if (!isFocused)
        return;
    Keyboard& keyboard = TheKeyboard();
    if (!keyboard.IsOpenFor(keyboardUse))
        return EndEdit();
    const bool isLeft = !IsInteractable() || Application::Current().GetEvents().IsTouchedOutside(GetGameObject());
    if (std::string& unfinished = TheInputMethod().unfinished; isLeft && !unfinished.empty())
        keyboard.Type(std::exchange(unfinished, {})); // as it is
    const Keyboard::Status status = keyboard.GetStatus();
    SetText(status == Keyboard::Status::Canceled ? textBefore : std::string(keyboard.Text()));
    Show();
    ShowCaret(keyboard.GetSelection());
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
        TheInputMethod().unfinished.clear();
    }
    if (textComponent)
        Show();
    if (caret)
        caret->GetGameObject().SetActive(false);
    if (isSubmitted)
        onSubmit(text);
    onEndEdit(text);
}

void InputField::Show() const {
    textComponent->richText = false; // a player's brackets are no tags
    textComponent->text = text;
    if (const std::string& unfinished = TheInputMethod().unfinished; isFocused && !unfinished.empty()) {
        const auto [start, end] = TheKeyboard().GetSelection();
        textComponent->text.replace(start, end - start, unfinished);
    }
    if (placeholder)
        placeholder->GetGameObject().SetActive(textComponent->text.empty());
}

/// A line below what isn't finished, or else a bar.
void InputField::ShowCaret(const Keyboard::Selection& selection) const {
    if (!caret || !isFocused)
        return;
    InputMethod& inputMethod = TheInputMethod();
    const std::string& shown = textComponent->text;
    const auto widthTo = [this, &shown](std::size_t end) {
        const TextRun run{.text = shown.substr(0, end), .size = textComponent->fontSize, .color = {}};
        return TextLayout(Font::Of(textComponent->script), {run}).Size().x;
    };
    constexpr float THICKNESS = 4;
    const std::size_t unfinished = inputMethod.unfinished.size();
    const float start = widthTo(selection.start);
    const float end = widthTo(unfinished > 0 ? selection.start + unfinished : selection.end);
    const float side = AlignmentAlong(textComponent->alignment, Axis::Horizontal);
    caret->anchorMin = {side, 0};
    caret->anchorMax = {side, 1};
    caret->pivot = {0, 0.5f};
    caret->anchoredPosition = Vector2{start - side * widthTo(shown.size()), 0};
    caret->sizeDelta = {std::max(end - start, THICKNESS), 0};
    if (unfinished > 0) {
        const float up = 1 - AlignmentAlong(textComponent->alignment, Axis::Vertical);
        caret->anchorMin.y = caret->anchorMax.y = up;
        caret->anchoredPosition.y = -up * textComponent->WantedSize(Axis::Vertical).preferred;
        caret->sizeDelta.y = THICKNESS;
    }
    caret->GetGameObject().SetActive(true);
    const Rect room = caret->LocalRect();
    const Matrix toScreen = caret->LocalToWorld();
    const Vector2 corner = toScreen.Point(room.min).Flat();
    inputMethod.caretPlace = {corner, toScreen.Point(room.Max()).Flat() - corner};
}
