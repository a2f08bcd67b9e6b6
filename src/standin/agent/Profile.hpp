#pragma once

#include "protocol/api/Characters.hpp"

#include <map>
#include <string>

namespace StandIn {

/// What others see of a player.
struct Profile {
    bool isCreated = false; // by the player's own client
    Zephyk::Api::String10 name = "Player";
    std::int32_t assistPhraseId = 0, honorId = 1;
    std::int64_t lastSeen = 0; // in Unix milliseconds; 0 for who is always there
    Zephyk::Api::AvatarStatus avatar;
    std::map<std::int32_t, std::int32_t> battleStyles;  // by the characters' ids
    std::map<std::int64_t, std::string> unreadMessages; // of the game's makers, by their ids
    FIELDS(isCreated, name, assistPhraseId, honorId, lastSeen, avatar, battleStyles, unreadMessages)
};

/// The number by which players are shown.
Zephyk::Api::String10 PlayerId(std::int64_t uid);
/// What they type to find each other.
std::string FriendCode(std::int64_t uid);

}
