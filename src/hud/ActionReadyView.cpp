#include "hud/ActionReadyView.hpp"

#include "battle/BattleManager.hpp"
#include "battle/team/TeamManager.hpp"
#include "hud/HudSound.hpp"

void ActionReadyView::Update() {
    if (!BattleManager::IsExist() || !BattleManager::Instance()->isBattleStart)
        return;
    const VariableTeamStatus& team = BattleManager::Instance()->GetTeam(isPlayer).status->variableTeamStatus;
    if (isDecided == team.isSelectedCommand)
        return;
    isDecided = team.isSelectedCommand;
    if (!isDecided)
        return Hide();
    const bool isHeld = team.isSelectedCommandInactivity;
    words->SetWord(isPlayer ? isHeld ? "actionReadyPlayer_02" : "actionReadyPlayer_01"
                   : isHeld ? "actionReadyEnemy_02"
                            : "actionReadyEnemy_01");
    PlaySound(isHeld ? SystemSound::Hud_Action_Incapacitated : SystemSound::Hud_Action_Ready);
    Show("B_Hud_Popup_In", true);
}

void WaitingAnnounceView::Update() {
    if (!BattleManager::IsExist())
        return;
    const BattleManager& battle = *BattleManager::Instance();
    sign->SetActive(battle.IsAgainstPlayer() && battle.currentFlowRole() == FlowRole::CommandPhase &&
                    !battle.enemyTeam->status->variableTeamStatus.isSelectedCommand);
}
