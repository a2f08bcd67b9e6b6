#pragma once

#include "standin/Player.hpp"

namespace StandIn {

/// What the campaigns that run now add to the spoils of a battle. Clients announce them from the same tables.
class Campaigns {
public:
    enum class Gain : std::int32_t {
        Experience,
        Money,
        Items,
        Friendship,
        Points,
        All = 6
    }; // as the tables number them

    Campaigns(Player& player, std::int32_t storyId);

    /// The amount with its bonus.
    std::int64_t Raise(Gain gain, std::int64_t amount) const;

private:
    static constexpr std::int64_t WHOLE = 10'000;

    std::map<Gain, std::int64_t> rates; // in ten-thousandths
};

}
