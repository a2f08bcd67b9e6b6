#pragma once

#include <cstdint>
#include <string>
#include <vector>

/// The bonuses that apply to everybody for a while.
struct BuffFunction {
    enum class GameMode { MainStory = 0, SubStory = 1, EventStory = 2, RatingBattle = 4, FriendBattle = 5 };

    static std::vector<std::int32_t> GetBuffIds(GameMode mode);
    static std::string GetBuffName(std::int32_t buffId);
};
