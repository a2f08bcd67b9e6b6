#include "scenes/menu/ModeSelect.hpp"

#include "scenes/characters/CharacterSelect.hpp"
#include "shell/framework/OpenScenes.hpp"

void ModeSelect::onPushMultiPlay() {
    TapTo(CharacterSelect::TAG, {}, {}, SceneChangeProductionType::Fade);
}
