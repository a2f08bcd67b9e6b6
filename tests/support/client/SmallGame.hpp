#pragma once

#include "support/engine/TestEngine.hpp"

/// The client's shell with a few small screens that misbehave in all ways.
class SmallGame : public TestEngine {
public:
    SmallGame();
};
