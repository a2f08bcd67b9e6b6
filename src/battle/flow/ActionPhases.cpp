#include "battle/flow/ActionPhases.hpp"

#include "battle/sequence/SequenceManager.hpp"
#include "battle/team/TeamManager.hpp"

#include <algorithm>

Routine Flow_ActionsBegin::OnUpdate(Ref<BattleManager> mgr) {
    co_yield FlowUntil::OnUpdate(mgr);
    const bool isPlayerAway = mgr->playerTeam->status->variableTeamStatus.IsAway();
    const bool isEnemyAway = mgr->enemyTeam->status->variableTeamStatus.IsAway();
    if (!mgr->isOnline() || (!isPlayerAway && !isEnemyAway))
        co_return;
    using enum BattleManager::Result;
    mgr->battleResult = !isEnemyAway ? Lose : !isPlayerAway ? Win : Draw;
    nextFlow = FlowManager::Finish;
    mgr->audience->TellTimeUp(); // why it ends
}

void Flow_ActionsEnd::OnStart(BattleManager& mgr) {
    SequenceManager& sequence = *mgr.sequenceManager;
    sequence.ProcessLastHit();
    for (const Ref<TeamManager>& team : mgr.TeamsInOrder())
        team->SettleClench();
    const bool isPlayer = sequence.IsCurrentActionPlayerTeam();
    isCurrentActionAttackType = sequence.IsCurrentActionAttackType();
    sequence.CancelDecideCommandCurrentTeam();
    sides = {MakeSide(*mgr.playerTeam, isPlayer), MakeSide(*mgr.enemyTeam, !isPlayer)};
    isAllKill =
        std::ranges::any_of(sides, [](const Side& side) { return side.team->status->GetAliveCharacterNum() == 0; });
    const bool hasAction = sequence.HasPlayerAction() || sequence.HasEnemyAction();
    if (!hasAction)
        sequence.CancelDecideCommandCounterInfo();
    nextFlow = hasAction ? FlowManager::ActionsPhase : FlowManager::TurnEnd;
}

bool Flow_ActionsEnd::Side::HasFallen() const {
    return team->GetCharacter(charaIndex).IsDeadCause();
}

Flow_ActionsEnd::Side Flow_ActionsEnd::MakeSide(TeamManager& team, bool isAttacker) {
    const VariableCharacterStatus& active = team.activeChara().variableStatus();
    if (active.IsDead() && !team.IsClench(team.activeCharaIndex))
        team.Fall(team.activeCharaIndex, DeathCause::NormalDamage); // perhaps no hit has told it
    return {&team, team.activeCharaIndex, active.isForceChanged, isAttacker};
}

Routine Flow_ActionsEnd::OnUpdate(Ref<BattleManager> mgr) {
    co_yield NextFrame;
    for (const Side& side : sides)
        co_yield WaitDeadAndForceChangedFlow(side);
    if (std::ranges::any_of(sides, &Side::HasFallen))
        co_yield mgr->Explain(GuideMoment::KO);
    if (isAllKill)
        co_return;
    PlayChangedFlow(sides[0], isCurrentActionAttackType, sides[1].isForceChanged);
    PlayChangedFlow(sides[1], isCurrentActionAttackType, sides[0].isForceChanged);
    co_yield mgr->WaitForActiveCharas();
    co_yield mgr->audience->ShowHelpers(); // of those whom the blow has called for help
}

Routine Flow_ActionsEnd::WaitDeadAndForceChangedFlow(Side side) {
    const Ref<CharacterBase> chara = &side.team->GetCharacter(side.charaIndex);
    while ((chara->IsDeadCause() || side.isForceChanged) && chara->IsActing())
        co_yield NextFrame;
}

void Flow_ActionsEnd::PlayChangedFlow(const Side& side, bool wasAttack, bool opponentForceChanged) {
    TeamManager& team = *side.team;
    VariableCharacterStatus& status = team.GetCharacter(side.charaIndex).variableStatus();
    if (status.isClenched) {
        status.isClenched = false;
    } else if (status.IsDead() || status.isForceChanged) {
        team.DeadCharaChange(status.IsDead(), true);
    } else if (team.activeCharacterIsSupport) {
        const bool hasChanged = team.beforeCharaIndex != team.activeCharaIndex;
        team.EndSupportSkillChange(wasAttack || hasChanged, !wasAttack || opponentForceChanged);
        return;
    } else if (side.isAttacker && wasAttack && !opponentForceChanged) {
        team.EndChargeSkillIn();
    }
    status.isForceChanged = false;
}

void Flow_ActionsEnd::OnEnd(BattleManager& mgr) {
    mgr.ConfirmStatistics();
    mgr.turnDigest.Write(mgr);
}
