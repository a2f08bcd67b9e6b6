#include "scenes/home/ModeSelect.hpp"

#include "scenes/characters/CharacterSelect.hpp"
#include "shell/framework/SceneRoot.hpp"

void ModeSelect::onPushMultiPlay() {
    SceneRoot::Instance()->ChangeInstantScene(CharacterSelect::TAG, {}, {}, SceneRoot::SceneChangeProductionType::Fade);
}
