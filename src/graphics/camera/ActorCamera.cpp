#include "graphics/camera/ActorCamera.hpp"

#include "graphics/character/CharacterModelManager.hpp"

#include <algorithm>

float ActorCamera::SizeRate(float bodySize) {
    return std::clamp((bodySize - MIN_SIZE) / (MAX_SIZE - MIN_SIZE), 0.0f, 1.0f);
}

CameraParam ActorCamera::CalcCameraParam(const Transform& currentTransform, const Camera& currentCamera) {
    CameraParam seen(currentTransform, currentCamera);
    if (!actor)
        return seen;
    constexpr float NEAREST = 2.4f, FURTHEST = 5.2f, EYES = 0.9f, CHEST = 0.72f; // the latter two of a body
    const float size = std::clamp(actor->GetRoughBodySize(), MIN_SIZE, MAX_SIZE);
    const Matrix body = actor->GetTransform().LocalToWorld();
    seen.pos = body.Point({0, size * EYES, NEAREST + (FURTHEST - NEAREST) * SizeRate(size)});
    seen.rot = Quaternion::Look(body.Point({0, size * CHEST, 0}) - seen.pos);
    return seen;
}
