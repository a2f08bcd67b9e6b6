#pragma once

#include "engine/ui/Dropdown.hpp"
#include "engine/ui/InputField.hpp"
#include "shell/dialogs/DialogBase.hpp"

/// A report about another player: first it is written, then read again before it is sent.
class AlertInputDialog : public DialogBase {
public:
    static constexpr const char* TAG = "AlertInputDialog";
    enum class Mode { Input, Confirm };

    Ref<TextExpansion> nameText, dropdownSubjectText, categoryText, inputSubjectText, commentText;
    Ref<Dropdown> dropdown;
    Ref<InputField> inputField;
    Ref<ScrollRect> scrollRect; // around the comment that is read again
    Ref<ButtonExpansion> cancelButton, okButton;
    FIELDS_OF(DialogBase, nameText, dropdownSubjectText, categoryText, dropdown, inputSubjectText, inputField,
              scrollRect, commentText, cancelButton, okButton)
    OPERATIONS(OnChangedCategory, OnInput, OnClickOk)

    using DialogBase::Setting;
    void Setup(Mode mode, const std::string& playerName);
    void OnChangedCategory(int index);
    void OnInput();
    void OnClickOk() { Agree(); }

private:
    void UpdateOkButton();
};
