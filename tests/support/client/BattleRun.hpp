#pragma once

#include "battle/BattleManager.hpp"
#include "support/client/DataBase.hpp"

#include <functional>
#include <memory>
#include <random>

/// What the actions of characters name, seen or not.
TypeTable BattleTypes();
Content BattleContent();
/// The game's content, but no character plays anything: all that they do is over at once.
Content BareBattleContent();

/// One battle of a seed: its fighters, their abilities and all commands follow from that. However it is run, it must
/// turn out the same.
struct BattleRun {
    std::int32_t seed = 0;
    bool areSidesSwapped = false; // as the other player's client sees it
    bool isBare = false;          // no character plays anything
    std::function<double()> frameTime = [] { return 1.0 / 60; };
    /// Two full teams of one level fight as the game's own AI would have it, with nothing but the abilities of the
    /// tables.
    bool isByComputer = false;
    bool isEnemyForged = false; // by another player's client
    int socket = -1;            // to the process in which the other player's client fights the same battle
    bool isLinkSilent = false;  // it says nothing, although the link is up

    struct Outcome {
        bool hasEnded = false;
        std::vector<TurnDigest::Line> digest;
        std::vector<std::int32_t> counts; // the statistics of both sides
        std::vector<std::string> log;     // what went wrong
        int linkErrors = 0;               // how often the battle gave up the link
        double fightSeconds = 0;          // of the processor, without building the sides
    };
    Outcome Play() const;
};

/// Seconds between the frames of a device that has other things to do.
std::function<double()> UnevenFrameTime(unsigned seed);

/// The battle in steps of half a second, in which no character plays anything. Asked for again it isn't fought again.
const BattleRun::Outcome& FightBare(std::int32_t seed);

/// The battle fought by two processes over a bad link, against the one that a single client fights for both.
std::string FindPeerDifference(std::int32_t seed, bool isLinkSilent = false);

/// The same battle at 60 frames a second, at uneven frame times, from the other side and bare. What differs or hangs;
/// empty when nothing does.
std::string FindDifference(std::int32_t seed);
