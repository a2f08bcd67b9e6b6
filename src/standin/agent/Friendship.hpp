#pragma once

#include "protocol/api/Characters.hpp"
#include "standin/Player.hpp"

#include <optional>

namespace StandIn {

/// A character likes the player more, and thanks him for each level with a present. Ten levels are a lap, after which
/// the points begin anew. Nothing for a character without friends.
std::optional<Zephyk::Api::FriendshipPointStatus> Befriend(Player& player, std::int32_t characterId,
                                                           std::int32_t points);

}
