// Skills that are held back to answer another.

#include "battle/BattleManager.hpp"
#include "battle/action/ActionNames.hpp"
#include "battle/sequence/SequenceManager.hpp"
#include "battle/team/TeamManager.hpp"

/// Whether the side that waits answers the skill that is about to be used.
bool SequenceManager::TriggerCounter(ControlInfo& counter) {
    const ReservedInfo& target = currentInfo->input.command;
    if (!counter.team || !IsCounterTarget(target.commandType) || !IsCurrentSkillDamaging())
        return false;
    ConditionManager& conditions = *BattleManager::Instance()->conditionManager;
    TeamManager& team = *counter.team;
    counterTargetSpeed =
        ReverseChargeSkillSpeedPriority(target.commandType, currentInfo->input.decidePriority) - CommandPriority::Skill;
    conditions.areIconsHidden = true;
    team.abilityManager.TriggerAbilitiesOf(AbilityManager::Active, AbilityTrigger::CounterSpeed);
    conditions.areIconsHidden = false;
    const bool isReady =
        conditions.AnyCondition(team.isLocalTeam, team.activeCharaIndex, Btl::Condition::CounterChargeSkill);
    conditions.ConsumeCondition(team.isLocalTeam, team.activeCharaIndex,
                                ConditionManager::ConsumptionTiming::UseCounter);
    return isReady;
}

/// The skill that was to come is spent for nothing, and the counter comes in its place.
void SequenceManager::TakeOver(ControlInfo& counter) {
    if (currentInfo->input.command.commandType == CommandType::SupportSkill) {
        currentInfo->team->activeChara().variableStatus().supportSkillCoolTime = -1;
        currentInfo->team->EndSupportSkillChange(false, false);
    } else {
        SpendCosmo(*currentInfo);
    }
    CancelDecideCommand(*currentInfo);
    currentInfo = &counter == &counterPlayerInfo ? &playerInfo : &enemyInfo;
    *currentInfo = std::exchange(counter, {});
    currentInfo->team->status->variableTeamStatus.decideCommandType = CommandType::ChargeSkill;
    BattleManager::Instance()->audience->OnCounter(*currentInfo->team, currentInfo->input.command, counterTargetSpeed);
    currentInfo->team->activeChara().PlayAction(ActionNames::COUNTER_START, 0, true);
    GoTo(&SequenceManager::UpdateActionsCounter);
}

void SequenceManager::UpdateActionsCounter() {
    if (currentInfo && !currentInfo->team->activeChara().IsActing())
        GoTo(&SequenceManager::UpdateActionsBegin);
}

void SequenceManager::CancelDecideCommandCounterInfo() {
    for (ControlInfo* const counter : {&counterPlayerInfo, &counterEnemyInfo})
        if (counter->team) {
            SpendCosmo(*counter);
            *counter = {};
        }
}

void SequenceManager::SpendCosmo(const ControlInfo& info) {
    const ReservedInfo& command = info.input.command;
    info.team->status->variableTeamStatus.SetCosmo(command.Skill(), 0);
    info.team->statsMgr.AddPhaseLog(Stats::GetCounterConsumption(command.Skill()), command.Cosmos());
}
