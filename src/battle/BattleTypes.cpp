#include "battle/BattleTypes.hpp"

#include "battle/BattleManager.hpp"
#include "battle/BattleSystemParam.hpp"
#include "battle/sequence/SequenceManager.hpp"
#include "battle/team/TeamManager.hpp"
#include "engine/loading/SceneFiller.hpp"

void AddBattleTypes(TypeTable& types) {
    types.Add<BattleManager>("BattleManager");
    types.Add<BattleSystemParam>("BattleSystemParam");
    types.Add<CharacterBase>("CharacterBase");
    types.Add<CommandLauncher>("CommandLauncher");
    types.Add<SequenceManager>("SequenceManager");
    types.Add<TeamManager>("TeamManager");
    types.Add<TeamStatus>("TeamStatus");
}
