#pragma once

#include "battle/team/CharacterBase.hpp"
#include "engine/core/SingletonComponent.hpp"

/// A part of an action that strikes, once or several times. Whether it hits was decided before.
struct HitContext {
    Ref<CharacterBase> owner, target;
    DamageReaction reaction;
    Orvel::Effect effect;      // is seen where it lands
    std::int32_t hitCount = 1; // left
    float hitDeltaTime = 0;    // seconds between them
    bool isLastInAction = false;
    std::int32_t hitboxId = 0;
    HitResult hitResult = HitResult::None;
    float hitTimer = 0; // seconds since the last one
};

/// Delivers the hits of actions one after the other. Only the last one of an action counts; the others are shown.
class HitboxManager : public SingletonComponent<HitboxManager> {
public:
    FIELDS()

    void Update() override;

    /// Something will still strike.
    bool IsHitInProgress() const;
    void AddHitContext(HitContext context) { hits.push_back(std::move(context)); }
    /// A shot that strikes when it arrives.
    void Launch(HitContext hit, const Orvel::Projectile& shot, float lifeTime);
    /// What the character hasn't struck by now misses, shots too.
    void DropHits(const CharacterBase& owner);

private:
    void ProcessHitSources(bool isPlayer, float seconds);
    static void ProcessHitContext(HitContext& context);

    std::vector<HitContext> hits;
};
