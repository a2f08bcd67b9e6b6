#pragma once

#include "data/CharacterParameterGenerator.hpp"
#include "data/CosmoType.hpp"
#include "data/master/StoryGroup.hpp"
#include "rules/battle/SEquipmentInfo.hpp"

/// A character as parties and battles use it. One of a story has a row of its own, which decides what it is worth and
/// what it can do, and a base character that says who it is.
class CharacterMasterProxy {
public:
    using UnitInfo = Mirror::UserUnit::UnitInfo;
    using BoostInfo = UnitInfo::BoostInfo;

    static constexpr int PASSIVE_SKILLS = 11; // of a story character; others have three

    struct Growth {
        std::int32_t level = 1, rank = 0;
        std::vector<BoostInfo> boostSkills;
        std::vector<SEquipmentInfo> equipments;
        SkillLevels chargeLevel = EMPTY_SKILL_LV, passiveLevel{1, 0, 0};
        std::int32_t teamSkillLevel = 1;
        std::int32_t partyIndex = -1; // the player's party that it stands in; it brings equipment and support skill
        CosmoType supportSkill = CosmoType::None;
        std::int32_t miasmaType = -1;
    };

    /// Throws when there is no such character. One of a story that isn't known is taken for an ordinary one.
    CharacterMasterProxy(std::int32_t id, std::int32_t storyCharacterId, Growth growth,
                         bool ignoreCharacterBonus = false);
    explicit CharacterMasterProxy(const UnitInfo& unit, std::int32_t partyIndex = -1);
    static CharacterMasterProxy OfStory(std::int32_t storyCharacterId);
    /// Weather in the shape of the base character: whom the story puts against the player.
    static CharacterMasterProxy StrayOf(std::int32_t storyCharacterId);

    // Read again what the player has made of the character, or only its skills. Throw when he doesn't own it.
    void Update();
    void UpdateSkillLv();
    void UpdateBoost(std::vector<BoostInfo> boost) { growth.boostSkills = std::move(boost); }
    /// As another player's client has computed it, who alone knows all that strengthens the character.
    void SetParameter(const SCharacterParameter& parameter) { unitParameter = parameter; }
    void GoAstray() { isAstray = true; }
    void SetEquipments(std::vector<SEquipmentInfo> equipments) { growth.equipments = std::move(equipments); }

    // Who it is
    std::int32_t character_id() const { return p->character_id; }
    bool isStoryChara() const { return sc != nullptr; }
    std::int32_t storyCharacterId() const { return sc ? sc->story_character_id : -1; }
    const character_property_master& property() const { return *p; }
    const std::string& character_asset_name() const { return p->character_asset_name; }
    bool isStray() const { return isAstray; }
    /// What its pictures and its model are called.
    std::string LookName() const;
    std::string model_id_name() const { return CharacterParameterGenerator::GetModelName(character_asset_name()); }
    std::int32_t model_id() const { return CharacterParameterGenerator::GetModelId(model_id_name()); }
    std::int32_t character_rarity() const;
    std::int32_t character_battlestyle() const;
    std::int32_t character_attribute_id() const;
    std::int32_t miasma_type() const { return sc ? sc->miasma_type : growth.miasmaType; }
    /// It has only two skills.
    bool IsWarrior() const { return p->character_scene1_id == 58; }

    // How far it has grown, and what it is worth
    std::int32_t level() const { return sc ? sc->story_character_level : growth.level; }
    std::int32_t rank() const { return sc ? sc->story_character_star : growth.rank; }
    const std::vector<BoostInfo>& boostSkills() const { return growth.boostSkills; }
    const std::vector<SEquipmentInfo>& equipments() const { return growth.equipments; }
    const SCharacterParameter& unit_parameter() const { return unitParameter; }
    std::array<std::int32_t, 5> CosmoIds() const;

    // Of the charge skill that takes this cosmo. Any other type counts as A.
    std::int32_t GetChargeSkillId(CosmoType type) const;
    std::int32_t GetChargeSkillLevel(CosmoType type) const;
    std::int32_t GetChargeSkillAttributeId(CosmoType type) const;
    std::int32_t GetChargeSkillCoolTime(CosmoType type) const;
    std::int32_t GetChargeSkillCoolTimeBySkillLevel(CosmoType type) const;
    /// Its name, on one line or as it is written in a text.
    std::string GetChargeSkillString(CosmoType type, bool isText) const;

    // Its other skills. Passive ones are counted from 1; -1 where it has none, or isn't ready for it.
    CosmoType support_skill() const { return growth.supportSkill; }
    std::int32_t team_skill_id() const { return sc ? sc->team_skill_id : c->team_skill_id; }
    std::int32_t team_skill_level() const { return unitParameter.teamSkillLevel; }
    std::int32_t passive_skill_id(int number) const;
    std::int32_t passive_skill_level(int number) const;
    /// What it can do only in this event of the story.
    std::vector<std::int32_t> GetAdditionalAbilityIDs(std::int32_t eventGroupId) const;

    // Names, in the player's language
    std::string character_name() const;
    std::string card_name() const;
    std::string boss_status_name() const;

    /// The stronger form of an attribute.
    static std::int32_t ToPlusAttribute(std::int32_t attribute);

private:
    void Initialize(bool ignoreCharacterBonus);
    void InitStoryParameter();

    Growth growth;
    std::shared_ptr<const character_property_master> p;   // who it is
    std::shared_ptr<const character_spec_master_novir> c; // what it can do
    std::shared_ptr<const story_character_master> sc;     // what it is in a story; nothing for an ordinary character
    SCharacterParameter unitParameter;
    bool isAstray = false;
};

/// The entry of this level in the table of a skill; nothing when there is none.
std::shared_ptr<const character_skill_level_table::Table> GetSkillLevelTable(std::int32_t skillId, std::int32_t level);
