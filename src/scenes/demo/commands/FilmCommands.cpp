#include "assets/ScreenHolders.hpp"
#include "battle/action/OrvelEngine.hpp"
#include "engine/Application.hpp"
#include "engine/animation/Tweens.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/core/Objects.hpp"
#include "graphics/stage/ActionPicture.hpp"
#include "scenes/demo/StoryDemoMessageWindowController.hpp"
#include "scenes/demo/commands/CustomCommands.hpp"

#include <cmath>

namespace {

/// A film is played on the stage, in a picture that opens over the scene->
class CustomAdvCommandPlay3DCharacter : public CustomCommand {
public:
    using CustomCommand::CustomCommand;

    Routine Act(Ref<AdvEngine> engine) override {
        const Ref<StoryDemoManager> scene = &Scene(engine);
        const auto id = std::int32_t(row.Number("Arg1"));
        const Ref<DemoHolder> holder = ScreenHolders::Instance()->demoHolder;
        const Ref<GameObject> set = &scene->actors->AddChild("film");
        const Finally gone([set, camera = scene->film->camera, frame = scene->filmFrame,
                            windows = Ref<GameObject>(&scene->windowController->GetGameObject())] {
            if (set)
                Application::Current().GetObjects().DestroyImmediate(*set);
            if (camera)
                camera->SetEnabled(false);
            if (frame)
                frame->SetActive(false);
            if (windows)
                windows->SetActive(true);
        });
        Answer held;
        holder->AddAsset(id, held.Hand());
        co_yield held;
        const auto data = holder->GetAsset(id);
        if (!data)
            co_return;
        std::vector<Ref<OrvelEngine>> engines;
        for (const ProductionCharacter& character : data->characters) {
            GameObject& actor = set->AddChild("Actor_" + std::to_string(engines.size()));
            actor.GetTransform().SetPosition({0, 0, 1.5f * float(engines.size())});
            engines.push_back(&actor.Add<OrvelEngine>());
            engines.back()->orvelDocuments = character.orvelDocuments;
            actor.Add<ActionPicture>().Show(*scene->film, character);
            co_yield engines.back()->LoadDocuments();
        }
        scene->windowController->GetGameObject().SetActive(false);
        scene->film->camera->SetEnabled(true);
        scene->filmFrame->SetActive(true);
        for (const Ref<OrvelEngine>& acting : engines)
            acting->Play("Production");
        const float length = row.Number("Arg6", 3);
        for (float passed = 0; passed < length; passed += engine->Clock().DeltaTime()) {
            constexpr float SLIT = 120, HALF = 720, FULL = 2000;
            const float opening =
                passed < 0.3f ? std::lerp(SLIT, HALF, EaseValue(Ease::OutCubic, passed / 0.3f))
                              : std::lerp(HALF, FULL, EaseValue(Ease::InCubic, std::min((passed - 0.3f) / 0.2f, 1.0f)));
            scene->filmFrame->GetTransform().sizeDelta = {1080, opening};
            co_yield NextFrame;
        }
    }
};

}

void AddFilmCommands(CustomCommands& commands) {
    commands["3DCharacterPlay"] = MakeCommand<CustomAdvCommandPlay3DCharacter>;
}
