#include "rules/battle/CharacterMasterProxy.hpp"

#include "data/UserDataRoot.hpp"
#include "data/master/AbilityGroup.hpp"
#include "data/master/ExpectRow.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/core/Log.hpp"
#include "figures/Look.hpp"
#include "rules/characters/CharacterFunction.hpp"

#include <algorithm>

namespace {

using Spec = character_spec_master_novir;
using Story = story_character_master;
using Opening = CharacterFunction::Opening;
constexpr auto RankFor = CharacterFunction::RankFor;

/// A column of the story's row, unless it holds -1, else one of the base character's.
template <class StoryColumn, class Base, class BaseColumn>
std::int32_t Column(const Story* story, StoryColumn Story::* ofStory, const Base& base, BaseColumn Base::* ofBase) {
    return story && story->*ofStory != -1 ? story->*ofStory : base.*ofBase;
}

template <class Value>
Value OfSkill(const std::array<Value, 3>& values, CosmoType type) {
    return values[type == CosmoType::B ? 1 : type == CosmoType::C ? 2 : 0];
}

const CharacterMasterProxy::UnitInfo& OwnedUnit(std::int32_t characterId) {
    if (const auto unit = Player().unit.GetUnit(characterId))
        return *unit;
    throw std::runtime_error("想定外のキャラID:" + std::to_string(characterId));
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
    if (storyCharacterId >= 0 && !(sc = Story::GetData(storyCharacterId)))
        Log("character " + std::to_string(id), "StoryCharaMaster not found.");
    if (sc)
        id = sc->base_character_id;
    p = CharacterParameterGenerator::Property(id);
    c = ExpectRow<Spec>(id, "想定外のキャラクターID:{0}");
    Initialize(ignoreCharacterBonus);
}

CharacterMasterProxy::CharacterMasterProxy(const UnitInfo& unit, std::int32_t partyIndex)
    : CharacterMasterProxy(unit.id, -1,
                           {.level = unit.level,
                            .rank = CharacterParameterGenerator::GetRank(&unit),
                            .boostSkills = unit.boost,
                            .chargeLevel = unit.chargeLevel,
                            .passiveLevel = unit.passiveLevel,
                            .teamSkillLevel = unit.teamSkillLevel,
                            .partyIndex = partyIndex}) {}

CharacterMasterProxy CharacterMasterProxy::OfStory(std::int32_t storyCharacterId) {
    const auto row = ExpectRow<Story>(storyCharacterId, "StoryCharaMaster not found. {0}");
    return {row->base_character_id, storyCharacterId, {}};
}

CharacterMasterProxy CharacterMasterProxy::StrayOf(std::int32_t storyCharacterId) {
    CharacterMasterProxy stray = OfStory(storyCharacterId);
    stray.GoAstray();
    return stray;
}

std::string CharacterMasterProxy::LookName() const {
    return isAstray ? Look::StrayOf(character_asset_name()) : character_asset_name();
}

void CharacterMasterProxy::Initialize(bool ignoreCharacterBonus) {
    if (sc)
        return InitStoryParameter();
    growth.level = std::clamp(growth.level, 1, CharacterParameterGenerator::LEVEL_MAX);
    unitParameter = CharacterParameterGenerator::Parameter({.level = growth.level,
                                                            .rank = growth.rank,
                                                            .chargeLevel = growth.chargeLevel,
                                                            .passiveLevel = growth.passiveLevel,
                                                            .teamSkillLevel = growth.teamSkillLevel,
                                                            .boostList = &growth.boostSkills},
                                                           character_id(), growth.partyIndex, ignoreCharacterBonus);
    if (growth.partyIndex < 0)
        return;
    const auto& members = Player().party.partyInfo.at(std::size_t(growth.partyIndex)).characters;
    const auto member =
        std::ranges::find(members, character_id(), &Mirror::Party::PartyInfo::PartyCharacter::characterId);
    if (member != members.end())
        growth.supportSkill = member->supportSkill;
}

void CharacterMasterProxy::Update() {
    const UnitInfo& unit = OwnedUnit(character_id());
    growth.level = unit.level;
    growth.rank = CharacterParameterGenerator::GetRank(&unit);
    growth.boostSkills = unit.boost;
    UpdateSkillLv();
    Initialize(false);
}

void CharacterMasterProxy::UpdateSkillLv() {
    const UnitInfo& unit = OwnedUnit(character_id());
    growth.chargeLevel = unitParameter.chargeLevel = unit.chargeLevel;
    growth.passiveLevel = unitParameter.passiveLevel = unit.passiveLevel;
    growth.teamSkillLevel = unitParameter.teamSkillLevel = unit.teamSkillLevel;
}

void CharacterMasterProxy::InitStoryParameter() {
    struct Value {
        SCharacterParameter::Status status;
        std::int32_t Story::* ofStory;
        std::int32_t Spec::* min;
        std::int32_t Spec::* max;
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
    const std::int32_t support = sc->support_skill_num;
    growth.supportSkill = support >= 0 && support < int(CosmoType::None) ? CosmoType(support) : CosmoType::None;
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

std::int32_t CharacterMasterProxy::character_rarity() const {
    return Column(sc.get(), &Story::rarity, *p, &character_property_master::character_rarity);
}

std::int32_t CharacterMasterProxy::character_battlestyle() const {
    return Column(sc.get(), &Story::battlestyle, *p, &character_property_master::character_battlestyle);
}

std::int32_t CharacterMasterProxy::character_attribute_id() const {
    if (sc && sc->attribute_id != -1)
        return sc->attribute_id;
    const std::int32_t own = unitParameter.attribute >= 0 ? unitParameter.attribute : p->character_attribute_id;
    return CharacterFunction::ChangeAttribute(own, rank());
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
    const std::int32_t own = OfSkill(
        std::array{c->charge_skill_a_attribute_id, c->charge_skill_b_attribute_id, c->charge_skill_c_attribute_id},
        type);
    return rank() >= RankFor(Opening::SkillElements) ? ToPlusAttribute(own) : own;
}

std::int32_t CharacterMasterProxy::GetChargeSkillCoolTime(CosmoType type) const {
    return OfSkill(std::array{Column(sc.get(), &Story::charge_skill_a_cool_time, *c, &Spec::charge_skill_a_cool_time),
                              Column(sc.get(), &Story::charge_skill_b_cool_time, *c, &Spec::charge_skill_b_cool_time),
                              Column(sc.get(), &Story::charge_skill_c_cool_time, *c, &Spec::charge_skill_c_cool_time)},
                   type);
}

std::int32_t CharacterMasterProxy::GetChargeSkillCoolTimeBySkillLevel(CosmoType type) const {
    const auto level = GetSkillLevelTable(GetChargeSkillId(type), GetChargeSkillLevel(type));
    return std::max(GetChargeSkillCoolTime(type) - (level ? level->Cost() : 0), 0);
}

std::string CharacterMasterProxy::GetChargeSkillString(CosmoType type, bool isText) const {
    auto skill = character_skill_spec_master::GetData(GetChargeSkillId(type));
    if (!skill) // the story teaches none, and yet it may be announced
        skill = character_skill_spec_master::GetData(
            OfSkill(std::array{c->charge_skill_a_id, c->charge_skill_b_id, c->charge_skill_c_id}, type));
    const auto ability = skill ? ability_master::GetData(skill->skill_ability_id) : nullptr;
    std::string text = ability ? ability->LocalizedAbilityName() : std::string();
    if (!isText)
        std::erase_if(text, [](char character) { return character == '\n' || character == '\r'; });
    return text;
}

std::int32_t CharacterMasterProxy::passive_skill_id(int number) const {
    if (sc)
        return NumberedColumn(std::array{&sc->passive_skill_id1, &sc->passive_skill_id2, &sc->passive_skill_id3,
                                         &sc->passive_skill_id4, &sc->passive_skill_id5, &sc->passive_skill_id6,
                                         &sc->passive_skill_id7, &sc->passive_skill_id8, &sc->passive_skill_id9,
                                         &sc->passive_skill_id10, &sc->passive_skill_id11},
                              number, -1);
    const bool isReady = number == 2   ? rank() >= RankFor(Opening::SecondPassive)
                         : number == 3 ? rank() >= RankFor(Opening::ThirdPassive)
                                       : true;
    return isReady ? NumberedColumn(std::array{&c->passive_skill_id1, &c->passive_skill_id2, &c->passive_skill_id3},
                                    number, -1)
                   : -1;
}

std::int32_t CharacterMasterProxy::passive_skill_level(int number) const {
    if (sc)
        return NumberedColumn(
            std::array{&sc->passive_skill1_level, &sc->passive_skill2_level, &sc->passive_skill3_level,
                       &sc->passive_skill4_level, &sc->passive_skill5_level, &sc->passive_skill6_level,
                       &sc->passive_skill7_level, &sc->passive_skill8_level, &sc->passive_skill9_level,
                       &sc->passive_skill10_level, &sc->passive_skill11_level},
            number, 1);
    return number >= 1 && number <= 3 ? unitParameter.passiveLevel[std::size_t(number - 1)] : 1;
}

std::vector<std::int32_t> CharacterMasterProxy::GetAdditionalAbilityIDs(std::int32_t eventGroupId) const {
    std::vector<std::int32_t> ids;
    for (const character_ability_correlation_master& row : character_ability_correlation_master::data())
        if (row.character_id == character_id() && row.event_group_id == eventGroupId)
            ids.push_back(row.ability_id);
    return ids;
}

std::string CharacterMasterProxy::character_name() const {
    return Localized(Format("CHA_{0:D4}", {std::int64_t(p->character_group_id)}));
}

std::string CharacterMasterProxy::card_name() const {
    return Localized("MDL_" + model_id_name());
}

std::string CharacterMasterProxy::boss_status_name() const {
    return Localized("BSN_" + model_id_name());
}
