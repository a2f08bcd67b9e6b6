#pragma once

#include "battle/BattleManager.hpp"
#include "protocol/messages/growth/MissionMessages.hpp"

namespace Stats {
class Manager;
}

/// A battle that is over, as missions see it.
struct FoughtBattle {
    struct Team {
        const Stats::Manager* stats = nullptr; // guided battles have none, and count for nothing
        std::vector<CharacterMasterProxy> battleCharacters;
    };

    Team player, opponent;
    BattleManager::Result result = BattleManager::Result::Lose;
    std::int32_t storyId = -1; // none in battles between players
};

/// What a battle counts for missions.
struct MissionBattleCount {
    /// It also asks the director, which must still be there.
    static std::vector<Zephyk::Api::MissionProgressBulk> GetCount(const FoughtBattle& battle);
};
