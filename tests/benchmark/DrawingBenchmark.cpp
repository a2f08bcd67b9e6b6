// What it costs to draw a menu: a clipped list of 100 rows, and a dialog over it. Aims: our own part (meshes and
// batches) below 1 ms, and the whole frame below 16 ms on a processor that has to paint the pixels itself. Of a list of
// 5,000 rows players see 12; the others should cost next to nothing.

#include "engine/Application.hpp"
#include "engine/device/Device.hpp"
#include "engine/drawing/DrawnScene.hpp"
#include "engine/drawing/GlyphAtlas.hpp"
#include "engine/drawing/Renderer.hpp"
#include "engine/loading/Scenes.hpp"
#include "engine/ui/RectMask.hpp"
#include "engine/ui/Toolkit.hpp"
#include "support/engine/ContentFolder.hpp"

#include <benchmark/benchmark.h>

namespace {

Image& AddImage(GameObject& parent, Vector2 position, Vector2 size, const Color& color) {
    GameObject& object = parent.AddChild("image");
    object.GetTransform().anchoredPosition = position;
    object.GetTransform().sizeDelta = size;
    Image& image = object.Add<Image>();
    image.color = color;
    return image;
}

void AddText(GameObject& parent, const char* words) {
    Text& text = parent.AddChild("text").Add<Text>();
    text.GetTransform().sizeDelta = {700, 60};
    text.text = words;
}

void FillScreen(GameObject& root) {
    GameObject& canvas = root.AddChild("canvas");
    canvas.Add<Canvas>();
    AddImage(canvas, {}, {1080, 1920}, {0.2f, 0.5f, 0.7f, 1});
    GameObject& window = AddImage(canvas, {}, {900, 1200}, {0, 0, 0, 0.5f}).GetGameObject();
    window.Add<RectMask>();
    for (int row = 0; row < 100; row++) {
        const Vector2 place{0, 560 - 120.0f * static_cast<float>(row)};
        GameObject& card = AddImage(window, place, {880, 110}, {1, 1, 1, 0.8f}).GetGameObject();
        AddImage(card, {-380, 0}, {90, 90}, {0.8f, 0.2f, 0.2f, 1});
        AddText(card, "<color=#203040>Level 12</color> ready");
    }
    AddImage(canvas, {}, {1080, 1920}, {0, 0, 0, 0.6f});
    AddText(AddImage(canvas, {}, {960, 640}, {0.1f, 0.12f, 0.2f, 1}).GetGameObject(), "Go on?");
}

class Menu : public benchmark::Fixture {
public:
    void SetUp(benchmark::State&) override {
        application = std::make_unique<Application>(TypeTable(), Content(CONTENT_FOLDER));
        FillScreen(application->GetScenes().Persistent().Root());
        application->Step(1 / 60.0);
        application->GetRenderer().Draw();
    }
    void TearDown(benchmark::State&) override { application.reset(); }

protected:
    std::unique_ptr<Application> application;
};

BENCHMARK_F(Menu, MeshesAndBatches)(benchmark::State& state) {
    const Texture white(1, 1);
    DrawnScene scene;
    for ([[maybe_unused]] auto _ : state) {
        scene.Collect(application->GetScenes(), white, {}, application->GetDevice().screen.size);
        const std::vector<DrawnPicture> seen = scene.SeenBy(nullptr);
        benchmark::DoNotOptimize(MakeBatches(seen));
    }
}

BENCHMARK_F(Menu, WholePicture)(benchmark::State& state) {
    Renderer& renderer = application->GetRenderer();
    for ([[maybe_unused]] auto _ : state) {
        renderer.Draw();
        renderer.Finish();
    }
    state.counters["calls"] = static_cast<double>(renderer.DrawCalls());
}

/// Laid out in a column, as lists are, and clipped.
void FillLongList(GameObject& root) {
    constexpr int ROWS = 5000;
    GameObject& canvas = root.AddChild("canvas");
    canvas.Add<Canvas>();
    GameObject& window = AddImage(canvas, {}, {900, 1440}, {0, 0, 0, 0.5f}).GetGameObject();
    window.Add<RectMask>();
    GameObject& rows = window.AddChild("rows");
    rows.GetTransform().sizeDelta = {900, 0};
    rows.GetTransform().pivot = {0.5f, 1};
    rows.Add<VerticalLayoutGroup>();
    rows.Add<ContentSizeFitter>().verticalFit = FitMode::PreferredSize;
    for (int i = 0; i < ROWS; i++) {
        GameObject& row = AddImage(rows, {}, {880, 110}, {1, 1, 1, 0.8f}).GetGameObject();
        row.Add<LayoutElement>().preferredHeight = 110;
        AddText(row, "Level 12");
    }
}

void LongList(benchmark::State& state) {
    const bool isDrawn = state.range(0) != 0;
    Application application(TypeTable{}, Content(CONTENT_FOLDER));
    FillLongList(application.GetScenes().Persistent().Root());
    application.Step(1 / 60.0);
    application.GetRenderer().Draw();
    const Texture white(1, 1);
    DrawnScene scene;
    for ([[maybe_unused]] auto _ : state)
        if (isDrawn)
            scene.Collect(application.GetScenes(), white, {}, application.GetDevice().screen.size);
        else
            application.Step(1 / 60.0);
}
BENCHMARK(LongList)->ArgName("drawn")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

/// Most of what the first picture costs.
void FirstGlyph(benchmark::State& state) {
    const GlyphAtlas::Look look{.font = &Font::Of(FontScript::Japanese), .pixels = 30};
    Application application(TypeTable{}, Content(CONTENT_FOLDER));
    for ([[maybe_unused]] auto _ : state) {
        GlyphAtlas atlas;
        atlas.Find(100, look);
        benchmark::DoNotOptimize(atlas.Picture().Id());
        application.GetRenderer().Finish();
    }
}
BENCHMARK(FirstGlyph)->Unit(benchmark::kMicrosecond);

BENCHMARK_F(Menu, TextLayout)(benchmark::State& state) {
    const TextRun run{.text = "Characters gain experience in every battle that their party wins.", .size = 40};
    for ([[maybe_unused]] auto _ : state)
        benchmark::DoNotOptimize(::TextLayout(Font::Of(FontScript::Japanese), {run}, 600));
}

}

BENCHMARK_MAIN();
