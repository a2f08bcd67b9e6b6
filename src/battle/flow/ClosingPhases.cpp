#include "battle/flow/ClosingPhases.hpp"

#include "battle/BattleManager.hpp"
#include "battle/hud/AnnounceViewManager.hpp"
#include "battle/hud/HudController.hpp"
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
    if (HudController::IsExist())
        HudController::Instance()->HideCommands();
    mgr.ModifyResult(mgr.playerTeam->status->GetAliveCharacterNum(), mgr.enemyTeam->status->GetAliveCharacterNum());
}

Routine Flow_Result::OnUpdate(Ref<BattleManager> mgr) {
    co_yield NextFrame;
    if (!AnnounceViewManager::IsExist())
        co_return;
    const Ref<AnnounceViewManager> announce = AnnounceViewManager::Instance();
    announce->PlayAnimationBattleResult(mgr->battleResult);
    while (announce && announce->IsPlayingAnimation())
        co_yield NextFrame;
    co_yield Seconds{1.5};
}

void Flow_Reset::OnStart(BattleManager& mgr) {
    mgr.elapsedBattleTime = 0;
    mgr.currentTurn = 0;
    mgr.conditionManager.emplace();
}
