#include "scenes/equipment/EquipScene.hpp"

#include "rules/story/NvTmpData.hpp"
#include "scenes/characters/CharacterDetailed.hpp"
#include "scenes/characters/CharacterTop.hpp"
#include "scenes/equipment/EquipChangeSelect.hpp"
#include "shell/framework/OpenScenes.hpp"

void EquipScene::Setting(const NvChangeSceneData& data) {
    if (data.scene_name != SceneTag())
        GrowthScene::Setting(data);
}

void EquipScene::SetUpScene() {
    GrowthScene::SetUpScene();
    back = {}; // unless the opener says more
}

void EquipScene::SceneCloseAction(Callback) {
    if (MayClose())
        BackScene();
}

void EquipScene::BackScene() {
    if (!back.sub_scene_name.empty()) {
        back.sub_scene_name.clear();
        EquipChangeSelect::Open(back, isItemCost);
    } else if (IsFromFriend())
        ChangeTo<CharacterDetailed>(
            [data = back, isItemCost = isItemCost](CharacterDetailed& page) { page.Setting(data, isItemCost); });
    else
        ChangeTo(CharacterTop::TAG);
}

void EquipScene::Dispose() {
    NvTmpData::Instance()->equipData.Clear();
    GrowthScene::Dispose();
}
