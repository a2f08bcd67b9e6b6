#include "battle/team/CharacterMasterProxy.hpp"

#include "data/master/ExpectRow.hpp"
#include "data/master/SettingGroup.hpp"
#include "engine/core/Log.hpp"
#include "engine/format/ParseNumber.hpp"

#include <algorithm>

namespace {

using Spec = character_spec_master_novir;
using Story = story_character_master;

/// A column of the story's row, unless it holds -1, else one of the base character's.
template <class StoryColumn, class SpecColumn>
std::int32_t Column(const Story* story, StoryColumn Story::*ofStory, const Spec& spec, SpecColumn Spec::*ofSpec) {
    return story && story->*ofStory != -1 ? story->*ofStory : spec.*ofSpec;
}

template <class Value>
const Value& OfSkill(const std::array<Value, 3>& values, CosmoType type) {
    return values[type == CosmoType::B ? 1 : type == CosmoType::C ? 2 : 0];
}

}

std::shared_ptr<const character_skill_level_table::Table> GetSkillLevelTable(std::int32_t skillId, std::int32_t level) {
    const auto skill = character_skill_spec_master::GetData(skillId);
    const auto levels = skill ? character_skill_level_table::GetData(skill->skill_level_table_id) : nullptr;
    if (!levels)
        return nullptr;
    const auto found = std::ranges::find(levels->table, level, &character_skill_level_table::Table::skill_level);
    return found == levels->table.end() ? nullptr
                                        : std::shared_ptr<const character_skill_level_table::Table>(levels, &*found);
}

CharacterMasterProxy::CharacterMasterProxy(std::int32_t id, std::int32_t storyCharacterId, Growth initialGrowth,
                                           bool ignoreCharacterBonus)
    : growth(std::move(initialGrowth)) {
    growth.level = std::clamp(growth.level, 1, CharacterParameterGenerator::LEVEL_MAX);
    if (storyCharacterId >= 0 && !(sc = Story::GetData(storyCharacterId)))
        Log("character " + std::to_string(id), "StoryCharaMaster not found.");
    if (sc)
        id = sc->base_character_id;
    p = CharacterParameterGenerator::Property(id);
    c = ExpectRow<Spec>(id, "想定外のキャラクターID:{0}");
    if (sc) {
        InitStoryParameter();
        return;
    }
    unitParameter = CharacterParameterGenerator::Parameter({.level = growth.level,
                                                            .rank = growth.rank,
                                                            .chargeLevel = growth.chargeLevel,
                                                            .passiveLevel = growth.passiveLevel,
                                                            .teamSkillLevel = growth.teamSkillLevel,
                                                            .boostList = &growth.boostSkills},
                                                           id, growth.partyIndex, ignoreCharacterBonus);
}

CharacterMasterProxy CharacterMasterProxy::OfStory(std::int32_t storyCharacterId) {
    const auto row = ExpectRow<Story>(storyCharacterId, "StoryCharaMaster not found. {0}");
    return {row->base_character_id, storyCharacterId, {}};
}

void CharacterMasterProxy::InitStoryParameter() {
    struct Value {
        SCharacterParameter::Status status;
        std::int32_t Story::*ofStory;
        std::int32_t Spec::*min;
        std::int32_t Spec::*max;
    };
    static constexpr std::array<Value, 6> VALUES{{
        {&SCharacterParameter::health, &Story::health, &Spec::health_min, &Spec::health_max},
        {&SCharacterParameter::strike_atk, &Story::strike_atk, &Spec::strike_atk_min, &Spec::strike_atk_max},
        {&SCharacterParameter::shot_atk, &Story::force_atk, &Spec::force_atk_min, &Spec::force_atk_max},
        {&SCharacterParameter::strike_def, &Story::strike_def, &Spec::strike_def_min, &Spec::strike_def_max},
        {&SCharacterParameter::shot_def, &Story::force_def, &Spec::force_def_min, &Spec::force_def_max},
        {&SCharacterParameter::luck, &Story::luck, &Spec::luck_min, &Spec::luck_max},
    }};
    for (const Value& value : VALUES) {
        const std::int32_t min = (*c).*value.min;
        const std::int32_t grown =
            min + CharacterParameterGenerator::LevelAdd(sc->story_character_level, min, (*c).*value.max);
        unitParameter.*value.status = (*sc).*value.ofStory != -1 ? (*sc).*value.ofStory : grown;
    }
    unitParameter.dodge = Column(sc.get(), &Story::dodge_prob, *c, &Spec::dodge_prob);
    unitParameter.level_max = sc->story_character_level;
    unitParameter.chargeLevel = {sc->charge_skill_a_level, sc->charge_skill_b_level, sc->charge_skill_c_level};
    unitParameter.passiveLevel = {sc->passive_skill1_level, sc->passive_skill2_level, sc->passive_skill3_level};
    unitParameter.teamSkillLevel = sc->team_skill_level;
    unitParameter.attribute = sc->attribute_id;
    unitParameter.total_power = CharacterParameterGenerator::GetTotalPower(
        unitParameter, CharacterParameterGenerator::GetTotalSkillScore(
                           *c, unitParameter.chargeLevel, unitParameter.passiveLevel, unitParameter.teamSkillLevel));
    growth.supportSkill = CosmoType(sc->support_skill_num);
}

