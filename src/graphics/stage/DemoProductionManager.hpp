#pragma once

#include "assets/sound/ProductionBgmPlayers.hpp"
#include "battle/action/OrvelEngine.hpp"
#include "engine/core/SingletonComponent.hpp"
#include "graphics/stage/ActionView.hpp"

class CharacterSoundPlayer;
class CueSource;
struct ProductionCharacter;

/// Plays a short film of the story: actors on a stage, each with documents of its own, whose keys also lead the camera
/// and say when it is over. While the player looks elsewhere, all of it stands still.
class DemoProductionManager : public SingletonComponent<DemoProductionManager> {
public:
    static constexpr int LAYER = 9; // a film sees nothing else of the world

    Ref<DemoProductionBgmPlayer> bgmPlayer; // without one, whoever shows the film has music of his own
    FIELDS(bgmPlayer)

    void Awake() override;
    void Update() override;
    void OnDestroy() override { Dispose(); }

    /// Builds the film, on another stage than its own if one is named. None (-1), and one that isn't there, have no
    /// actors.
    Routine Loading(std::int32_t demoId, std::string stageName = "");
    /// The callback comes when a key or the player ends it; at once without actors.
    void PlayProduction(Callback onFinish, std::int32_t actionId = 0);
    /// What still sounds may end, unless it is stopped.
    void EndProduction(bool isSoundStop);
    /// Gives back what it has loaded. What was there before stays.
    void Dispose();

    bool isPlaying() const { return playing; }
    /// The first actor hasn't come to the end of what it does, or to a halt.
    bool IsActing() const;
    std::int32_t DemoId() const { return loadedId; }
    /// Seconds of this frame for everything in the film.
    float DeltaTime() const;
    float DeltaTimeMultiplier = 1;
    void SetVisibleShadow(bool visible);

    Ref<ActionView> view;
    Ref<CueSource> sounds; // of the actors, on an object of their own: they can outlive the film elsewhere
    bool isTaken = false;  // somebody builds or shows it, and others wait
    bool isTimed = false;  // who shows it ends it, not a key
    Vector3 place, turn;   // of the film on its stage

private:
    OrvelEngine& AddActor(const ProductionCharacter& character, const std::string& name);
    void PauseSounds(bool isPaused);

    std::vector<Ref<OrvelEngine>> orvelEngines; // of the actors
    std::vector<Ref<CharacterSoundPlayer>> soundPlayers;
    Callback onEndProduction;
    std::int32_t loadedId = -1;
    bool isFilmOurs = false;
    std::string ourStage;
    bool playing = false, isPause = false, hasActed = false;
};
