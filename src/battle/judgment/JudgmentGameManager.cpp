/*
 * Runs a timed contest in which each side declares a score. Activate resets the state and starts
 * Play, which goes through intro, gauge, declarations, result and reward and ends in Deactivate,
 * while Update moves the gauge. Scores from the player, the computer, a recording or the other
 * client all pass through DeclareScore, and the player's own sets off the computer or the message
 * to the peer. Play waits for the enable flags in declares, which link it to all of these.
 */
#include "battle/judgment/JudgmentGameManager.hpp"

#include "battle/BattleManager.hpp"
#include "battle/action/ActionNames.hpp"
#include "battle/replay/BattleRecorder.hpp"
#include "battle/rules/Calculator.hpp"
#include "battle/team/TeamManager.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/math/FreeRandom.hpp"

#include <algorithm>
#include <cmath>

using Calculator::Status;

namespace {

// Bounds of the score before ScoreOf applies the team's status, for the player and the computer
// alike.
constexpr std::int32_t tapScoreMin = 50, tapScoreMax = 1000;
constexpr float autoPlayStopTimeRate = 0.5f; // of the time limit, at the earliest
constexpr float autoPlayLeastGauge = 0.5f;   // nobody would stop it nearly empty

enum MessageType : std::uint8_t { ScoreMessage, ResponseMessage };

float Delta() {
    return BattleManager::Instance()->logicDeltaTime();
}

std::int32_t ScoreOf(const TeamManager& team, float baseScore) {
    return Status::MarrowfallScore(*team.status, team.activeCharaIndex, baseScore);
}

}

void JudgmentGameManager::Update() {
    // Stands outside the condition because messages still have to be exchanged after the game has
    // ended.
    UpdatePeerSync(Clock().DeltaTime());
    if (isRunning && isGaugeMoving && !declares[PLAYER].enable)
        UpdateGauge();
}

void JudgmentGameManager::Activate() {
    if (isRunning)
        return;
    BattleManager& battle = *BattleManager::Instance();
    isRunning = true;
    // DeclareRecorded looks up its scores by this count, so it must go up once for each game.
    gameCount++;
    currentTurn = battle.currentTurn;
    declares = {};
    gauge = currentGaugeTimer = 0;
    constexpr float SLOWEST = 0.21f, FASTEST = 1000;
    const float buff =
        battle.playerTeam->status->Buff(battle.playerTeam->activeCharaIndex, Btl::Condition::MarrowfallSpeed);
    // The buff counts in percent, and the speed is rounded to whole percents. A draw of 1.1 with a
    // buff of 20 gives 1.1 * 1.2 * 100 = 132, a speedRate of 1.32. The clamp keeps a strong
    // negative buff from stopping the gauge or turning it back.
    const float percent = std::nearbyint(FreeRandom::Next(0.8f, 1.2f) * (1 + buff * 0.01f) * 100);
    speedRate = std::clamp(percent * 0.01f, SLOWEST, FASTEST);
    StartCoroutine(Play(&battle));
}

// Stops Play and a computer that is still waiting. The declares stay, because onEnd is told the
// result and the score may still have to be sent. With isOnEnd false the game ends without a word
// to onEnd.
void JudgmentGameManager::Deactivate(bool isOnEnd) {
    StopAllCoroutines();
    isRunning = isGaugeMoving = isChallenge = false;
    if (isOnEnd)
        onEnd(isWin());
}

