#pragma once

#include "standin/StandInServers.hpp"

/// Stand-in servers that the running game plays on, with a player who is known there.
class StandInWorld {
public:
    static constexpr std::int64_t UID = 7;

    /// Once the game has started.
    explicit StandInWorld(const StandIn::Server::Options& options = {});

    /// What the server holds of the player, by its kind.
    template <class State>
    State Get() {
        const auto lock = servers.world.Lock();
        return servers.world.GetPlayer(UID).Get<State>();
    }

    StandIn::StandInServers servers;
};
