// Fights random battles, each in four ways that must turn out the same: `random-battle <first seed> <count>`.

#include "support/client/BattleRun.hpp"

#include <cstdio>
#include <cstdlib>

int main(int count, char** arguments) {
    const int first = count > 1 ? std::atoi(arguments[1]) : 0;
    const int battles = count > 2 ? std::atoi(arguments[2]) : 100;
    int faults = 0;
    for (int seed = first; seed < first + battles; seed++)
        if (const std::string fault = FindDifference(seed); !fault.empty()) {
            faults++;
            std::puts(fault.c_str());
        }
    std::printf("%d of %d battles were right\n", battles - faults, battles);
    return faults > 0;
}
