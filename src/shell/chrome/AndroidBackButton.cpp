#include "shell/chrome/AndroidBackButton.hpp"

#include "shell/chrome/GeneralRoot.hpp"
#include "shell/framework/SceneRoot.hpp"

void AndroidBackButton::SetDialogCloseAction(Callback action) {
    dialogCloseActions[SceneRoot::Instance()->CurrentSceneTag()] = std::move(action);
}

void AndroidBackButton::RemoveDialogCloseAction() {
    dialogCloseActions.erase(SceneRoot::Instance()->CurrentSceneTag());
}

void AndroidBackButton::Awake() {
    Application::Current().GetDevice().backKey.onPressed.Add(Bound(this, [this] { OnKeyBack(); }));
}

void AndroidBackButton::SetCutomAction(Callback action) {
    customActions[SceneRoot::Instance()->CurrentSceneTag()] = std::move(action);
}

void AndroidBackButton::RemoveCutomAction() {
    customActions.erase(SceneRoot::Instance()->CurrentSceneTag());
}

void AndroidBackButton::Dispose() {
    dialogCloseActions.clear();
    customActions.clear();
}

void AndroidBackButton::Dispose(const std::string& sceneTag) {
    dialogCloseActions.erase(sceneTag);
    customActions.erase(sceneTag);
}

void AndroidBackButton::OnKeyBack() {
    if (GeneralRoot::Instance()->GetUILoading()->Display())
        return;
    const std::string sceneTag = SceneRoot::Instance()->CurrentSceneTag();
    for (const auto* actions : {&customActions, &dialogCloseActions})
        if (const auto found = actions->find(sceneTag); found != actions->end()) {
            const Callback action = found->second; // it may remove itself from the table
            return action();
        }
    GeneralRoot::Instance()->GetUIBackButton()->ButtonAction();
}
