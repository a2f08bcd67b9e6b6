#include "battle/sequence/CommandLauncher.hpp"

#include "battle/BattleManager.hpp"
#include "battle/team/TeamManager.hpp"

void CommandLauncher::Start() {
    if (BattleManager::IsExist())
        BattleManager::Instance()->RegisterEventListener(*this, EventParam::Flow, EventPriority::Middle);
}

void CommandLauncher::OnReceiveEvent(const EventParam& param) {
    if (param.flow == FlowRole::ActionsEnd)
        CancelReservation();
}

void CommandLauncher::CancelReservation() {
    currentCommand.commandType = CommandType::None;
    currentCommand.commandArg1 = currentCommand.commandArg2 = 0;
}

bool CommandLauncher::IsEnabledCommand_Charge() const {
    const TeamManager& team = *status->teamManager;
    return team.CanMove(team.activeCharaIndex);
}

bool CommandLauncher::IsEnabledCommand_ChargeSkill(CosmoType type) const {
    return IsEnabledCommand_Charge() && status->teamManager->CanProcSkill(type);
}

bool CommandLauncher::IsEnabledCommand_SupportSkill(int position) const {
    const TeamManager& team = *status->teamManager;
    return position > 0 && team.CanSupportSkillChange(team.PositionIndexToCharacterIndex(position));
}

bool CommandLauncher::IsEnabledCommand_Change(int position) const {
    const TeamManager& team = *status->teamManager;
    return position > 0 && team.CanCharaChange(team.PositionIndexToCharacterIndex(position));
}

bool CommandLauncher::ReserveCommand_Charge() {
    if (!IsEnabledCommand_Charge())
        return false;
    ReserveCommand({CommandType::Charge});
    return true;
}

bool CommandLauncher::ReserveCommand_ChargeSkill(CosmoType type) {
    if (!IsEnabledCommand_ChargeSkill(type))
        return false;
    const SkillStatus& skill = status->teamManager->activeChara().variableStatus().GetChageSkillStatus(type);
    ReserveCommand({IsCounter(skill.attackType) ? CommandType::CounterChargeSkill : CommandType::ChargeSkill,
                    std::int32_t(type), status->variableTeamStatus.CosmoByType(type), skill.speed,
                    skill.skillAttribute});
    return true;
}

bool CommandLauncher::ReserveCommand_SupportSkill(int position) {
    if (!IsEnabledCommand_SupportSkill(position))
        return false;
    const int index = status->teamManager->PositionIndexToCharacterIndex(position);
    const VariableCharacterStatus& supporter = status->variableCharaStatus[std::size_t(index)];
    const SkillStatus& skill = supporter.SupportSkillStatus();
    ReserveCommand({CommandType::SupportSkill, std::int32_t(supporter.supportSkillCosmoType), index, skill.speed,
                    skill.skillAttribute});
    return true;
}

bool CommandLauncher::ReserveCommand_Change(int position) {
    if (!IsEnabledCommand_Change(position))
        return false;
    ReserveCommand({CommandType::Change, status->teamManager->PositionIndexToCharacterIndex(position)});
    return true;
}

std::int32_t CommandLauncher::GetHudCanBeIdentified() const {
    const TeamManager& team = *status->teamManager;
    switch (currentCommand.commandType) {
    case CommandType::SupportSkill:
        return team.CharacterIndexToPositionIndex(currentCommand.Supporter());
    case CommandType::Change:
        return team.CharacterIndexToPositionIndex(currentCommand.Successor());
    default:
        return currentCommand.commandArg1;
    }
}
