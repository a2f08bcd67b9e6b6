#pragma once

#include "battle/EventDispatcher.hpp"
#include "battle/sequence/SequencePlayer.hpp"
#include "engine/core/Component.hpp"

/// The turn: takes the command of each side, decides who goes first, then steps one action after the other. The phases
/// of the battle start its steps and wait for what it broadcasts.
class SequenceManager : public Component, public IEventListener {
public:
    float phaseTime = 0.25f; // seconds between two looks at the commands
    FIELDS(phaseTime)

    void Start() override;
    void Update() override;
    void OnReceiveEvent(const EventParam& param) override;

    // The side still has something to do this turn
    bool HasPlayerAction() const { return playerInfo.verifyDecidePriolity > 0; }
    bool HasEnemyAction() const { return enemyInfo.verifyDecidePriolity > 0; }

    // About the last action
    bool IsCurrentActionPlayerTeam() const { return isCurrentActionPlayerTeam; }
    bool IsCurrentActionAttackType() const { return isCurrentActionAttackType; }
    void ProcessLastHit() { sequencePlayer.ProcessLastHit(); }

    // Withdraw what a side wanted to do
    void CancelDecideCommandPlayerTeam() { CancelDecideCommand(playerInfo); }
    void CancelDecideCommandEnemyTeam() { CancelDecideCommand(enemyInfo); }
    void CancelDecideCommandCurrentTeam();
    /// Of the side that doesn't act now. A support skill still comes: another character performs it.
    void CancelDecideCommandOpponentTeam();

    /// How a tie of skills ended.
    void OnEndJudgmentGame(bool isPlayerWin);

private:
    /// A change goes before a charge, and a charge before a skill. Skills add their speed.
    struct CommandPriority {
        static constexpr std::int32_t Through = 1, Skill = 1000, SkillUpperLimit = 10000, CounterSkill = 11000,
                                      Charge = 20000, Change = 30000;
    };
    using ControlInfo = Sequence::ControlInfo;
    using ResultAction = Sequence::ResultAction;
    using Step = void (SequenceManager::*)();

    // The steps. Those that end at once call the next.
    void UpdateCommandFirst();
    void UpdateCommandBegin();
    void UpdateCommandPhase();
    void UpdateCommandSync();
    void UpdatePriorityOrderFirst();
    void UpdatePriorityOrderPhase();
    void UpdateActionsFirst();
    void UpdateActionsSetup();
    void UpdateActionsFocus();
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
    void ApplyInputManual(ControlInfo& info);
    static void ConvertInputCommand(ControlInfo& info);
    static std::int32_t GetCommandPriority(const TeamManager& team, const ReservedInfo& command);
    static void FixCommandByCancellation(ControlInfo& info);
    static void CancelDecideCommand(ControlInfo& info);

    // The order
    std::int32_t ReverseChargeSkillSpeedPriority(const Sequence::PhaseInput& input) const;
    void BreakTie(std::int32_t& player, std::int32_t& enemy) const;

    // The actions
    void BeginAction();
    void PlayJudgmentGame();
    Sequence::Result MakeCommandResult() const;
    static void PerformChargeSkill(TeamManager& team, const ReservedInfo& command, ResultAction& own);
    static void PerformSupportSkill(TeamManager& team, const ReservedInfo& command, ResultAction& own);

    ControlInfo playerInfo, enemyInfo;
    ControlInfo* currentInfo = nullptr; // the side that acts
    bool isCurrentActionPlayerTeam = false, isCurrentActionAttackType = false;
    SequencePlayer sequencePlayer;
    Step step = nullptr;
    float phaseTimer = 0;
    int phaseCounterInTimeCount = 0; // cycles since the time limit counted last
};
