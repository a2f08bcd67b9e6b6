#include "scenes/characters/CharacterTop.hpp"

#include "shell/framework/OpenScenes.hpp"

void CharacterTop::SetUpScene() {
    SceneBase::SetUpScene();
    Party->Setting();
    for (const MenuWay& way : ways)
        way.button->AddOnClickEvent(Free([tag = way.sceneTag] { TapTo(tag); }));
}
