#include "scenes/characters/GrowthScene.hpp"

#include "data/CharacterParameterGenerator.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "requests/MissionManager.hpp"
#include "scenes/characters/CharacterDetailed.hpp"
#include "scenes/items/ItemCostDialog.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"

void GrowthScene::Setting(const NvChangeSceneData& data) {
    back = data;
    back.scene_character_detail.clear();
}

void GrowthScene::SetUpScene() {
    SceneBase::SetUpScene();
    const auto& mine = Player().unit.unitInfo;
    back = {.scene_name = "Home", .character_id = mine.empty() ? 1 : mine[0].id}; // unless the opener says more
}

void GrowthScene::DoneStart() {
    SceneBase::DoneStart();
    SetBack();
}

void GrowthScene::SceneCloseAction(Callback) {
    if (MayClose())
        WayBack::TapBackTo(CharacterDetailed::TAG, back);
}

Callback GrowthScene::Again() const {
    return FillScene<GrowthScene>([data = back](GrowthScene& scene) { scene.GrowthScene::Setting(data); },
                                  &ActiveScene);
}

GrowthScene::UnitInfo& GrowthScene::Unit() const {
    return *Player().unit.GetUnit(CharacterId());
}

void GrowthScene::UpdateValues() const {
    Unit().parameter = CharacterParameterGenerator::Parameter(Unit());
}

void GrowthScene::AskForItems(std::vector<ItemParamData> items, const std::string& titleId) const {
    NvChangeSceneData record = back;
    record.scene_character_detail = SceneTag();
    ItemCostDialog::Open(std::move(items), titleId, record);
}

Routine GrowthScene::TellMissions() {
    co_yield SceneRoot::Instance()->CompleteMiissionCheckProc(false);
    GeneralRoot::Instance()->GetMissionManager()->ShowCompleteNotice(true);
}
