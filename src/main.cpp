// The client. Without a display it walks through the screens that exist and says what each one shows.

#include "engine/ui/Toolkit.hpp"
#include "scenes/GameTypes.hpp"
#include "shell/framework/SceneRoot.hpp"

#include <cstdio>
#include <cstdlib>
#include <exception>

namespace {

constexpr double FRAME_SECONDS = 1 / 60.0;

void Run(Application& application, double seconds) {
    for (double time = 0; time < seconds; time += FRAME_SECONDS)
        application.Step(FRAME_SECONDS);
}

void ShowTexts(Application& application) {
    std::printf("%s:", SceneRoot::Instance()->CurrentSceneTag().c_str());
    for (const Text* text : application.FindAll<Text>())
        std::printf(" [%s]", text->text.c_str());
    std::printf("\n");
}

void Tap(Application& application, const Ref<SceneBase>& scene, const std::string& path) {
    const GameObject* const control = scene->GetGameObject().Find(path);
    if (!control)
        throw std::runtime_error("no control " + path);
    Touches& touches = application.GetDevice().touches;
    touches.Press(0, control->GetTransform().Position().Flat());
    touches.Release(0);
    Run(application, 1);
}

void WalkThrough(Application& application) {
    for (const char* first : {"GeneralRoot", "SceneRoot"})
        application.GetScenes().Load(first);
    Run(application, 0.1);
    SceneRoot& root = *SceneRoot::Instance();
    root.ChangeInstantScene("Morning");
    Run(application, 1);
    ShowTexts(application);
    Tap(application, root.ActiveScene(), "sceneObject/ask");
    ShowTexts(application);
    Tap(application, root.PiledScene(), "sceneObject/window/buttonRight");
    Run(application, 1);
    ShowTexts(application);
}

}

int main(int argc, char** argv) {
    if (argc != 2) {
        std::fprintf(stderr, "usage: %s <content folder>\n", argv[0]);
        return EXIT_FAILURE;
    }
    try {
        Application application(GameTypes(), Content(argv[1]));
        WalkThrough(application);
        return EXIT_SUCCESS;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return EXIT_FAILURE;
    }
}
