#pragma once

#include "battle/BattleAudience.hpp"
#include "battle/EventDispatcher.hpp"
#include "battle/TurnDigest.hpp"
#include "battle/flow/FlowManager.hpp"
#include "battle/peer/PeerCheckpoint.hpp"
#include "battle/rules/ConditionManager.hpp"
#include "battle/tutorial/Tutorial.hpp"
#include "engine/core/SingletonComponent.hpp"
#include "rules/battle/AttributeCorrelation.hpp"
#include "rules/battle/BattleSetting.hpp"

#include <optional>

class JudgmentGameManager;
class SequenceManager;
class TeamManager;

/// Directs the battle: holds both sides, the bus, the clocks and the phases. There is one only while a battle is
/// loaded.
class BattleManager : public SingletonComponent<BattleManager> {
public:
    /// GuideMoment begins alike.
    enum class TutorialMessage {
        NOTHING,
        EnterCosmoOut,
        ExitPlayerActionAnnounceIn,
        ExitMarrowfallCaptionIn,
        EnterEnemySkillAnnouncePlay
    };

    using Result = BattleResult;

    Maybe<TeamManager> playerTeam, enemyTeam;
    Maybe<SequenceManager> sequenceManager;
    Maybe<JudgmentGameManager> judgmentGameManager;
    FIELDS(playerTeam, enemyTeam, sequenceManager, judgmentGameManager)

    void Update() override;
    void OnDestroy() override;

    // Before the battle
    void SetBattleSetting(BattleSetting setting);
    /// Builds both sides and everything that the first phase needs.
    Routine Initialize();
    void StartBattleFlow();

    // The phases
    FlowRole currentFlowRole() const { return flowMgr.currentFlowRole(); }
    void TransitionBattleFlowByRole(FlowRole role) { flowMgr.TransitionByRole(role, *this); }
    /// Ends the battle with this result; without one when it is Undecided.
    void Terminate(Result result);

    // The bus
    void RegisterEventListener(IEventListener& listener, std::uint32_t request, EventPriority priority) {
        eventDispacher.Register(priority, request, listener);
    }
    void UnregisterEventListener(const IEventListener& listener) { eventDispacher.Unregister(listener); }
    void BroadcastEvent(const EventParam& param) { eventDispacher.Broadcast(param); }
    void BroadcastCharacterDied();

    // The clocks. Requests to pause take effect in the next frame.
    void SetPause(bool enable, std::uint32_t flag);
    /// Now, or from the next frame on.
    bool IsPaused(std::uint32_t flag) const { return ((pauseFlag | requestedPauseFlag) & flag) != 0; }
    float playerDeltaTime() const { return DeltaTime(PausePlayer, playerDeltaTimeMultiplier); }
    float opponentDeltaTime() const { return DeltaTime(PauseOpponent, opponentDeltaTimeMultiplier); }
    float logicDeltaTime() const { return DeltaTime(PauseLogic, logicDeltaTimeMultiplier); }
    float hudDeltaTime() const { return DeltaTime(PauseHud, 1); }
    float battleSystemDeltaTime() const { return DeltaTime(PauseBattle, 1); }
    float systemDeltaTime() const { return deltaTime; } // never stands still

    // The time to choose a command, in seconds
    std::int32_t battleTimer() const { return battleSetting.spec.timeLimit - elapsedBattleTime; }
    bool isTimeStop() const { return battleSetting.spec.timeLimit < 0; }
    void SpendTimer(std::int32_t seconds);
    std::int32_t remaingTurn() const {
        return battleSetting.spec.lastTurn < 0 ? 1000 : battleSetting.spec.lastTurn - currentTurn;
    }

    // The turns
    bool isFirstTurn() const { return currentTurn == 1; }
    bool isLastTurn() const { return battleSetting.spec.lastTurn >= 1 && currentTurn >= battleSetting.spec.lastTurn; }
    /// It alternates: the player has it on odd turns, or on even ones.
    bool HasInitiativeInThisTurn() const { return (currentTurn % 2 != 0) == battleSetting.playerInitiative; }
    void UpdateStandbyBegin();
    void UpdateTurnEnd();
    /// What both sides counted becomes an entry of its own.
    void ConfirmStatistics();

