/*
 * Numbers the sound cues of the battle's interface and plays them through GeneralRoot.
 */
#pragma once

#include "shell/chrome/GeneralRoot.hpp"

/// Cues of the system sheet that only the battle's interface plays.
enum class HudSound {
    CommandPanelTap = 31,
    OpenBattleMenu = 32,
    ActionReady = 33,
    ActionIncapacitated = 34,
    JudgmentStart = 56,
    JudgmentTap = 59,
    JudgmentWin = 60,
    JudgmentLose = 61,
    Fight = 66,
    Win = 67,
    Lose = 68,
    TimeUp = 69,
    CosmoAppear = 70,
    CosmoFillUp = 72,
    CutIn = 91,
    TimeCount = 102,
    ToggleButton = 103
};

// The enum's value is itself the cue number. Where no GeneralRoot exists the call does nothing, so
// callers needn't check.
inline void PlaySound(HudSound sound) {
    if (GeneralRoot::IsExist())
        GeneralRoot::Instance()->PlaySe(static_cast<int>(sound));
}
