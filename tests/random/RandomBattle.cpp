// Fights random battles, each in four ways, which must turn out the same, and by two clients, which must see the same:
// `random-battle <first seed> <count>`. With `computer` behind that, the game's own AI plays both sides, once, and the
// program tells how long they last. With `digests` it only prints how each battle goes, to compare two processors.

#include "support/client/BattleRun.hpp"

#include <cstdio>
#include <cstdlib>
#include <map>

namespace {

std::string FindFault(std::int32_t seed) {
    const std::string fault = FindDifference(seed);
    return fault.empty() ? FindPeerDifference(seed) : fault;
}

void PrintDigests(int first, int battles) {
    for (int seed = first; seed < first + battles; seed++) {
        const BattleRun::Outcome& outcome = FightBare(seed);
        std::printf("battle %d%s\n", seed, outcome.hasEnded && outcome.log.empty() ? "" : " went wrong");
        for (const TurnDigest::Line& line : outcome.digest)
            std::puts(line.ToString().c_str());
    }
}

}

int main(int count, char** arguments) {
    const int first = count > 1 ? std::atoi(arguments[1]) : 0;
    const int battles = count > 2 ? std::atoi(arguments[2]) : 100;
    const std::string mode = count > 3 ? arguments[3] : "";
    const bool isByComputer = mode == "computer";
    if (mode == "digests")
        return PrintDigests(first, battles), 0;
    int faults = 0;
    std::map<std::int32_t, int> countByTurns;
    for (int seed = first; seed < first + battles; seed++) {
        std::string fault = isByComputer ? "" : FindFault(seed);
        if (fault.empty()) {
            const BattleRun::Outcome outcome =
                isByComputer
                    ? BattleRun{.seed = seed, .isBare = true, .frameTime = [] { return 0.5; }, .isByComputer = true}
                          .Play()
                    : FightBare(seed);
            countByTurns[outcome.digest.empty() ? 0 : outcome.digest.back().turn]++;
            if (!outcome.hasEnded || !outcome.log.empty())
                fault = "battle " + std::to_string(seed) + ": " + (outcome.log.empty() ? "hangs" : outcome.log.front());
        }
        if (!fault.empty()) {
            faults++;
            std::puts(fault.c_str());
        }
    }
    for (const auto& [turns, count] : countByTurns)
        std::printf("%d of %d turns\n", count, turns);
    std::printf("%d of %d battles were right\n", battles - faults, battles);
    return faults > 0;
}
