#pragma once

#include "data/CharacterParameterGenerator.hpp"
#include "data/CosmoType.hpp"
#include "data/master/StoryGroup.hpp"

/// A character as parties and battles use it. One of a story has a row of its own, which decides what it is worth and
/// what it can do, and a base character that says who it is.
class CharacterMasterProxy {
public:
    using BoostInfo = CharacterParameterGenerator::BoostInfo;

    struct Growth {
        std::int32_t level = 1, rank = 0;
        std::vector<BoostInfo> boostSkills;
        SkillLevels chargeLevel = EMPTY_SKILL_LV, passiveLevel{1, 0, 0};
        std::int32_t teamSkillLevel = 1;
        std::int32_t partyIndex = -1; // the player's party that it stands in
        CosmoType supportSkill = CosmoType::None;
    };

    /// Throws when there is no such character. One of a story that isn't known is taken for an ordinary one.
    CharacterMasterProxy(std::int32_t id, std::int32_t storyCharacterId, Growth growth,
                         bool ignoreCharacterBonus = false);
    static CharacterMasterProxy OfStory(std::int32_t storyCharacterId);

    bool isStoryChara() const { return sc != nullptr; }
    std::int32_t character_id() const { return p->character_id; }
    const std::string& character_asset_name() const { return p->character_asset_name; }
    std::int32_t level() const { return isStoryChara() ? sc->story_character_level : growth.level; }
    std::int32_t rank() const { return isStoryChara() ? sc->story_character_star : growth.rank; }
    std::int32_t miasma_type() const { return isStoryChara() ? sc->miasma_type : -1; }
    std::int32_t character_attribute_id() const;
    const SCharacterParameter& unit_parameter() const { return unitParameter; }
    /// It has only two skills.
    bool IsWarrior() const { return p->character_scene1_id == 58; }

    std::array<std::int32_t, 5> CosmoIds() const;

    // Of the charge skill that takes this cosmo. Any other type counts as A.
    std::int32_t GetChargeSkillId(CosmoType type) const;
    std::int32_t GetChargeSkillLevel(CosmoType type) const;
    std::int32_t GetChargeSkillAttributeId(CosmoType type) const;
    std::int32_t GetChargeSkillCoolTimeBySkillLevel(CosmoType type) const;
    CosmoType support_skill() const { return growth.supportSkill; }

    /// The stronger form of an attribute.
    static std::int32_t ToPlusAttribute(std::int32_t attribute);

private:
    std::int32_t ChangeAttribute(std::int32_t attribute, const char* settingOfRank) const;
    void InitStoryParameter();

    Growth growth;
    std::shared_ptr<const character_property_master> p;
    std::shared_ptr<const character_spec_master_novir> c;
    std::shared_ptr<const story_character_master> sc; // nothing for an ordinary character
    SCharacterParameter unitParameter;
};

/// The entry of this level in the table of a skill; nothing when there is none.
std::shared_ptr<const character_skill_level_table::Table> GetSkillLevelTable(std::int32_t skillId, std::int32_t level);
