#pragma once

#include "engine/core/Rows.hpp"
#include "engine/ui/Control.hpp"
#include "engine/ui/Text.hpp"

/// Shows one of several options, and the list of all when it is tapped. A choice closes the list, and so does a touch
/// anywhere else.
class Dropdown : public Control, public PointerClickHandler {
public:
    Ref<Text> captionText;
    Ref<GameObject> list; // shown while it is open, in front of all that lies around
    Ref<Text> optionText; // in the list: the original of which a copy stands for each option
    std::vector<std::string> options;
    EventOf<int> onValueChanged;
    FIELDS_OF(Control, captionText, list, optionText, options, onValueChanged)

    void MadeUp();
    void Start() override;
    int Value() const { return value; }

    /// Without raising the event, which is for the player's choice alone.
    void SetValue(int newValue);
    bool IsOpen() const { return list && list->Active(); }

    void OnPointerClick(const PointerEvent&) override;
    void Update() override;
    void OnDisable() override { Close(); }

private:
    void Open();
    void Close();
    void Choose(int option);

    int value = 0;
    Rows<Text> rows;
};
