#include "scenes/boards/BoardTypes.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "rules/equipment/NvBoostTempData.hpp"
#include "scenes/boards/BoostDialogs.hpp"
#include "scenes/boards/SoulBoostBoardScene.hpp"
#include "scenes/boards/SoulBoostCharacterSelect.hpp"
#include "scenes/boards/SoulBoostHeader.hpp"

void AddBoardTypes(TypeTable& types) {
    types.Add<BoostConfirmationDialog>("BoostConfirmationDialog");
    types.Add<BoostDoneDialog>("BoostDoneDialog");
    types.Add<NvBoostTempData>("NvBoostTempData");
    types.Add<SoulBoostBoard>("SoulBoostBoard");
    types.Add<SoulBoostBoardIcon>("SoulBoostBoardIcon");
    types.Add<SoulBoostBoardScene>("SoulBoostBoardScene");
    types.Add<SoulBoostCharacterSelect>("SoulBoostCharacterSelect");
    types.Add<SoulBoostHeader>("SoulBoostHeader");
    types.Add<SoulBoostInfoWindow>("SoulBoostInfoWindow");
    types.Add<SoulBoostPanel>("SoulBoostPanel");
    types.Add<SoulBoostPanelInfoDetailDialog>("SoulBoostPanelInfoDetailDialog");
    types.AddData<BoostBoardLayoutDataList>("BoostBoardLayoutDataList");
}
