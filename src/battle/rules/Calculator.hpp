#pragma once

#include "battle/rules/ConditionManager.hpp"
#include "rules/battle/SkillStatus.hpp"

class TeamManager;
class TeamStatus;

/// The formulas of the battle. Both players' clients compute every hit, and must agree to the last unit: what is a
/// single, a double or cut off to an integer stays so. Characters are given by their team and their index in it.
namespace Calculator {

/// What a character is worth with everything that affects it.
struct Status {
    static std::int32_t CalculateCommonBuffedParam(std::int32_t base, float valueBuff, float rateBuff);

    static std::int32_t MaxHealth(const TeamStatus& team, int index);
    static std::int32_t Luck(const TeamStatus& team, int index);
    static std::int32_t AttackOrDefense(const TeamStatus& team, int index, bool isAttack, AttackParameterType type);
    static double DodgeRate(const TeamStatus& team, int index);
    /// What a stopped gauge is worth.
    static std::int32_t MarrowfallScore(const TeamStatus& team, int index, float baseScore);
};

/// How strongly, how likely and how long an ability's effect works.
struct Condition {
    using Owner = ConditionManager::Owner;

    static float BuffedArgument(std::uint32_t attribute, float baseArgument, Owner owner);
    static std::int32_t BuffedDuration(const ConditionManager::AttachEffect& effect, Owner owner);
    static double AttachProbability(Btl::Condition effect, bool referLuck, double argument, bool isTargetLocal,
                                    int targetIndex, Owner owner);
};

/// What hits, slips and heals do.
struct Damage {
    static constexpr double MAX_DAMAGE = 999'999'999;

    /// Draws the spread from the attackers' generator.
    static std::int32_t CalcDamageDealt(const SkillStatus& skill, int cosmo, bool criticalled,
                                        const TeamStatus& attackers, int attackerIndex, const TeamStatus& defenders,
                                        int defenderIndex);
    /// Draws from the attackers' generator, unless the chance is 0.
    static bool IsCritical(const SkillStatus& skill, int cosmo, const TeamStatus& attackers, int attackerIndex);
    /// Draws from the defenders' generator, unless the chance is 0.
    static bool IsDodged(const TeamStatus& defenders, int defenderIndex);

    /// In percent, 100 for neutral.
    static std::int32_t BaseAttributeEffect(const SkillStatus& skill, const TeamStatus& defenders, int defenderIndex);
    /// What a slip or a regeneration does to the character's health in a standby.
    static std::int32_t HealthRateEffect(Btl::Condition kind, const TeamStatus& team, int index);
    static std::int32_t CalcHealValue(float healArgument, float healRateArgument, const TeamStatus& team, int index);

    // Parts of the damage
    static double PureDamage(const SkillStatus& skill, int cosmo, bool criticalled, const TeamStatus& attackers,
                             int attackerIndex, bool useFluction);
    static double CriticalDamage(const TeamStatus& attackers, int attackerIndex);
    static double DamageNegationRate(AttackParameterType type, const TeamStatus& attackers, int attackerIndex,
                                     const TeamStatus& defenders, int defenderIndex);
    static double LevelNegation(std::int32_t attackerLevel, std::int32_t defenderLevel);
    static double AttributeEffect(const SkillStatus& skill, const TeamStatus& attackers, int attackerIndex,
                                  const TeamStatus& defenders, int defenderIndex);
    static double CriticalRate(const SkillStatus& skill, int cosmo, const TeamStatus& attackers, int attackerIndex);
};

}
