#pragma once

struct BattleWay {
    /// From a battle to the screen that sent the player there for what it lacks. False when none has, or when he has
    /// left that way since.
    static bool Return();
};
