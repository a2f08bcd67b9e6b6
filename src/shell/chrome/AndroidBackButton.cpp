#include "shell/chrome/AndroidBackButton.hpp"

#include "shell/framework/SceneRoot.hpp"

void AndroidBackButton::SetDialogCloseAction(Callback action) {
    dialogCloseActions[SceneRoot::Instance()->CurrentSceneTag()] = std::move(action);
}

void AndroidBackButton::OnKeyBack() {
    const Ref<SceneRoot> sceneRoot = SceneRoot::Instance();
    const auto found = dialogCloseActions.find(sceneRoot->CurrentSceneTag());
    if (found != dialogCloseActions.end()) {
        const Callback action = found->second; // it may remove itself from the table
        action();
    } else if (sceneRoot->PiledScene()) {
        sceneRoot->PiledScene()->SceneCloseAction();
    }
}
