#include "scenes/startup/Attention.hpp"

#include "scenes/startup/Title.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/util/Define.hpp"

void Attention::SetUpScene() {
    SceneBase::SetUpScene();
    Title::LetQuit(*this);
}

void Attention::Touch() {
    TapTo(Define::titleSceneTag, {}, {}, SceneChangeProductionType::Fade);
}
