// Fights random battles, each in four ways that must turn out the same, and tells how long they last:
// `random-battle <first seed> <count>`.

#include "support/client/BattleRun.hpp"

#include <cstdio>
#include <cstdlib>
#include <map>

int main(int count, char** arguments) {
    const int first = count > 1 ? std::atoi(arguments[1]) : 0;
    const int battles = count > 2 ? std::atoi(arguments[2]) : 100;
    int faults = 0;
    std::map<std::int32_t, int> countByTurns;
    for (int seed = first; seed < first + battles; seed++) {
        if (const std::string fault = FindDifference(seed); !fault.empty()) {
            faults++;
            std::puts(fault.c_str());
            continue;
        }
        const BattleRun run{.seed = seed, .isBare = true, .frameTime = [] { return 0.5; }};
        countByTurns[run.Play().digest.back().turn]++;
    }
    for (const auto& [turns, count] : countByTurns)
        std::printf("%d of %d turns\n", count, turns);
    std::printf("%d of %d battles were right\n", battles - faults, battles);
    return faults > 0;
}
