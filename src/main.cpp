// The client. In a window it is played; without a display it walks through the screens and leaves a picture of each.

#include "data/DataBaseRoot.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "engine/drawing/Window.hpp"
#include "scenes/GameTypes.hpp"
#include "scenes/startup/InitialLoad.hpp"
#include "scenes/tour/PictureTour.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/framework/Startup.hpp"
#include "standin/data/DataServer.hpp"

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <exception>
#include <filesystem>
#include <thread>

namespace {

void Start(Application& application, StandIn::DataServer& server) {
    Startup::Initialize();
    application.Step(0);
    DataBaseRoot::Instance()->MasterData->loader->masterDataURL = server.Address();
    UserDataRoot::Instance()->userData->version.masterDataRequireVersion =
        server.ServeMasterFiles(application.GetScenes().GetContent());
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
        StandIn::DataServer server;
        Application application(GameTypes(), Content(argv[1]));
        std::filesystem::create_directories(argv[2]);
        application.GetDevice().dataFolder = argv[2];
        if (argc == 4)
            application.GetDevice().culture = argv[3];
        Start(application, server);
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
