#include "shell/chrome/UIBackButton.hpp"

#include "shell/framework/SceneRoot.hpp"

void UIBackButton::Start() {
    UIPanel::Start();
    button->onClick.Add(Bound(this, [this] { ButtonAction(); }));
}

void UIBackButton::CallSetting(Callback action) {
    SetDisplay(true);
    actions.emplace(SceneRoot::Instance()->CurrentSceneTag(), std::move(action));
}

void UIBackButton::UpdateEvent(const std::string& closedTag) {
    isBack = false;
    if (actions.erase(closedTag) > 0 && actions.contains(SceneRoot::Instance()->CurrentSceneTag()))
        SetDisplay(true);
}

void UIBackButton::ButtonAction() {
    const Ref<SceneBase> current = SceneRoot::Instance()->CurrentScene();
    const auto action = current ? actions.find(current->SceneTag()) : actions.end();
    if (action == actions.end() || !current->MayClose())
        return;
    isBack = true;
    const Callback copy = action->second; // it may clear the table
    copy();
}