std::int32_t CharacterMasterProxy::ToPlusAttribute(std::int32_t attribute) {
    switch (attribute) {
    case 0:
    case 1:
    case 2:
        return attribute + 10;
    case 70:
    case 71:
        return attribute + 2;
    default:
        return attribute;
    }
}

std::int32_t CharacterMasterProxy::ChangeAttribute(std::int32_t attribute, const char* settingOfRank) const {
    const auto setting = common_setting::GetData(settingOfRank);
    const bool isReached = setting && growth.rank >= ParseNumber<std::int32_t>(setting->value);
    return isReached ? ToPlusAttribute(attribute) : attribute;
}

std::int32_t CharacterMasterProxy::character_attribute_id() const {
    if (sc && sc->attribute_id != -1)
        return sc->attribute_id;
    const std::int32_t own = unitParameter.attribute >= 0 ? unitParameter.attribute : p->character_attribute_id;
    return ChangeAttribute(own, "chararank_unlock_chara_attributeS");
}

std::array<std::int32_t, 5> CharacterMasterProxy::CosmoIds() const {
    return {Column(sc.get(), &Story::cosmo_id1, *c, &Spec::cosmo_id1),
            Column(sc.get(), &Story::cosmo_id2, *c, &Spec::cosmo_id2),
            Column(sc.get(), &Story::cosmo_id3, *c, &Spec::cosmo_id3),
            Column(sc.get(), &Story::cosmo_id4, *c, &Spec::cosmo_id4),
            Column(sc.get(), &Story::cosmo_id5, *c, &Spec::cosmo_id5)};
}

std::int32_t CharacterMasterProxy::GetChargeSkillId(CosmoType type) const {
    if (sc)
        return OfSkill(std::array{sc->charge_skill_a_id, sc->charge_skill_b_id, sc->charge_skill_c_id}, type);
    return OfSkill(std::array{c->charge_skill_a_id, c->charge_skill_b_id, c->charge_skill_c_id}, type);
}

std::int32_t CharacterMasterProxy::GetChargeSkillLevel(CosmoType type) const {
    return OfSkill(unitParameter.chargeLevel, type);
}

std::int32_t CharacterMasterProxy::GetChargeSkillAttributeId(CosmoType type) const {
    if (sc) {
        const std::int32_t ofStory =
            OfSkill(std::array{sc->charge_skill_a_attribute_id, sc->charge_skill_b_attribute_id,
                               sc->charge_skill_c_attribute_id},
                    type);
        if (ofStory != -1)
            return ofStory;
    }
    return ChangeAttribute(OfSkill(std::array{c->charge_skill_a_attribute_id, c->charge_skill_b_attribute_id,
                                              c->charge_skill_c_attribute_id},
                                   type),
                           "chararank_unlock_cskill_attributeS");
}

std::int32_t CharacterMasterProxy::GetChargeSkillCoolTimeBySkillLevel(CosmoType type) const {
    const std::array coolTimes{Column(sc.get(), &Story::charge_skill_a_cool_time, *c, &Spec::charge_skill_a_cool_time),
                               Column(sc.get(), &Story::charge_skill_b_cool_time, *c, &Spec::charge_skill_b_cool_time),
                               Column(sc.get(), &Story::charge_skill_c_cool_time, *c, &Spec::charge_skill_c_cool_time)};
    const auto level = GetSkillLevelTable(GetChargeSkillId(type), GetChargeSkillLevel(type));
    return std::max(OfSkill(coolTimes, type) - (level ? level->Cost() : 0), 0);
}
