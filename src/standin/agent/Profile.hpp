#pragma once

#include "protocol/api/Characters.hpp"

namespace StandIn {

/// What others see of a player.
struct Profile {
    Zephyk::Api::String10 name = "Player";
    std::int32_t assistPhraseId = 1, honorId = 1;
    Zephyk::Api::AvatarStatus avatar;
};

/// The code by which players are shown and found.
Zephyk::Api::String10 PlayerId(std::int64_t uid);

}
