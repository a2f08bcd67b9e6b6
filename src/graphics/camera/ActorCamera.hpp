#pragma once

#include "graphics/camera/CameraParam.hpp"

class CharacterModelManager;

/// Looks somebody in the face, from so far away that small and large ones fill the picture alike.
class ActorCamera : public NormalCameraBase {
public:
    static constexpr float MIN_SIZE = 0.65f, MAX_SIZE = 2.28f; // of bodies
    FIELDS()

    /// 0 for the smallest bodies, 1 for the largest.
    static float SizeRate(float bodySize);

    Ref<CharacterModelManager> actor; // absent: the camera stays where it is
    CameraParam CalcCameraParam(const Transform& currentTransform, const Camera& currentCamera) override;
};
