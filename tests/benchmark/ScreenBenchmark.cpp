// The longest frame, drawn, while a screen opens and while a dialog opens over it: what a player feels as a stutter.
// Aim: below 33 ms on a processor that has to paint the pixels itself. And how long it takes from the start button to
// the first turn of a battle; aim: below 3 s.

#include "battle/BattleManager.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "devtools/BattleChecker.hpp"
#include "engine/device/Device.hpp"
#include "engine/drawing/Renderer.hpp"
#include "engine/files/FileQueue.hpp"
#include "scenes/battle/Select6_3.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "standin/agent/GrownPlayer.hpp"
#include "support/client/SmallGame.hpp"
#include "support/engine/Finger.hpp"
#include "support/engine/TemporaryFolder.hpp"

#include <benchmark/benchmark.h>

namespace {

constexpr double FRAME_SECONDS = 1 / 60.0;

/// As for whoever looks: workers have their time.
void PlayForReal(SmallGame& game) {
    game.GetApplication().GetScenes().unpacksPicturesFirst = true;
    game.GetApplication().GetFiles().worksAtOnce = false;
}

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
        const Ref<SceneBase> top = CurrentScene();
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
    PlayForReal(game);
    LongestFrame(game);
    for ([[maybe_unused]] auto _ : state) {
        TapTo(tag);
        state.counters["screen ms"] = LongestFrame(game);
        OpenDialog<CommonDialog>([](CommonDialog& dialog) { dialog.SetupNotice("Title", "Message"); });
        state.counters["dialog ms"] = LongestFrame(game);
    }
}

/// From the button to the first turn, as a player has it: no frame is shorter than a sixtieth of a second.
void MeasureBeginning(benchmark::State& state, SmallGame& game, const std::function<void()>& press) {
    constexpr int MOST_FRAMES = 3600;
    PlayForReal(game);
    LongestFrame(game);
    const auto start = std::chrono::steady_clock::now();
    int frames = 0;
    const auto reach = [&](FlowRole role) {
        while (!BattleManager::IsExist() || BattleManager::Instance()->currentFlowRole() < role) {
            if (frames++ >= MOST_FRAMES) {
                state.SkipWithError("the battle doesn't begin");
                break;
            }
            const auto frame = std::chrono::steady_clock::now();
            game.GetApplication().Step(FRAME_SECONDS);
            game.GetApplication().GetRenderer().Draw();
            game.GetApplication().GetRenderer().Finish();
            std::this_thread::sleep_until(frame + std::chrono::duration<double>(FRAME_SECONDS));
        }
        return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
    };
    for ([[maybe_unused]] auto _ : state) {
        press();
        state.counters["fighters seen after s"] = reach(FlowRole::Fadein);
        state.counters["first turn after s"] = reach(FlowRole::CommandPhase);
    }
}

void BeginBattle(benchmark::State& state) {
    SmallGame game;
    auto& checker = game.GoTo<BattleChecker>(BattleChecker::TAG);
    MeasureBeginning(state, game, [&] { checker.BattleStart(); });
}
BENCHMARK(BeginBattle)->Iterations(1)->Unit(benchmark::kMillisecond);

/// Both sides face each other for two seconds first. Then the fighters run in, and the player is told how he wins.
void BeginStory(benchmark::State& state) {
    constexpr std::int32_t BATTLE = 10100400;
    const TemporaryFolder folder; // no battle begins before the device has noted it
    SmallGame game;
    game.GetApplication().GetDevice().dataFolder = folder.Path();
    const Ref<SceneRoot> root = SceneRoot::Instance();
    const RoutineHandle downloading = root->StartCoroutine(root->DownloadUserData({}));
    game.RunUntil([&] { return !downloading->KeepWaiting(); });
    Player().tutorialData.state = Mirror::Tutorial::State::FinishedAll;
    TapTo<Select6_3>([](Select6_3& team) { team.Setup(BATTLE, 0, false); });
    game.RunUntil([&] {
        return root->CurrentSceneTag() == Select6_3::TAG && !GeneralRoot::Instance()->GetUIRay()->IsBlocking();
    });
    const auto& team = dynamic_cast<const Select6_3&>(*root->ActiveScene());
    Finger finger(game);
    for (std::size_t slot = 0; slot < Select6_3::SELECT_NUM; slot++)
        finger.Tap(team.party[slot]->mTapIcon->Button->GetGameObject());
    MeasureBeginning(state, game, [&] { finger.Tap(team.nextButton->GetGameObject()); });
}
BENCHMARK(BeginStory)->Iterations(1)->Unit(benchmark::kMillisecond);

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
