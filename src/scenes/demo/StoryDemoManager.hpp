#pragma once

#include "assets/holders/StoryDemoHolder.hpp"
#include "engine/scenario/AdvEngine.hpp"
#include "engine/scenario/AdvGraphics.hpp"
#include "graphics/illustration/Figure.hpp"
#include "graphics/stage/ActionView.hpp"
#include "scenes/demo/AdvSounds.hpp"

class AdvEngineStarterOrigin;
class AdvExtraPageController;
class StoryDemoMessageWindowController;

/// What the parts and commands of a told scene work with. All of it lies below this component.
class StoryDemoManager : public Component {
public:
    Ref<AdvEngine> engine;
    Ref<AdvGraphics> graphics;
    Ref<AdvSounds> sounds;
    Ref<ActionView> place;             // a stage that lies behind all else
    Ref<GameObject> actors, filmFrame; // who waits for a film, and the picture over the scene in which it is shown
    Ref<GameObject> wings;             // where people are painted before they come in
    Ref<StoryDemoMessageWindowController> windowController; // on the place of the windows
    Ref<AdvEngineStarterOrigin> starter;
    Ref<AdvExtraPageController> pages;
    FIELDS(engine, graphics, sounds, place, actors, filmFrame, wings, windowController, starter, pages)

    std::shared_ptr<const StoryDemoMasterData> master; // absent until a scene is loaded
    Vector3 placeAngle;                                // of the camera, in degrees

    struct FilmPlace {
        std::string stage; // the film's own when empty
        Vector3 place, turn;
    };
    std::map<std::int32_t, FilmPlace> filmPlaces; // where those who got ready act, each time

    void Awake() override;
    void Update() override;
    static StoryDemoManager& Of(const AdvEngine& engine) {
        return *engine.GetGameObject().GetInParent<StoryDemoManager>();
    }

    /// Until all of them can come in at once.
    Routine PaintPeople(std::vector<std::string> characters);
    /// Until each is there as soon as it is drawn.
    Routine UnpackPlaces(std::vector<std::string> places);
    /// Nothing when nobody painted him ahead.
    Figure* Painted(const std::string& character) const;

    /// In place of the still picture.
    void ShowStage(bool isShown);

    /// Throws when nothing is called so.
    const AdvGraphic& Graphic(const std::string& label) const;

    // Values of the scenario. Those that were never set are false and 0.
    bool IsSet(const std::string& param) const;
    float Number(const std::string& param) const;

private:
    float time = 0;
};
