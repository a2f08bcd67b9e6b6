#pragma once

#include <string>

/// Several screens lead to a battle of the story and back: its list, its details, and those where the party changes.
/// Each says where the player goes from there. Once he leaves that way, the battle that he looked at is forgotten. So
/// is the screen that wants him back, unless he goes to fight: then that is where he returns to.
struct BattleWay {
    static void GoTo(const std::string& sceneTag);
    /// To the screen that wants the player back, such as one that sent him for what it lacks. False when none does.
    static bool Return();
};
