#pragma once

#include "support/client/StandInWorld.hpp"
#include "support/client/TestGame.hpp"

/// The client with the design tables and servers, and with a few small screens that misbehave in all ways.
class SmallGame : public TestGame {
public:
    enum class Screens { Small, Real }; // whether some small ones take the place of the home screen and of others

    explicit SmallGame(Screens screens = Screens::Small);

    StandInWorld world;
};
