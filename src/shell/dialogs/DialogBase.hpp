#pragma once

#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/ButtonExpansion.hpp"

/// A scene that every one of its buttons closes.
class DialogBase : public SceneBase {
public:
    Ref<Text> dialogText;
    std::vector<Ref<ButtonExpansion>> buttons;
    FIELDS_OF(SceneBase, dialogText, buttons)

    void Start() override;
    void SetUpScene() override;

protected:
    void DoneEnd() override;

    /// What the pressed button stands for. It runs when the dialog has faded out, but is still on top.
    Callback onButtonFinish;
};
