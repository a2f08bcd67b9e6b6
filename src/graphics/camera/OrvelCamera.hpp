#pragma once

#include "engine/filters/Filters.hpp"
#include "graphics/camera/CameraParam.hpp"

class Animator;

/// Lets actions lead the battle's camera. While one does, it takes over from the normal camera as far as its blend
/// rates say, with filters of its own; then it gives all back. A clip moves the object "simulator" below, whose scale
/// stands for near, far and field of view.
class OrvelCamera : public Component {
public:
    struct FilterEntry {
        SRadialFilterParam radialParam;
        SGradientFilterParam gradientParam;
        SGlareFilterParam glareParam{.isEnable = true, .intensity = 15, .radius = 2, .threshold = 0.2f};
        SAuraFilterParam auraParam;
        SColorFilterParam colorParam;
        SMotionBlurFilterParam motionBlurParam;
    };

    static constexpr const char* PACE = "pace"; // of a clip, whose states have this parameter

    Ref<Transform> simulator; // its animator plays the clips, a state for each
    FIELDS(simulator)

    void Awake() override;
    void LateUpdate() override;

    /// An action leads the camera.
    bool isMotionCameraEnabled() const;
    /// Of several with a key for the camera, the one who took it last.
    bool IsLedBy(const GameObject& owner) const { return isMotionCameraEnabled() && owner.InstanceId() == motionOwner; }
    /// The clips move the camera within the holder, which is the acting character's. Only the owner can release it.
    void SetCameraActive(bool active, const GameObject& owner, GameObject* cameraHolder);
    bool HasClip(const std::string& clip) const;
    /// A state that the animator lacks isn't played. At the pace 0 it stands still, and below that it runs backwards.
    void ChangeAnimatorPose(const std::string& clip, float mergeTime, float startingTime, float pace);
    /// How fast time passes for whoever acts.
    void SetSpeed(float speed);
    void StartShaking(float duration, Vector2 rangeRadian, float frequency, float frequencyDeflection);
    void SetShakingRange(Vector2 range) { shakingRangeRadian = range; }
    void SetupNormalCameraPreviewMode() { isPreviewMode = true; }
    void SetAuraFilterNormalCamera(bool isEnable) { normalCameraEntry.auraParam.isEnable = isEnable; }

    /// What the keys of actions write: the filters of whichever camera leads.
    FilterEntry& CurrentEntry() { return isMotionCameraEnabled() ? motionCameraEntry : normalCameraEntry; }
    /// Those of the last picture, where a filter that ends has been: its key may end after the camera's, whose next one
    /// begins in the same frame.
    FilterEntry& ShownEntry() { return wasLed ? motionCameraEntry : normalCameraEntry; }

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
    bool wasLed = false; // in the last picture
    Vector2 shakingRangeRadian{0.005f, 0.005f}, shakingFrequency;
    float currentShakingTime = 0; // seconds left
    bool isPreviewMode = false;
};
