#pragma once

#include "data/records/SettingRecords.hpp"
#include "engine/drawing/Camera.hpp"
#include "engine/ui/RawImage.hpp"
#include "graphics/camera/OrvelCamera.hpp"
#include "graphics/effects/ParticleSystemGenerator.hpp"
#include "graphics/stage/GeneralStage.hpp"

#include <optional>

/// Where actions are seen, in a battle or in a film: a stage, a camera that they can lead, and effects. Its picture
/// lies below the scene's interface, and is as fine as the player wants it.
class ActionView : public Component {
public:
    Ref<RawImage> shown; // fills the screen, behind all else in its canvas; off while the camera draws there itself
    Ref<GeneralStage> stage;
    Ref<Camera> camera;
    Ref<ParticleSystemGenerator> particleGenerator;
    bool isFramed = false; // lies over other things, so the camera never draws on the screen
    FIELDS(shown, stage, camera, particleGenerator, isFramed)

    void Start() override;
    void Update() override;

    /// How large a stage is drawn at this quality.
    static Vector2 PictureSize(Saved::ScreenQuality quality);
    /// What it takes from the place where the camera stands, and what this quality leaves out.
    static void FitCamera(Camera& camera, const GeneralStage& stage, Saved::ScreenQuality quality);
    /// In which nothing lies behind it.
    static void ShowPicture(const RenderTarget& picture, RawImage& image);

    /// Nothing is shown before Reveal. But each character is drawn once, very small, so that all can appear at once.
    void Wait() { isWaiting = true; }
    virtual void Reveal();

    Ref<OrvelCamera> orvelCamera;
    std::optional<Saved::ScreenQuality> quality; // in place of the player's own choice

protected:
    /// While the picture waits, each frame makes only one thing ready: the stage first.
    bool IsTurnOf(int frame) const { return !isWaiting || waited > frame; }
    void FitCapture();

    bool isWaiting = false;

private:
    void TryFilter(int which);

    std::shared_ptr<RenderTarget> capture;
    int waited = 0; // frames
};
