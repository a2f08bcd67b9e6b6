#include "devtools/DeveloperScreen.hpp"

#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UISceneTitle.hpp"

void DeveloperScreen::SetUpScene() {
    SceneBase::SetUpScene();
    UISceneTitle& title = *GeneralRoot::Instance()->GetUISceneTitle();
    title.SetText(SceneTag());
    title.SetDispOffset(sceneTitleDispOffset);
    title.Ready();
    SetReadySceneTitleForce(true); // the texts know no such name
    ReadySceneTitle();
}
