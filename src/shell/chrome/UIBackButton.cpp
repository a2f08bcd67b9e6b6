#include "shell/chrome/UIBackButton.hpp"

#include "data/texts/LanguageMasterData.hpp"
#include "shell/chrome/AndroidBackButton.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIMenuMask.hpp"
#include "shell/dialogs/ItemNamePopup.hpp"
#include "shell/framework/WayBack.hpp"

void UIBackButton::MadeUp() {
    UIPanel::MadeUp();
    button->seType = SeType::Back;
    group->GetTransform().Stretch();
    button->GetGameObject().SetParent(group->GetGameObject());
}

void UIBackButton::Start() {
    GeneralRoot::Instance()->GetAndroidBackButton()->SetBackButtonAction(Bound(this, [this] { ButtonAction(); }));
    UIPanel::Start();
}

void UIBackButton::SetDisplay(bool value) {
    if (!value)
        SetForceDisplay(false);
}

void UIBackButton::SetForceDisplay(bool value) {
    group->alpha = value ? 1 : 0;
    group->blocksRaycasts = value;
}

void UIBackButton::CallSetting(Callback action) {
    CallSetting(CurrentSceneTag(), std::move(action));
}

void UIBackButton::CallSetting(const std::string& sceneTag, Callback action) {
    SetForceDisplay(true);
    isWaiting = false;
    buttonEventStack.emplace(sceneTag, action);
    button->AddOnClickEvent(Bound(this, [this, action] { GoBack(action); }));
}

void UIBackButton::CallSetting(const std::string& nextSceneTag, Callback onLoad, Callback onFinish,
                               SceneChangeProductionType type) {
    CallSetting(Free([=] { TapTo(nextSceneTag, onLoad, onFinish, type); }));
}

void UIBackButton::GoBack(Callback action) {
    const Claim returning = WayBack::Instance()->Return();
    isBack = true;
    action();
}

void UIBackButton::ClearEvent() {
    buttonEventStack.clear();
    button->ClearClickEvent();
}

void UIBackButton::UpdateEvent(const std::string& closedTag) {
    if (buttonEventStack.erase(closedTag) > 0) {
        button->ClearClickEvent();
        isWaiting = true;
    }
    const std::string currentTag = CurrentSceneTag();
    if (!isWaiting || !buttonEventStack.contains(currentTag))
        return; // a question may lie there, which closes later
    isWaiting = false;
    SetForceDisplay(true);
    button->AddOnClickEvent(Bound(this, [this, currentTag] {
        if (const auto found = buttonEventStack.find(currentTag); found != buttonEventStack.end())
            GoBack(found->second);
    }));
}

void UIBackButton::ButtonAction() {
    if (buttonEventStack.empty())
        return ShowNonBackText();
    const Ref<SceneBase> current = CurrentScene();
    const auto action = current ? buttonEventStack.find(current->SceneTag()) : buttonEventStack.end();
    if (action != buttonEventStack.end() && Display() && current->MayClose())
        GoBack(action->second);
}

void UIBackButton::SetEnableMask() {
    GeneralRoot::Instance()->UiTutorial()->Show();
    GeneralRoot::Instance()->UiTutorial()->Setting(button->GetTransform());
    GeneralRoot::Instance()->UiTutorial()->UpdateMask(true);
}

void UIBackButton::SetDisableMask() {
    GeneralRoot::Instance()->UiTutorial()->Hide();
}

void UIBackButton::ShowNonBackText() {
    GeneralRoot::Instance()->GetItemNamePopup()->ShowForAMoment(Localized("GEN_0304"));
}
