#include "battle/sequence/SequenceManager.hpp"

#include "battle/BattleManager.hpp"
#include "battle/ai/AIEngine.hpp"
#include "battle/judgment/JudgmentGameManager.hpp"
#include "battle/replay/BattleRecorder.hpp"
#include "battle/team/TeamManager.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/math/FreeRandom.hpp"

#include <algorithm>
#include <span>

namespace {

constexpr int CYCLES_OF_A_SECOND = 4; // the time limit counts whole ones

BattleManager& Battle() {
    return *BattleManager::Instance();
}

}

void SequenceManager::Start() {
    Battle().RegisterEventListener(*this, EventParam::Flow, EventPriority::Middle);
    Battle().judgmentGameManager->onEnd.Add(Bound(this, [this](bool isPlayerWin) { OnEndJudgmentGame(isPlayerWin); }));
}

void SequenceManager::Update() {
    UpdatePeerSync(Clock().DeltaTime());
    if (step)
        (this->*step)();
    Watch(Battle().logicDeltaTime());
}

void SequenceManager::OnReceiveEvent(const EventParam& param) {
    switch (param.flow) {
    case FlowRole::StandbyBegin:
        isSync = false; // until then, or the end, the other client may still lack what was decided
        break;
    case FlowRole::CommandPhase:
        step = &SequenceManager::UpdateCommandFirst;
        break;
    case FlowRole::ActionsBegin:
        step = &SequenceManager::UpdatePriorityOrderFirst;
        break;
    case FlowRole::ActionsPhase:
        step = &SequenceManager::UpdateActionsFirst;
        break;
    case FlowRole::Finish:
    case FlowRole::Result:
        step = nullptr;
        break;
    default:
        break;
    }
}

/// What the last cycle took too long is taken off this one.
void SequenceManager::BeginCycle() {
    constexpr float SHORTEST = 0.016f;
    phaseTimer = std::max(phaseTimer + phaseTime, SHORTEST);
}

bool SequenceManager::IsCycleOver() {
    phaseTimer -= Battle().logicDeltaTime();
    if (phaseTimer <= inputDelayTime)
        Sync();
    return phaseTimer <= 0;
}

// The commands

void SequenceManager::UpdateCommandFirst() {
    const BattleManager& battle = Battle();
    playerInfo.team = battle.playerTeam;
    enemyInfo.team = battle.enemyTeam;
    playerInfo.inputTurn = enemyInfo.inputTurn = battle.currentTurn;
    counterPlayerInfo = counterEnemyInfo = {};
    counterTargetSpeed = 0;
    const std::int32_t percent = FreeRandom::Next(0, battle.enemyTeam->teamInfo.aiDataTimeRateToThink);
    aiTimeToThink = battle.isTimeStop() ? 0 : percent * battle.battleSetting.spec.timeLimit / 100;
    toldInput = {};
    isSync = true;
    isOrderDecided = false;
    watchdogTimer = WATCHDOG_TIME + float(battle.battleSetting.spec.timeLimit); // the other player may use all of it
    phaseTimer = 0;
    GoTo(&SequenceManager::UpdateCommandBegin);
}

void SequenceManager::UpdateCommandBegin() {
    BeginCycle();
    GoTo(&SequenceManager::UpdateCommandPhase);
}

void SequenceManager::UpdateCommandPhase() {
    if (!IsCycleOver())
        return;
    ApplyInputs();
    GoTo(&SequenceManager::UpdateCommandSync);
}

void SequenceManager::UpdateCommandSync() {
    phaseCounterInTimeCount = (phaseCounterInTimeCount + 1) % CYCLES_OF_A_SECOND;
    const bool isWaiting = Battle().isReading && !Battle().IsAgainstPlayer();
    if (phaseCounterInTimeCount == 0 && !isWaiting)
        Battle().SpendTimer(1);
    const std::int32_t turn = Battle().currentTurn;
    if (!playerInfo.input.IsDecideInput(turn) || !enemyInfo.input.IsDecideInput(turn)) {
        step = &SequenceManager::UpdateCommandBegin;
        return;
    }
    step = nullptr;
    Battle().BroadcastEvent({EventParam::CommandDecided});
}

/// The side of a player on another device is heard of in ReceivedSyncMessage.
void SequenceManager::ApplyInputs() {
    const bool isTimeUp = !Battle().isTimeStop() && Battle().battleTimer() < 1;
    const std::array both{&playerInfo, &enemyInfo};
    if (const Ref<BattleRecorder> recorder = BattleRecorder::For(BattleRecorder::ReplayMode::Play)) {
        for (ControlInfo* const info : both)
            ApplyReplay(*info, *recorder);
        return;
    }
    const std::span infos(both.data(), Battle().battleSetting.spec.isNetwork ? 1 : 2);
    for (ControlInfo* const info : infos)
        ApplyIncapacitated(*info);
    for (ControlInfo* const info : infos)
        if (isTimeUp)
            ApplyTimeUp(*info);
    for (ControlInfo* const info : infos)
        if (info == &enemyInfo || Battle().isAutoPlay)
            ApplyAI(*info);
    for (ControlInfo* const info : infos)
        ApplyInputManual(*info);
    toldInput = playerInfo.input;
}

