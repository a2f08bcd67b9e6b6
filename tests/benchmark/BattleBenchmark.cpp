// How many turns of a battle without pictures a second holds, and what a frame of one with actions costs. Aims: 5,000
// turns; below 1 ms, and no allocation while nobody does anything.

#include "battle/ai/AIEngine.hpp"
#include "battle/team/TeamManager.hpp"
#include "engine/loading/Template.hpp"
#include "support/client/BattleRun.hpp"

#include <benchmark/benchmark.h>

#include <atomic>
#include <cstdlib>
#include <new>

namespace {

std::atomic<std::size_t> allocations = 0;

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

Routine Begin(Ref<BattleManager> battle) {
    co_yield battle->Initialize();
    battle->StartBattleFlow();
}

/// Three against three. Either both sides wait, or the computer plays them on and on.
void Frame(benchmark::State& state) {
    const bool isFought = state.range(0);
    TestEngine engine(BattleTypes(), BattleContent());
    AddDataBase(engine);
    auto& battle = Instantiate(Template<BattleManager>{"Battle"}, engine.AddObject("scene"));
    TeamInfo team{.aiDataAssetName = "ai_story"};
    for (const character_spec_master_novir& row : character_spec_master_novir::data())
        if (team.battleCharacters.size() < 3)
            team.battleCharacters.emplace_back(row.character_id, -1, CharacterMasterProxy::Growth{.level = 50}, true);
    battle.SetBattleSetting({.playerTeam = team,
                             .enemyTeam = team,
                             .spec = {.mode = BattleSetting::Mode::Test, .lastTurn = -1, .timeLimit = -1}});
    battle.isAutoPlay = isFought;
    battle.enemyTeam->aiEngine->SetEnabled(isFought);
    battle.StartCoroutine(Begin(&battle));
    engine.RunUntil([&] { return battle.currentFlowRole() == FlowRole::CommandPhase; });
    engine.GetApplication().Step(1 / 60.0);

    const std::size_t before = allocations;
    for ([[maybe_unused]] auto _ : state) {
        for (const bool isPlayer : {true, false}) // nobody falls
            battle.GetTeam(isPlayer).activeChara().variableStatus().SetHealth(
                1'000'000'000, VariableCharacterStatus::HealthUpdateReason::Healed);
        engine.GetApplication().Step(1 / 60.0);
    }
    state.counters["allocations/frame"] =
        benchmark::Counter(double(allocations - before), benchmark::Counter::kAvgIterations);
    state.counters["turns"] = battle.currentTurn;
}
BENCHMARK(Frame)->Arg(0)->Arg(1);

}

// Every allocation of the program counts.
void* operator new(std::size_t size) {
    allocations++;
    if (void* const memory = std::malloc(size))
        return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept {
    std::free(memory);
}
void operator delete(void* memory, std::size_t) noexcept {
    std::free(memory);
}

BENCHMARK_MAIN();
