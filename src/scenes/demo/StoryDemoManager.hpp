#pragma once

#include "engine/scenario/AdvEngine.hpp"
#include "engine/scenario/AdvGraphics.hpp"
#include "graphics/stage/ActionView.hpp"
#include "scenes/demo/AdvSounds.hpp"

/// What the commands of a told scene work with.
class StoryDemoManager : public Component {
public:
    Ref<AdvEngine> engine;
    Ref<AdvGraphics> graphics;
    Ref<AdvSounds> sounds;
    Ref<ActionView> place; // a stage that lies behind all else
    Ref<ActionView> film;  // of the same stage, in a picture over the scene
    Ref<GameObject> actors, filmFrame, window;
    FIELDS(engine, graphics, sounds, place, film, actors, filmFrame, window)

    std::vector<AdvGraphic> settings; // all graphics that there are

    void Awake() override;
    static StoryDemoManager& Of(const AdvEngine& engine) {
        return *engine.GetGameObject().GetInParent<StoryDemoManager>();
    }
};
