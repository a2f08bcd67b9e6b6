#include "scenes/boards/BoardTypes.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "rules/equipment/NvBoostTempData.hpp"
#include "scenes/boards/BoostDialogs.hpp"
#include "scenes/boards/SoulBoostBoardScene.hpp"
#include "scenes/boards/SoulBoostCharacterSelect.hpp"
#include "scenes/boards/SoulBoostHeader.hpp"

void AddBoardTypes(TypeTable& types) {
    types.Add<BoostConfirmationDialog, BoostDoneDialog, NvBoostTempData, SoulBoostBoard, SoulBoostBoardIcon,
              SoulBoostBoardScene, SoulBoostCharacterSelect, SoulBoostHeader, SoulBoostInfoWindow, SoulBoostPanel,
              SoulBoostPanelInfoDetailDialog>();
    types.AddData<BoostBoardLayoutDataList>();
}
