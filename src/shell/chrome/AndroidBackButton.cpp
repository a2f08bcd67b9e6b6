#include "shell/chrome/AndroidBackButton.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/Application.hpp"
#include "engine/device/Device.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIBackButton.hpp"
#include "shell/chrome/UILoading.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/util/Utility.hpp"

namespace {

/// A copy, for it may remove itself from the table. Empty when there is none.
Callback Find(const std::map<std::string, Callback>& actions, const std::string& sceneTag) {
    const auto found = actions.find(sceneTag);
    return found == actions.end() ? Callback() : found->second;
}

}

void AndroidBackButton::Awake() {
    Application::Current().GetDevice().backKey.onPressed.Add(Bound(this, [this] { OnKeyBack(); }));
}

void AndroidBackButton::SetDialogCloseAction(Callback action) {
    dialogCloseAction[CurrentSceneTag()] = std::move(action);
}

void AndroidBackButton::RemoveDialogCloseAction() {
    dialogCloseAction.erase(CurrentSceneTag());
}

void AndroidBackButton::SetCutomAction(Callback action) {
    customAction[CurrentSceneTag()] = std::move(action);
}

void AndroidBackButton::RemoveCutomAction() {
    customAction.erase(CurrentSceneTag());
}

void AndroidBackButton::NonBackKeyTextEnabled() {
    SetCutomAction(Free([] { GeneralRoot::Instance()->GetUIBackButton()->ShowNonBackText(); }));
}

void AndroidBackButton::SetGeneralAction(Callback action) {
    generalActon = std::move(action);
    generalSceneTag = CurrentSceneTag();
}

void AndroidBackButton::Dispose() {
    dialogCloseAction.clear();
    customAction.clear();
    generalActon = {};
}

void AndroidBackButton::Dispose(const std::string& sceneTag) {
    dialogCloseAction.erase(sceneTag);
    customAction.erase(sceneTag);
}

bool AndroidBackButton::IsHeldByTutorial() const {
    using State = Mirror::Tutorial::State;
    const State state = Player().tutorialData.state;
    const bool isRunning = state > State::FinishedFirstBattle && state < State::FinishedAll;
    return isRunning && Saves().userData.IsCreateUser() && !SceneRoot::Instance()->IsAdvertising();
}

void AndroidBackButton::OnKeyBackInTutorial() {
    if (Player().tutorialData.state == Mirror::Tutorial::State::OpeningMovie && CurrentScene())
        Find(dialogCloseAction, CurrentSceneTag())();
    else
        GeneralRoot::Instance()->GetUIBackButton()->ShowNonBackText();
}

/// While the player first meets the game, a dialog isn't closed but leads back to the title, for the scenes below
/// expect an answer.
void AndroidBackButton::CloseDialog(const Callback& closeAction) {
    SceneRoot& root = *SceneRoot::Instance();
    if (!root.IsAdvertising() || root.IsAccountCooperation())
        closeAction();
    else if (root.CurrentScene()->MayClose())
        root.ForceTitleBack();
}

void AndroidBackButton::OnKeyBack() {
    const GeneralRoot& general = *GeneralRoot::Instance();
    if (IsHeldByTutorial())
        return OnKeyBackInTutorial();
    if (IsGuidedBattle())
        return general.GetUIBackButton()->ShowNonBackText();
    if (Utility::IsTouching())
        return;
    if (general.GetUILoading()->Display())
        return general.GetUIBackButton()->ShowNonBackText();
    if (const Callback action = generalActon; action && generalSceneTag == CurrentSceneTag())
        return action();
    if (!CurrentScene())
        return;
    if (const Callback action = Find(customAction, CurrentSceneTag()))
        return action();
    if (const Callback action = Find(dialogCloseAction, CurrentSceneTag()))
        return CloseDialog(action);
    backButtonAction();
}
