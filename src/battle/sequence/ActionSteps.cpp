// How the turn's actions follow each other, and what a command comes to.

#include "battle/BattleManager.hpp"
#include "battle/sequence/SequenceManager.hpp"
#include "battle/team/TeamManager.hpp"

namespace {

BattleManager& Battle() {
    return *BattleManager::Instance();
}

std::string SkillName(std::int32_t type) {
    return std::string("Skill") + char('A' + type);
}

ConditionFlag::Bit SkillBit(std::int32_t type) {
    return ConditionFlag::Bit(ConditionFlag::ChargeSkillA << type);
}

}

void SequenceManager::UpdateActionsFirst() {
    const std::int32_t player = playerInfo.verifyDecidePriolity, enemy = enemyInfo.verifyDecidePriolity;
    currentInfo = player == enemy ? nullptr : player > enemy ? &playerInfo : &enemyInfo;
    if (currentInfo)
        BeginAction();
    else
        PlayJudgmentGame();
}

void SequenceManager::BeginAction() {
    FixCommandByCancellation(*currentInfo);
    isCurrentActionAttackType = false;
    isCurrentActionPlayerTeam = currentInfo == &playerInfo;
    const CommandType type = currentInfo->input.command.commandType;
    GoTo(type == CommandType::Through || type == CommandType::Change ? &SequenceManager::UpdateActionsBegin
                                                                     : &SequenceManager::UpdateActionsSetup);
}

/// Two skills of one speed. The side with the initiative wins every tie in the game too, so it wins where there is
/// none.
void SequenceManager::PlayJudgmentGame() {
    step = nullptr;
    const auto visitSupporters = [this](auto&& visit) {
        for (const ControlInfo* const info : {&playerInfo, &enemyInfo})
            if (info->input.command.commandType == CommandType::SupportSkill)
                visit(*info->team, info->input.command.commandArg2);
    };
    visitSupporters([](TeamManager& team, int supporter) { team.StartSupportSkillChange(supporter); });
    AbilityManager::TriggerPassives(AbilityManager::AllMembers, AbilityTrigger::Marrowfall);
    const bool isPlayerWin = Battle().HasInitiativeInThisTurn();
    Battle()
        .GetTeam(isPlayerWin)
        .abilityManager.TriggerAbilitiesOf(AbilityManager::AllMembers, AbilityTrigger::MarrowfallWin);
    visitSupporters([](TeamManager& team, int) { team.EndSupportSkillChange(false, false); });
    OnEndJudgmentGame(isPlayerWin);
}

void SequenceManager::OnEndJudgmentGame(bool isPlayerWin) {
    currentInfo = isPlayerWin ? &playerInfo : &enemyInfo;
    currentInfo->verifyDecidePriolity++;
    playerInfo.team->status->variableTeamStatus.isFirstAttack = isPlayerWin;
    enemyInfo.team->status->variableTeamStatus.isFirstAttack = !isPlayerWin;
    BeginAction();
}

void SequenceManager::UpdateActionsSetup() {
    TeamManager& team = *currentInfo->team;
    const ReservedInfo& command = currentInfo->input.command;
    if (!IsCounterTarget(command.commandType))
        return GoTo(&SequenceManager::UpdateActionsBegin);
    std::string suffix;
    if (command.commandType == CommandType::SupportSkill) {
        team.StartSupportSkillChange(command.commandArg2);
        suffix = "_Support";
    } else if (command.commandArg2 >= VariableTeamStatus::cosmoMax && !team.activeChara().charaMaster().IsWarrior())
        suffix = "SSA";
    team.activeChara().PlayAction("BattleStart" + suffix, 0, true);
    GoTo(&SequenceManager::UpdateActionsFocus);
}

void SequenceManager::UpdateActionsFocus() {
    if (currentInfo && !currentInfo->team->activeChara().IsActing())
        GoTo(&SequenceManager::UpdateActionsBegin);
}

void SequenceManager::UpdateActionsBegin() {
    if (!currentInfo)
        return;
    const ReservedInfo& command = currentInfo->input.command;
    const VariableCharacterStatus& active = currentInfo->team->activeChara().variableStatus();
    isCurrentActionAttackType = IsCounterTarget(command.commandType) &&
                                IsDamageSkill(active.GetChageSkillStatus(CosmoType(command.commandArg1)).attackType);
    const Sequence::Result result = MakeCommandResult();
    playerInfo.team->status->currentConditionFlag = result.playerAction.conditionFlag;
    enemyInfo.team->status->currentConditionFlag = result.enemyAction.conditionFlag;
    sequencePlayer.Start(result);
    GoTo(&SequenceManager::UpdateActionsPhase);
}

void SequenceManager::UpdateActionsPhase() {
    if (sequencePlayer.IsPlayingAction())
        return;
    step = nullptr;
    Battle().BroadcastEvent({EventParam::ActionDone});
}

Sequence::Result SequenceManager::MakeCommandResult() const {
    Sequence::Result result;
    const bool isPlayer = currentInfo == &playerInfo;
    ResultAction& own = isPlayer ? result.playerAction : result.enemyAction;
    ResultAction& other = isPlayer ? result.enemyAction : result.playerAction;
    const ReservedInfo& command = currentInfo->input.command;
    own.isSucceed = true;
    other.actionName = OrvelEngine::IDLE;
    switch (command.commandType) {
    case CommandType::Charge:
        own.conditionFlag = ConditionFlag::General | ConditionFlag::Charge;
        own.actionName = "Charge";
        return result;
    case CommandType::Change:
        own.conditionFlag = ConditionFlag::General | ConditionFlag::ChangeChara;
        own.changeIndex = command.commandArg1;
        other.actionName.clear();
        return result;
    case CommandType::ChargeSkill:
        PerformChargeSkill(*currentInfo->team, command, own);
        return result;
    case CommandType::SupportSkill:
        PerformSupportSkill(*currentInfo->team, command, own);
        return result;
    default: // a pass, and counter skills as long as nothing holds them back
        return {};
    }
}

void SequenceManager::PerformChargeSkill(TeamManager& team, const ReservedInfo& command, ResultAction& own) {
    own.conditionFlag =
        ConditionFlag::AttackHit | SkillBit(command.commandArg1) | ConditionFlag::OfCosmo(command.commandArg2);
    const bool isSSA =
        own.conditionFlag.Has(ConditionFlag::ChargeSkillSSA) && !team.activeChara().charaMaster().IsWarrior();
    own.actionName = (isSSA ? "SSA" : "") + SkillName(command.commandArg1);
    own.hitResult = HitResult::Hit;
    team.status->variableTeamStatus.SetCosmo(CosmoType(command.commandArg1), 0);
}

void SequenceManager::PerformSupportSkill(TeamManager& team, const ReservedInfo& command, ResultAction& own) {
    own.conditionFlag = ConditionFlag::AttackHit | SkillBit(command.commandArg1) | ConditionFlag::ChargeSkillLv1;
    own.actionName = SkillName(command.commandArg1);
    own.hitResult = HitResult::Hit;
    own.supportIndex = command.commandArg2;
    team.activeChara().variableStatus().supportSkillCoolTime = -1;
}
