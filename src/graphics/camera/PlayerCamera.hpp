#pragma once

#include "battle/EventDispatcher.hpp"
#include "engine/animation/AnimationCurve.hpp"
#include "graphics/camera/CameraParam.hpp"

/// The battle seen from behind the player's side. While the players choose, it drifts slowly from view to view, unless
/// somebody hangs on with his last strength.
class PlayerCamera : public NormalCameraBase, public IEventListener {
public:
    /// A view of the drift: curves over its own time, from 0 to 1.
    struct WaitingMovementPattern {
        AnimationCurve positionX, positionY, positionZ; // of the camera, seen along the line between both sides
        AnimationCurve lookAtX, lookAtY, lookAtZ;
        float lookAtCoefficient = 0; // of the height of a character, by which it looks higher
        bool isOpponent = false;     // the opponent's
        FIELDS(positionX, positionY, positionZ, lookAtX, lookAtY, lookAtZ, lookAtCoefficient, isOpponent)
    };

    float cameraLimitX = 2;
    float initialX = 0;
    Vector3 positionOffsetMax{0, 2.2f, -4}, positionOffsetMin{0, 1.5f, -3}; // by how far apart the sides stand
    Vector3 lookAtOffsetRateFromPlayer{0, -0.07f, 0.2f};                    // of that distance
    float rollMax = 0;
    float waitingMovementTotalTime = 10; // seconds for all patterns
    std::vector<WaitingMovementPattern> waitingMovementPattern;
    FIELDS(cameraLimitX, initialX, positionOffsetMax, positionOffsetMin, lookAtOffsetRateFromPlayer, rollMax,
           waitingMovementTotalTime, waitingMovementPattern)

    void Start() override;
    void OnDestroy() override;
    void OnReceiveEvent(const EventParam& param) override;
    CameraParam CalcCameraParam(const Transform& currentTransform, const Camera& currentCamera) override;

    void SetupStartWaitingMovementPattern();
    void SetEnableWaitingCamera() { enableWaitingMovement = true; }
    void SetDisableWaitingCamera() { enableWaitingMovement = false; }
    /// The pattern that plays is the last one.
    void SetReturnWaitingCamera() { returnWaitingMovement = true; }

    float cameraOffsetXRate = 0; // to which side it leans, from -1 to 1

private:
    struct Drift {
        Vector3 position, lookAt;
    };
    Drift MoveOn();
    void MeasureBodies();

    bool enableWaitingMovement = false, returnWaitingMovement = false;
    float waitingMovementTime = 0; // seconds into the pattern
    std::size_t waitingMovementPatternIndex = 0;
    float defaultNear = 0, defaultFar = 0, defaultFov = 0;
    float distanceCache = 0;
    float playerBodySize = 0, enemyBodySize = 0;
};
