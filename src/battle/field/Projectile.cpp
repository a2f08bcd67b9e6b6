#include "battle/field/Projectile.hpp"

#include "battle/BattleManager.hpp"
#include "battle/BattleSystemParam.hpp"
#include "engine/Application.hpp"
#include "engine/core/Objects.hpp"

using MovementSource = Orvel::Projectile::MovementSource;
using MovementLimitType = Orvel::Projectile::MovementLimitType;

void Projectile::Launch(HitContext newHit, const Orvel::Projectile& newShot, float newLifeTime) {
    hit = std::move(newHit);
    shot = newShot;
    lifeTime = newLifeTime;
    from = hit.owner->GetTransform().Position();
    const Vector3 way = hit.target->GetTransform().LocalToWorld().Point(shot.targetPositionOffset) - from;
    direction = way.Length() > 0 ? way * (1 / way.Length()) : Vector3(0, 0, 1);
    GetTransform().SetPosition(from);
}

void Projectile::Update() {
    if (!hit.owner || !hit.target)
        return Application::Current().GetObjects().Destroy(GetGameObject());
    time += BattleManager::Instance()->logicDeltaTime();
    GetTransform().SetPosition(from + MovementAt(time));
    const bool misses = hit.hitResult != HitResult::Hit;
    if (misses ? time < lifeTime : !HasArrived())
        return;
    if (!misses)
        HitboxManager::Instance()->AddHitContext(std::move(hit));
    Application::Current().GetObjects().Destroy(GetGameObject());
}

Vector3 Projectile::MovementAt(float seconds) const {
    constexpr float SPEED = 32, BEAM_SPEED = 120; // a second
    if (shot.movementSourceType == MovementSource::PositionCurve) {
        const float part = seconds / lifeTime;
        return {shot.positionX.Evaluate(part), shot.positionY.Evaluate(part), shot.positionZ.Evaluate(part)};
    }
    const float way = seconds * (shot.beamPrefab.name.empty() ? SPEED : BEAM_SPEED);
    const bool isLimited = shot.movementLimitType != MovementLimitType::None;
    return direction * (isLimited ? std::min(way, BattleSystemParam::Instance()->characterDistance) : way);
}

/// Or it is past the target, or out of time: a shot that was to hit always does.
bool Projectile::HasArrived() const {
    constexpr float REACH = 1;
    return Dot(hit.target->GetTransform().Position() - GetTransform().Position(), direction) < REACH ||
           time >= lifeTime;
}
