#pragma once

#include <cstdint>

namespace Btl {

/// What an ability leaves behind. From 10000 on it names an effect that leaves nothing.
enum class Condition : std::int32_t {
    Attack,
    AttackRate,
    PhysicalAttack,
    PhysicalAttackRate,
    ForceAttack,
    ForceAttackRate,
    Defense,
    DefenseRate,
    PhysicalDefense,
    PhysicalDefenseRate,
    ForceDefense,
    ForceDefenseRate,
    Dodge,
    Luck,
    LuckRate,
    Critical,
    CriticalDamage,
    MaxHealth,
    MaxHealthRate,
    RegenelationPowerRate,
    AttributeRate,
    ArgumentRate,
    DamageRate,
    HealthRegeneration,
    Poison,
    Bleed,
    Burn,
    Stun,
    Freeze,
    Stone,
    BlockChange,
    MarrowfallScoreRate,
    MarrowfallSpeed,
    DisableByForceChange,
    SpecialEffectRate,
    BaseAttackRate,
    BaseDefenseRate,
    SpeedChargeSkillA,
    SpeedChargeSkillB,
    SpeedChargeSkillC,
    Hellfire,
    SpeedChargeSkillReverse,
    CounterChargeSkill,
    Clench,
    RemovePositive = 10000,
    RemoveNegative,
    RemoveBuff,
    RemoveDebuff,
    RemovePositiveCondition,
    RemoveNegativeCondition,
    ForceChange,
    SupportCoolTime,
    InstantCosmo
};

constexpr bool IsDisable(Condition kind) {
    return kind == Condition::Stun || kind == Condition::Freeze || kind == Condition::Stone ||
           kind == Condition::DisableByForceChange;
}
constexpr bool IsSlipDamage(Condition kind) {
    return kind == Condition::Poison || kind == Condition::Bleed || kind == Condition::Burn;
}
constexpr bool ArgumentIsProbability(Condition kind) {
    return kind == Condition::Stun || kind == Condition::Freeze || kind == Condition::Stone ||
           kind == Condition::ForceChange;
}

}

enum class ConditionSubType : std::int32_t {
    Effect,
    Probability, // raises the owner's chance to attach that kind
    Resist,      // lowers the chance that it is attached to the holder
    Duration,    // lengthens the owner's attachments of that kind
    Immune       // the holder can't receive that kind
};