void SequenceManager::ApplyReplay(ControlInfo& info, const BattleRecorder& recorder) const {
    if (info.input.IsDecideInput(info.inputTurn))
        return;
    if (!TakeCommand(*info.team, recorder.FindCommand(info.inputTurn, info.team->isLocalTeam)))
        info.team->command->ReserveCommand_Through(CommandThroughCause::Skip);
    ConvertInputCommand(info);
}

void SequenceManager::ApplyIncapacitated(ControlInfo& info) {
    const TeamManager& team = *info.team;
    const CommandLauncher& command = *team.command;
    if (!team.CanMove(team.activeCharaIndex) && !command.IsEnabledCommand_SupportSkill(1) &&
        !command.IsEnabledCommand_SupportSkill(2))
        Pass(info, CommandThroughCause::InactivityAilment);
}

/// What was chosen at the last moment counts.
void SequenceManager::ApplyTimeUp(ControlInfo& info) {
    ApplyInputManual(info);
    if (!info.input.IsDecideInput(info.inputTurn))
        Pass(info, CommandThroughCause::TimeUp);
}

void SequenceManager::Pass(ControlInfo& info, CommandThroughCause cause) {
    info.team->command->ReserveCommand_Through(cause);
    ConvertInputCommand(info);
    if (info.team->isLocalTeam)
        Battle().BroadcastEvent({.type = EventParam::CommandSelected,
                                 .commandType = CommandType::Through,
                                 .commandParam = std::int32_t(cause)});
}

void SequenceManager::ApplyAI(ControlInfo& info) {
    TeamManager& team = *info.team;
    const bool isThinking = !Battle().isTimeStop() && Battle().elapsedBattleTime < aiTimeToThink;
    if (info.input.IsDecideInput(info.inputTurn) || isThinking || !team.aiEngine ||
        !team.aiEngine->IsActiveAndEnabled())
        return;
    team.aiEngine->Execute();
    if (!team.command->HasReservedCommand())
        team.command->ReserveCommand_Through(CommandThroughCause::Skip);
    ConvertInputCommand(info);
    if (team.isLocalTeam)
        Battle().BroadcastEvent({.type = EventParam::CommandSelected,
                                 .commandType = team.command->CurrentCommand().commandType,
                                 .commandParam = team.command->GetHudCanBeIdentified()});
}

void SequenceManager::ApplyInputManual(ControlInfo& info) {
    if (!info.input.IsDecideInput(info.inputTurn))
        ConvertInputCommand(info);
}

/// The first command of a turn stays until it is withdrawn.
void SequenceManager::ConvertInputCommand(ControlInfo& info) {
    VariableTeamStatus& team = info.team->status->variableTeamStatus;
    const ReservedInfo& command = info.team->command->CurrentCommand();
    if (!IsDecideInput(command.commandType)) {
        info.input = {};
        team.isSelectedCommand = false;
        return;
    }
    if (info.input.IsDecideInput(info.inputTurn))
        return;
    team.isSelectedCommand = true;
    team.isSelectedCommandInactivity = command.IsThrough(CommandThroughCause::InactivityAilment);
    info.input = {
        .decidedTurn = info.inputTurn, .commandPriority = GetCommandPriority(*info.team, command), .command = command};
}

std::int32_t SequenceManager::GetCommandPriority(const TeamManager& team, const ReservedInfo& command) {
    const CosmoType skill = command.Skill();
    switch (command.commandType) {
    case CommandType::Charge:
        return CommandPriority::Charge;
    case CommandType::Change:
        return CommandPriority::Change;
    case CommandType::CounterChargeSkill:
        return CommandPriority::CounterSkill;
    case CommandType::ChargeSkill:
        return CommandPriority::Skill + team.status->GetChargeSkillSpeed(team.activeCharaIndex, skill);
    case CommandType::SupportSkill:
        return CommandPriority::Skill + team.status->GetChargeSkillSpeedValue(command.Supporter(), skill);
    default:
        return CommandPriority::Through;
    }
}

/// What the side can no longer do becomes a pass.
void SequenceManager::FixCommandByCancellation(ControlInfo& info) {
    const TeamManager& team = *info.team;
    const ReservedInfo& command = info.input.command;
    bool isByActiveChara = false;
    switch (command.commandType) {
    case CommandType::Charge:
    case CommandType::ChargeSkill:
    case CommandType::Change:
        isByActiveChara = true;
        break;
    case CommandType::SupportSkill:
        isByActiveChara = command.Supporter() == team.activeCharaIndex && !team.activeCharacterIsSupport;
        break;
    default:
        break;
    }
    const bool isDisabled = isByActiveChara && !team.CanMove(team.activeCharaIndex);
    const bool isBlocked = command.commandType == CommandType::Change && !team.CanCharaChange(command.Successor());
    if (!isDisabled && !isBlocked)
        return;
    info.input.commandPriority = CommandPriority::Through;
    info.input.command = ReservedInfo::Through(CommandThroughCause::InactivityAilment);
}

