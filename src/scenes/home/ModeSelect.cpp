#include "scenes/home/ModeSelect.hpp"

#include "shell/framework/SceneRoot.hpp"

void ModeSelect::onPushMultiPlay() {
    SceneRoot::Instance()->ChangeInstantScene("CharacterSelect", {}, {}, SceneRoot::SceneChangeProductionType::Fade);
}
