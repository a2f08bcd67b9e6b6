// Draws characters as a player does, and leaves pictures of the film and of their cards. Run it from the top folder:
//
//     draw-pictures <folder> <first shown> <character> [character ...]
//
// The second word is the rarity that the film shows at first, from 0 to 2; -1 leaves that to chance.

#include "assets/AssetHolderRoot.hpp"
#include "data/ItemParameter.hpp"
#include "data/UserDataRoot.hpp"
#include "engine/core/Pending.hpp"
#include "engine/drawing/Renderer.hpp"
#include "scenes/gacha/GachaProduction.hpp"
#include "support/client/DataBase.hpp"
#include "support/client/TestGame.hpp"
#include "support/engine/Finger.hpp"

#include <cstdio>
#include <filesystem>

int main(int count, char** arguments) {
    const std::vector<std::string> words(arguments + 1, arguments + count);
    if (words.size() < 3)
        return 1;
    std::filesystem::create_directories(words[0]);
    TestGame game;
    LoadWrittenTables(*DataBaseRoot::Instance()->MasterData);
    game.Speak(Language::English);
    ItemParameter& gains = *UserDataRoot::Instance()->itemParameter;
    gains.ResetItemInsList(ItemParameter::TAG_GASHA_REWARD);
    for (std::size_t i = 2; i < words.size(); i++) {
        Zephyk::Api::RewardResult reward;
        reward.item = {3, std::stoi(words[i]), 30};
        reward.itemInsList = {
            {.itemType = 3, .itemId = std::stoi(words[i]), .itemNum = 30, .itemVar = 30, .realVar = 30}};
        gains.UpdateItemInsList(ItemParameter::TAG_GASHA_REWARD, reward);
    }
    TapTo(GachaProduction::TAG);
    game.RunUntil([] {
        auto* const scene = dynamic_cast<GachaProduction*>(ActiveScene().Get());
        return scene && scene->manager->isPlaying();
    });
    auto& scene = dynamic_cast<GachaProduction&>(*ActiveScene());
    if (words[1] != "-1")
        scene.manager->SetGimicParamValue(GachaProductionManager::KEY_GRADE_UP, std::stoi(words[1]));

    double time = 0;
    int pictures = 0;
    const auto watch = [&](double seconds, double between) {
        for (double end = time + seconds, next = time + between; time < end;) {
            game.Run(1);
            time += 1 / 60.0;
            if (time < next)
                continue;
            next += between;
            Pending::WaitForAll(std::chrono::seconds(5));
            std::array<char, 40> name{};
            std::snprintf(name.data(), name.size(), "/%02d-%05.2f.png", ++pictures, time);
            game.GetApplication().GetRenderer().WritePicture(words[0] + name.data());
        }
    };
    Finger finger(game);
    const Vector2 middle = game.GetApplication().GetRenderer().resolution * 0.5f;
    watch(1.6, 0.8);
    for (int tap = 0; tap < 12; tap++) {
        finger.Press(middle);
        watch(0.1, 10);
        finger.Release();
        watch(0.08, tap % 6 == 5 ? 0.05 : 10);
    }
    watch(0.7, 0.35);
    finger.Press(middle);
    for (int step = 0; step < 4; step++) {
        finger.MoveBy({0, -90}, 8);
        watch(0.1, step % 2 ? 0.08 : 10);
    }
    watch(0.4, 0.3);
    finger.Release();
    watch(3.4, 0.3);
    for (std::size_t card = 2; card < words.size(); card++) {
        while (scene.cardTop->alpha < 1)
            watch(0.1, 0.08);
        watch(1.6, 0.08); // somebody arrives
        finger.Press(middle);
        watch(0.05, 10);
        finger.Release();
    }
    for (const std::string& line : game.Log())
        std::printf("%s\n", line.c_str());
    return 0;
}
