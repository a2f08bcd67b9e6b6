#pragma once

#include "battle/field/HitboxManager.hpp"

/// A shot on its way to the opponent. Whether it hits was decided before it was fired: then it strikes on arrival, else
/// it flies on.
class Projectile : public Component {
public:
    FIELDS()

    void Update() override;

    /// A shot that moves along its own curves doesn't use its speed.
    void Launch(HitContext hit, const Orvel::Projectile& shot, float lifeTime);
    void Miss() { hit.hitResult = HitResult::Miss; }
    bool IsMissing() const { return hit.hitResult == HitResult::None || hit.hitResult == HitResult::Miss; }

    // For who shows it
    const HitContext& Hit() const { return hit; }
    const Orvel::Projectile& Shot() const { return shot; }
    Vector3 From() const { return from; }
    float LifeTime() const { return lifeTime; } // seconds that it has at most

private:
    Vector3 MovementAt(float time) const;
    Vector3 TargetPosition() const;
    bool HasArrived() const;
    void Arrive();
    void FlyBack();

    HitContext hit;
    Orvel::Projectile shot;
    Vector3 from, direction;
    float lifeTime = 0, time = 0; // in seconds
};
