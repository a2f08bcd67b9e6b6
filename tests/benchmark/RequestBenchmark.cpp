#include "engine/core/Pending.hpp"
#include "protocol/messages/growth/CharacterMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "support/client/SmallGame.hpp"
#include "support/protocol/LogLines.hpp"

#include <benchmark/benchmark.h>

// A request from a screen's call to its callback, with a frame as soon as the reply is there. connection-benchmark has
// the same without the game, and a bare socket beside it.

namespace {

void Request(benchmark::State& state) {
    LogLines::Listen();
    SmallGame game;
    game.GoTo("Home");
    const auto ask = [&game] {
        int frames = 0;
        for (const ICommand asked = ClientRequest::Instance()->GetRankBonus(); asked->KeepWaiting(); frames++) {
            Pending::WaitForAll(std::chrono::seconds(1));
            game.GetApplication().Step(0);
        }
        return frames;
    };
    ask(); // logs in
    double frames = 0;
    for (auto _ : state)
        frames += ask();
    state.counters["frames"] = benchmark::Counter(frames, benchmark::Counter::kAvgIterations);
}
BENCHMARK(Request)->UseRealTime();

void Frame(benchmark::State& state) {
    SmallGame game;
    game.GoTo("Home");
    for (auto _ : state)
        game.GetApplication().Step(0);
}
BENCHMARK(Frame)->UseRealTime();

}

BENCHMARK_MAIN();
