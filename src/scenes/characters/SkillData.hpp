#pragma once

#include "rules/battle/CharacterMasterProxy.hpp"

struct character_skill_improve_item;

/// A skill of a character, and whether the player can raise it now.
struct SkillData {
    enum Type : std::uint8_t { Charge, Passive, Team };

    std::int32_t id = -1;
    Type type = Charge;
    std::int32_t lv = 0, max = 0;
    std::shared_ptr<const character_skill_improve_item> cost; // of the next level
    std::array<bool, 4> cost_active{};                        // for each of its materials: there is enough
    bool levelup_active = false;
    std::int32_t charge_type = -1; // of CosmoType, for a charge skill

    static SkillData Create(std::int32_t id, std::int32_t lv, Type type, std::int32_t chargeType = -1);
    /// Charge skills, passive ones, and that of the team.
    static std::vector<SkillData> AllOf(const CharacterMasterProxy& character);
    /// After a payment.
    void Update();
};
