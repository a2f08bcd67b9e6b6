#include "scenes/startup/Attention.hpp"

#include "shell/framework/SceneRoot.hpp"
#include "shell/util/Define.hpp"

void Attention::Touch() {
    SceneRoot::Instance()->ChangeInstantScene(Define::titleSceneTag, {}, {},
                                              SceneRoot::SceneChangeProductionType::Fade);
}
