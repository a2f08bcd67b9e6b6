#include "battle/BattleManager.hpp"
#include "battle/BattleSystemParam.hpp"
#include "battle/rules/Calculator.hpp"
#include "battle/team/TeamManager.hpp"
#include "engine/math/Exact.hpp"

#include <algorithm>
#include <cmath>

namespace {

using Kind = Btl::Condition;

const BattleSystemParam& Param() {
    return *BattleSystemParam::Instance();
}

double LogToBase(double value, double base) {
    return Exact::Log(value) / Exact::Log(base);
}

/// At -100 % nothing heals any more.
double RegenerationPower(const TeamStatus& team, int index) {
    return std::max(double(std::max(team.Buff(index, Kind::RegenelationPowerRate), -100.0f)) * 0.01 + 1, 0.0);
}

}

namespace Calculator {

std::int32_t Damage::CalcDamageDealt(const SkillStatus& skill, int cosmo, bool criticalled, const TeamStatus& attackers,
                                     int attackerIndex, const TeamStatus& defenders, int defenderIndex) {
    const double special =
        std::clamp(double(attackers.Buff(attackerIndex, Kind::SpecialEffectRate)) * 0.01 + 1, 1.0, 2.0);
    const double damage =
        PureDamage(skill, cosmo, criticalled, attackers, attackerIndex, true) *
        (1 - DamageNegationRate(skill.attackType, attackers, attackerIndex, defenders, defenderIndex)) *
        AttributeEffect(skill, attackers, attackerIndex, defenders, defenderIndex) * special;
    return Exact::TruncateTo<std::int32_t>(std::min(damage, MAX_DAMAGE));
}

double Damage::PureDamage(const SkillStatus& skill, int cosmo, bool criticalled, const TeamStatus& attackers,
                          int attackerIndex, bool useFluction) {
    const std::int32_t attack = Status::AttackOrDefense(attackers, attackerIndex, true, skill.attackType);
    const float inAtan = Param().attackCoefficient1 * float(attack);
    const double base = Exact::Atan(inAtan) * attack * skill.GetLevelStatus(cosmo).power * Param().attackCoefficient2;
    const double rate = std::max(double(attackers.Buff(attackerIndex, Kind::DamageRate)) * 0.01 + 1, 0.01);
    const double critical = criticalled ? CriticalDamage(attackers, attackerIndex) : 1;
    const double spread =
        useFluction ? attackers.Random().NextPercent(Param().damageRangeMin, Param().damageRangeMax, 2) : 1;
    return base * rate * critical * spread;
}

double Damage::CriticalDamage(const TeamStatus& attackers, int attackerIndex) {
    const float buff = attackers.Buff(attackerIndex, Kind::CriticalDamage) * 0.01f;
    const double sum = Exact::RoundToDigits(buff, 7) + Exact::RoundToDigits(Param().baseCriticalDamage, 7);
    return std::max(Exact::RoundToDigits(sum, 15), Exact::RoundToDigits(Param().minCriticalDamage, 7));
}

double Damage::DamageNegationRate(AttackParameterType type, const TeamStatus& attackers, int attackerIndex,
                                  const TeamStatus& defenders, int defenderIndex) {
    const std::int32_t defense = Status::AttackOrDefense(defenders, defenderIndex, false, type);
    const float inRoot = Param().defenseCoefficient1 * float(defense);
    const double base = std::sqrt(double(inRoot)) + LogToBase(defense, Param().defenseCoefficient2) -
                        double(Param().defenseCoefficient3);
    const double ofLevels = LevelNegation(attackers.variableCharaStatus[std::size_t(attackerIndex)].level,
                                          defenders.variableCharaStatus[std::size_t(defenderIndex)].level);
    return std::min((base + ofLevels) * 0.01, double(Param().maxDamageNegation));
}

double Damage::LevelNegation(std::int32_t attackerLevel, std::int32_t defenderLevel) {
    const std::int32_t difference = std::min(defenderLevel - attackerLevel, Param().levelCorrectionMaxDiff);
    const std::int32_t over = std::max(difference - Param().levelCorrectionThreshold, 0);
    return double(Param().levelCorrectionPerLevel * float(over));
}

std::int32_t Damage::BaseAttributeEffect(const SkillStatus& skill, const TeamStatus& defenders, int defenderIndex) {
    if (!defenders.Has(defenderIndex))
        return AttributeCorrelation::DefaultCoeficcientOnAttribute;
    return BattleManager::Instance()->attributeCorrelation->GetDamageParam(
        skill.skillAttribute, defenders.variableCharaStatus[std::size_t(defenderIndex)].attribute);
}

double Damage::AttributeEffect(const SkillStatus& skill, const TeamStatus& attackers, int attackerIndex,
                               const TeamStatus& defenders, int defenderIndex) {
    const std::int32_t base = BaseAttributeEffect(skill, defenders, defenderIndex);
    if (base == 100)
        return 1;
    const double value = double(attackers.Buff(attackerIndex, Kind::AttributeRate)) -
                         double(defenders.Buff(defenderIndex, Kind::AttributeRate)) + base;
    // An advantage never drops below neutral, and a disadvantage never rises above it.
    return (base > 100 ? std::max(value, 100.0) : std::clamp(value, 1.0, 100.0)) * 0.01;
}

double Damage::CriticalRate(const SkillStatus& skill, int cosmo, const TeamStatus& attackers, int attackerIndex) {
    const std::int32_t ofSkill = skill.GetLevelStatus(cosmo).critical;
    if (ofSkill <= 0)
        return 0;
    const double value = (Status::Luck(attackers, attackerIndex) * 0.001 + 1) * ofSkill;
    const double rate = std::sqrt(value * double(Param().criticalCoefficient1)) +
                        LogToBase(value, Param().criticalCoefficient2) - double(Param().criticalCoefficient3) +
                        double(attackers.Buff(attackerIndex, Kind::Critical));
    return std::clamp(rate * 0.01, 0.0, 1.0);
}

bool Damage::IsCritical(const SkillStatus& skill, int cosmo, const TeamStatus& attackers, int attackerIndex) {
    return attackers.Random().NextSuccess(CriticalRate(skill, cosmo, attackers, attackerIndex));
}

bool Damage::IsDodged(const TeamStatus& defenders, int defenderIndex) {
    return defenders.Random().NextSuccess(Status::DodgeRate(defenders, defenderIndex));
}

std::int32_t Damage::HealthRateEffect(Btl::Condition kind, const TeamStatus& team, int index) {
    const std::int32_t maxHealth = Status::MaxHealth(team, index);
    const std::int32_t health = team.variableCharaStatus[std::size_t(index)].Health();
    const double amount = double(team.Buff(index, kind)) * 0.01 * maxHealth;
    if (kind == Kind::HealthRegeneration)
        return std::min(maxHealth - health, Exact::TruncateTo<std::int32_t>(amount * RegenerationPower(team, index)));
    if (Btl::IsSlipDamage(kind)) // never takes the last point
        return -std::min(std::max(health - 1, 0), Exact::TruncateTo<std::int32_t>(amount));
    return kind == Kind::Hellfire ? -Exact::TruncateTo<std::int32_t>(amount) : 0;
}

std::int32_t Damage::CalcHealValue(float healArgument, float healRateArgument, const TeamStatus& team, int index) {
    const float ofMaxHealth = float(Status::MaxHealth(team, index)) * healRateArgument;
    return Exact::TruncateTo<std::int32_t>((double(ofMaxHealth) * 0.01 + double(healArgument)) *
                                           RegenerationPower(team, index));
}

}
