// What the sequencer and the one on the other player's device tell each other.

#include "battle/BattleManager.hpp"
#include "battle/judgment/JudgmentGameManager.hpp"
#include "battle/sequence/SequenceManager.hpp"
#include "battle/team/TeamManager.hpp"

namespace {

ReservedInfo ToCommand(const CommandReserveMessage& told) {
    return {CommandType(told.type), told.arg1, told.arg2, told.arg3, told.arg4};
}

}

PeerMessage SequenceManager::CreateSyncMessage() const {
    const ReservedInfo& command = toldInput.command;
    return MakeMessage(CommandMessage{.turn = toldInput.decidedTurn,
                                      .priority = toldInput.commandPriority,
                                      .command = {std::int32_t(command.commandType), command.commandArg1,
                                                  command.commandArg2, command.commandArg3, command.commandArg4},
                                      .decidePriority = toldInput.decidePriority,
                                      .judgmentGame = toldInput.judgmentGame});
}

/// The side's first command of this turn counts, and only if it could give it here too. After that, and until both
/// clients agree on the order, nothing but their verdicts on it is read.
void SequenceManager::ReceivedSyncMessage(const PeerMessage& received) {
    const auto message = PeerWire::Read<CommandMessage>(received.body);
    if (!message || isOrderDecided || message->turn != enemyInfo.inputTurn)
        return;
    if (!enemyInfo.input.IsDecideInput(enemyInfo.inputTurn)) {
        if (BattleManager::Instance()->currentFlowRole() != FlowRole::CommandPhase ||
            !TakeCommand(*enemyInfo.team, ToCommand(message->command)))
            return;
        ConvertInputCommand(enemyInfo);
    }
    enemyInfo.input.decidePriority = message->decidePriority;
    enemyInfo.input.judgmentGame = message->judgmentGame;
}

/// A command from outside, reserved as if it were given here, so that its numbers are this client's own.
bool SequenceManager::TakeCommand(const TeamManager& team, const ReservedInfo& command) {
    CommandLauncher& launcher = *team.command;
    bool isTaken = false;
    switch (command.commandType) {
    case CommandType::None:
        return false; // it hasn't decided yet
    case CommandType::Through:
        isTaken =
            command.commandArg1 >= 0 && command.commandArg1 <= std::int32_t(CommandThroughCause::InactivityAilment);
        if (isTaken)
            launcher.ReserveCommand_Through(CommandThroughCause(command.commandArg1));
        break;
    case CommandType::Charge:
        isTaken = launcher.ReserveCommand_Charge();
        break;
    case CommandType::ChargeSkill:
    case CommandType::CounterChargeSkill:
        isTaken = launcher.ReserveCommand_ChargeSkill(command.Skill());
        break;
    case CommandType::SupportSkill:
        isTaken = launcher.ReserveCommand_SupportSkill(team.CharacterIndexToPositionIndex(command.Supporter()));
        break;
    case CommandType::Change:
        isTaken = launcher.ReserveCommand_Change(team.CharacterIndexToPositionIndex(command.Successor()));
        break;
    default:
        break;
    }
    if (!isTaken)
        Log("battle", "an impossible command came from outside: " + std::to_string(std::int32_t(command.commandType)) +
                          " " + std::to_string(command.commandArg1) + " " + std::to_string(command.commandArg2));
    return isTaken;
}

bool SequenceManager::IsWaitingForPeer() const {
    const BattleManager& battle = *BattleManager::Instance();
    switch (battle.currentFlowRole()) {
    case FlowRole::CommandPhase:
        return !battle.isTimeStop();
    case FlowRole::ActionsBegin:
        return true;
    default:
        return battle.judgmentGameManager->IsWaitingForPeer();
    }
}

/// A client that is there but says nothing of use can't hold up the battle for ever. Once the battle is decided, nobody
/// has to stay.
void SequenceManager::Watch(float deltaTime) {
    BattleManager& battle = *BattleManager::Instance();
    if (!networkManager || battle.isProblemOccuredWithP2P || battle.IsDecided())
        return;
    if (IsWaitingForPeer())
        watchdogTimer -= deltaTime;
    if (watchdogTimer > 0 && IsLinked())
        return;
    battle.isProblemOccuredWithP2P = true;
    networkManager->ForceDisconnect(PeerNetworkManager::ErrorType::SequenceManagerError);
}
