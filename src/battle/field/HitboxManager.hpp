#pragma once

#include "battle/team/CharacterBase.hpp"
#include "engine/core/SingletonComponent.hpp"

class Projectile;

/// A part of an action that strikes, once or several times. Whether it hits was decided before.
struct HitContext {
    Ref<CharacterBase> owner, target;
    DamageReaction reaction;
    Orvel::Effect effect;      // is seen where it lands
    std::int32_t seCueId = -1; // is heard each time it lands, from the owner's own sheet
    std::int32_t hitCount = 1; // left
    float hitDeltaTime = 0;    // seconds between them
    bool isLastInAction = false;
    std::int32_t hitboxId = 0;
    HitResult hitResult = HitResult::None;
    float hitTimer = 0;                  // seconds since the last one
    std::shared_ptr<const Finally> shot; // ends with the last one
};

/// Delivers the hits of actions one after the other. Only the last one of an action counts; the others are shown. It
/// waits for all that its side has struck or fired before.
class HitboxManager : public SingletonComponent<HitboxManager> {
public:
    FIELDS()

    void Update() override;

    /// Something will still strike.
    bool IsHitInProgress() const;
    void AddHitContext(HitContext context) { hits.push_back(std::move(context)); }
    /// What the character hasn't struck by now misses, shots too.
    void DropHits(const CharacterBase& owner);

    // Shots
    /// It strikes when it arrives, if it is to hit.
    void Launch(HitContext hit, std::shared_ptr<const Orvel::Projectile> shot, float lifeTime);
    /// Those that fly, oldest first, also past their target.
    std::vector<Projectile*> Shots() const;
    void EndShots(const CharacterBase& owner, const Orvel::Projectile& shot);
    /// The last shot of an action lands after all others.
    bool MustWait(const Projectile& shot) const;

private:
    std::vector<Projectile*> ShotsThatStrike() const;
    void LetShotsMeet();

    bool CanProcess() const;
    bool IsStriking(const CharacterBase& chara) const;
    bool HasLastBlow(const CharacterBase& chara) const;
    void ProcessHitSources(const TeamManager& team);
    static void ProcessHitContext(HitContext& context);

    std::vector<HitContext> hits;
    std::vector<Ref<Projectile>> shots; // those that are over, too, until the next one
};
