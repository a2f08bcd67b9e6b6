#include "scenes/equipment/EquipScene.hpp"

#include "rules/story/NvTmpData.hpp"
#include "scenes/characters/CharacterTop.hpp"
#include "scenes/equipment/EquipChangeSelect.hpp"

void EquipScene::SetUpScene() {
    GrowthScene::SetUpScene();
    back = {}; // unless the opener says more
}

void EquipScene::SceneCloseAction(Callback) {
    if (MayClose())
        BackScene();
}

void EquipScene::BackScene() {
    WayBack::TapBackTo(IsForFriend() ? EquipChangeSelect::TAG : CharacterTop::TAG);
}

void EquipScene::Dispose() {
    NvTmpData::Instance()->equipData.Clear();
    GrowthScene::Dispose();
}
