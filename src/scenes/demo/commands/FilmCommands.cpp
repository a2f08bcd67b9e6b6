#include "engine/Application.hpp"
#include "engine/animation/Tweens.hpp"
#include "engine/core/Objects.hpp"
#include "engine/text/ParseNumber.hpp"
#include "graphics/stage/DemoProductionManager.hpp"
#include "scenes/demo/AdvGraphicObjectProduction.hpp"
#include "scenes/demo/StoryDemoMessageWindowController.hpp"
#include "scenes/demo/commands/CustomCommands.hpp"

#include <cmath>

namespace {

void Destroy(const Component* component) {
    if (component)
        Application::Current().GetObjects().DestroyImmediate(component->GetGameObject());
}

/// Builds the film behind the scene, where nobody sees it yet. Only one is there at a time: whoever wants another waits
/// until nobody builds or shows it.
Routine Take(Ref<StoryDemoManager> scene, std::int32_t id) {
    while (DemoProductionManager::IsExist() && DemoProductionManager::Instance()->isTaken)
        co_yield NextFrame;
    if (const Ref<DemoProductionManager> ready = DemoProductionManager::Instance()) {
        if (ready->DemoId() == id) {
            ready->isTaken = true;
            co_return;
        }
        Destroy(ready.Get());
    }
    const Ref<DemoProductionManager> film = &scene->actors->AddChild("film").Add<DemoProductionManager>();
    Finally unfinished([film] { Destroy(film.Get()); });
    film->isTaken = true;
    film->view->isFramed = true;
    film->view->Wait();
    co_yield film->Loading(id, scene->filmPlaces[id].stage);
    unfinished.Cancel();
}

/// The last sounds of a film end in peace. Others may need their cue sheets.
Routine RingOut(Ref<StoryDemoManager> scene, Ref<CueSource> sounds) {
    const Finally silent([sounds] { Destroy(sounds.Get()); });
    const auto isPlaying = [](const CueSource* source) { return source->IsPlaying(); };
    while (DemoProductionManager::IsExist() ||
           std::ranges::any_of(scene->actors->GetInChildren<CueSource>(), isPlaying))
        co_yield NextFrame;
}

/// Somebody gets ready to act in space.
class CustomAdvCommandSet3DCharacter : public CustomCommand {
public:
    explicit CustomAdvCommandSet3DCharacter(const AdvRow& row)
        : CustomCommand(row), id(ParseNumber<std::int32_t>(row.Need("Arg1"))) {}

    Routine Act(Ref<AdvEngine> engine) override {
        Scene(engine).filmPlaces[id] = {row.Get("Arg2"), row.Vector("Arg3"), row.Vector("Arg4")};
        co_yield Take(&Scene(engine), id);
        if (const Ref<DemoProductionManager> film = DemoProductionManager::Instance()) // a battle may end the scene
            film->isTaken = false;
    }

private:
    const std::int32_t id;
};

/// And acts, in a picture of its own or in one that lies over the whole scene.
class CustomAdvCommandPlay3DCharacter : public CustomCommand {
public:
    using CustomCommand::CustomCommand;

    Routine Act(Ref<AdvEngine> engine) override {
        const Ref<StoryDemoManager> scene = &Scene(engine);
        const auto id = std::int32_t(row.Number("Arg1"));
        co_yield Take(scene, id);
        const Ref<DemoProductionManager> film = DemoProductionManager::Instance();
        if (!film)
            co_return;
        const Ref<AdvGraphicObjectProduction> picture = Picture(*scene);
        const Ref<GameObject> frame = picture ? picture->frame : scene->filmFrame;
        constexpr float USUAL_WIDTH = 1080, OVER = 80;
        const Vector2 whole = scene->graphics->GetTransform().Size();
        const Vector2 size = picture ? frame->GetTransform().sizeDelta : whole + Vector2{0, OVER};
        const Ref<RawImage> seen =
            picture ? &Screen(*picture->mask, whole * (size.x / USUAL_WIDTH)) : &Screen(*frame, whole);
        const Finally gone([film, picture, frame, seen] {
            Destroy(film.Get());
            if (picture)
                return picture->FadeOut(FADE_TIME);
            Destroy(seen.Get());
            if (frame)
                frame->SetActive(false);
        });
        if (isWaitedFor) { // the next text shows it again
            scene->windowController->Stop();
            scene->windowController->canvasGroup->alpha = 0;
        }
        frame->SetActive(true);
        film->view->Reveal();
        film->view->shown->GetGameObject().SetActive(false);
        film->place = scene->filmPlaces[id].place;
        film->turn = scene->filmPlaces[id].turn;
        const float length = row.Number("Arg6", -1);
        film->isTimed = length >= 0;
        film->PlayProduction({}, std::int32_t(row.Number("Arg2")));
        for (float passed = 0; film && seen && (length < 0 ? film->IsActing() : passed < length);) {
            frame->GetTransform().sizeDelta = {size.x, size.y * (isOpening ? OpenPart(passed) : 1)};
            const RawImage& shown = *film->view->shown;
            seen->texture = shown.texture;
            seen->material = shown.material;
            seen->SetEnabled(shown.Enabled());
            passed += film->DeltaTime();
            co_yield NextFrame;
        }
        if (!film)
            co_return;
        film->EndProduction(false);
        film->sounds->GetGameObject().SetParent(*scene->actors);
        engine->StartCoroutine(RingOut(scene, film->sounds));
    }

private:
    static constexpr float FADE_TIME = 0.2f;

    /// Nothing when the row names none.
    AdvGraphicObjectProduction* Picture(const StoryDemoManager& scene) const {
        const AdvGraphic* const graphic = scene.master ? FindSetting(scene.master->graphics, row.Get("Arg5")) : nullptr;
        return graphic && graphic->fileType == AdvGraphicObjectProduction::FILE_TYPE
                   ? scene.graphics->Draw(graphic->label, *graphic, "Cutin", FADE_TIME).As<AdvGraphicObjectProduction>()
                   : nullptr;
    }

    /// Shows what the film's camera sees. The frame cuts it.
    static RawImage& Screen(GameObject& frame, Vector2 size) {
        GameObject& object = frame.AddChild("film");
        object.SetSiblingIndex(0);
        object.GetTransform().sizeDelta = size;
        auto& screen = object.Add<RawImage>();
        screen.raycastTarget = false;
        screen.SetEnabled(false);
        return screen;
    }

    /// Of the whole height: a slit at first, which stays half open for a moment.
    static float OpenPart(float passed) {
        constexpr float SLIT = 0.06f, HALF = 0.36f;
        return passed < 0.3f ? std::lerp(SLIT, HALF, EaseValue(Ease::OutCubic, passed / 0.3f))
                             : std::lerp(HALF, 1.0f, EaseValue(Ease::InCubic, std::min((passed - 0.3f) / 0.2f, 1.0f)));
    }

    const bool isOpening = row.Number("Arg4") == 1; // else it is there at once
};

}

void AddFilmCommands(CustomCommands& commands) {
    commands["3DCharacter"] = MakeCommand<CustomAdvCommandSet3DCharacter>;
    commands["3DCharacterPlay"] = MakeCommand<CustomAdvCommandPlay3DCharacter>;
}
