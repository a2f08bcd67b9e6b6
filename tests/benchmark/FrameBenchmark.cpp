// What a frame costs in which nothing changes: 2,000 active components, 200 routines and 500 elements of an interface.
// Aim: below 0.3 ms on one core, without allocations.

#include "engine/Application.hpp"
#include "engine/loading/Scenes.hpp"
#include "engine/ui/Toolkit.hpp"

#include <benchmark/benchmark.h>

#include <atomic>
#include <cstdlib>
#include <new>

namespace {

std::atomic<std::size_t> allocations = 0;

class Worker : public Component {
public:
    void Update() override { benchmark::DoNotOptimize(frames++); }

    Routine CountFrames() {
        while (true)
            co_yield NextFrame;
    }

private:
    int frames = 0;
};

/// A row of a list, as screens have them: a picture and a text beside it.
void AddRow(GameObject& list) {
    GameObject& row = list.AddChild("row");
    row.Add<HorizontalLayoutGroup>();
    row.AddChild("icon").Add<Image>();
    row.AddChild("text").Add<Text>().text = "Level 12";
}

void AddList(GameObject& canvas, int rows) {
    GameObject& list = canvas.AddChild("list");
    list.GetTransform().sizeDelta = {400, 900};
    list.Add<VerticalLayoutGroup>();
    list.Add<ContentSizeFitter>().verticalFit = FitMode::PreferredSize;
    for (int i = 0; i < rows; i++)
        AddRow(list);
}

void FillWorld(GameObject& root) {
    constexpr int COMPONENTS = 2000, ROUTINES = 200, LISTS = 20, ROWS_A_LIST = 8; // 500 elements
    for (int i = 0; i < COMPONENTS; i++) {
        Worker& worker = root.AddChild("worker").Add<Worker>();
        if (i < ROUTINES)
            worker.StartCoroutine(worker.CountFrames());
    }
    GameObject& canvas = root.AddChild("canvas");
    canvas.Add<Canvas>();
    for (int i = 0; i < LISTS; i++)
        AddList(canvas, ROWS_A_LIST);
}

void IdleFrame(benchmark::State& state) {
    Application application({}, {});
    FillWorld(application.GetScenes().Persistent().Root());
    for (int frame = 0; frame < 10; frame++)
        application.Step(1 / 60.0);

    const std::size_t before = allocations;
    for ([[maybe_unused]] auto _ : state)
        application.Step(1 / 60.0);
    state.counters["allocations/frame"] =
        benchmark::Counter(static_cast<double>(allocations - before), benchmark::Counter::kAvgIterations);
}
BENCHMARK(IdleFrame)->Unit(benchmark::kMicrosecond);

/// Five curves, round and round.
std::shared_ptr<const AnimatorController> Dance() {
    AnimationClip clip{.name = "dance", .length = 1, .isLooping = true, .curves = {}, .events = {}};
    for (const char* field :
         {"anchoredPosition.x", "anchoredPosition.y", "localScale.x", "localScale.y", "sizeDelta.x"})
        clip.curves.push_back({"", "Transform", field, AnimationCurve::Linear(1, 0, 1)});
    AnimatorController controller;
    controller.clips = {clip};
    controller.layers.resize(1);
    controller.layers[0].states = {{.name = "dance", .clip = "dance", .transitions = {}, .behaviours = {}}};
    return std::make_shared<const AnimatorController>(controller);
}

/// 1,000 animators: those that are switched off, as they are once their state has ended, cost nothing.
void AnimatedFrame(benchmark::State& state) {
    Application application({}, {});
    const auto controller = Dance();
    for (int i = 0; i < 1000; i++) {
        Animator& animator = application.GetScenes().Persistent().Root().AddChild("dancer").Add<Animator>();
        animator.SetController(controller);
        animator.SetEnabled(state.range(0));
    }
    for ([[maybe_unused]] auto _ : state)
        application.Step(1 / 60.0);
}
BENCHMARK(AnimatedFrame)->ArgName("on")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

}

void* operator new(std::size_t size) {
    allocations++;
    if (void* memory = std::malloc(size))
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