    // The sides
    TeamManager& GetTeam(bool isPlayer) const;
    /// First the one that both players' clients take first. Which is the player's own differs between them.
    std::array<Ref<TeamManager>, 2> TeamsInOrder() const;
    /// So much of the battle's own time.
    Routine Wait(float seconds);
    /// Until both characters on the field have done what they are doing.
    Routine WaitForActiveCharas();
    bool isOnline() const { return battleSetting.spec.mode == BattleSetting::Mode::Online; }
    /// The other side is a player's, or his ghost's.
    bool IsAgainstPlayer() const { return isOnline() || battleSetting.spec.isNetwork; }

    // The result
    /// From then on nothing changes who has won, and whoever fights another player may leave.
    bool IsDecided() const { return battleResult != Result::Undecided; }
    /// A blow has landed. If it has felled the last of a side, that decides the battle at once.
    void DecideByBlow();
    bool isPendingBattleResult() const { return battleResult < Result::Undecided; }
    /// The battle's special aim is reached.
    bool CheckBattleContinuity() const;
    /// For whom the battle is over, by the number of those who stand, also while that is still pending.
    Result FinalResult(int playerAlive, int enemyAlive) const;
    Result FinalResult() const;
    void ModifyResult(int playerAlive, int enemyAlive) { battleResult = FinalResult(playerAlive, enemyAlive); }
    void OnTerminateBattleFlow() { onTerminateBattle(); }

    // Guided battles
    bool isTutorial() const { return battleSetting.spec.mode == BattleSetting::Mode::Tutorial; }
    /// A lesson, in which the player can't go his own way.
    bool isTutorialGuide() const { return isTutorial() && battleSetting.spec.modeParam == BattleSetting::Instruction; }
    /// Until what this moment shows is explained. In other battles that is at once.
    Routine Explain(GuideMoment moment);
    /// From the states of the interface.
    void ReceiveTutorialMessage(TutorialMessage message);
    TutorialMessage LastTutorialMessage() const { return lastTutorialMessage; }

    BattleSetting battleSetting;
    bool isBattleStart = false;
    bool isAutoPlay = false, isFastForward = false; // the player's own switches
    bool isReading = false;                         // what a skill does: the computer waits for him
    bool isPlayingPreview = false;                  // of a skill; its action can end that early
    bool isProblemOccuredWithP2P = false;           // the link to the other client was given up
    PeerCheckpoint checkpoint{*this};
    std::int32_t currentTurn = 0; // 0 before the first
    std::int32_t elapsedBattleTime = 0;
    Result battleResult = Result::Undecided;
    float playerDeltaTimeMultiplier = 1, opponentDeltaTimeMultiplier = 1, logicDeltaTimeMultiplier = 1;
    float fastForwardTimeMultiplier = 1;
    std::optional<ConditionManager> conditionManager;
    std::optional<AttributeCorrelation> attributeCorrelation;
    std::unique_ptr<BattleAudience> audience = std::make_unique<BattleAudience>();
    FlushTiming abilitiesTold = FlushTiming::Anytime;
    std::unique_ptr<Tutorial> tutorial; // of a guided battle
    Event onTerminateBattle;
    TurnDigest turnDigest;

private:
    float DeltaTime(std::uint32_t pause, float multiplier) const {
        return (pauseFlag & pause) == pause ? 0 : deltaTime * multiplier * fastForwardTimeMultiplier;
    }
    bool SharpenWinLoseJudg() const;
    Result ResultByTimeup(int playerAlive, int enemyAlive) const;

    EventDispatcher eventDispacher;
    FlowManager flowMgr;
    float deltaTime = 0;
    std::uint32_t pauseFlag = 0, requestedPauseFlag = 0;
    TutorialMessage lastTutorialMessage = TutorialMessage::NOTHING;
};
