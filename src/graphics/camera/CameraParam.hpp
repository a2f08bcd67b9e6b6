#pragma once

#include "engine/core/Component.hpp"
#include "engine/drawing/Camera.hpp"

/// Where a camera stands, and what it sees from there.
struct CameraParam {
    Vector3 pos;
    Quaternion rot;
    float near = 0.3f, far = 1000, fov = 60;

    CameraParam() = default;
    CameraParam(const Transform& transform, const Camera& camera)
        : pos(transform.Position()), rot(transform.Rotation()), near(camera.nearClipPlane), far(camera.farClipPlane),
          fov(camera.fieldOfView) {}
};

/// Says where the camera stands while no action leads it.
class NormalCameraBase : public Component {
public:
    FIELDS()

    virtual CameraParam CalcCameraParam(const Transform& currentTransform, const Camera& currentCamera) = 0;
};
