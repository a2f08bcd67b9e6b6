#pragma once

#include "assets/sound/ProductionBgmPlayers.hpp"
#include "battle/action/OrvelEngine.hpp"
#include "engine/core/SingletonComponent.hpp"
#include "graphics/stage/ActionView.hpp"

class BattleCueSheetManager;
class CharacterSoundPlayer;
struct ProductionCharacter;

/// Plays a short film of the story: actors on a stage, each with documents of its own, whose keys also lead the camera
/// and say when it is over. While the player looks elsewhere, all of it stands still.
class DemoProductionManager : public SingletonComponent<DemoProductionManager> {
public:
    static constexpr int LAYER = 9; // a film sees nothing else of the world

    Ref<DemoProductionBgmPlayer> bgmPlayer;
    FIELDS(bgmPlayer)

    void Awake() override;
    void Update() override;

    /// Builds the film. None (-1), and one that isn't there, have no actors.
    Routine Loading(std::int32_t demoId);
    /// The callback comes when it is over: at once without actors, since nobody could end it.
    void PlayProduction(Callback onFinish);
    void EndProduction(bool isSoundStop);
    void Dispose();

    bool isPlaying() const { return playing; }
    /// Seconds of this frame for everything in the film.
    float DeltaTime() const;
    float DeltaTimeMultiplier = 1;
    void SetVisibleShadow(bool visible);

    Ref<ActionView> view;

private:
    OrvelEngine& AddActor(const ProductionCharacter& character, const std::string& name);
    void PauseSounds(bool isPaused);

    Ref<BattleCueSheetManager> cueSheets;
    std::vector<Ref<OrvelEngine>> orvelEngines; // of the actors
    std::vector<Ref<CharacterSoundPlayer>> soundPlayers;
    Callback onEndProduction;
    bool playing = false, isPause = false;
};
