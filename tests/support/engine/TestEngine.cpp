#include "support/engine/TestEngine.hpp"
#include "engine/core/Pending.hpp"
#include "engine/device/Device.hpp"
#include "engine/loading/Scenes.hpp"

#include "engine/ui/Surroundings.hpp"
#include "engine/ui/Text.hpp"

#include <algorithm>
#include <cmath>
#include <stdexcept>
#include <thread>

namespace {

constexpr int FRAMES_A_SECOND = 60;

/// The middle of it, at least.
bool CanBeRead(const Text& text, Vector2 screen) {
    const Surroundings around = Surroundings::Of(text.GetGameObject());
    const Transform& transform = text.GetTransform();
    const Vector2 middle = transform.LocalToWorld().Point(transform.LocalRect().Center()).Flat();
    const bool isOnScreen = Rect{{}, screen}.Contains(middle) && (!around.clip || around.clip->Contains(middle));
    return text.IsActiveAndEnabled() && around.isShown && isOnScreen && around.alpha * text.color.a > 0;
}

}

/// Asked by the leak sanitizer. The software driver's threads may still hold a few blocks when the process ends.
extern "C" const char* __lsan_default_suppressions() {
    return "leak:swrast_dri.so\nleak:libgallium\n";
}

TestEngine::TestEngine(TypeTable types, Content content)
    : outerSink(SetLogSink([this](const std::string& line) { log.push_back(line); })),
      application(std::move(types), std::move(content)) {}

TestEngine::~TestEngine() {
    SetLogSink(outerSink);
}

GameObject& TestEngine::Find(const std::string& path) {
    const std::size_t slash = path.rfind('/');
    if (slash == path.npos) {
        const Scene* const scene = application.GetScenes().Find(path);
        return scene ? scene->Root() : throw std::runtime_error("there is no scene " + path);
    }
    const GameObject& parent = Find(path.substr(0, slash));
    if (GameObject* const found = parent.Find(path.substr(slash + 1)))
        return *found;
    std::string others;
    for (const auto& child : parent.Children())
        others += " " + child->Name();
    throw std::runtime_error("there is no " + path + ", only" + others);
}

std::vector<std::string> TestEngine::ShownTexts() {
    std::vector<std::pair<int, std::string>> shown;
    for (const Text* const text : application.FindAll<Text>()) {
        std::string letters;
        for (const TextRun& run : text->Layout().Runs())
            letters += run.text;
        if (!letters.empty() && CanBeRead(*text, application.GetDevice().screen.size))
            shown.emplace_back(Surroundings::Of(text->GetGameObject()).canvasOrder, letters);
    }
    std::ranges::stable_sort(shown, {}, &std::pair<int, std::string>::first);
    std::vector<std::string> texts;
    for (auto& [order, letters] : shown)
        texts.push_back(std::move(letters));
    return texts;
}

bool TestEngine::ShowsNow(const std::string& text) {
    return std::ranges::count(ShownTexts(), text) > 0;
}

bool TestEngine::ShowsPartNow(const std::string& part) {
    return std::ranges::any_of(ShownTexts(), [&part](const std::string& text) { return text.find(part) != text.npos; });
}

void TestEngine::Run(int frames) {
    constexpr std::chrono::milliseconds PATIENCE{5}; // with each: a server may owe its reply for ever
    for (int frame = 0; frame < frames; frame++) {
        application.Step(1.0 / FRAMES_A_SECOND);
        Pending::WaitForAll(PATIENCE);
    }
}

void TestEngine::RunSeconds(double seconds) {
    Run(static_cast<int>(std::ceil(seconds * FRAMES_A_SECOND)));
}

bool TestEngine::RunUntil(const std::function<bool()>& isReached) {
    constexpr int LONGEST = 2000, SOON = 100, PATIENCE = 5000; // frames, and milliseconds for each
    for (int frame = 0; frame < LONGEST && !isReached(); frame++) {
        Run(1);
        if (frame > SOON) // it may come from another player, who needs his time
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        for (int waited = 0; waited < PATIENCE && !Pending::WaitForAll(std::chrono::milliseconds(1)); waited++)
            if (isReached())
                return true; // a server may owe its reply for ever
    }
    return isReached();
}
