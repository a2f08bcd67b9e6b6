#include "shell/framework/EmptyScene.hpp"

#include "shell/framework/OpenScenes.hpp"

void EmptyScene::SetUpScene() {
    SetSceneType(SceneType::Flow);
    mask->SetEnabled(false);
    SceneBase::SetUpScene();
}

void EmptyScene::SetMask() {
    SetSceneType(SceneType::Etc);
    mask->SetEnabled(true);
}

void EmptyScene::Mask() {
    dynamic_cast<EmptyScene&>(*ActiveScene()).SetMask();
}
