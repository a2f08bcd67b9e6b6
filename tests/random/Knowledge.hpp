#pragma once

#include "standin/World.hpp"

#include <string>

/// What the client believes of its player and the servers know better. Empty when they agree.
std::string WrongBeliefs(StandIn::World& world, std::int64_t uid);
