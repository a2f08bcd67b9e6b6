#include "rules/battle/FoughtBattle.hpp"

#include "battle/BattleManager.hpp"
#include "battle/team/TeamManager.hpp"

FoughtBattle FoughtBattle::Of(const BattleManager& battle) {
    const bool counts = !battle.isTutorialGuide();
    return {.setting = battle.battleSetting,
            .result = battle.FinalResult(),
            .player = counts ? &battle.playerTeam->statsMgr : nullptr,
            .opponent = counts ? &battle.enemyTeam->statsMgr : nullptr,
            .remainingTurns = battle.remaingTurn(),
            .playerAlive = battle.playerTeam->status->GetAliveCharacterNum()};
}
