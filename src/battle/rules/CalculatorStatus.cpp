#include "battle/BattleManager.hpp"
#include "battle/rules/Calculator.hpp"
#include "battle/team/TeamManager.hpp"
#include "data/AbilityEffectGroup.hpp"
#include "engine/math/Exact.hpp"

#include <algorithm>

namespace {

using Kind = Btl::Condition;
using Parameter = SCharacterParameter::Status;

/// Which values and conditions make an attack or a defence.
struct CalculateConstantsSet {
    Parameter base;
    Kind value, rate, typedValue, typedRate, baseRate;
};
constexpr CalculateConstantsSet STRIKE_ATTACK{
    &SCharacterParameter::strike_atk, Kind::Attack,        Kind::AttackRate, Kind::PhysicalAttack,
    Kind::PhysicalAttackRate,         Kind::BaseAttackRate};
constexpr CalculateConstantsSet FORCE_ATTACK{
    &SCharacterParameter::shot_atk, Kind::Attack,        Kind::AttackRate, Kind::ForceAttack,
    Kind::ForceAttackRate,          Kind::BaseAttackRate};
constexpr CalculateConstantsSet STRIKE_DEFENSE{
    &SCharacterParameter::strike_def, Kind::Defense,        Kind::DefenseRate, Kind::PhysicalDefense,
    Kind::PhysicalDefenseRate,        Kind::BaseDefenseRate};
constexpr CalculateConstantsSet FORCE_DEFENSE{
    &SCharacterParameter::shot_def, Kind::Defense,        Kind::DefenseRate, Kind::ForceDefense,
    Kind::ForceDefenseRate,         Kind::BaseDefenseRate};

std::int32_t CommonBuffedParam(const TeamStatus& team, int index, Parameter base, Kind value, Kind rate) {
    return Calculator::Status::CalculateCommonBuffedParam(team.BaseStatus(index).*base, team.Buff(index, value),
                                                          team.Buff(index, rate));
}

const ConditionManager& Conditions() {
    return *BattleManager::Instance()->conditionManager;
}

}

namespace Calculator {

std::int32_t Status::CalculateCommonBuffedParam(std::int32_t base, float valueBuff, float rateBuff) {
    const double rate = std::max(1 + double(rateBuff) * 0.01, 0.01);
    return Exact::TruncateTo<std::int32_t>(std::max(rate * base + double(valueBuff), 1.0));
}

std::int32_t Status::MaxHealth(const TeamStatus& team, int index) {
    return CommonBuffedParam(team, index, &SCharacterParameter::health, Kind::MaxHealth, Kind::MaxHealthRate);
}

std::int32_t Status::Luck(const TeamStatus& team, int index) {
    return CommonBuffedParam(team, index, &SCharacterParameter::luck, Kind::Luck, Kind::LuckRate);
}

std::int32_t Status::AttackOrDefense(const TeamStatus& team, int index, bool isAttack, AttackParameterType type) {
    const CalculateConstantsSet& set =
        IsPhysical(type) ? (isAttack ? STRIKE_ATTACK : STRIKE_DEFENSE) : (isAttack ? FORCE_ATTACK : FORCE_DEFENSE);
    const std::int32_t inner =
        CalculateCommonBuffedParam(team.BaseStatus(index).*set.base, 0, team.Buff(index, set.baseRate));
    return CalculateCommonBuffedParam(inner, team.Buff(index, set.value) + team.Buff(index, set.typedValue),
                                      team.Buff(index, set.rate) + team.Buff(index, set.typedRate));
}

double Status::DodgeRate(const TeamStatus& team, int index) {
    const float dodge = team.Buff(index, Kind::Dodge) + float(team.BaseStatus(index).dodge);
    return std::max(double(dodge) * 0.01, 0.0);
}

std::int32_t Status::MarrowfallScore(const TeamStatus& team, int index, float baseScore) {
    const float rate = team.Buff(index, Kind::MarrowfallScoreRate) * 0.01f + 1;
    return Exact::TruncateTo<std::int32_t>(std::max(1.0f, rate * baseScore));
}

float Condition::BuffedArgument(std::uint32_t attribute, float baseArgument, Owner owner) {
    const float buff = Conditions().GetValue(owner.isLocal, owner.index, Kind::ArgumentRate);
    if ((attribute & AbilityEffectGroup::ImmutableArgument) || buff == 0)
        return baseArgument;
    const double factor = std::max(0.01, double(buff) * 0.01 + 1);
    return float(std::max(1, Exact::TruncateTo<std::int32_t>(factor * double(baseArgument))));
}

std::int32_t Condition::BuffedDuration(const ConditionManager::AttachEffect& effect, Owner owner) {
    std::int32_t shortest = ConditionManager::AttachedCondition::FOREVER;
    for (const ConditionManager::ConditionBasicInfo& line : effect.attachConditionInfo) {
        std::int32_t duration = effect.baseDuration;
        if (line.subType == ConditionSubType::Effect && duration >= 1)
            duration = std::max(0, duration + Exact::TruncateTo<std::int32_t>(Conditions().GetValue(
                                                  owner.isLocal, owner.index, line.kind, ConditionSubType::Duration)));
        shortest = std::min(shortest, duration);
    }
    return shortest;
}

double Condition::AttachProbability(Btl::Condition effect, bool referLuck, double argument, bool isTargetLocal,
                                    int targetIndex, Owner owner) {
    const TeamStatus& owners = *BattleManager::Instance()->GetTeam(owner.isLocal).status;
    const std::int32_t luck = referLuck && owners.Has(owner.index) ? Status::Luck(owners, owner.index) : 1000;
    const double base = Btl::ArgumentIsProbability(effect) ? argument * 0.01 : 1;
    const double raised = Conditions().GetValue(owner.isLocal, owner.index, effect, ConditionSubType::Probability);
    const double resist = Conditions().GetValue(isTargetLocal, targetIndex, effect, ConditionSubType::Resist);
    const double attachRate = luck * 0.001 * (base + raised * 0.01);
    return std::clamp(attachRate / std::max(0.01, (resist + 100) * 0.01), 0.0, 1.0);
}

}
