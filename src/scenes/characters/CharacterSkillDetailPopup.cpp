#include "scenes/characters/CharacterSkillDetailPopup.hpp"

#include "data/texts/NumberedText.hpp"
#include "rules/characters/CharacterFunction.hpp"

void CharacterSkillDetailPopup::Setting(CosmoType type, std::int32_t skillId, std::int32_t skillLevel) {
    const auto spec = CharacterFunction::GetSkillSpec(skillId);
    const auto levels = CharacterFunction::GetSkillLevelData(*spec);
    const auto& level = CharacterFunction::GetSkillLevelTable(skillLevel, levels->table);
    Label->SetText(NumberedText("PRM_070{0}", std::int32_t(type)));
    Num->SetText(std::to_string(skillLevel));
    Name->SetText(CharacterFunction::GetSkillName("CSN", spec->skill_ability_id));
    Detail->SetText(CharacterFunction::GetSkillDetail("CSD", *spec, level, 1));
}
