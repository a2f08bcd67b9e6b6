/*
 * Copies the gauge and both declared scores of the judgment game to the screen each frame, and
 * hands a press on the button to StopGauge, which decides whether it counts.
 */
#include "battle/hud/JudgmentGameViewManager.hpp"

#include "battle/BattleManager.hpp"
#include "battle/judgment/JudgmentGameManager.hpp"
#include "engine/format/Format.hpp"

void JudgmentGameViewManager::Start() {
    button->onPress.Add(Bound(this, [] {
        if (BattleManager::IsExist())
            BattleManager::Instance()->judgmentGameManager->StopGauge();
    }));
}

void JudgmentGameViewManager::Update() {
    if (!BattleManager::IsExist())
        return;
    const JudgmentGameManager& game = *BattleManager::Instance()->judgmentGameManager;
    gauge->fillAmount = game.currentGauge();
    // A side that hasn't declared yet shows an empty text; a score of 1234 shows as 1,234.
    const auto show = [&game](TextExpansion& text, bool isPlayer) {
        const JudgmentGameManager::Declare& declare = game.GetDeclare(isPlayer);
        text.SetText(declare.enable ? Format("{0:#,0}", {declare.score}) : "");
    };
    show(*playerScore, true);
    show(*enemyScore, false);
}
