// Plays a film of the story and leaves pictures of it. Run it from the top folder:
//
//     film-pictures <folder> <number of the film> [seconds between two pictures]

#include "engine/drawing/Renderer.hpp"
#include "graphics/character/CharacterAssets.hpp"
#include "rules/story/StoryFunction.hpp"
#include "scenes/demo/DemoProduction.hpp"
#include "support/client/SmallGame.hpp"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <filesystem>

int main(int count, char** arguments) {
    if (count < 3)
        return 1;
    const std::string folder = arguments[1];
    const double between = count > 3 ? std::atof(arguments[3]) : 0.25;
    std::filesystem::create_directories(folder);
    SmallGame game;
    UseCharacterModels(game.GetApplication());
    bool isOver = false;
    StoryFunction::PlayProduction(std::atoi(arguments[2]), Free([&isOver] { isOver = true; }));
    game.RunUntil([] { return DemoProductionManager::IsExist() && DemoProductionManager::Instance()->isPlaying(); });
    double time = 0, longest = 0;
    for (double next = 0; !isOver && time < 20; time += 1 / 60.0) {
        using Clock = std::chrono::steady_clock;
        const Clock::time_point start = Clock::now();
        game.Run(1);
        longest = std::max(longest, std::chrono::duration<double, std::milli>(Clock::now() - start).count());
        if (time < next)
            continue;
        next += between;
        std::array<char, 32> name{};
        std::snprintf(name.data(), name.size(), "/%05.2f.png", time);
        game.GetApplication().GetRenderer().WritePicture(folder + name.data());
    }
    std::printf("%s after %.2f s, the longest frame took %.1f ms\n", isOver ? "over" : "not over", time, longest);
    for (const std::string& line : game.Log())
        std::printf("%s\n", line.c_str());
}
