#pragma once

#include <array>
#include <cstdint>
#include <string>

/// Of the charge skills A, B and C, or of the passive skills 1 to 3.
using SkillLevels = std::array<std::int32_t, 3>;
inline constexpr SkillLevels EMPTY_SKILL_LV{1, 1, 1};

/// What a character is worth in battle.
struct SCharacterParameter {
    std::int32_t health = 0, strike_atk = 0, shot_atk = 0, strike_def = 0, shot_def = 0, luck = 0, dodge = 0;
    std::int32_t total_power = 0; // shown as combat power
    std::int32_t level_max = 0;   // the level cap
    std::int32_t attribute = 0;   // -1: the character's own
    SkillLevels chargeLevel = EMPTY_SKILL_LV, passiveLevel = EMPTY_SKILL_LV;
    std::int32_t teamSkillLevel = 1;

    using Status = std::int32_t SCharacterParameter::*;
    static constexpr std::array<Status, 7> BASIC_STATUS{
        &SCharacterParameter::health,     &SCharacterParameter::strike_atk, &SCharacterParameter::shot_atk,
        &SCharacterParameter::strike_def, &SCharacterParameter::shot_def,   &SCharacterParameter::luck,
        &SCharacterParameter::dodge};

    /// Each basic value becomes operation(own value, the other record's value).
    template <class Operation>
    void ModifyBasicStatus(const SCharacterParameter& parameter, Operation&& operation) {
        for (const Status status : BASIC_STATUS)
            this->*status = operation(this->*status, parameter.*status);
    }

    std::string ToString() const;
};
