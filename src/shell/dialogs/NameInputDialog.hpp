#pragma once

#include "engine/ui/InputField.hpp"
#include "shell/dialogs/DialogBase.hpp"

/// Asks for a name: the player's own, or that of a party. What names may not hold is undone as it is typed.
class NameInputDialog : public DialogBase {
public:
    static constexpr const char* TAG = "NameInputDialog";
    /// The server didn't accept the name: its sender lets the player try again.
    static constexpr std::array INPUT_ERROR_CODE_LIST{7001, 7002, 7003};

    Ref<InputField> TextInputField;
    Ref<TextExpansion> PlaceHolderText, TopMessage, BottomMessage, CancelButtonText, DecideButtonText;
    Ref<ButtonExpansion> CancelButton, DecideButton;
    FIELDS_OF(DialogBase, TextInputField, PlaceHolderText, TopMessage, BottomMessage, CancelButton, CancelButtonText,
              DecideButton, DecideButtonText)
    OPERATIONS(OnValueChanged, OnDecide, OnCancel)

    /// The limit is in UTF-16 units, as the server counts them.
    void SetupInputText(const std::string& text, const std::string& hint, int limit, bool isLSize = false);
    // By the ids of texts. What nobody sets up isn't there; without a cancel button there is no way back.
    void SetupTopMessage(const std::string& id) { Show(*TopMessage, id); }
    void SetupBottomMessage(const std::string& id) { Show(*BottomMessage, id); }
    void SetupCancelButton(const std::string& id, Callback callback = {});
    void SetupDecideButton(const std::string& id, CallbackOf<std::string> callback);

    void SetUpScene() override;
    void BeforeLoad(Callback loadEvent) override;
    void SceneCloseAction(Callback customAction = {}) override;

    void OnValueChanged();
    void OnDecide();
    void OnCancel() { onButtonFinish = cancelEvent; }

private:
    static void Show(TextExpansion& text, const std::string& id);
    void ShowWhetherDone();

    std::string tmpText; // the last one that was accepted
    int limit = 0;
    bool isLSize = false;
    Callback cancelEvent;
    CallbackOf<std::string> decideEvent;
};
