#pragma once

#include "data/ItemParamData.hpp"
#include "rules/battle/CharacterMasterProxy.hpp"

struct character_skill_improve_item;

/// A skill of a character, and whether the player can raise it now.
struct SkillData {
    enum Type : std::uint8_t { Charge, Passive, Team };

    std::int32_t id = -1;
    Type type = Charge;
    std::int32_t lv = 0, max = 0;
    std::shared_ptr<const character_skill_improve_item> cost; // of the next level
    bool levelup_active = false;
    std::size_t slot = 0; // among those of its type

    static SkillData Create(std::int32_t id, std::int32_t lv, Type type, std::size_t slot = 0);
    /// Charge skills, passive ones, and that of the team.
    static std::vector<SkillData> AllOf(const CharacterMasterProxy& character);
    /// After a payment.
    void Update();

    std::string Label() const; // what kind of skill it is
    std::string Name() const;
    /// What it does at this level. Numbers that differ from those of the level before are highlighted.
    std::string Detail(std::int32_t level, bool showsChange = true) const;
    std::vector<ItemParamData> Materials() const;
};
