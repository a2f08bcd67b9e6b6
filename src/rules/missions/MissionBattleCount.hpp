#pragma once

#include "protocol/messages/growth/MissionMessages.hpp"

struct FoughtBattle;

/// What a battle counts for missions.
struct MissionBattleCount {
    static std::vector<Zephyk::Api::MissionProgressBulk> GetCount(const FoughtBattle& battle);
};
