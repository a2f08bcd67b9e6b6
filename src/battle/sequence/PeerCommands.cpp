// What the sequencer and the one on the other player's device tell each other.

#include "battle/BattleManager.hpp"
#include "battle/judgment/JudgmentGameManager.hpp"
#include "battle/peer/Seal.hpp"
#include "battle/replay/BattleRecorder.hpp"
#include "battle/sequence/SequenceManager.hpp"
#include "battle/team/TeamManager.hpp"

namespace {

ReservedInfo ToCommand(const CommandReserveMessage& told) {
    return {CommandType(told.type), told.arg1, told.arg2, told.arg3, told.arg4};
}

/// On the command alone: the rest isn't decided yet.
std::string SealOn(const CommandMessage& message) {
    return SealOf(CommandMessage{.command = message.command, .salt = message.salt});
}

}

/// Until the other player has chosen, too, he learns no more than that there is a command.
PeerMessage SequenceManager::CreateSyncMessage() const {
    const ReservedInfo& command = toldInput.command;
    CommandMessage message{.turn = toldInput.decidedTurn,
                           .priority = toldInput.commandPriority,
                           .command = {std::int32_t(command.commandType), command.commandArg1, command.commandArg2,
                                       command.commandArg3, command.commandArg4},
                           .decidePriority = toldInput.decidePriority,
                           .judgmentGame = toldInput.judgmentGame,
                           .salt = salt};
    message.seal = SealOn(message);
    if (enemySeal.empty())
        message = {.turn = message.turn, .seal = message.seal};
    return MakeMessage(message);
}

/// The side's first seal of this turn counts, then the first command that fits it, and only if it could give it here
/// too. After that, and until both clients agree on the order, nothing but their verdicts on it is read.
void SequenceManager::ReceivedSyncMessage(const PeerMessage& received) {
    const auto message = PeerWire::Read<CommandMessage>(received.body);
    if (!message || isOrderDecided || message->turn != enemyInfo.inputTurn)
        return;
    if (enemySeal.empty())
        TakeSeal(message->seal);
    if (!enemyInfo.input.IsDecideInput(enemyInfo.inputTurn)) {
        if (BattleManager::Instance()->currentFlowRole() != FlowRole::CommandPhase || !IsUnsealed(*message) ||
            !TakeCommand(*enemyInfo.team, ToCommand(message->command)))
            return;
        ConvertInputCommand(enemyInfo);
        enemySalt = message->salt;
    }
    enemyInfo.input.decidePriority = message->decidePriority;
    enemyInfo.input.judgmentGame = message->judgmentGame;
}

/// Players see that the other one is ready, or can't act.
void SequenceManager::TakeSeal(const std::string& seal) {
    if (seal.empty())
        return;
    enemySeal = seal;
    VariableTeamStatus& enemy = enemyInfo.team->status->variableTeamStatus;
    enemy.isSelectedCommand = true;
    enemy.isSelectedCommandInactivity = IsIncapacitated(*enemyInfo.team);
    Sync(); // he waits for this one's command, if there is one already
}

/// Whoever sends this client's own seal back, to do the same as its player, can't open it with the same salt.
bool SequenceManager::IsUnsealed(const CommandMessage& message) const {
    if (message.salt.empty())
        return false; // not yet
    const bool isRight = message.salt != salt && SealOn(message) == enemySeal;
    if (!isRight)
        Log("battle", "a command came from outside that doesn't fit its seal");
    return isRight;
}

/// Between two players, each turn has dice of its own, which nobody knows while he chooses: they come from the salts
/// beneath both seals.
void SequenceManager::RenewDice() {
    if (const Ref<BattleRecorder> recorder = BattleRecorder::For(BattleRecorder::ReplayMode::Play))
        for (const ControlInfo* const info : {&playerInfo, &enemyInfo})
            if (const std::int32_t seed = recorder->FindDiceSeed(info->inputTurn, info == &playerInfo))
                info->team->syncRandom = RandomGenerator(seed);
    if (enemySalt.empty())
        return;
    const auto dice = [](const std::string& own, const std::string& other) {
        constexpr std::size_t DIGITS = 7; // of a positive seed
        return RandomGenerator(std::int32_t(std::stol(Sha256Text(own + other).substr(0, DIGITS), nullptr, 16)));
    };
    playerInfo.team->syncRandom = dice(salt, enemySalt);
    enemyInfo.team->syncRandom = dice(enemySalt, salt);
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
        isTaken = launcher.ReserveCommand_ChargeSkill(CosmoType(command.commandArg1));
        break;
    case CommandType::SupportSkill:
        isTaken = launcher.ReserveCommand_SupportSkill(team.CharacterIndexToPositionIndex(command.commandArg2));
        break;
    case CommandType::Change:
        isTaken = launcher.ReserveCommand_Change(team.CharacterIndexToPositionIndex(command.commandArg1));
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
    const bool isExpired = IsWaitingForPeer() && !patience.Wait(deltaTime);
    if (!isExpired && IsLinked())
        return;
    battle.isProblemOccuredWithP2P = true;
    networkManager->ForceDisconnect(PeerNetworkManager::ErrorType::SequenceManagerError);
}
