// A whole frame, drawn, while a list of 5,000 rows scrolls by three rows a frame and its entries change. Aim: below 16
// ms on a processor that has to paint the pixels itself.

#include "engine/drawing/Renderer.hpp"
#include "scenes/tour/TourLists.hpp"
#include "support/client/SmallGame.hpp"

#include <benchmark/benchmark.h>

namespace {

void ScrollThousands(benchmark::State& state) {
    constexpr double FRAME_SECONDS = 1 / 60.0;
    constexpr int ENTRIES = 5000, ROWS_A_FRAME = 3, FRAMES_BETWEEN_CHANGES = 10;
    SmallGame game;
    IconScrollList& rows = *game.GoTo<TourLists>("TourLists").rows;
    Renderer& renderer = game.GetApplication().GetRenderer();
    int frame = 0;
    double longest = 0;
    for ([[maybe_unused]] auto _ : state) {
        const auto start = std::chrono::steady_clock::now();
        if (++frame % FRAMES_BETWEEN_CHANGES == 0) {
            rows.IconSetting(ENTRIES - frame % 7);
            rows.ItemSetup(false);
        }
        rows.SetAnchoredPosition(-rows.ItemDistance() * static_cast<float>(frame * ROWS_A_FRAME % ENTRIES));
        game.GetApplication().Step(FRAME_SECONDS);
        renderer.Draw();
        renderer.Finish();
        const std::chrono::duration<double, std::milli> took = std::chrono::steady_clock::now() - start;
        if (frame > FRAMES_BETWEEN_CHANGES) // the first ones load letters and pictures
            longest = std::max(longest, took.count());
    }
    state.counters["longest ms"] = longest;
}
BENCHMARK(ScrollThousands)->Unit(benchmark::kMillisecond)->Iterations(600);

}

BENCHMARK_MAIN();
