#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "shell/chrome/BackgroundControl.hpp"
#include "shell/chrome/Footer.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/Header.hpp"
#include "shell/chrome/PictureSettings.hpp"
#include "shell/chrome/UIBackButton.hpp"
#include "shell/chrome/UISceneTitle.hpp"
#include "shell/framework/EmptyScene.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/touch/TapEffect.hpp"

#include <algorithm>

namespace {

template <class... Types>
bool IsOneOf(SceneType type, Types... types) {
    return ((type == types) || ...);
}

/// Not before the title has loaded the player, nor while the tutorial leads him.
bool IsHomeOpen() {
    return UserDataRoot::Instance()->runState.isCommonAssetsReady &&
           Player().tutorialData.state == Mirror::Tutorial::State::FinishedAll;
}

}

bool SceneRoot::IsWithOutHeader() const {
    return std::ranges::count(WithOutHeaderSceneTags, nextSceneTag) > 0;
}

void SceneRoot::SetSceneRootObj(bool value) {
    for (const Ref<UIPanel>& part : GeneralRoot::Instance()->MenuParts())
        part->GetGameObject().SetActive(value);
}

void SceneRoot::ChangeBg(const SceneBase& scene) {
    if (scene.SceneTag() == EmptyScene::TAG)
        return; // between two visits of one screen what lies behind it stays
    const GeneralRoot& general = *GeneralRoot::Instance();
    general.UIBackground()->SetDisplay(scene.bgType != BackgroundType::None);
    if (scene.bgType != BackgroundType::None)
        general.GetBackgroundControl()->SetBg(scene.bgType, scene.subBgId, false);
}

/// Header, title, footer, background and back button as the scene's type wants them. Over a dialog or a flow they
/// follow the scene under it.
void SceneRoot::SetMenuParts(const Ref<SceneBase>& scene, bool isAdditube) {
    if (!scene)
        return;
    const Ref<SceneBase> shown = scene->CoversOthers() ? scene : GetBackScene(scene);
    if (!shown || !shown->CoversOthers())
        return;
    GeneralRoot& general = *GeneralRoot::Instance();
    if (shown == scene)
        general.Picture()->UICameraSetting(scene->isUse3DCamera);
    const SceneType type = shown->sceneType;
    const bool isMenu = IsOneOf(type, SceneType::Menu, SceneType::Home);
    if (isMenu) {
        general.UIHeader()->Active();
        if (isAdditube)
            general.UIHeader()->Enable();
        else
            shown->ReadySceneHeader();
    } else {
        general.GetUISceneTitle()->Hide();
        general.UIHeader()->Dispose(isAdditube);
    }
    SetTitleAndFooter(*shown, isAdditube);

    if (scene->bgType != BackgroundType::None && type != SceneType::Dialog && type != SceneType::Flow)
        general.UIBackground()->SetDisplay(!IsOneOf(type, SceneType::Battle, SceneType::Loading));
    const bool hasBackButton = IsOneOf(type, SceneType::Menu, SceneType::Info, SceneType::BackButtonOnly);
    UIBackButton& back = *general.GetUIBackButton();
    const bool staysFromMenuToMenu = type == SceneType::Menu && back.Display(); // though it waits for what it does
    back.SetForceDisplay(hasBackButton && (back.HasEvent() || staysFromMenuToMenu));
    general.HomePanel()->SetDisplay(hasBackButton && IsHomeOpen());
    general.UITapEffect()->SetDisplay(Saves().common.GetScreen().isTapEffectView_);
}

void SceneRoot::SetTitleAndFooter(SceneBase& scene, bool isAdditube) {
    GeneralRoot& general = *GeneralRoot::Instance();
    const bool hasTitle =
        IsOneOf(scene.sceneType, SceneType::Menu, SceneType::Etc, SceneType::BackButtonOnly, SceneType::Home);
    const bool hasFooter = scene.sceneType == SceneType::Menu;
    if (!hasTitle) {
        general.GetUISceneTitle()->Hide();
    } else if (!scene.IsReadySceneTitleForce()) {
        UISceneTitle& title = *general.GetUISceneTitle();
        title.SetDispOffset(scene.sceneTitleDispOffset);
        if (scene.sceneNameLocalizeId.empty() || scene.sceneNameLocalizeId == "-1") {
            title.Hide();
        } else {
            title.SetLocalizeId(scene.sceneNameLocalizeId, scene.SceneTag());
            title.Ready();
            if (isAdditube)
                title.Play();
            else
                scene.ReadySceneTitle();
        }
    }
    if (scene.sceneType == SceneType::Home) { // it shows the footer itself when it comes
        if (!isAdditube)
            return;
        general.UIFooter()->ToHome(); // a screen that lay over it had none
        isViewFooter = true;
    } else if (!hasFooter) {
        general.UIFooter()->Hide();
        isViewFooter = false;
    } else {
        general.UIFooter()->FromHome(); // which may have come back for a moment, as news that led on were closed
        if (!std::exchange(isViewFooter, true))
            general.UIFooter()->FooterActive(scene.SceneTag());
    }
}
