// Plays a told scene and leaves pictures of it. Run it from the top folder:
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
#include <filesystem>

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
    const auto measure = [&](const char* name) {
        constexpr int FRAMES = 60;
        double steps = 0, draws = 0, longest = 0;
        using Clock = std::chrono::steady_clock;
        for (int frame = 0; frame < FRAMES; frame++) {
            const Clock::time_point start = Clock::now();
            game.Run(1);
            const Clock::time_point stepped = Clock::now();
            game.GetApplication().GetRenderer().Draw();
            const double step = std::chrono::duration<double, std::milli>(stepped - start).count();
            steps += step;
            longest = std::max(longest, step);
            draws += std::chrono::duration<double, std::milli>(Clock::now() - stepped).count();
        }
        std::printf("%s: a frame %.2f ms, at most %.2f ms, its picture %.2f ms\n", name, steps / FRAMES, longest,
                    draws / FRAMES);
    };
    bool isOver = false;
    StoryFunction::OpenStoryDemo(count > 2 ? std::atoi(arguments[2]) : 10100410, Free([&isOver] { isOver = true; }));
    std::string said;
    for (int i = 0; i < 400 && !isOver; i++) {
        game.RunSeconds(0.25);
        Pending::WaitForAll(std::chrono::seconds(5)); // for who is painted
        auto* const scene = dynamic_cast<NovirStoryDemo*>(SceneRoot::Instance()->CurrentScene().Get());
        if (!scene)
            continue;
        if (scene->manager->filmFrame->Active())
            write("film");
        else if (said.empty() && i % 3 == 0 && scene->Engine().ShownPart() <= 0)
            write("place");
        else if (scene->Engine().ShownPart() > 0.3f && scene->Engine().ShownPart() < 1 && said.empty())
            write(said = "running");
        else if (scene->Engine().IsWaitingForInput()) {
            game.RunSeconds(0.4);
            write("said");
            if (scene->Engine().BackLog().size() % 3 == 1)
                measure("a line");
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
    std::printf("%s\n", isOver ? "over" : "not over");
}
