#include "scenes/startup/Attention.hpp"

#include "scenes/startup/Title.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/util/Define.hpp"

void Attention::SetUpScene() {
    SceneBase::SetUpScene();
    Title::LetQuit(*this);
}

void Attention::Touch() {
    SceneRoot::Instance()->ChangeInstantScene(Define::titleSceneTag, {}, {},
                                              SceneRoot::SceneChangeProductionType::Fade);
}