Routine JudgmentGameManager::Play(Ref<BattleManager> battle) {
    CharacterBase& player = battle->playerTeam->activeChara();
    player.PlayAction(ActionNames::MARROWFALL_READY, 0, true);
    battle->enemyTeam->activeChara().PlayDefaultAction();
    co_yield Wait(timeSettings.introTime);
    battle->audience->ShowJudgmentGame(true);
    co_yield Wait(timeSettings.captionTime);
    co_yield battle->Explain(GuideMoment::ExitMarrowfallCaptionIn);
    // The gauge moves already during the description, but StopGauge refuses until isChallenge is
    // set.
    isGaugeMoving = true;
    co_yield Wait(timeSettings.descriptionTime);
    battle->audience->ShowJudgmentTimer(true);

    isChallenge = true;
    // Declares for both sides at once, so the loop below ends before its first pass.
    if (const Ref<BattleRecorder> recorder = BattleRecorder::For(BattleRecorder::ReplayMode::Play))
        DeclareRecorded(*recorder);
    for (timer = 0; !declares[PLAYER].enable; timer += Delta()) {
        // With a limit of 10 seconds, automatic play stops after 5 at the earliest, and then only
        // once the gauge is at least half full. The limit stops it in any case.
        const bool mustAutoStop =
            battle->isAutoPlay && timer >= timeSettings.limitTime * autoPlayStopTimeRate && gauge >= autoPlayLeastGauge;
        if (mustAutoStop || timer >= timeSettings.limitTime)
            StopGauge();
        else
            co_yield NextFrame;
    }
    isChallenge = false;
    battle->audience->ShowJudgmentTimer(false);
    if (battle->battleSetting.spec.isNetwork)
        co_yield Wait(timeSettings.syncWaitTime);
    while (!declares[ENEMY].enable)
        co_yield NextFrame;

    // Has to come before the scores are recorded and isWin() is asked, since it may still change
    // one of them to break a tie.
    DecideResult();
    if (const Ref<BattleRecorder> recorder = BattleRecorder::For(BattleRecorder::ReplayMode::Record))
        recorder->AddScores(declares[PLAYER].score, declares[ENEMY].score);
    battle->playerTeam->activeChara().PlayAction(isWin() ? ActionNames::MARROWFALL_WIN : ActionNames::MARROWFALL_LOSE,
                                                 0, true);
    co_yield Wait(timeSettings.resultTime);
    RewardWinner(*battle);
    battle->audience->ShowJudgmentGame(false);
    // Stops all coroutines, this one included, so it must stay the last step.
    Deactivate(true);
}

Routine JudgmentGameManager::Wait(float seconds) {
    for (float passed = 0; passed < seconds; passed += Delta())
        co_yield NextFrame;
}

// A pass that runs beyond 1 is shown at exactly 1 for one frame and starts again in the next. From
// 0.95 with a step of 0.1 the gauge is read at 1, then at 0.1. At a speedRate of 1 a pass takes
// about a second.
void JudgmentGameManager::UpdateGauge() {
    if (currentGaugeTimer >= 1)
        currentGaugeTimer = 0;
    currentGaugeTimer += Delta() * speedRate;
    gauge = baseGaugeSpeed.Evaluate(std::min(1.0f, currentGaugeTimer));
}

void JudgmentGameManager::StopGauge() {
    if (!isChallenge || declares[PLAYER].enable)
        return;
    // A gauge of 0.5 gives 525, halfway between 50 and 1000.
    const float base = std::lerp(float(tapScoreMin), float(tapScoreMax), std::clamp(gauge, 0.0f, 1.0f));
    DeclareScore(ScoreOf(*BattleManager::Instance()->playerTeam, base),
                 std::clamp(timer, 0.01f, timeSettings.limitTime), true);
}

void JudgmentGameManager::DeclareScore(std::int32_t score, float time, bool isPlayer) {
    Declare& declare = declares[isPlayer ? PLAYER : ENEMY];
    // The first score of a side stands. Repeated messages and a computer that comes after a
    // recorded score change nothing.
    if (!isRunning || declare.enable)
        return;
    declare = {true, score, time};
    if (!isPlayer)
        return;
    if (BattleManager::Instance()->battleSetting.spec.isNetwork)
        Sync(REPEATS);
    else
        BeginDeclareEnemy();
}

void JudgmentGameManager::BeginDeclareEnemy() {
    const TeamInfo& enemy = BattleManager::Instance()->enemyTeam->teamInfo;
    const std::int32_t scoreMin = std::clamp(enemy.aiDataMarrowfallMin, tapScoreMin, tapScoreMax);
    // Keeps the range in order: a minimum of 600 with a maximum of 400 makes both 600.
    const std::int32_t scoreMax = std::max(scoreMin, std::clamp(enemy.aiDataMarrowfallMax, tapScoreMin, tapScoreMax));
    StartCoroutine(DeclareEnemy(scoreMin, scoreMax, float(FreeRandom::Next(0, enemy.aiDataTimeRateToThink)) / 100));
}

