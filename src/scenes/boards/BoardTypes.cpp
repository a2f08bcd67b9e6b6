#include "scenes/boards/BoardTypes.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "scenes/boards/BoostDialogs.hpp"
#include "scenes/boards/SoulBoostHeader.hpp"

void AddBoardTypes(TypeTable& types) {
    types.Add<SoulBoostBoardIcon>("SoulBoostBoardIcon");
    types.Add<SoulBoostPanelInfoDetailDialog>("SoulBoostPanelInfoDetailDialog");
}
