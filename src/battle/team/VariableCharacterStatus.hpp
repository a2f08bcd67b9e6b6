#pragma once

#include "data/CosmoType.hpp"
#include "rules/battle/BattleDefinitions.hpp"
#include "rules/battle/SkillStatus.hpp"

#include <array>

class CharacterMasterProxy;
class TeamStatus;

/// What changes of a character during a battle.
class VariableCharacterStatus {
public:
    enum class HealthUpdateReason {
        Initialization,
        Attacked,
        Healed,
        HealedInActionPhase,
        Slip,
        Regeneration,
        MaxHealthChanged
    };

    explicit VariableCharacterStatus(const CharacterMasterProxy& info);

    std::int32_t Health() const { return health; }
    HealthUpdateReason LastHealthUpdateReason() const { return lastHealthUpdateReason; }
    void SetHealth(std::int32_t newValue, HealthUpdateReason reason);

    bool IsDead() const { return health < 1; }
    /// It has left for good. A character that clenches is dead without a cause.
    bool IsDeadCause() const { return deathCause != DeathCause::Undecided; }

    /// At the start of the battle: as strong as its conditions let it be.
    void Reset(const TeamStatus& belongsTeam, int indexInTeam);

    /// Any other type counts as A.
    const SkillStatus& GetChageSkillStatus(CosmoType type) const;
    const SkillStatus& SupportSkillStatus() const { return GetChageSkillStatus(supportSkillCosmoType); }

    std::int32_t level, attribute;
    std::int32_t maxHealth;                       // as last computed
    std::array<SkillStatus, 3> chargeSkillStatus; // A, B, C
    CosmoType supportSkillCosmoType;              // the charge skill with which it supports others
    std::int32_t supportDefaultCool;              // turns
    std::int32_t supportSkillCoolTime;            // turns until it can support again; -1: it just did
    DeathCause deathCause = DeathCause::Undecided;
    bool isForceChanged = false; // it must leave the field this turn
    bool isClenched = false;     // it holds on although it has no health left
    std::int32_t clenchHeal = 0; // what it gets back then

private:
    std::int32_t health = 0;
    HealthUpdateReason lastHealthUpdateReason = HealthUpdateReason::Initialization;
};
