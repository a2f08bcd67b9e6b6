#include "battle/BattleTypes.hpp"

#include "battle/BattleManager.hpp"
#include "battle/BattleSystemParam.hpp"
#include "battle/hud/HudController.hpp"
#include "battle/sequence/SequenceManager.hpp"
#include "battle/team/TeamManager.hpp"
#include "engine/loading/SceneFiller.hpp"

void AddBattleTypes(TypeTable& types) {
    types.Add<BattleManager>("BattleManager");
    types.Add<BattleSystemParam>("BattleSystemParam");
    types.Add<CharacterBase>("CharacterBase");
    types.Add<CommandLauncher>("CommandLauncher");
    types.Add<HudController>("HudController");
    types.Add<HudControlTop>("HudControlTop");
    types.Add<SequenceManager>("SequenceManager");
    types.Add<TeamManager>("TeamManager");
    types.Add<TeamStatus>("TeamStatus");
}
