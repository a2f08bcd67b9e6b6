/*
 * Turns raw measurements into the texts and bars of the overlay. StatisticsDrawer and
 * DebugLPLoadKeeper measure by themselves in Update, while the memory gage, the scene watch and
 * the histories show what is handed to them. DebugLPLoadKeeper passes the work of each frame on to
 * DebugFrameValueVisualizer, which keeps its own, longer window of frames and draws it. In the
 * scene watch a start call must come before its end call, because the end only reads the stored
 * time.
 */
#include "devtools/overlay/DebugWidgets.hpp"

#include "engine/Application.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/drawing/Renderer.hpp"
#include "engine/format/Format.hpp"
#include "engine/text/AddPart.hpp"
#include "engine/ui/Mesh.hpp"

#include <algorithm>
#include <cmath>
#include <ctime>
#include <numeric>

namespace {

// Rounds up, so that a load of 0.001 seconds still shows as 0.01 and not as nothing.
double UpToHundredths(double seconds) {
    return std::ceil(seconds * 100) / 100;
}

}

void StatisticsDrawer::Update() {
    frameCount++;
    const double now = Clock().UnscaledTime(), passed = now - prevTime;
    if (passed < double(intervalTime))
        return;
    // Divides by the time that really passed, which can be longer than intervalTime: 30 frames in
    // 0.6 seconds give 50.000 FPS.
    textComp->SetText(Format("{0:0.000} FPS", {frameCount / passed}));
    frameCount = 0;
    prevTime = now;
}

void DebugFrameValueVisualizer::Add(float milliseconds) {
    constexpr std::size_t SHOWN = 120;
    frames.push_back(milliseconds);
    if (frames.size() > SHOWN)
        frames.pop_front();
}

void DebugFrameValueVisualizer::FillMesh(Mesh& mesh) const {
    constexpr float LIMIT = 1000 / 60.0f, HIGHEST = 2 * LIMIT;
    constexpr Color GOOD{0.4f, 0.9f, 0.5f}, BAD{1, 0.35f, 0.3f};
    const Rect room = GetTransform().LocalRect();
    const float step = room.size.x / float(frames.size());
    float left = room.min.x;
    for (const float frame : frames) {
        // A frame of 1000 / 60 ms reaches half the height, and one of twice that or more fills it.
        // The line at half height is therefore the limit, and has to move if HIGHEST changes.
        const float height = std::min(frame / HIGHEST, 1.0f) * room.size.y;
        mesh.AddQuad({{left, room.min.y}, {step * 0.8f, height}}, {}, frame > LIMIT ? BAD : GOOD);
        left += step;
    }
    mesh.AddQuad({{room.min.x, room.min.y + room.size.y / 2}, {room.size.x, 2}}, {}, color);
}

void DebugLPLoadKeeper::Update() {
    constexpr std::size_t SHOWN = 30;
    std::timespec work{};
    // This clock counts only what the calling thread spends on the processor, so waiting for the
    // next frame adds nothing.
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &work);
    const double now = double(work.tv_sec) * 1e3 + double(work.tv_nsec) / 1e6;
    // The first call has no earlier reading to compare with and only stores its own.
    if (const double before = std::exchange(lastWork, now); before > 0) {
        frames.push_back(now - before);
        bars->Add(float(now - before));
    }
    if (frames.size() < SHOWN)
        return;
    text->SetText(Format("{0:0.0} ms a frame, {1:0.0} ms at worst, {2} draw calls",
                         {std::accumulate(frames.begin(), frames.end(), 0.0) / double(frames.size()),
                          std::ranges::max(frames), std::int64_t(Application::Current().GetRenderer().DrawCalls())}));
    frames.clear();
}

void DebugMemoryGage::UpdateUseMemory(float value) {
    useMemory = value;
    UpdateGage();
}

void DebugMemoryGage::UpdateActiveMemory(float value) {
    activeMemory = value > 0 ? value : 1;
    UpdateGage();
}

void DebugMemoryGage::UpdateGage() const {
    // The used memory may be reported while activeMemory is still 0, and the floor of 1 keeps the
    // division defined. With 300 of 1200 MB the share is 0.25, which gives a quarter of the width
    // and 25%.
    const float share = useMemory / std::max(activeMemory, 1.0f);
    mainText->SetText(Format("{0}MB/{1}MB", {useMemory, activeMemory}));
    useGage->GetTransform().localScale = {share, 1, 1};
    perText->SetText(Format("{0}%", {std::int64_t(std::ceil(share * 100))}));
}

void DebugSceneWatch::StartLoadWatch(std::string name) {
    sceneName = std::move(name);
    loadTime = Clock().UnscaledTime();
}

void DebugSceneWatch::EndLoadWatch() const {
    Show(*loadTimeText, sceneName, loadTime);
}

void DebugSceneWatch::StartSceneWatch() {
    sceneTime = Clock().UnscaledTime();
}

void DebugSceneWatch::EndSceneWatch() const {
    Show(*sceneTimeText, "total", sceneTime);
}

void DebugSceneWatch::Show(TextExpansion& text, const std::string& name, double since) const {
    text.SetText(Format("{0}:{1}sec", {name, UpToHundredths(Clock().UnscaledTime() - since)}));
}

void DebugHistoryView::ShowLines(const std::deque<std::string>& lines) const {
    std::string all;
    for (const std::string& line : lines)
        AddPart(all, "\n", line);
    text->SetText(all);
}

void DebugAssetLoadHistoryView::Add(const std::string& what, const std::string& name, double seconds) {
    constexpr std::size_t MOST = 15;
    list.push_back(Format("{0} {1}: {2}sec", {what, name, UpToHundredths(seconds)}));
    if (list.size() > MOST)
        list.pop_front();
    ShowLines(list);
}

void DebugErrorHistoryView::Show(std::deque<std::string> errors) const {
    constexpr std::size_t MOST = 10;
    // Reversing comes before cutting, or the oldest errors would stay instead of the newest. The
    // list is the function's own copy, so the caller's order is untouched.
    std::ranges::reverse(errors);
    // The smaller size is taken because resize would pad a shorter list with empty lines.
    errors.resize(std::min(errors.size(), MOST));
    ShowLines(errors);
}
