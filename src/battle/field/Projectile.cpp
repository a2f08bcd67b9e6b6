#include "battle/field/Projectile.hpp"

#include "battle/BattleManager.hpp"
#include "battle/BattleSystemParam.hpp"
#include "battle/action/ActionNames.hpp"
#include "battle/field/TargetPoint.hpp"
#include "engine/Application.hpp"
#include "engine/core/Objects.hpp"

using MovementSource = Orvel::Projectile::MovementSource;
using MovementLimitType = Orvel::Projectile::MovementLimitType;

namespace {

constexpr float REACH = 1; // from which it strikes

}

void Projectile::Launch(HitContext newHit, std::shared_ptr<const Orvel::Projectile> newShot, float newLifeTime) {
    hit = std::move(newHit);
    shot = std::move(newShot);
    lifeTime = newLifeTime;
    from = hit.owner->GetTransform().Position();
    const Vector3 way =
        TargetPosition() + hit.target->GetTransform().Rotation().Rotate(shot->targetPositionOffset) - from;
    direction = way.Length() > 0 ? way * (1 / way.Length()) : Vector3(0, 0, 1);
    GetTransform().SetPosition(from);
}

void Projectile::Update() {
    if (!hit.owner || !hit.target)
        return End();
    const auto hasFlown = [this] { return IsMissing() ? time >= lifeTime : HasArrived(); };
    if (!hasFlown()) { // else it waits there for others
        time += BattleManager::Instance()->logicDeltaTime();
        GetTransform().SetPosition(from + MovementAt(time));
    }
    if (!hasFlown() || HitboxManager::Instance()->MustWait(*this))
        return;
    if (IsMissing())
        End();
    else
        Arrive();
}

/// Who shows it still sees how it ended.
void Projectile::End() {
    SetEnabled(false);
    Application::Current().GetObjects().Destroy(GetGameObject());
}

bool Projectile::Meets(const Projectile& other) const {
    return Dot(other.GetTransform().Position() - GetTransform().Position(), direction) < REACH;
}

void Projectile::Clash(const Projectile& other) {
    const bool mustHoldOut = hit.isLastInAction && other.hit.hitResult == HitResult::Clash && !other.hit.isLastInAction;
    if (hit.hitResult != HitResult::Clash || mustHoldOut)
        return;
    hit.owner->isProcessedLastHit |= hit.isLastInAction;
    End();
}

/// The other strikes it down, swallows it or sends it back, if it doesn't hit.
void Projectile::Arrive() {
    const bool strikes = hit.hitResult == HitResult::Hit || hit.hitResult == HitResult::Guard;
    if (strikes && hit.hitCount > 1) { // it stays there until the last one has landed
        SetEnabled(false);
        HitContext hits = hit;
        hits.shot = std::make_shared<Finally>([self = Ref<Projectile>(this)] {
            if (self)
                self->End();
        });
        return HitboxManager::Instance()->AddHitContext(std::move(hits));
    }
    End();
    if (strikes)
        return HitboxManager::Instance()->AddHitContext(std::move(hit));
    hit.owner->isProcessedLastHit |= hit.isLastInAction;
    if (hit.hitResult == HitResult::Drain && hit.target->orvelEngine)
        hit.target->orvelEngine->AddEvaluatorEvent("Drain");
    if (hit.hitResult == HitResult::Flip)
        FlyBack();
}

/// Only the last shot of an action throws its owner down.
void Projectile::FlyBack() {
    if (hit.target->orvelEngine)
        hit.target->orvelEngine->AddEvaluatorEvent(hit.isLastInAction ? "FlipFinish" : "Flip");
    std::swap(hit.owner, hit.target);
    hit.reaction = {.action = ActionNames::THROWN};
    hit.hitResult = hit.isLastInAction ? HitResult::Hit : HitResult::Miss;
    HitboxManager::Instance()->Launch(std::move(hit), shot, lifeTime);
}

/// As its owner sees it.
Vector3 Projectile::TargetPosition() const {
    const auto* const aim = hit.owner->GetGameObject().Get<TargetPoint>();
    return aim ? aim->Position() : hit.target->GetTransform().Position();
}

Vector3 Projectile::MovementAt(float seconds) const {
    constexpr float SPEED = 32, BEAM_SPEED = 120; // a second
    if (shot->movementSourceType == MovementSource::PositionCurve) {
        const auto at = [this](float part) {
            return Vector3{shot->positionX.Evaluate(part), shot->positionY.Evaluate(part),
                           shot->positionZ.Evaluate(part)};
        };
        const Vector3 way = at(seconds / lifeTime / lifeTime) - at(0); // as its curves are drawn
        const bool hasAxes = shot->positionParentNode.name != NodeName().name;
        return hasAxes ? hit.owner->GetTransform().Rotation().Rotate(way) : way;
    }
    const float way = seconds * (shot->beamPrefab.name.empty() ? SPEED : BEAM_SPEED);
    const bool isLimited = shot->movementLimitType != MovementLimitType::None;
    return direction * (isLimited ? std::min(way, BattleSystemParam::Instance()->characterDistance) : way);
}

/// Or it is past the target. One that follows curves, or may only fly so far, perhaps never gets there: it strikes when
/// its time is over, since a shot that was to hit always does.
bool Projectile::HasArrived() const {
    const bool mayStayAway =
        shot->movementSourceType == MovementSource::PositionCurve || shot->movementLimitType != MovementLimitType::None;
    return Dot(TargetPosition() - GetTransform().Position(), direction) < REACH || (mayStayAway && time >= lifeTime);
}
