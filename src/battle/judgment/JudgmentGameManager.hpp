#pragma once

#include "battle/peer/PeerSync.hpp"
#include "engine/animation/AnimationCurve.hpp"

class BattleManager;
class BattleRecorder;
class TeamManager;

/// Decides who acts first when two skills are equally fast: each player stops a gauge that swings, and the higher score
/// wins. The scores are decisions from outside, as commands are; everything that follows from them is the same for both
/// clients.
class JudgmentGameManager : public Component, public PeerSync {
public:
    enum class ForceResult { OFF, WIN, LOSE }; // for the player, against the computer

    struct Declare {
        bool enable = false; // the side has stopped its gauge
        std::int32_t score = 0;
        float time = 0; // that it took
    };

    /// Seconds of each stage.
    struct TimeSettings {
        float introTime = 0.5f, captionTime = 1, descriptionTime = 1.5f;
        float limitTime = 5; // to stop the gauge
        float syncWaitTime = 1, resultTime = 1.5f;
        FIELDS(introTime, captionTime, descriptionTime, limitTime, syncWaitTime, resultTime)
    };

    JudgmentGameManager() : PeerSync(PeerMessageHeader::TargetClass::JudgmentGameManager) {}

    TimeSettings timeSettings;
    AnimationCurve baseGaugeSpeed{{{0, 0, 2, 2}, {0.5f, 1, 2, -2}, {1, 0, -2, -2}}}; // how full it is on its way
    FIELDS(timeSettings, baseGaugeSpeed)

    void Update() override;

    void Activate();
    /// Without an end nobody is told who has won.
    void Deactivate(bool isOnEnd);
    bool isActive() const { return isRunning; }
    bool isWin() const { return declares[PLAYER].score > declares[ENEMY].score; }
    /// The other player's score is all that is missing.
    bool IsWaitingForPeer() const { return isRunning && declares[PLAYER].enable && !declares[ENEMY].enable; }

    // The gauge
    float currentGauge() const { return gauge; }
    /// The player can stop it now.
    bool IsChallenge() const { return isChallenge; }
    /// The player taps.
    void StopGauge();
    /// The first score of a side counts.
    void DeclareScore(std::int32_t score, float time, bool isPlayer);
    const Declare& GetDeclare(bool isPlayer) const { return declares[isPlayer ? PLAYER : ENEMY]; }

    EventOf<bool> onEnd; // whether the player has won
    ForceResult forceResult = ForceResult::OFF;

private:
    static constexpr std::size_t PLAYER = 0, ENEMY = 1;

    Routine Play(Ref<BattleManager> battle);
    Routine Wait(float seconds);
    Routine DeclareEnemy(std::int32_t scoreMin, std::int32_t scoreMax, float waitTimeRate);
    void BeginDeclareEnemy();
    void UpdateGauge();
    void DecideResult();
    /// As this game was played when the battle was recorded.
    void DeclareRecorded(const BattleRecorder& recorder);
    void RewardWinner(BattleManager& battle) const;

    bool IsSync() const override { return declares[PLAYER].enable; }
    PeerMessage CreateSyncMessage() const override;
    void ReceivedSyncMessage(const PeerMessage& message) override;

    std::array<Declare, 2> declares;
    std::int32_t currentTurn = 0; // of the game
    std::size_t gameCount = 0;    // in this battle
    bool isRunning = false, isGaugeMoving = false, isChallenge = false;
    float timer = 0; // of the challenge
    float gauge = 0, currentGaugeTimer = 0, speedRate = 1;
};
