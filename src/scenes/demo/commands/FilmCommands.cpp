#include "engine/Application.hpp"
#include "engine/animation/Tweens.hpp"
#include "engine/core/Objects.hpp"
#include "engine/format/ParseNumber.hpp"
#include "graphics/stage/DemoProductionManager.hpp"
#include "scenes/demo/StoryDemoMessageWindowController.hpp"
#include "scenes/demo/commands/CustomCommands.hpp"

#include <cmath>

namespace {

/// Builds the film behind the scene, where nobody sees it yet. Only one is ready at a time.
Routine MakeReady(Ref<StoryDemoManager> scene, std::int32_t id, std::string stageName) {
    if (const Ref<DemoProductionManager> last = DemoProductionManager::Instance()) {
        if (last->DemoId() == id)
            co_return;
        Application::Current().GetObjects().DestroyImmediate(last->GetGameObject());
    }
    auto& film = scene->actors->AddChild("film").Add<DemoProductionManager>();
    film.view->isFramed = true;
    film.view->Wait();
    co_yield film.Loading(id, std::move(stageName));
}

/// Somebody gets ready to act in space.
class CustomAdvCommandSet3DCharacter : public CustomCommand {
public:
    explicit CustomAdvCommandSet3DCharacter(const AdvRow& row)
        : CustomCommand(row), id(ParseNumber<std::int32_t>(row.Need("Arg1"))) {}

    Routine Act(Ref<AdvEngine> engine) override {
        co_yield MakeReady(&Scene(engine), id, row.Get("Arg2"));
        const Ref<DemoProductionManager> film = DemoProductionManager::Instance();
        if (!film) // a battle below may end the scene
            co_return;
        film->place = row.Vector("Arg3");
        film->turn = row.Vector("Arg4");
    }

private:
    const std::int32_t id;
};

/// And acts, in a picture that opens over the scene.
class CustomAdvCommandPlay3DCharacter : public CustomCommand {
public:
    using CustomCommand::CustomCommand;

    Routine Act(Ref<AdvEngine> engine) override {
        const Ref<StoryDemoManager> scene = &Scene(engine);
        co_yield MakeReady(scene, std::int32_t(row.Number("Arg1")), "");
        const Ref<DemoProductionManager> film = DemoProductionManager::Instance();
        if (!film)
            co_return;
        const Ref<GameObject> window = &scene->windowController->GetGameObject();
        const Finally gone([film, frame = scene->filmFrame, window] {
            if (film)
                Application::Current().GetObjects().DestroyImmediate(film->GetGameObject());
            if (frame)
                frame->SetActive(false);
            if (window)
                window->SetActive(true);
        });
        window->SetActive(false);
        scene->filmFrame->SetActive(true);
        PutInto(*scene->filmFrame, *film);
        film->PlayProduction({}, std::int32_t(row.Number("Arg2")));
        const float length = row.Number("Arg6", -1);
        for (float passed = 0; film->isPlaying() && (length < 0 || passed < length); passed += film->DeltaTime()) {
            constexpr float SLIT = 120, HALF = 720, FULL = 2000;
            const float opening =
                passed < 0.3f ? std::lerp(SLIT, HALF, EaseValue(Ease::OutCubic, passed / 0.3f))
                              : std::lerp(HALF, FULL, EaseValue(Ease::InCubic, std::min((passed - 0.3f) / 0.2f, 1.0f)));
            scene->filmFrame->GetTransform().sizeDelta = {1080, opening};
            co_yield NextFrame;
        }
    }

private:
    /// The film's picture lies in the frame, which cuts it.
    static void PutInto(GameObject& frame, DemoProductionManager& film) {
        GameObject& picture = film.GetGameObject();
        picture.SetParent(frame);
        picture.SetSiblingIndex(0);
        picture.GetTransform().anchoredPosition = {};
        picture.GetTransform().sizeDelta = {1080, 1920};
        film.view->Reveal();
    }
};

}

void AddFilmCommands(CustomCommands& commands) {
    commands["3DCharacter"] = MakeCommand<CustomAdvCommandSet3DCharacter>;
    commands["3DCharacterPlay"] = MakeCommand<CustomAdvCommandPlay3DCharacter>;
}
