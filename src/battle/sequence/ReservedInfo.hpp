#pragma once

#include "data/CosmoType.hpp"
#include "rules/battle/BattleDefinitions.hpp"

class CharacterMasterProxy;

/// A command. What its arguments mean depends on its type; records and other clients know them by their numbers.
struct ReservedInfo {
    CommandType commandType = CommandType::None;
    std::int32_t commandArg1 = 0, commandArg2 = 0;
    std::int32_t commandArg3 = 0, commandArg4 = 0; // a skill's speed and attribute

    // ChargeSkill, CounterChargeSkill and SupportSkill
    CosmoType Skill() const { return CosmoType(commandArg1); }
    /// ChargeSkill and CounterChargeSkill: how many the side had.
    std::int32_t Cosmos() const { return commandArg2; }
    /// SupportSkill: his index in the team.
    std::int32_t Supporter() const { return commandArg2; }
    /// Change: the index of who comes in.
    std::int32_t Successor() const { return commandArg1; }

    static ReservedInfo Through(CommandThroughCause cause) { return {CommandType::Through, std::int32_t(cause)}; }

    bool IsValid() const { return commandType != CommandType::None && commandType != CommandType::Invalid; }
    bool IsThrough(CommandThroughCause cause) const {
        return commandType == CommandType::Through && commandArg1 == std::int32_t(cause);
    }
    /// With all seven cosmos: its name comes in large letters, with a camera of its own. Warriors have none.
    bool IsSpecialSkill(const CharacterMasterProxy& chara) const;
};
