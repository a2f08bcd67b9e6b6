// The client. In a window it is played; without a display it walks through the screens and leaves a picture of each.

#include "data/DataBaseRoot.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "engine/drawing/Window.hpp"
#include "scenes/GameTypes.hpp"
#include "scenes/startup/InitialLoad.hpp"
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

void Run(Application& application, double seconds) {
    constexpr double FRAME_SECONDS = 1 / 60.0;
    for (double time = 0; time < seconds; time += FRAME_SECONDS)
        application.Step(FRAME_SECONDS);
}

void Start(Application& application, StandIn::DataServer& server) {
    Startup::Initialize();
    for (const char* first : {"GeneralRoot", "SceneRoot"})
        application.GetScenes().Load(first);
    Run(application, 0.1);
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

class PictureTour {
public:
    explicit PictureTour(Application& application) : application(application) {
        std::filesystem::create_directories(FOLDER);
    }

    void Walk() {
        SceneRoot& root = *SceneRoot::Instance();
        WaitForLoading();
        Run(application, 1);
        WritePicture();
        Tap(root.ActiveScene(), "sceneObject/ask");
        WritePicture();
        Tap(root.PiledScene(), "sceneObject/window/buttonRight");
        WritePicture();
    }

private:
    static constexpr const char* FOLDER = "pictures";

    /// Files take real time, and there is no window that would slow the frames down.
    void WaitForLoading() {
        constexpr int LONGEST = 1000; // frames
        for (int frames = 0; SceneRoot::Instance()->CurrentSceneTag() != "Morning"; frames++) {
            if (frames == LONGEST)
                throw std::runtime_error("the game doesn't get past " + SceneRoot::Instance()->CurrentSceneTag());
            Run(application, 0.01);
            Pending::WaitForAll(std::chrono::seconds(1));
        }
    }

    void WritePicture() {
        const std::string path = std::string(FOLDER) + "/" + SceneRoot::Instance()->CurrentSceneTag() + ".png";
        application.GetRenderer().WritePicture(path);
        std::printf("%s\n", path.c_str());
    }

    void Tap(const Ref<SceneBase>& scene, const std::string& path) {
        const GameObject* const control = scene->GetGameObject().Find(path);
        if (!control)
            throw std::runtime_error("no control " + path);
        Touches& touches = application.GetDevice().touches;
        touches.Press(0, control->GetTransform().Position().Flat());
        touches.Release(0);
        Run(application, 2);
    }

    Application& application;
};

}

int main(int argc, char** argv) {
    if (argc != 3) {
        std::fprintf(stderr, "usage: %s <content folder> <folder for saved files>\n", argv[0]);
        return EXIT_FAILURE;
    }
    try {
        StandIn::DataServer server;
        Application application(GameTypes(), Content(argv[1]));
        std::filesystem::create_directories(argv[2]);
        application.GetDevice().dataFolder = argv[2];
        Start(application, server);
        if (Window::CanOpen())
            Play(application);
        else
            PictureTour(application).Walk();
        return EXIT_SUCCESS;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return EXIT_FAILURE;
    }
}
