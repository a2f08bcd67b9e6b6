#pragma once

#include "rules/battle/TeamInfo.hpp"

namespace Zephyk::Api {
struct RatingTopInfoResponse;
}

/// Plays in the place of another player when there is none: a party of the story that is about as strong as the
/// player's. Its name and its rating are made up, and only to be seen.
struct GhostOpponent {
    std::int32_t storyPartyId = 0;
    std::vector<std::int32_t> characterIds, fighterIds; // of the story; the latter are chosen among the former
    TeamInfo team;                                      // all of them

    static GhostOpponent Draw(std::int32_t partyPower, const Zephyk::Api::RatingTopInfoResponse& player);
};
