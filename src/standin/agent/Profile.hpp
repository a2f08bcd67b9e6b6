#pragma once

#include "protocol/api/Characters.hpp"

namespace StandIn {

/// What others see of a player.
struct Profile {
    Zephyk::Api::String10 name = "Player";
    std::int32_t assistPhraseId = 1, honorId = 1;
    Zephyk::Api::AvatarStatus avatar;
};

/// The number by which players are shown.
Zephyk::Api::String10 PlayerId(std::int64_t uid);
/// What they type to find each other.
std::string FriendCode(std::int64_t uid);

}
