#pragma once

#include "support/engine/TestEngine.hpp"

#include <random>
#include <string>

/// A player's fingers on the widgets: they tap, hold, swipe and pinch, while buttons are switched off under them and
/// the app goes to the background.
class RandomFingers {
public:
    RandomFingers(TestEngine& game, std::mt19937& random) : game(game), random(random) {}

    /// One move, over a few frames. A finger may stay down. Returns the move's name.
    std::string Play();
    void LetGo();

    /// What is wrong once all have let go; empty when nothing is.
    std::string Faults();

private:
    int Below(int limit) { return static_cast<int>(random() % static_cast<unsigned>(limit)); }
    Vector2 Somewhere();
    void Swipe();
    void SwitchOffUnder();
    void LeaveApp();

    TestEngine& game;
    std::mt19937& random;
};
