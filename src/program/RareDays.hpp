#pragma once

#include "devtools/PictureTour.hpp"
#include "standin/World.hpp"
#include "standin/data/DataServer.hpp"

/// What comes to a player only once in a while, because the servers say so: the tour lives through it, too.
class RareDays {
public:
    RareDays(PictureTour& tour, StandIn::World& world, StandIn::DataServer& data, std::int64_t uid)
        : tour(tour), world(world), data(data), uid(uid) {}

    /// He is about to reach much at once. Before he starts the game.
    void Begin();
    /// From home, and back there.
    void LiveThrough();

private:
    void LoseOnceMore();
    void RiseInRank();
    void FindServersClosed();

    PictureTour& tour;
    StandIn::World& world;
    StandIn::DataServer& data;
    const std::int64_t uid; // of the player
};
