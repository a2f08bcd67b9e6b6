// How the turn's actions follow each other, and what a command comes to.

#include "battle/BattleManager.hpp"
#include "battle/action/ActionNames.hpp"
#include "battle/judgment/JudgmentGameManager.hpp"
#include "battle/sequence/SequenceManager.hpp"
#include "battle/team/TeamManager.hpp"

namespace {

BattleManager& Battle() {
    return *BattleManager::Instance();
}

std::string SkillName(CosmoType type) {
    return std::string(ActionNames::SKILL) + char('A' + int(type));
}

ConditionFlag SkillFlag(CosmoType type) {
    return std::uint64_t(ConditionFlag::ChargeSkillA) << int(type);
}

template <class Value>
Value Add(Value first, std::int32_t number) {
    return Value(std::int32_t(first) + number);
}

/// What a skill counts, whoever uses it.
void CountSkill(TeamManager& team, CosmoType type) {
    const SkillStatus& skill = team.activeChara().variableStatus().GetChageSkillStatus(type);
    team.statsMgr.AddPhaseLog(Stats::GetCounterUsedChargeSkill(type, false));
    if (IsPhysical(skill.attackType))
        team.statsMgr.AddPhaseLog(Stats::Counter::UsedChargeSkillByPhysical);
    else if (IsForce(skill.attackType))
        team.statsMgr.AddPhaseLog(Stats::Counter::UsedChargeSkillByForce);
}

}

void SequenceManager::UpdateActionsFirst() {
    const std::int32_t player = playerInfo.verifyDecidePriolity, enemy = enemyInfo.verifyDecidePriolity;
    currentInfo = player == enemy ? nullptr : player > enemy ? &playerInfo : &enemyInfo;
    if (currentInfo)
        BeginAction();
    else
        BeginJudgmentGame();
}

void SequenceManager::BeginAction() {
    FixCommandByCancellation(*currentInfo);
    Battle().audience->OnAction(*currentInfo->team, currentInfo->input.command);
    isCurrentActionAttackType = false;
    isCurrentActionPlayerTeam = currentInfo == &playerInfo;
    const CommandType type = currentInfo->input.command.commandType;
    GoTo(type == CommandType::Through || type == CommandType::Change ? &SequenceManager::UpdateActionsBegin
                                                                     : &SequenceManager::UpdateActionsSetup);
}

template <class Visit>
void SequenceManager::VisitSupporters(Visit&& visit) const {
    for (const ControlInfo* const info : {&playerInfo, &enemyInfo})
        if (info->input.command.commandType == CommandType::SupportSkill)
            visit(*info->team, info->input.command.Supporter());
}

/// Two skills of one speed.
void SequenceManager::BeginJudgmentGame() {
    step = nullptr;
    watchdogTimer = WATCHDOG_TIME + Battle().judgmentGameManager->timeSettings.limitTime;
    isCurrentActionAttackType = false; // the blow of the turn before has landed long ago
    Battle().audience->HideSides();
    VisitSupporters([](TeamManager& team, int supporter) { team.StartSupportSkillChange(supporter); });
    AbilityManager::TriggerPassives(AbilityManager::AllMembers, AbilityTrigger::Marrowfall);
    for (const ControlInfo* const info : {&playerInfo, &enemyInfo})
        info->team->statsMgr.AddPhaseSituationFlag(Stats::Situation::JudgmentGame);
    Battle().judgmentGameManager->Activate();
}

void SequenceManager::OnEndJudgmentGame(bool isPlayerWin) {
    currentInfo = isPlayerWin ? &playerInfo : &enemyInfo;
    VisitSupporters([this](TeamManager& team, int) {
        if (&team != currentInfo->team.Get()) // who has won acts now
            team.EndSupportSkillChange(false, false);
    });
    currentInfo->verifyDecidePriolity++;
    playerInfo.team->status->variableTeamStatus.isFirstAttack = isPlayerWin;
    enemyInfo.team->status->variableTeamStatus.isFirstAttack = !isPlayerWin;
    BeginAction();
}

void SequenceManager::UpdateActionsSetup() {
    TeamManager& team = *currentInfo->team;
    const ReservedInfo& command = currentInfo->input.command;
    Battle().audience->HideSides();
    Battle().fastForwardTimeMultiplier = !Battle().isOnline() && Battle().isFastForward ? 3 : 1;
    team.statsMgr.AddPhaseSituationFlag(team.status->variableTeamStatus.isFirstAttack ? Stats::Situation::ActionFirst
                                                                                      : Stats::Situation::ActionAfter);
    if (!IsCounterTarget(command.commandType))
        return GoTo(&SequenceManager::UpdateActionsBegin);
    std::string suffix;
    if (command.commandType == CommandType::SupportSkill) {
        if (!team.activeCharacterIsSupport) // else he has stood there since the gauge
            team.StartSupportSkillChange(command.Supporter());
        suffix = ActionNames::SUPPORT;
    } else if (command.IsSpecialSkill(team.activeChara().charaMaster()))
        suffix = ActionNames::SSA;
    team.activeChara().PlayAction(ActionNames::BATTLE_START + suffix, 0, true);
    GoTo(&SequenceManager::UpdateActionsFocus);
}

void SequenceManager::UpdateActionsFocus() {
    if (!currentInfo || currentInfo->team->activeChara().IsActing())
        return;
    ControlInfo& counter = CounterOf(currentInfo == &playerInfo ? enemyInfo : playerInfo);
    isCounterInvoke = TriggerCounter(counter);
    if (isCounterInvoke)
        TakeOver(counter);
    else
        GoTo(&SequenceManager::UpdateActionsBegin);
}

