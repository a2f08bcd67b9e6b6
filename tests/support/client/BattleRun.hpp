#pragma once

#include "battle/BattleManager.hpp"
#include "support/client/DataBase.hpp"

#include <functional>
#include <memory>
#include <random>

/// The game's content, but no character plays anything: all that they do is over at once.
Content BareBattleContent();

/// One battle of a seed: its fighters, their abilities and all commands follow from that. However it is run, it must
/// turn out the same.
struct BattleRun {
    std::int32_t seed = 0;
    bool areSidesSwapped = false; // as the other player's client sees it
    bool isBare = false;          // no character plays anything
    std::function<double()> frameTime = [] { return 1.0 / 60; };

    struct Outcome {
        bool hasEnded = false;
        std::vector<TurnDigest::Line> digest;
        std::vector<std::string> log; // what went wrong
        double fightSeconds = 0;      // that the machine took, without building the sides
    };
    Outcome Play() const;
};

/// Seconds between the frames of a device that has other things to do.
std::function<double()> UnevenFrameTime(unsigned seed);

/// The same battle at 60 frames a second, at uneven frame times, from the other side and bare. What differs or hangs;
/// empty when nothing does.
std::string FindDifference(std::int32_t seed);
