#pragma once

#include "battle/EventDispatcher.hpp"
#include "battle/peer/PeerSync.hpp"
#include "battle/sequence/SequencePlayer.hpp"
#include "engine/core/Component.hpp"

class BattleRecorder;

/// The turn: takes the command of each side, decides who goes first, then steps one action after the other. The phases
/// of the battle start its steps and wait for what it broadcasts. Two clients tell each other their players' commands,
/// and compute everything else alike.
class SequenceManager : public Component, public IEventListener, public PeerSync {
public:
    SequenceManager() : PeerSync(PeerMessageHeader::TargetClass::SequenceManager) {}

    float phaseTime = 0.25f;     // seconds between two looks at the commands
    float inputDelayTime = 0.1f; // before such a look the other client is told in every frame
    FIELDS(phaseTime, inputDelayTime)

    void Start() override;
    void Update() override;
    void OnReceiveEvent(const EventParam& param) override;

    // The side still has something to do this turn
    bool HasPlayerAction() const { return playerInfo.verifyDecidePriolity > 0; }
    bool HasEnemyAction() const { return enemyInfo.verifyDecidePriolity > 0; }

    // About the last action
    bool IsCurrentActionPlayerTeam() const { return isCurrentActionPlayerTeam; }
    bool IsCurrentActionAttackType() const { return isCurrentActionAttackType; }
    /// It hasn't struck yet, as players see it, or its user still acts. The rules know already what it does.
    bool IsEffectComing() const;
    void ProcessLastHit() { sequencePlayer.ProcessLastHit(); }
    /// Of the skill that is being countered.
    std::int32_t CounterTargetSpeed() const { return counterTargetSpeed; }

    /// Nothing goes on until the other player's client has said something.
    bool IsWaitingForPeer() const;

    // Withdraw what a side wanted to do
    void CancelDecideCommandPlayerTeam() { CancelDecideCommand(playerInfo); }
    void CancelDecideCommandEnemyTeam() { CancelDecideCommand(enemyInfo); }
    void CancelDecideCommandCurrentTeam();
    /// Of the side that doesn't act now. A support skill still comes: another character performs it.
    void CancelDecideCommandOpponentTeam();
    /// Counters that nothing has set off by the end of the turn. Their cosmos are spent.
    void CancelDecideCommandCounterInfo();

private:
    /// A change goes before a charge, and a charge before a skill. Skills add their speed.
    struct CommandPriority {
        static constexpr std::int32_t Through = 1, Skill = 1000, SkillUpperLimit = 10000, CounterSkill = 11000,
                                      Charge = 20000, Change = 30000;
    };
    static constexpr float WATCHDOG_TIME = 60; // seconds, on top of what the other player may use
    using ControlInfo = Sequence::ControlInfo;
    using PhaseInput = Sequence::PhaseInput;
    using ResultAction = Sequence::ResultAction;
    using Step = void (SequenceManager::*)();

    // The steps. Those that end at once call the next.
    void UpdateCommandFirst();
    void UpdateCommandBegin();
    void UpdateCommandPhase();
    void UpdateCommandSync();
    void UpdatePriorityOrderFirst();
    void UpdatePriorityOrderBegin();
    void UpdatePriorityOrderPhase();
    void UpdateActionsFirst();
    void UpdateActionsSetup();
    void UpdateActionsFocus();
    void UpdateActionsCounter();
    void UpdateActionsBegin();
    void UpdateActionsPhase();
    void GoTo(Step next) {
        step = next;
        (this->*next)();
    }
    void BeginCycle();
    bool IsCycleOver();

    // The commands
    void ApplyInputs();
    void ApplyIncapacitated(ControlInfo& info);
    void ApplyTimeUp(ControlInfo& info);
    void Pass(ControlInfo& info, CommandThroughCause cause);
    void ApplyAI(ControlInfo& info);
    void ApplyInputManual(ControlInfo& info);
    void ApplyReplay(ControlInfo& info, const BattleRecorder& recorder) const;
    static void ConvertInputCommand(ControlInfo& info);
    static std::int32_t GetCommandPriority(const TeamManager& team, const ReservedInfo& command);
    static void FixCommandByCancellation(ControlInfo& info);
    static void CancelDecideCommand(ControlInfo& info);

    // The order
    static std::int32_t ReverseChargeSkillSpeedPriority(CommandType type, std::int32_t priority);
    void BreakTie(std::int32_t& player, std::int32_t& enemy) const;
    bool IsSyncDecideCommand() const;

    // The actions
    void BeginAction();
    void BeginJudgmentGame();
    void OnEndJudgmentGame(bool isPlayerWin);
    template <class Visit>
    void VisitSupporters(Visit&& visit) const;
    Sequence::Result MakeCommandResult();
    void PerformChargeSkill(const ReservedInfo& command, ResultAction& own) const;
    void PerformSupportSkill(const ReservedInfo& command, ResultAction& own) const;

    // The counters
    ControlInfo& CounterOf(const ControlInfo& info) {
        return &info == &playerInfo ? counterPlayerInfo : counterEnemyInfo;
    }
    bool IsCurrentSkillDamaging() const;
    bool TriggerCounter(ControlInfo& counter);
    void TakeOver(ControlInfo& counter);
    static void SpendCosmo(const ControlInfo& info);

    // The other client
    bool IsSync() const override { return isSync; }
    PeerMessage CreateSyncMessage() const override;
    void ReceivedSyncMessage(const PeerMessage& message) override;
    static bool TakeCommand(const TeamManager& team, const ReservedInfo& command);
    void Watch(float deltaTime);

    ControlInfo playerInfo, enemyInfo;
    ControlInfo counterPlayerInfo, counterEnemyInfo; // skills that are held back to answer another
    ControlInfo* currentInfo = nullptr;              // the side that acts
    bool isCurrentActionPlayerTeam = false, isCurrentActionAttackType = false;
    bool isCounterInvoke = false; // the current action is a counter that took over
    std::int32_t counterTargetSpeed = 0;
    std::int32_t aiTimeToThink = 0; // seconds of the time to choose
    SequencePlayer sequencePlayer;
    Step step = nullptr;
    float phaseTimer = 0;
    int phaseCounterInTimeCount = 0;     // cycles since the time limit counted last
    bool isSync = false;                 // there is a command to tell the other client
    bool isOrderDecided = true;          // both clients agree on the turn
    PhaseInput toldInput;                // this turn's, as the other client is told
    float watchdogTimer = WATCHDOG_TIME; // for which the other client may still keep this one waiting
};
