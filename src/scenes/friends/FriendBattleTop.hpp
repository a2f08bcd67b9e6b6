#pragma once

#include "engine/ui/InputField.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/ButtonExpansion.hpp"

/// Where battles against friends begin: the player opens a room, or enters that of a friend who has told him its token.
class FriendBattleTop : public SceneBase {
public:
    static constexpr const char* TAG = "FriendBattleTop";

    Ref<InputField> inputField; // a token is as long as it may get
    Ref<ButtonExpansion> inButton, makeButton;
    FIELDS_OF(SceneBase, inputField, inButton, makeButton)
    OPERATIONS(OnInput, OnClickIn, OnClickMake)

    Routine Load() override;
    void OnInput();
    void OnClickIn();
    void OnClickMake();

private:
    bool IsWhole() const { return int(inputField->GetText().size()) == inputField->characterLimit; }
};
