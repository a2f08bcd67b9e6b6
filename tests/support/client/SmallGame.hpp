#pragma once

#include "support/client/StandInWorld.hpp"
#include "support/client/TestGame.hpp"

/// The client with the design tables and servers, and with a few small screens that misbehave in all ways.
class SmallGame : public TestGame {
public:
    SmallGame();

    StandInWorld world;
};
