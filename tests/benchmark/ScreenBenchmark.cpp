// The longest frame, drawn, while a screen opens and while a dialog opens over it: what a player feels as a stutter.
// Aim: below 33 ms on a processor that has to paint the pixels itself. And how long it takes from the start button to
// the first turn of a battle; aim: below 3 s.

#include "battle/BattleManager.hpp"
#include "devtools/BattleChecker.hpp"
#include "engine/core/Pending.hpp"
#include "engine/drawing/Renderer.hpp"
#include "shell/dialogs/OpenDialog.hpp"
#include "standin/agent/GrownPlayer.hpp"
#include "support/client/SmallGame.hpp"

#include <benchmark/benchmark.h>

namespace {

constexpr double FRAME_SECONDS = 1 / 60.0;

/// Draws frames until the screen on top can be used, and for its fade after that.
double LongestFrame(SmallGame& game) {
    constexpr int FRAMES_AFTERWARDS = 30, MOST_FRAMES = 600;
    Renderer& renderer = game.GetApplication().GetRenderer();
    double longest = 0;
    for (int frame = 0, usable = 0; usable < FRAMES_AFTERWARDS && frame < MOST_FRAMES; ++frame) {
        const auto start = std::chrono::steady_clock::now();
        game.GetApplication().Step(FRAME_SECONDS);
        renderer.Draw();
        renderer.Finish();
        const std::chrono::duration<double, std::milli> took = std::chrono::steady_clock::now() - start;
        longest = std::max(longest, took.count());
        std::this_thread::sleep_for(std::chrono::duration<double>(FRAME_SECONDS) - took); // for the workers
        const Ref<SceneBase> top = SceneRoot::Instance()->CurrentScene();
        usable += !SceneRoot::Instance()->IsChange() && top && top->IsUsable();
    }
    return longest;
}

void Open(benchmark::State& state, const char* tag) {
    SmallGame game;
    {
        const auto lock = game.world.servers.world.Lock();
        StandIn::Grow(game.world.servers.world.GetPlayer(StandInWorld::UID));
    }
    game.GoTo("TourDialogs");
    game.GetApplication().GetScenes().unpacksPicturesFirst = true; // as for whoever looks
    LongestFrame(game);
    for ([[maybe_unused]] auto _ : state) {
        SceneRoot::Instance()->ChangeInstantScene(tag);
        state.counters["screen ms"] = LongestFrame(game);
        OpenDialog<CommonDialog>([](CommonDialog& dialog) { dialog.SetupNotice("Title", "Message", {}); });
        state.counters["dialog ms"] = LongestFrame(game);
    }
}

/// As a player has it: no frame is shorter than a sixtieth of a second.
void BeginBattle(benchmark::State& state) {
    SmallGame game;
    auto& checker = game.GoTo<BattleChecker>(BattleChecker::TAG);
    const auto hasReached = [](FlowRole role) {
        return BattleManager::IsExist() && BattleManager::Instance()->currentFlowRole() >= role;
    };
    const auto start = std::chrono::steady_clock::now();
    const auto reach = [&](FlowRole role) {
        while (!hasReached(role)) {
            const auto frame = std::chrono::steady_clock::now();
            game.GetApplication().Step(FRAME_SECONDS);
            game.GetApplication().GetRenderer().Draw();
            game.GetApplication().GetRenderer().Finish();
            std::this_thread::sleep_until(frame + std::chrono::duration<double>(FRAME_SECONDS));
        }
        return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
    };
    for ([[maybe_unused]] auto _ : state) {
        checker.BattleStart();
        state.counters["fighters seen after s"] = reach(FlowRole::Fadein);
        state.counters["first turn after s"] = reach(FlowRole::CommandPhase);
    }
}
BENCHMARK(BeginBattle)->Iterations(1)->Unit(benchmark::kMillisecond);

}

#define SCREEN(tag) BENCHMARK_CAPTURE(Open, tag, #tag)->Iterations(1)->Unit(benchmark::kMillisecond)
SCREEN(ItemBoxCategoryList);
SCREEN(ItemBox);
SCREEN(PresentBoxScene);
SCREEN(OptionScene);
SCREEN(StoryTop);
SCREEN(StoryList);
SCREEN(Select6_3);

BENCHMARK_MAIN();
