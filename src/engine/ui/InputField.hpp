#pragma once

#include "engine/ui/Control.hpp"
#include "engine/ui/Text.hpp"

enum class InputContent { Standard, IntegerNumber, Alphanumeric };

/// A text that the player types on the device's keyboard.
class InputField : public Control, public PointerClickHandler {
public:
    Ref<Text> textComponent;
    Maybe<Text> placeholder; // shown while there is no text
    int characterLimit = 0;  // in UTF-16 units; none when 0
    InputContent contentType = InputContent::Standard;
    EventOf<std::string> onValueChanged;
    EventOf<std::string> onEndEdit;
    FIELDS_OF(Control, textComponent, placeholder, characterLimit, contentType, onValueChanged, onEndEdit)

    void Start() override { Show(); }
    const std::string& GetText() const { return text; }

    /// Cut and filtered as if typed. Raises the event when it changes something.
    void SetText(const std::string& value);
    bool IsFocused() const { return isFocused; }

    void OnPointerClick(const PointerEvent&) override;
    void Update() override;
    void OnDisable() override;

private:
    std::string Accept(const std::string& value) const;
    void EndEdit();
    void Show() const;

    std::string text, textBefore;
    bool isFocused = false;
};
