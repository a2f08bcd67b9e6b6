#include "shell/dialogs/DialogBase.hpp"

#include "shell/chrome/GeneralRoot.hpp"
#include "shell/framework/SceneRoot.hpp"

void DialogBase::Start() {
    sceneType = SceneType::Dialog;
    for (const Ref<ButtonExpansion>& button : buttons)
        button->onClick.Add(Bound(this, [this] { SceneRoot::Instance()->CloseScene(this); }));
}

void DialogBase::SetUpScene() {
    SceneBase::SetUpScene();
    GeneralRoot::Instance()->GetAndroidBackButton()->SetDialogCloseAction(Bound(this, [this] { SceneCloseAction(); }));
}

void DialogBase::DoneEnd() {
    RunOnce(onButtonFinish);
    SceneBase::DoneEnd();
}
