#include "scenes/characters/SkillData.hpp"

#include "data/UserDataRoot.hpp"
#include "data/master/CharacterGroup.hpp"
#include "data/player/UserData.hpp"
#include "rules/characters/CharacterFunction.hpp"

SkillData SkillData::Create(std::int32_t id, std::int32_t lv, Type type, std::int32_t chargeType) {
    SkillData skill{.id = id, .type = type, .lv = lv, .charge_type = chargeType};
    skill.Update();
    return skill;
}

std::vector<SkillData> SkillData::AllOf(const CharacterMasterProxy& character) {
    std::vector<SkillData> skills;
    for (const CosmoType cosmo : {CosmoType::A, CosmoType::B, CosmoType::C})
        skills.push_back(Create(character.GetChargeSkillId(cosmo), character.GetChargeSkillLevel(cosmo), Charge,
                                std::int32_t(cosmo)));
    for (int number = 1; number <= 3; number++)
        skills.push_back(Create(character.passive_skill_id(number), character.passive_skill_level(number), Passive));
    skills.push_back(Create(character.team_skill_id(), character.team_skill_level(), Team));
    return skills;
}

void SkillData::Update() {
    max = 0;
    cost = nullptr;
    cost_active = {};
    levelup_active = false;
    if (lv < 1 || id < 0)
        return; // it isn't learned yet
    const auto levels = CharacterFunction::GetSkillLevelData(id);
    max = std::int32_t(levels->table.size());
    cost_active.fill(true);
    levelup_active = lv < max;
    for (const character_skill_improve_item& row : character_skill_improve_item::data())
        if (row.skill_level == lv + 1 && row.character_skill_level_table_id == levels->character_skill_level_table_id) {
            cost = std::make_shared<character_skill_improve_item>(row);
            break;
        }
    if (!cost || !levelup_active)
        return;
    struct Material {
        std::int32_t type, id, count;
    };
    const std::array materials{Material{cost->material_item_type1, cost->material_item_id1, cost->material_item_num1},
                               Material{cost->material_item_type2, cost->material_item_id2, cost->material_item_num2},
                               Material{cost->material_item_type3, cost->material_item_id3, cost->material_item_num3},
                               Material{cost->material_item_type4, cost->material_item_id4, cost->material_item_num4}};
    for (std::size_t i = 0; i < materials.size(); i++) {
        const auto& [itemType, itemId, count] = materials[i];
        cost_active[i] = UserDataRoot::Instance()->userData->item.GetOtherItemNum(itemType, itemId) >= count;
        levelup_active = levelup_active && cost_active[i];
    }
}
