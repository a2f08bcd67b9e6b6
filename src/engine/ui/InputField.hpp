#pragma once

#include "engine/device/Keyboard.hpp"
#include "engine/ui/Control.hpp"
#include "engine/ui/Text.hpp"

#include <string_view>

enum class InputContent { Standard, IntegerNumber, Alphanumeric };

/// A line of text that the player types on the device's keyboard.
class InputField : public Control, public PointerClickHandler {
public:
    Ref<Text> textComponent;
    Maybe<Text> placeholder; // shown while there is no text
    Maybe<Transform> caret;  // in the text, where typing goes on; covers what is selected
    int characterLimit = 0;  // in UTF-16 units; none when 0
    InputContent contentType = InputContent::Standard;
    EventOf<std::string> onValueChanged;
    EventOf<std::string> onSubmit;  // the player has finished the text
    EventOf<std::string> onEndEdit; // has finished it, gone elsewhere or given it up
    FIELDS_OF(Control, text, textComponent, placeholder, caret, characterLimit, contentType, onValueChanged, onSubmit,
              onEndEdit)

    void MadeUp();
    void Start() override { Show(); }
    const std::string& GetText() const { return text; }

    /// Cut and filtered as if typed. Raises the event when it changes something.
    void SetText(const std::string& value);

    void OnPointerClick(const PointerEvent&) override;
    void Update() override;
    void OnDisable() override { EndEdit(); }

private:
    std::string Accept(std::string_view value) const;
    bool Takes(char character, bool isFirst) const;
    void EndEdit();
    void Show() const;
    void ShowCaret(const Keyboard::Selection& selection) const;

    std::string text, textBefore;
    bool isFocused = false;
    int keyboardUse = 0;
};
