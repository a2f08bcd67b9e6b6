// Plays a told scene, leaves pictures of it and says what its frames cost. Run it from the top folder:
//
//     told-pictures <folder> [number of the scene [number of the language]]

#include "engine/core/Pending.hpp"
#include "engine/drawing/Renderer.hpp"
#include "graphics/character/CharacterAssets.hpp"
#include "rules/story/StoryFunction.hpp"
#include "scenes/demo/NovirStoryDemo.hpp"
#include "support/client/SmallGame.hpp"
#include "support/engine/Finger.hpp"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <ctime>
#include <filesystem>
#include <vector>

namespace {

constexpr int FRAMES_A_SECOND = 60;

/// Of this thread, in milliseconds.
double ProcessorTime() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return 1000.0 * double(time.tv_sec) + double(time.tv_nsec) / 1e6;
}

}

int main(int count, char** arguments) {
    const std::string folder = count > 1 ? arguments[1] : "pictures";
    std::filesystem::create_directories(folder);
    SmallGame game;
    UseCharacterModels(game.GetApplication());
    game.Speak(count > 3 ? Language(std::atoi(arguments[3])) : Language::English);
    int number = 0;
    const auto write = [&](const std::string& name) {
        Pending::WaitForAll(std::chrono::seconds(5));
        game.Run(1);
        game.GetApplication().GetRenderer().WritePicture(folder + "/" + std::to_string(10 + number++) + " " + name +
                                                         ".png");
    };
    std::vector<double> frames; // milliseconds of processor time on the main thread, painting aside
    const auto run = [&](double seconds) {
        for (int frame = 0; frame < seconds * FRAMES_A_SECOND; frame++) {
            const double start = ProcessorTime();
            game.Run(1);
            frames.push_back(ProcessorTime() - start);
        }
    };
    bool isOver = false;
    StoryFunction::OpenStoryDemo(count > 2 ? std::atoi(arguments[2]) : 10100410, Free([&isOver] { isOver = true; }));
    game.Run(1); // which loads it
    std::string said;
    for (int i = 0; i < 400 && !isOver; i++) {
        run(0.25);
        Pending::WaitForAll(std::chrono::seconds(5)); // for who is painted
        auto* const scene = dynamic_cast<NovirStoryDemo*>(CurrentScene().Get());
        if (!scene)
            continue;
        if (scene->manager->filmFrame->Active())
            write("film");
        else if (said.empty() && i % 3 == 0 && scene->Engine().ShownPart() <= 0)
            write("place");
        else if (scene->Engine().ShownPart() > 0.3f && scene->Engine().ShownPart() < 1 && said.empty())
            write(said = "running");
        else if (scene->Engine().IsWaitingForInput()) {
            run(0.4);
            write("said");
            if (scene->Engine().BackLog().size() == 6) {
                scene->OnBackLog();
                write("log");
                scene->OnBackLog();
            }
            scene->OnTap();
        }
    }
    for (const std::string& line : game.Log())
        std::printf("%s\n", line.c_str());
    std::ranges::sort(frames);
    std::printf("Frames: half below %.2f ms, 99 %% below %.2f ms, the longest %.2f ms\n", frames[frames.size() / 2],
                frames[frames.size() * 99 / 100], frames.back());
    std::printf("%s\n", isOver ? "over" : "not over");
}
