#include "graphics/camera/PlayerCamera.hpp"

#include "battle/BattleManager.hpp"
#include "battle/BattleSystemParam.hpp"
#include "battle/team/TeamManager.hpp"
#include "engine/Application.hpp"
#include "engine/core/Objects.hpp"
#include "graphics/character/CharacterModelManager.hpp"

#include <algorithm>
#include <cmath>

void PlayerCamera::Start() {
    if (!BattleManager::Instance())
        return Application::Current().GetObjects().Destroy(*this);
    BattleManager::Instance()->RegisterEventListener(*this, EventParam::Flow, EventPriority::Middle);
    if (const auto* const camera = GetGameObject().Get<Camera>()) {
        defaultNear = camera->nearClipPlane;
        defaultFar = camera->farClipPlane;
        defaultFov = camera->fieldOfView;
    }
    positionOffsetMax.x = positionOffsetMin.x = initialX;
    distanceCache = BattleSystemParam::Instance()->characterDistance;
    SetupStartWaitingMovementPattern();
}

void PlayerCamera::OnDestroy() {
    if (BattleManager::IsExist())
        BattleManager::Instance()->UnregisterEventListener(*this);
}

void PlayerCamera::OnReceiveEvent(const EventParam& param) {
    returnWaitingMovement = false;
    enableWaitingMovement = param.flow >= FlowRole::Fight && param.flow <= FlowRole::CommandEnd;
}

void PlayerCamera::SetupStartWaitingMovementPattern() {
    waitingMovementTime = 0;
    waitingMovementPatternIndex = 0;
}

void PlayerCamera::MeasureBodies() {
    const BattleManager& battle = *BattleManager::Instance();
    if (battle.playerTeam->charaList.empty() || battle.enemyTeam->charaList.empty())
        return;
    const auto measure = [](const TeamManager& team) {
        const auto* const model = team.activeChara().GetGameObject().Get<CharacterModelManager>();
        return model ? model->CalcRoughBodySize() : 0;
    };
    playerBodySize = measure(*battle.playerTeam);
    enemyBodySize = measure(*battle.enemyTeam);
}

PlayerCamera::Drift PlayerCamera::MoveOn() {
    const BattleManager& battle = *BattleManager::Instance();
    const auto hangsOn = [](const TeamManager& team) { return team.activeChara().variableStatus().isClenched; };
    const bool isStill = battle.isBattleStart && (hangsOn(*battle.playerTeam) || hangsOn(*battle.enemyTeam));
    if (!enableWaitingMovement || isStill || waitingMovementPattern.empty()) {
        SetupStartWaitingMovementPattern();
        return {};
    }
    const float length = waitingMovementTotalTime / float(waitingMovementPattern.size());
    waitingMovementTime += battle.logicDeltaTime();
    const float part = length > 0 ? std::clamp(waitingMovementTime / length, 0.0f, 1.0f) : 1;
    const WaitingMovementPattern& pattern = waitingMovementPattern[waitingMovementPatternIndex];
    const float height = pattern.lookAtCoefficient * (pattern.isOpponent ? enemyBodySize : playerBodySize);
    const Drift drift{
        {pattern.positionX.Evaluate(part), pattern.positionY.Evaluate(part), pattern.positionZ.Evaluate(part)},
        {pattern.lookAtX.Evaluate(part), pattern.lookAtY.Evaluate(part) + height, pattern.lookAtZ.Evaluate(part)}};
    if (waitingMovementTime >= length) {
        waitingMovementTime = 0;
        waitingMovementPatternIndex = (waitingMovementPatternIndex + 1) % waitingMovementPattern.size();
        MeasureBodies();
        if (std::exchange(returnWaitingMovement, false))
            enableWaitingMovement = false;
    }
    return drift;
}

CameraParam PlayerCamera::CalcCameraParam(const Transform& currentTransform, const Camera& currentCamera) {
    CameraParam param(currentTransform, currentCamera);
    if (!BattleSystemParam::IsExist() || !BattleManager::IsExist())
        return param;
    const Vector3 player, opponent = BattleSystemParam::Instance()->opponentCharaInstantiatePosition;
    const Drift drift = MoveOn();
    const Vector3 way{opponent.x - player.x, 0, opponent.z - player.z};
    const float distance = way.Length(), ratio = distanceCache > 0 ? distance / distanceCache : 1;
    const Quaternion ahead = distance > 0 ? Quaternion::Look(way) : Quaternion();

    const Vector3 lookAt = player + ahead.Rotate(lookAtOffsetRateFromPlayer * distance) + drift.lookAt;
    const Vector3 offset = Mix(positionOffsetMin, positionOffsetMax, std::clamp(ratio, 0.0f, 1.0f));
    param.pos = player + ahead.Rotate(offset + drift.position);
    cameraOffsetXRate = offset.x / cameraLimitX;
    const float roll = std::copysign(rollMax * std::clamp(std::abs(cameraOffsetXRate), 0.0f, 1.0f), offset.x);
    param.rot = Quaternion::Look(lookAt - param.pos) * Quaternion::Euler({0, 0, roll});
    if (defaultFov > 0) {
        param.near = defaultNear;
        param.far = defaultFar;
        param.fov = defaultFov;
    }
    return param;
}