bool SequenceManager::IsEffectComing() const {
    if (Battle().currentFlowRole() != FlowRole::ActionsPhase)
        return false;
    return isCurrentActionAttackType ? !Battle().GetTeam(isCurrentActionPlayerTeam).activeChara().isProcessedLastHit
                                     : sequencePlayer.HasFollowUps();
}

bool SequenceManager::IsCurrentSkillDamaging() const {
    const ReservedInfo& command = currentInfo->input.command;
    const VariableCharacterStatus& active = currentInfo->team->activeChara().variableStatus();
    return IsCounterTarget(command.commandType) &&
           IsDamageSkill(active.GetChageSkillStatus(command.Skill()).attackType);
}

void SequenceManager::UpdateActionsBegin() {
    if (!currentInfo)
        return;
    TeamManager& team = *currentInfo->team;
    isCurrentActionPlayerTeam = currentInfo == &playerInfo;
    isCurrentActionAttackType = IsCurrentSkillDamaging();
    team.statsMgr.AddPhaseSituationFlag(Add(Stats::Situation::OwnCharacter0, team.activeCharaIndex));
    team.statsMgr.AddPhaseSituationFlag(Add(Stats::Situation::OpponentCharacter0, team.OpponentTeam->activeCharaIndex));
    const Sequence::Result result = MakeCommandResult();
    playerInfo.team->status->currentConditionFlag = result.playerAction.conditionFlag;
    enemyInfo.team->status->currentConditionFlag = result.enemyAction.conditionFlag;
    sequencePlayer.Start(result);
    GoTo(&SequenceManager::UpdateActionsPhase);
}

void SequenceManager::UpdateActionsPhase() {
    if (sequencePlayer.Continue())
        return;
    step = nullptr;
    Battle().BroadcastEvent({EventParam::ActionDone});
}

Sequence::Result SequenceManager::MakeCommandResult() {
    Sequence::Result result;
    ResultAction& own = currentInfo == &playerInfo ? result.playerAction : result.enemyAction;
    ResultAction& other = currentInfo == &playerInfo ? result.enemyAction : result.playerAction;
    const ReservedInfo& command = currentInfo->input.command;
    const auto count = [this](Stats::Situation situation, Stats::Counter counter) {
        currentInfo->team->statsMgr.AddPhaseSituationFlag(situation);
        currentInfo->team->statsMgr.AddPhaseLog(counter);
    };
    own.isSucceed = true;
    other.actionName = OrvelEngine::IDLE;
    switch (command.commandType) {
    case CommandType::Charge:
        own.conditionFlag = ConditionFlag::General | ConditionFlag::Charge;
        own.actionName = ActionNames::CHARGE;
        count(Stats::Situation::Charge, Stats::Counter::UsedCharge);
        return result;
    case CommandType::Change:
        own.conditionFlag = ConditionFlag::General | ConditionFlag::ChangeChara;
        own.changeIndex = command.Successor();
        other.actionName.clear();
        count(Stats::Situation::Change, Stats::Counter::CharaChange);
        return result;
    case CommandType::ChargeSkill:
        PerformChargeSkill(command, own);
        return result;
    case CommandType::SupportSkill:
        PerformSupportSkill(command, own);
        count(Stats::Situation::SupportSkill, Stats::Counter::UsedSupportSkill);
        return result;
    case CommandType::CounterChargeSkill: {
        own.conditionFlag = ConditionFlag::General | ConditionFlag::Counter | SkillFlag(command.Skill()) |
                            ConditionFlag::OfCosmo(command.Cosmos());
        own.actionName = ActionNames::COUNTER_READY;
        ControlInfo& counter = CounterOf(*currentInfo);
        counter = *currentInfo;
        counter.input.command.commandType = CommandType::ChargeSkill;
        return result;
    }
    default:
        count(Stats::Situation::Through, Stats::Counter::Through);
        return {};
    }
}

void SequenceManager::PerformChargeSkill(const ReservedInfo& command, ResultAction& own) const {
    TeamManager& team = *currentInfo->team;
    const CosmoType type = command.Skill();
    own.conditionFlag = ConditionFlag::AttackHit | SkillFlag(command.Skill()) |
                        ConditionFlag::OfCosmo(command.Cosmos()) | (isCounterInvoke ? ConditionFlag::Counter : 0);
    const bool isSSA = own.conditionFlag.Has(ConditionFlag::ChargeSkillSSA);
    own.actionName =
        (isSSA && !team.activeChara().charaMaster().IsWarrior() ? ActionNames::SSA : "") + SkillName(command.Skill());
    own.hitResult = HitResult::Hit;
    SpendCosmo(*currentInfo);

    team.statsMgr.AddPhaseSituationFlag(Add(Stats::Situation::ChargeSkillA, std::int32_t(command.Skill())));
    CountSkill(team, command.Skill());
    if (isSSA) {
        team.statsMgr.AddPhaseSituationFlag(Stats::Situation::SSA);
        team.statsMgr.AddPhaseLog(Stats::Counter::UsedSSA);
        team.statsMgr.AddPhaseLog(Stats::GetCounterUsedChargeSkill(type, true));
    }
}

void SequenceManager::PerformSupportSkill(const ReservedInfo& command, ResultAction& own) const {
    own.conditionFlag = ConditionFlag::AttackHit | SkillFlag(command.Skill()) | ConditionFlag::ChargeSkillLv1;
    own.actionName = SkillName(command.Skill());
    own.hitResult = HitResult::Hit;
    own.supportIndex = command.Supporter();
    currentInfo->team->activeChara().variableStatus().supportSkillCoolTime = -1;
    CountSkill(*currentInfo->team, command.Skill());
}