/// The computer stops its gauge at a time of its own, which may have passed already.
Routine JudgmentGameManager::DeclareEnemy(std::int32_t scoreMin, std::int32_t scoreMax, float waitTimeRate) {
    Declare& player = declares[PLAYER];
    // Moves the range to the wanted side of the player's score. For a player at 700 and a range of
    // 300 to 600, LOSE makes it 701 to 701.
    if (forceResult == ForceResult::LOSE) {
        scoreMin = std::max(scoreMin, player.score + 1);
        scoreMax = std::max(scoreMin, scoreMax);
    } else if (forceResult == ForceResult::WIN) {
        scoreMax = std::max(scoreMin, player.score - 1);
        // There is no room below the player, so the player's score is raised instead. At 200
        // against a minimum of 300 it becomes 301.
        if (scoreMax == scoreMin)
            player.score = std::max(player.score, scoreMin) + 1;
    }
    const float stopTime = timeSettings.limitTime * waitTimeRate;
    // Counts on from the moment when the player stopped. With a stopTime of 4 and a player who
    // stopped at 6 there is no wait.
    for (float time = player.time; time < stopTime; time += Delta())
        co_yield NextFrame;
    const auto base = float(FreeRandom::Next(scoreMin, scoreMax));
    DeclareScore(ScoreOf(*BattleManager::Instance()->enemyTeam, base), stopTime, false);
}

/// The side that has the initiative wins a tie.
void JudgmentGameManager::DecideResult() {
    if (declares[PLAYER].score != declares[ENEMY].score)
        return;
    const bool isPlayerFirst = BattleManager::Instance()->HasInitiativeInThisTurn();
    Declare& first = declares[isPlayerFirst ? PLAYER : ENEMY];
    // Lowers the other side by one, so 700 to 700 becomes 700 to 699. At 50 or less the first is
    // raised instead, which keeps the other from falling below the least score: 50 to 50 becomes
    // 51 to 50.
    if (first.score > tapScoreMin)
        declares[isPlayerFirst ? ENEMY : PLAYER].score--;
    else
        first.score++;
}

void JudgmentGameManager::DeclareRecorded(const BattleRecorder& recorder) {
    for (const bool isPlayer : {false, true}) // the player's would set the computer off
        DeclareScore(recorder.FindScore(gameCount, isPlayer), timeSettings.limitTime, isPlayer);
}

void JudgmentGameManager::RewardWinner(BattleManager& battle) const {
    TeamManager& winner = battle.GetTeam(isWin());
    winner.statsMgr.AddPhaseLog(Stats::Counter::JudgmentGameWin);
    winner.OpponentTeam->statsMgr.AddPhaseLog(Stats::Counter::JudgmentGameLose);
    winner.abilityManager.TriggerAbilitiesOf(AbilityManager::AllMembers, AbilityTrigger::MarrowfallWin);
}

PeerMessage JudgmentGameManager::CreateSyncMessage() const {
    const Declare& own = declares[PLAYER];
    return MakeMessage(JudgmentGameMessage{.value = own.score, .turn = currentTurn, .time = own.time}, ScoreMessage);
}

/// The score goes on being told until the other client has answered after the end of the game.
void JudgmentGameManager::ReceivedSyncMessage(const PeerMessage& message) {
    if (message.header.messageType == ScoreMessage) {
        const auto score = PeerWire::Read<JudgmentGameMessage>(message.body);
        // A score of another turn is dropped without an answer. That includes one that arrives
        // before Activate has set currentTurn, so the other client has to tell it again.
        if (!score || score->turn != currentTurn)
            return;
        // The most that the enemy's team could reach with a full gauge, by this client's own
        // knowledge of its status.
        const std::int32_t highest = ScoreOf(*BattleManager::Instance()->enemyTeam, tapScoreMax);
        DeclareScore(std::clamp(score->value, 1, highest), score->time, false);
        // Answers even if the score was known already, because an earlier answer may not have
        // arrived.
        SendMessage(MakeMessage(JudgmentGameResponseMessage{currentTurn}, ResponseMessage), REPEATS);
    } else if (message.header.messageType == ResponseMessage) {
        const auto response = PeerWire::Read<JudgmentGameResponseMessage>(message.body);
        // Clearing the flags while the game runs would open it for a second declaration, so an
        // answer counts only after the end. The scores themselves remain.
        if (response && response->turn == currentTurn && !isRunning)
            declares[PLAYER].enable = declares[ENEMY].enable = false;
    }
}
