#include "hud/JudgmentGameViewManager.hpp"

#include "battle/BattleManager.hpp"
#include "battle/judgment/JudgmentGameManager.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "hud/HudSound.hpp"

void JudgmentGameViewManager::Start() {
    scoreColor = playerScore->color;
    button->onPress.Add(Bound(this, [] {
        if (!BattleManager::IsExist() || BattleManager::Instance()->IsPaused(PauseHud) ||
            !BattleManager::Instance()->judgmentGameManager->IsChallenge())
            return;
        BattleManager::Instance()->judgmentGameManager->StopGauge();
        PlaySound(SystemSound::Hud_Judgment_Tap);
    }));
}

void JudgmentGameViewManager::Update() {
    if (!BattleManager::IsExist())
        return;
    const JudgmentGameManager& game = *BattleManager::Instance()->judgmentGameManager;
    if (!std::exchange(isRunning, game.isActive()) && isRunning) {
        isDecided = false;
        playerScore->color = enemyScore->color = scoreColor;
        description->SetWord("description");
        captionWords->SetWord("caption");
        caption->Show();
        PlaySound(SystemSound::Hud_Judgment_Start);
    }
    const JudgmentGameManager::Declare &player = game.GetDeclare(true), &enemy = game.GetDeclare(false);
    MoveGauge(game.currentGauge());
    gauge->color = game.IsChallenge() || player.enable ? Color{1, 1, 1} : gaugeToneDownColor;
    // Together: who taps last must not see what he has to beat. A tie is still being broken.
    const bool areKnown = player.enable && enemy.enable && player.score != enemy.score;
    playerScore->SetText(areKnown ? Localized("BTL_0946", {player.score}) : "");
    enemyScore->SetText(areKnown ? Localized("BTL_0947", {enemy.score}) : "");
    if (isRunning && areKnown && !std::exchange(isDecided, true))
        ShowResult(game.isWin());
}

/// It is heard as it turns.
void JudgmentGameViewManager::MoveGauge(float rate) {
    const float before = std::exchange(gauge->fillAmount, rate);
    if (rate == before)
        return;
    const int way = rate == 0 ? 0 : rate > before ? 1 : -1; // the next game begins at 0
    if (way != std::exchange(gaugeDir, way) && way != 0)
        PlaySound(way > 0 ? SystemSound::Hud_Judgment_Gauge_Up : SystemSound::Hud_Judgment_Gauge_Down);
}

void JudgmentGameViewManager::ShowResult(bool isWin) {
    description->SetWord("");
    captionWords->SetWord(isWin ? "judgmentWin" : "judgmentLose");
    caption->Show("B_Hud_Popup_In", true);
    playerScore->color = isWin ? winColor : loseColor;
    enemyScore->color = isWin ? loseColor : winColor;
    PlaySound(isWin ? SystemSound::Hud_Judgment_Win : SystemSound::Hud_Judgment_Lose);
}
