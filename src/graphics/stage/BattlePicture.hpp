#pragma once

#include "data/records/SettingRecords.hpp"
#include "engine/core/Component.hpp"
#include "engine/drawing/Camera.hpp"
#include "engine/ui/RawImage.hpp"
#include "graphics/effects/ParticleSystemGenerator.hpp"
#include "graphics/stage/GeneralStage.hpp"

#include <optional>

class BattleManager;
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

    Ref<OrvelCamera> orvelCamera;
    std::optional<Saved::ScreenQuality> quality; // in place of the player's own choice

private:
    void FitCapture();
    void ShowShots();
    void ShowAura(const BattleManager& battle);
    void ShowKnockOuts(const BattleManager& battle);

    std::shared_ptr<RenderTarget> capture;
    std::int32_t askedStage = 0;
    bool isAuraShown = false;
    Ref<ColorFilter> flash;
    std::ptrdiff_t knockOuts = 0; // so far, of both sides
};
