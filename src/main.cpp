// The client. In a window it is played; without a display it walks through the screens and leaves a picture of each.

#include "data/DataBaseRoot.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/drawing/Window.hpp"
#include "requests/NetworkConfig.hpp"
#include "scenes/GameTypes.hpp"
#include "scenes/startup/InitialLoad.hpp"
#include "scenes/tour/PictureTour.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/framework/Startup.hpp"
#include "standin/StandInServers.hpp"
#include "standin/data/DataServer.hpp"

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <exception>
#include <filesystem>
#include <thread>

namespace {

/// All that the client plays on, in this process.
struct Servers {
    StandIn::DataServer data;
    StandIn::StandInServers game;
};

void Start(Application& application, Servers& servers) {
    Startup::Initialize();
    application.Step(0);
    NetworkConfig& config = *NetworkConfig::Instance();
    config.masterDataURL = servers.data.Address();
    config.product.apiServer = "127.0.0.1";
    config.product.apiPort = servers.game.login.Port();
    config.useSSL = false;
    UserDataRoot& player = *UserDataRoot::Instance();
    player.userData->version.masterDataRequireVersion =
        servers.data.ServeMasterFiles(application.GetScenes().GetContent());
    player.localSaveData->userData.UpdateGuidAndKey("00000007-0000-0000-0000-000000000000", "");
    SceneRoot::Instance()->ChangeInstantScene(InitialLoad::TAG);
}

void Play(Application& application) {
    using Clock = std::chrono::steady_clock;
    Window window("Game", application.GetRenderer());
    application.GetSound().OpenDevice();
    Clock::time_point last = Clock::now();
    while (!window.IsClosed()) {
        Device& device = application.GetDevice();
        window.TakeInput(device);
        const Clock::time_point now = Clock::now();
        application.Step(std::chrono::duration<double>(now - std::exchange(last, now)).count());
        window.Show();
        std::this_thread::sleep_until(now + std::chrono::microseconds(1'000'000 / device.targetFrameRate));
    }
}

}

int main(int argc, char** argv) {
    if (argc < 3 || argc > 4) {
        std::fprintf(stderr, "usage: %s <content folder> <folder for saved files> [language, such as fr-FR]\n",
                     argv[0]);
        return EXIT_FAILURE;
    }
    try {
        Servers servers;
        Application application(GameTypes(), GameContent(argv[1]));
        std::filesystem::create_directories(argv[2]);
        application.GetDevice().dataFolder = argv[2];
        if (argc == 4)
            application.GetDevice().culture = argv[3];
        Start(application, servers);
        if (Window::CanOpen())
            Play(application);
        else
            PictureTour(application, "pictures").Walk();
        return EXIT_SUCCESS;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return EXIT_FAILURE;
    }
}
