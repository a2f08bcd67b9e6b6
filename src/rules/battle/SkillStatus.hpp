#pragma once

#include "data/master/CharacterGroup.hpp"

#include <algorithm>
#include <vector>

enum class AttackParameterType : std::int32_t {
    StrikeAttack,
    ForceAttack,
    StrikeSupport,
    ForceSupport,
    Other,
    CounterStrikeAttack,
    CounterForceAttack
};

constexpr bool IsCounter(AttackParameterType type) {
    return type == AttackParameterType::CounterStrikeAttack || type == AttackParameterType::CounterForceAttack;
}
constexpr bool IsDamageSkill(AttackParameterType type) {
    return type == AttackParameterType::StrikeAttack || type == AttackParameterType::ForceAttack || IsCounter(type);
}
/// Strike attacks are met by strike defence, all others by force defence.
constexpr bool IsPhysical(AttackParameterType type) {
    return type == AttackParameterType::StrikeAttack || type == AttackParameterType::StrikeSupport ||
           type == AttackParameterType::CounterStrikeAttack;
}
constexpr bool IsForce(AttackParameterType type) {
    return !IsPhysical(type) && type != AttackParameterType::Other;
}

/// A skill of a character, as the battle sees it.
struct SkillStatus {
    static constexpr int LEVELS = 7; // by the cosmos spent

    struct LevelStatus {
        std::int32_t power = 0, critical = 0, cost = 0, param = 0, timeCount = 0;
    };

    std::int32_t abilityId = 0;
    std::int32_t skillAttribute = 0;
    AttackParameterType attackType = AttackParameterType::StrikeAttack;
    std::int32_t speed = 0;
    std::vector<LevelStatus> table; // empty for a skill that isn't there

    bool IsValid() const { return table.size() == LEVELS; }

    LevelStatus GetLevelStatus(int cosmo) const {
        return IsValid() ? table[std::size_t(std::clamp(cosmo, 1, LEVELS) - 1)] : LevelStatus{};
    }
};
