#pragma once

#include "data/records/SettingRecords.hpp"
#include "engine/core/Component.hpp"
#include "engine/core/Routine.hpp"
#include "engine/drawing/Camera.hpp"
#include "engine/ui/RawImage.hpp"
#include "graphics/effects/ParticleSystemGenerator.hpp"
#include "graphics/stage/GeneralStage.hpp"

#include <optional>

class BattleManager;
struct BattleSetting;
class ColorFilter;
class OrvelCamera;

/// What a battle looks like: both sides on a stage, seen by a camera that actions can lead. It follows the battle that
/// runs, whoever started it, and changes nothing in it. Its picture lies below the scene's interface. To show it:
///
///     Instantiate(Template<BattlePicture>{"BattlePicture"}, GetGameObject());
class BattlePicture : public Component {
public:
    Ref<RawImage> shown; // fills the screen, behind all else in its canvas; off while the camera draws there itself
    Ref<GeneralStage> stage;
    Ref<Camera> camera;
    Ref<ParticleSystemGenerator> particleGenerator;
    FIELDS(shown, stage, camera, particleGenerator)

    void Start() override;
    void Update() override;

    /// Workers make the models of all who fight, and of the stage: to do it as they are first drawn would take too
    /// long. While nobody looks there is nothing to do.
    static Routine MakeModels(BattleSetting setting);
    /// Nothing is shown before Reveal. But each character is drawn once, very small, so that all can appear at once.
    void Wait() { isWaiting = true; }
    void Reveal();

    Ref<OrvelCamera> orvelCamera;
    std::optional<Saved::ScreenQuality> quality; // in place of the player's own choice

private:
    /// While the picture waits, each frame makes only one thing ready: the stage first.
    bool IsTurnOf(int frame) const { return !isWaiting || waited > frame; }
    void FitCapture();
    void ShowCharacters(const BattleManager& battle);
    void ShowShots();
    void ShowAura(const BattleManager& battle);
    void ShowKnockOuts(const BattleManager& battle);

    std::shared_ptr<RenderTarget> capture;
    std::int32_t askedStage = 0;
    bool isAuraShown = false, isWaiting = false;
    int waited = 0; // frames
    Ref<ColorFilter> flash;
    std::ptrdiff_t knockOuts = 0; // so far, of both sides
};
