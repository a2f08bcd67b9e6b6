#pragma once

#include "battle/field/HitboxManager.hpp"

/// A shot on its way to the opponent. Whether it hits was decided before it was fired: then it strikes on arrival. One
/// that misses flies on until its time is over; one that is to clash ends where it meets a shot of the other side.
class Projectile : public Component {
public:
    FIELDS()

    void Update() override;

    /// A shot that moves along its own curves doesn't use its speed.
    void Launch(HitContext hit, std::shared_ptr<const Orvel::Projectile> shot, float lifeTime);
    void End();
    void Miss() { hit.hitResult = HitResult::Miss; }
    bool IsMissing() const { return hit.hitResult == HitResult::None || hit.hitResult == HitResult::Miss; }

    /// It has come upon a shot of the other side, or has passed it.
    bool Meets(const Projectile& other) const;
    /// Ends it, if it is to clash. The last one of an action holds out against all but the other side's last one.
    void Clash(const Projectile& other);

    // For who shows it
    const HitContext& Hit() const { return hit; }
    const Orvel::Projectile& Shot() const { return *shot; }
    Vector3 From() const { return from; }
    float LifeTime() const { return lifeTime; } // seconds until its key is over
    bool HasClashed() const { return hit.hitResult == HitResult::Clash && !Enabled(); }

private:
    Vector3 MovementAt(float time) const;
    Vector3 TargetPosition() const;
    bool HasArrived() const;
    void Arrive();
    void FlyBack();

    HitContext hit;
    std::shared_ptr<const Orvel::Projectile> shot;
    Vector3 from, direction;
    float lifeTime = 0, time = 0; // in seconds
};
