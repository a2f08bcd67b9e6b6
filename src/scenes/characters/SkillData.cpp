#include "scenes/characters/SkillData.hpp"

#include "data/ItemParameter.hpp"
#include "data/master/CharacterGroup.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "rules/characters/CharacterFunction.hpp"

#include <algorithm>

SkillData SkillData::Create(std::int32_t id, std::int32_t lv, Type type, std::size_t slot) {
    SkillData skill{.id = id, .type = type, .lv = lv, .slot = slot};
    skill.Update();
    return skill;
}

std::vector<SkillData> SkillData::AllOf(const CharacterMasterProxy& character) {
    std::vector<SkillData> skills;
    for (const CosmoType cosmo : {CosmoType::A, CosmoType::B, CosmoType::C})
        skills.push_back(Create(character.GetChargeSkillId(cosmo), character.GetChargeSkillLevel(cosmo), Charge,
                                std::size_t(cosmo)));
    for (int number = 1; number <= 3; number++)
        skills.push_back(Create(character.passive_skill_id(number), character.passive_skill_level(number), Passive,
                                std::size_t(number - 1)));
    skills.push_back(Create(character.team_skill_id(), character.team_skill_level(), Team));
    return skills;
}

void SkillData::Update() {
    max = 0;
    cost = nullptr;
    levelup_active = false;
    if (lv < 1 || id < 0)
        return; // it isn't learned yet
    const auto levels = CharacterFunction::GetSkillLevelData(id);
    max = std::int32_t(levels->table.size());
    for (const character_skill_improve_item& row : character_skill_improve_item::data())
        if (row.skill_level == lv + 1 && row.character_skill_level_table_id == levels->character_skill_level_table_id) {
            cost = std::make_shared<character_skill_improve_item>(row);
            break;
        }
    levelup_active = lv < max && std::ranges::all_of(
                                     Materials(),
                                     [](const ItemParamData& item) {
                                         return ItemParameter::GetItemNum(item.itemType, item.itemId) >= item.count;
                                     });
}

std::vector<ItemParamData> SkillData::Materials() const {
    if (!cost)
        return {};
    std::vector<ItemParamData> materials{
        {cost->material_item_type1, cost->material_item_id1, cost->material_item_num1},
        {cost->material_item_type2, cost->material_item_id2, cost->material_item_num2},
        {cost->material_item_type3, cost->material_item_id3, cost->material_item_num3},
        {cost->material_item_type4, cost->material_item_id4, cost->material_item_num4}};
    std::erase_if(materials, [](const ItemParamData& item) { return item.IsNone() || item.itemId < 0; });
    return materials;
}

std::string SkillData::Label() const {
    if (type == Team)
        return Localized("CMN_0180");
    return type == Charge ? Localized(Format("PRM_070{0}", {std::int64_t(slot)}))
                          : Localized("CMN_0179") + std::to_string(slot + 1);
}

std::string SkillData::Name() const {
    static constexpr std::array KEYS{"CSN", "PSN", "TEN"}; // by type
    return CharacterFunction::GetSkillName(KEYS.at(type), CharacterFunction::GetSkillSpec(id)->skill_ability_id);
}

std::string SkillData::Detail(std::int32_t level, bool showsChange) const {
    static constexpr std::array KEYS{"CSD", "PSD", "TED"}; // by type
    const auto levels = CharacterFunction::GetSkillLevelData(id);
    const CharacterFunction::SkillLevel& now = CharacterFunction::GetSkillLevelTable(level, levels->table);
    const CharacterFunction::SkillLevel* const before =
        showsChange && level > 1 ? &CharacterFunction::GetSkillLevelTable(level - 1, levels->table) : nullptr;
    const int cosmo = type == Charge ? 1 : 0;
    const std::string text =
        CharacterFunction::GetSkillDetail(KEYS.at(type), *CharacterFunction::GetSkillSpec(id), now, cosmo, before);
    return now.GetPower(cosmo) > 0 ? CharacterFunction::GetSkillPower(now, cosmo, before) + "\n" + text : text;
}
