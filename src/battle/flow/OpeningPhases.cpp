#include "battle/flow/OpeningPhases.hpp"

#include "battle/BattleManager.hpp"
#include "battle/team/TeamManager.hpp"

void Flow_Start::OnEnd(BattleManager& mgr) {
    mgr.isBattleStart = true;
}

void Flow_IntroDemo::OnEnd(BattleManager& mgr) {
    mgr.playerTeam->SetInitialActiveChara(0);
    mgr.enemyTeam->SetInitialActiveChara(0);
}
