#include "battle/flow/ClosingPhases.hpp"

#include "battle/BattleManager.hpp"
#include "battle/judgment/JudgmentGameManager.hpp"
#include "battle/team/TeamManager.hpp"

void Flow_TrunEnd::OnStart(BattleManager& mgr) {
    using enum BattleManager::Result;
    mgr.fastForwardTimeMultiplier = 1;
    mgr.UpdateTurnEnd();
    const int player = mgr.playerTeam->status->GetAliveCharacterNum();
    const int enemy = mgr.enemyTeam->status->GetAliveCharacterNum();
    if (enemy == 0 && player > 0)
        mgr.battleResult = Win;
    else if (player == 0 && enemy > 0)
        mgr.battleResult = Lose;
    else if (mgr.CheckBattleContinuity())
        mgr.battleResult = PendByClear;
    else if (mgr.isLastTurn())
        mgr.battleResult = PendByTimeup;

    if (mgr.battleResult == Undecided) {
        AbilityManager::TriggerPassives(AbilityManager::AllMembers, AbilityTrigger::TurnEnd);
        mgr.conditionManager->UpdateLife(mgr.playerTeam->activeCharaIndex, mgr.enemyTeam->activeCharaIndex);
    } else {
        nextFlow = FlowManager::Finish;
        mgr.BattleResultsConfirmed();
    }
    mgr.turnDigest.Write(mgr);
}

void Flow_Finish::OnStart(BattleManager& mgr) {
    mgr.judgmentGameManager->Deactivate(false);
    mgr.ModifyResult(mgr.playerTeam->status->GetAliveCharacterNum(), mgr.enemyTeam->status->GetAliveCharacterNum());
}

void Flow_Reset::OnStart(BattleManager& mgr) {
    mgr.elapsedBattleTime = 0;
    mgr.currentTurn = 0;
    mgr.conditionManager.emplace();
}
