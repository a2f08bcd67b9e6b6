// How many turns of a battle without pictures a second holds.

#include "support/client/BattleRun.hpp"

#include <benchmark/benchmark.h>

namespace {

void PlayBareBattles(benchmark::State& state) {
    std::int64_t turns = 0;
    std::int32_t seed = 0;
    for (auto _ : state) {
        const BattleRun run{.seed = seed++, .isBare = true, .frameTime = [] { return 0.5; }};
        const BattleRun::Outcome outcome = run.Play();
        turns += outcome.digest.back().turn;
        state.SetIterationTime(outcome.fightSeconds);
    }
    state.counters["turns"] = benchmark::Counter(double(turns), benchmark::Counter::kIsRate);
}
BENCHMARK(PlayBareBattles)->UseManualTime();

}

BENCHMARK_MAIN();
