#include "battle/team/VariableCharacterStatus.hpp"

#include "battle/rules/Calculator.hpp"
#include "rules/battle/CharacterMasterProxy.hpp"

#include <algorithm>

namespace {

/// Empty unless the tables know the skill at this level.
SkillStatus CreateSkillStatusFromMaster(const CharacterMasterProxy& info, CosmoType type) {
    const std::int32_t id = info.GetChargeSkillId(type);
    const auto skill = character_skill_spec_master::GetData(id);
    const auto level = GetSkillLevelTable(id, info.GetChargeSkillLevel(type));
    if (!skill || !level)
        return {};
    SkillStatus status{.abilityId = skill->skill_ability_id,
                       .skillAttribute = info.GetChargeSkillAttributeId(type),
                       .attackType = AttackParameterType(skill->attack_type),
                       .speed = skill->arts_ability_type};
    for (int cosmo = 1; cosmo <= SkillStatus::LEVELS; cosmo++)
        status.table.push_back({.power = level->GetPower(cosmo),
                                .critical = level->GetCritical(cosmo),
                                .cost = level->Cost(),
                                .param = std::int32_t(level->GetParam(1, cosmo)),
                                .timeCount = level->GetTimeCount(1, cosmo)});
    return status;
}

}

VariableCharacterStatus::VariableCharacterStatus(const CharacterMasterProxy& info)
    : level(info.level()), attribute(info.character_attribute_id()), maxHealth(info.unit_parameter().health),
      chargeSkillStatus{CreateSkillStatusFromMaster(info, CosmoType::A),
                        CreateSkillStatusFromMaster(info, CosmoType::B),
                        CreateSkillStatusFromMaster(info, CosmoType::C)},
      supportSkillCosmoType(info.support_skill() == CosmoType::None ? CosmoType::A : info.support_skill()),
      supportDefaultCool(info.GetChargeSkillCoolTimeBySkillLevel(supportSkillCosmoType)),
      supportSkillCoolTime(supportDefaultCool), health(maxHealth) {}

void VariableCharacterStatus::SetHealth(std::int32_t newValue, HealthUpdateReason reason) {
    health = std::max(newValue, 0);
    lastHealthUpdateReason = reason;
}

void VariableCharacterStatus::Reset(const TeamStatus& belongsTeam, int indexInTeam) {
    maxHealth = Calculator::Status::MaxHealth(belongsTeam, indexInTeam);
    SetHealth(maxHealth, HealthUpdateReason::Initialization);
    supportSkillCoolTime = supportDefaultCool;
}

const SkillStatus& VariableCharacterStatus::GetChageSkillStatus(CosmoType type) const {
    const auto index = std::size_t(type);
    return chargeSkillStatus[index < chargeSkillStatus.size() ? index : 0];
}