void SequenceManager::CancelDecideCommand(ControlInfo& info) {
    info.verifyDecidePriolity = 0;
    info.verifyJudgmentGame = false;
    info.input = {};
    if (!info.team)
        return;
    info.team->command->CancelReservation();
    info.team->status->variableTeamStatus.isSelectedCommand = false;
}

void SequenceManager::CancelDecideCommandCurrentTeam() {
    if (currentInfo == &playerInfo && playerInfo.input.command.commandType == CommandType::CounterChargeSkill)
        isSync = false; // heard once more, it would make the counter ready again when it is to strike
    if (currentInfo)
        CancelDecideCommand(*std::exchange(currentInfo, nullptr));
}

void SequenceManager::CancelDecideCommandOpponentTeam() {
    ControlInfo& opponent = currentInfo == &playerInfo ? enemyInfo : playerInfo;
    if (opponent.input.command.commandType != CommandType::SupportSkill)
        CancelDecideCommand(opponent);
}

// The order

void SequenceManager::UpdatePriorityOrderFirst() {
    const auto priorityOf = [](const PhaseInput& input) {
        return ReverseChargeSkillSpeedPriority(input.command.commandType, input.commandPriority);
    };
    FixCommandByCancellation(playerInfo);
    FixCommandByCancellation(enemyInfo);
    std::int32_t player = priorityOf(playerInfo.input), enemy = priorityOf(enemyInfo.input);
    if (player == enemy)
        BreakTie(player, enemy);
    playerInfo.verifyDecidePriolity = playerInfo.input.decidePriority = player;
    enemyInfo.verifyDecidePriolity = enemy;
    playerInfo.verifyJudgmentGame = playerInfo.input.judgmentGame = enemyInfo.verifyJudgmentGame = player == enemy;
    if (!Battle().battleSetting.spec.isNetwork) {
        enemyInfo.input.decidePriority = enemy;
        enemyInfo.input.judgmentGame = player == enemy;
    }
    toldInput = playerInfo.input;
    watchdogTimer = WATCHDOG_TIME;
    phaseTimer = 0;
    GoTo(&SequenceManager::UpdatePriorityOrderBegin);
}

void SequenceManager::UpdatePriorityOrderBegin() {
    BeginCycle();
    GoTo(&SequenceManager::UpdatePriorityOrderPhase);
}

void SequenceManager::UpdatePriorityOrderPhase() {
    if (!IsCycleOver())
        return;
    if (!IsSyncDecideCommand()) {
        step = &SequenceManager::UpdatePriorityOrderBegin;
        return;
    }
    const std::int32_t player = playerInfo.verifyDecidePriolity, enemy = enemyInfo.verifyDecidePriolity;
    playerInfo.team->status->variableTeamStatus.SetDecideInput(playerInfo.input.command, player > enemy);
    enemyInfo.team->status->variableTeamStatus.SetDecideInput(enemyInfo.input.command, enemy > player);
    enemyInfo.input.decidePriority = enemy; // which the other client may not have confirmed
    isOrderDecided = true;
    if (const Ref<BattleRecorder> recorder = BattleRecorder::For(BattleRecorder::ReplayMode::Record))
        for (const ControlInfo* const info : {&playerInfo, &enemyInfo})
            recorder->AddInput(info->input, info->inputTurn, info == &playerInfo);
    step = nullptr;
    Battle().BroadcastEvent({EventParam::ActionsDecided});
}

/// Both clients have come to the same order. One that is through with the turn may no longer say to which.
bool SequenceManager::IsSyncDecideCommand() const {
    constexpr float PATIENCE = 3; // seconds
    if (enemyInfo.input.decidePriority == 0)
        return watchdogTimer < WATCHDOG_TIME - PATIENCE;
    return enemyInfo.input.decidePriority == enemyInfo.verifyDecidePriolity &&
           enemyInfo.input.judgmentGame == enemyInfo.verifyJudgmentGame;
}

/// A condition can let the slower skill go first.
std::int32_t SequenceManager::ReverseChargeSkillSpeedPriority(CommandType type, std::int32_t priority) {
    const bool isReversed =
        IsCounterTarget(type) && Battle().conditionManager->AnyCondition(Btl::Condition::SpeedChargeSkillReverse);
    return isReversed ? CommandPriority::SkillUpperLimit - priority : priority;
}

/// The initiative decides, but for skills: there warriors come last, and two who aren't stay tied.
void SequenceManager::BreakTie(std::int32_t& player, std::int32_t& enemy) const {
    const bool isSkill = IsCounterTarget(playerInfo.input.command.commandType);
    const int playerBonus = isSkill && !playerInfo.team->activeChara().charaMaster().IsWarrior();
    const int enemyBonus = isSkill && !enemyInfo.team->activeChara().charaMaster().IsWarrior();
    player += playerBonus;
    enemy += enemyBonus;
    if (playerBonus == 0 && enemyBonus == 0)
        (Battle().HasInitiativeInThisTurn() ? player : enemy)++;
}
