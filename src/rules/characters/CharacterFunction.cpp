#include "rules/characters/CharacterFunction.hpp"

#include "data/CharacterDefinitions.hpp"
#include "data/CharacterParameterGenerator.hpp"
#include "data/master/ExpectRow.hpp"
#include "data/master/SettingGroup.hpp"
#include "data/texts/Inks.hpp"
#include "data/texts/NumberedText.hpp"
#include "engine/text/ParseNumber.hpp"
#include "rules/battle/CharacterMasterProxy.hpp"
#include "rules/battle/SkillStatus.hpp"
#include "rules/characters/Placeholders.hpp"
#include "rules/story/StoryRows.hpp"

#include <array>
#include <limits>
#include <optional>

namespace {

std::string OnOneLine(std::string text) {
    std::erase_if(text, [](char character) { return character == '\n' || character == '\r'; });
    return text;
}

/// What a placeholder stands for at a level of a skill; -1 for an unknown one. Only skills with an ability have
/// effects.
std::int64_t ValueOf(const std::string& key, const CharacterFunction::SkillLevel& level, std::int32_t cosmo,
                     const ability_master* ability) {
    if (key.find("pow") != std::string::npos)
        return level.GetPower(cosmo);
    const SkillPlaceholder found = ability ? SkillPlaceholder::Find(key) : SkillPlaceholder();
    switch (found.kind) {
    case SkillPlaceholder::Kind::Param:
        return level.GetParam(found.effect, cosmo) + found.ParamOf(*ability);
    case SkillPlaceholder::Kind::TurnCount:
        return level.GetTimeCount(found.effect, cosmo) + found.TurnCountOf(*ability);
    default:
        return -1;
    }
}

std::string Fill(const std::string& textId, const CharacterFunction::SkillLevel& level, std::int32_t cosmo,
                 const ability_master* ability, const CharacterFunction::SkillLevel* before) {
    return FillPlaceholders(Localized(textId), [&](const std::string& key) {
        const std::int64_t value = ValueOf(key, level, cosmo, ability);
        const std::string number = FormatNumber(value, "N0");
        const bool isChanged = before && ValueOf(key, *before, cosmo, ability) != value;
        return isChanged ? Highlighted(number) : number;
    });
}

}

std::string CharacterFunction::GetCardName(std::int32_t characterId) {
    const auto property = ExpectRow<character_property_master>(characterId, "想定外のキャラクターID:{0}");
    return NumberedText("MDL_{0:D4}", CharacterParameterGenerator::GetModelId(
                                          CharacterParameterGenerator::GetModelName(property->character_asset_name)));
}

std::string CharacterFunction::GetBonusStatusName(std::int32_t statusIndex, std::int32_t value) {
    if (statusIndex < 0 || statusIndex > 4)
        return "";
    return Localized("WRL_0004",
                     {NumberedText("PRM_{0:D4}", statusIndex + 2), FormatNumber(std::int64_t(value), "#,0")});
}

std::string CharacterFunction::GetCharacterGroupName(std::int32_t sceneId) {
    return NumberedText("PRM_{0:D4}",
                        ExpectRow<character_scene_master>(sceneId, "想定外のscene_id:{0}")->scene_name_id);
}

std::string CharacterFunction::GetBattleStyleName(std::int32_t battleStyle) {
    return NumberedText("PRM_030{0}", battleStyle);
}

std::string CharacterFunction::GetAttributeName(std::int32_t attribute) {
    constexpr std::int32_t FIRST = 201, NONE = 299; // of the texts; the others follow by the attributes' numbers
    const bool isKnown = (attribute >= CharacterAttribute::Red && attribute <= CharacterAttribute::Blue) ||
                         (attribute >= CharacterAttribute::RedPlus && attribute <= CharacterAttribute::BluePlus) ||
                         (attribute >= CharacterAttribute::White && attribute <= CharacterAttribute::BlackPlus);
    return NumberedText("PRM_{0:D4}", isKnown ? FIRST + attribute : NONE);
}

std::string CharacterFunction::GetSkillAttackTypeName(const character_skill_spec_master* skill) {
    if (!skill)
        return "";
    switch (AttackParameterType(skill->attack_type)) {
    case AttackParameterType::StrikeAttack:
    case AttackParameterType::CounterStrikeAttack:
        return Localized("PRM_0720");
    case AttackParameterType::ForceAttack:
    case AttackParameterType::CounterForceAttack:
        return Localized("PRM_0721");
    case AttackParameterType::StrikeSupport:
        return Localized("PRM_0722");
    case AttackParameterType::ForceSupport:
        return Localized("PRM_0723");
    default:
        return Localized("PRM_0724");
    }
}

std::int32_t CharacterFunction::RankFor(Opening opening) {
    static constexpr std::array SETTINGS{"chararank_unlock_pskill2", "chararank_unlock_pskill3",
                                         "chararank_unlock_cskill_attributeS", "chararank_unlock_chara_attributeS"};
    const auto setting = common_setting::GetData(SETTINGS[std::size_t(opening)]);
    return setting ? ParseNumber<std::int32_t>(setting->value) : std::numeric_limits<std::int32_t>::max();
}

std::int32_t CharacterFunction::ChangeAttribute(std::int32_t attribute, std::int32_t rank) {
    return rank >= RankFor(Opening::OwnElement) ? CharacterMasterProxy::ToPlusAttribute(attribute) : attribute;
}

std::string CharacterFunction::GetSkillName(const std::string& prefix, std::int32_t abilityId) {
    const auto ability = ExpectRow<ability_master>(abilityId, "想定外のアビリティID : {0}");
    return GetSkillName(prefix + Format("_{0:D5}", {ability->ability_name_id}));
}

std::string CharacterFunction::GetSkillName(const std::string& textId) {
    return OnOneLine(Localized(textId));
}

std::string CharacterFunction::GetSkillPower(const SkillLevel& level, std::int32_t cosmo, const SkillLevel* before) {
    return Fill("PRM_0713", level, cosmo, nullptr, before);
}

std::string CharacterFunction::GetSkillDetail(const std::string& prefix, const character_skill_spec_master& skill,
                                              const SkillLevel& level, std::int32_t cosmo, const SkillLevel* before) {
    const auto ability = ExpectRow<ability_master>(skill.skill_ability_id, "想定外のアビリティID : {0}");
    return Fill(prefix + Format("_{0:D5}", {ability->ability_detail_id}), level, cosmo, ability.get(), before);
}

std::shared_ptr<const character_skill_spec_master> CharacterFunction::GetSkillSpec(std::int32_t skillId) {
    return ExpectRow<character_skill_spec_master>(skillId, "想定外のskill_id:{0}");
}

std::shared_ptr<const character_skill_level_table> CharacterFunction::GetSkillLevelData(std::int32_t skillId) {
    return GetSkillLevelData(*GetSkillSpec(skillId));
}

std::shared_ptr<const character_skill_level_table>
CharacterFunction::GetSkillLevelData(const character_skill_spec_master& skill) {
    return ExpectRow<character_skill_level_table>(skill.skill_level_table_id,
                                                  "想定外のcharacter_skill_level_table_id:{0}");
}

const CharacterFunction::SkillLevel& CharacterFunction::GetSkillLevelTable(std::int32_t level,
                                                                           const std::vector<SkillLevel>& levels) {
    for (const SkillLevel& entry : levels)
        if (entry.skill_level == level)
            return entry;
    throw std::runtime_error(Format("想定外のskill_level:{0}", {level}));
}
