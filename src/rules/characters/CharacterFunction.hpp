#pragma once

#include "data/master/AbilityGroup.hpp"
#include "data/master/CharacterGroup.hpp"

/// Names and texts of characters and their skills. Look-ups throw when there is no such row.
struct CharacterFunction {
    static std::string GetCardName(std::int32_t characterId);
    /// A value with its name, from 0 for the health to 4 for the force defence; empty for any other.
    static std::string GetBonusStatusName(std::int32_t statusIndex, std::int32_t value);
    /// Of the home or group that characters share.
    static std::string GetCharacterGroupName(std::int32_t sceneId);
    static std::string GetBattleStyleName(std::int32_t battleStyle);
    static std::string GetAttributeName(std::int32_t attribute);
    static std::string GetSkillAttackTypeName(const character_skill_spec_master* skill); // empty without a skill
    /// What comes with a rank. Elements take their stronger form.
    enum class Opening { SecondPassive, ThirdPassive, SkillElements, OwnElement };
    static std::int32_t RankFor(Opening opening);
    /// The attribute that a character of this rank shows: from some rank on it is the stronger form.
    static std::int32_t ChangeAttribute(std::int32_t attribute, std::int32_t rank);

    // Texts of skills begin with "CSN" and "CSD" for the names and details of command skills, with "PSN" and "PSD" for
    // passive ones, and "TEN" and "TED" for team skills.
    using SkillLevel = character_skill_level_table::Table;
    static std::string GetSkillName(const std::string& prefix, std::int32_t abilityId);
    static std::string GetSkillName(const std::string& textId); // on one line
    // With the numbers of this level, used with so many cosmos. What differs from the level before is highlighted.
    static std::string GetSkillPower(const SkillLevel& level, std::int32_t cosmo, const SkillLevel* before = nullptr);
    static std::string GetSkillDetail(const std::string& prefix, const character_skill_spec_master& skill,
                                      const SkillLevel& level, std::int32_t cosmo, const SkillLevel* before = nullptr);

    static std::shared_ptr<const character_skill_spec_master> GetSkillSpec(std::int32_t skillId);
    static std::shared_ptr<const character_skill_level_table> GetSkillLevelData(std::int32_t skillId);
    static std::shared_ptr<const character_skill_level_table>
    GetSkillLevelData(const character_skill_spec_master& skill);
    static const SkillLevel& GetSkillLevelTable(std::int32_t level, const std::vector<SkillLevel>& levels);
};
