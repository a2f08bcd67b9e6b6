#pragma once

#include <string>

/// Several screens lead to a battle of the story and back: its list, its details, and those where the party changes.
/// Each says where the player goes from there. Once he leaves that way, the battle that he looked at is forgotten, and
/// with it the screen that wanted him back.
struct BattleWay {
    static void GoTo(const std::string& sceneTag);
};
