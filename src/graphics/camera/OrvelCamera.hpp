#pragma once

#include "engine/math/Gradient.hpp"
#include "graphics/camera/CameraParam.hpp"
#include "graphics/filters/Filters.hpp"

class Animator;

/// Lets actions lead the battle's camera. While one does, it takes over from the normal camera as far as its blend
/// rates say, with filters of its own; then it gives all back. A clip moves the object "simulator" below, whose scale
/// stands for near, far and field of view.
class OrvelCamera : public Component {
public:
    struct SRadialFilterParam {
        bool isEnable = false;
        float blurPower = 0, blurCenterX = 0.5f, blurCenterY = 0.5f;
    };
    struct SGradientFilterParam {
        bool isEnable = false;
        Gradient gradient;
        BlendMode blendMode = BlendMode::NORMAL;
        ColorFadeGradationFilter::CalcMode calcMode = ColorFadeGradationFilter::CalcMode::CIRCLE;
        float start = 0, end = 1, centerX = 0.5f, centerY = 0.5f, fade = 1, rotation = 0;
    };
    struct SGlareFilterParam {
        bool enable = true;
        float intensity = 15, radius = 2, threshold = 0.2f;
    };
    struct SAuraFilterParam {
        bool enable = false;
        float radius = 8, luminance = 0.333f, intensity = 1;
        Vector2 scale{8, 2}, offset{0.25f, 0};
        float blur = 8, timeScale = 0.5f;
    };
    struct SColorFilterParam {
        bool enable = false;
        Color contrast{0, 0, 0, 1}, gradient, brightness{0, 0, 0, 1};
        float saturation = 1;
    };
    struct SMotionBlurFilterParam {
        bool enable = false;
        float blur = 0.2f;
        std::int32_t delay = 1;
    };
    struct FilterEntry {
        SRadialFilterParam radialParam;
        SGradientFilterParam gradientParam;
        SGlareFilterParam glareParam;
        SAuraFilterParam auraParam;
        SColorFilterParam colorParam;
        SMotionBlurFilterParam motionBlurParam;
    };

    Ref<Transform> simulator; // its animator plays the clips, a state for each
    FIELDS(simulator)

    void Awake() override;
    void LateUpdate() override;

    /// An action leads the camera.
    bool isMotionCameraEnabled() const;
    /// The clips move the camera within the holder, which is the acting character's. Only the owner can release it.
    void SetCameraActive(bool active, const GameObject& owner, GameObject* cameraHolder);
    /// A state that the animator lacks isn't played.
    void ChangeAnimatorPose(const std::string& clip, float mergeTime, float startingTime, float speed);
    /// How fast the clip plays, in the time of whoever acts.
    void SetSpeed(float speed);
    void StartShaking(float duration, Vector2 rangeRadian, float frequency, float frequencyDeflection);
    void SetShakingRange(Vector2 range) { shakingRangeRadian = range; }
    void SetupNormalCameraPreviewMode() { isPreviewMode = true; }
    void SetAuraFilterNormalCamera(bool isEnable) { normalCameraEntry.auraParam.enable = isEnable; }

    /// What the keys of actions write: the filters of whichever camera leads.
    FilterEntry& CurrentEntry() { return isMotionCameraEnabled() ? motionCameraEntry : normalCameraEntry; }

    Vector3 offsetPosition; // along the simulator's axes
    float positionBlendRate = 0, rotationBlendRate = 0, scaleBlendRate = 0;

private:
    CameraParam MotionPose(const CameraParam& normal);
    void Shake(CameraParam& pose);
    void ApplyCameraFilterParam(const FilterEntry& entry);

    Ref<Camera> camera;
    Ref<Animator> animator;
    std::int32_t motionOwner = -1;
    FilterEntry normalCameraEntry, motionCameraEntry;
    Vector2 shakingRangeRadian{0.005f, 0.005f}, shakingFrequency;
    float currentShakingTime = 0; // seconds left
    bool isPreviewMode = false;
};
