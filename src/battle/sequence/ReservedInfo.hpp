#pragma once

#include "rules/battle/BattleDefinitions.hpp"

class CharacterMasterProxy;

/// A command with its arguments:
///
///     Through                          the cause
///     ChargeSkill, CounterChargeSkill  the cosmo type, how many cosmos the side had, the skill's speed and attribute
///     SupportSkill                     the supporter's skill, its index in the team, the skill's speed and attribute
///     Change                           the index of who comes in
struct ReservedInfo {
    CommandType commandType = CommandType::None;
    std::int32_t commandArg1 = 0, commandArg2 = 0, commandArg3 = 0, commandArg4 = 0;

    static ReservedInfo Through(CommandThroughCause cause) { return {CommandType::Through, std::int32_t(cause)}; }

    bool IsValid() const { return commandType != CommandType::None && commandType != CommandType::Invalid; }
    bool IsThrough(CommandThroughCause cause) const {
        return commandType == CommandType::Through && commandArg1 == std::int32_t(cause);
    }
    /// With all seven cosmos: its name comes in large letters, with a camera of its own. Warriors have none.
    bool IsSpecialSkill(const CharacterMasterProxy& chara) const;
};
