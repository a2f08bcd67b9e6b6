#pragma once

#include "engine/core/SingletonComponent.hpp"
#include "engine/ui/Toolkit.hpp"
#include "hud/BattleButtonExpansion.hpp"
#include "hud/HudPopup.hpp"
#include "shell/widgets/TextExpansion.hpp"
#include "shell/widgets/WordImage.hpp"

/// The gauge of the mini-game, which swings until it is tapped, and what each side has reached.
class JudgmentGameViewManager : public SingletonComponent<JudgmentGameViewManager> {
public:
    Ref<BattleButtonExpansion> button;
    Ref<Image> gauge;
    Ref<HudPopup> caption; // what it is about, and in the end who has won
    Ref<WordImage> captionWords, description;
    Ref<TextExpansion> playerScore, enemyScore;
    Color gaugeToneDownColor{0.5f, 0.5f, 0.5f}; // while a tap does nothing
    Color winColor, loseColor;                  // of the scores
    FIELDS(button, gauge, caption, captionWords, description, playerScore, enemyScore, gaugeToneDownColor, winColor,
           loseColor)

    void Start() override;
    void Update() override;

private:
    void MoveGauge(float rate);
    void ShowResult(bool isWin);

    Color scoreColor; // until it is decided
    bool isRunning = false, isDecided = false;
    int gaugeDir = 0; // above 0 as it rises, below as it falls
};
