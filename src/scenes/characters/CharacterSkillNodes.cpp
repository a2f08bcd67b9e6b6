#include "scenes/characters/CharacterSkillNodes.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "data/texts/NumberedText.hpp"
#include "rules/characters/CharacterFunction.hpp"

namespace {

std::string LevelText(std::int32_t level, std::size_t levels) {
    return Localized("PRM_0804", {std::int64_t(level), std::int64_t(levels)});
}

}

void CharacterDetailChargeNode::Setting(const CharacterMasterProxy& character, CosmoType type) {
    const std::int32_t skillId = character.GetChargeSkillId(type);
    GetGameObject().SetActive(skillId >= 0);
    if (skillId < 0)
        return;
    const std::int32_t level = character.GetChargeSkillLevel(type);
    const std::int32_t attribute = character.GetChargeSkillAttributeId(type);
    const auto spec = CharacterFunction::GetSkillSpec(skillId);
    const auto levels = CharacterFunction::GetSkillLevelData(*spec);
    SkillIcon->sprite =
        AssetHolderRoot::Instance()->commonHolder->GetSkillSprite(character.model_id(), type, attribute);
    Label->SetText(NumberedText("PRM_070{0}", std::int32_t(type)));
    SkillName->SetText(CharacterFunction::GetSkillName("CSN", spec->skill_ability_id));
    Lv->SetText(LevelText(level, levels->table.size()));
    const std::int64_t coolTime = character.GetChargeSkillCoolTimeBySkillLevel(type);
    CTNum->SetText(coolTime > 0 ? Localized("PRM_0711", {coolTime}) : "");
    Speed->SetText(Localized("PRM_0712") + std::to_string(spec->arts_ability_type));
    TypeLabel->SetText(CharacterFunction::GetSkillAttackTypeName(spec.get()));
    Attribute->SetText(CharacterFunction::GetAttributeName(attribute));
    Detail->SetText(CharacterFunction::GetSkillDetail("CSD", *spec,
                                                      CharacterFunction::GetSkillLevelTable(level, levels->table), 1));
}

void CharacterDetailSkillNode::Setting(std::int32_t skillId, std::int32_t level, bool isPassive, Mark mark,
                                       std::int32_t characterId) {
    const bool hasSkill = skillId >= 0 && level > 0;
    GetGameObject().SetActive(hasSkill);
    if (!hasSkill)
        return;
    const auto spec = CharacterFunction::GetSkillSpec(skillId);
    const auto levels = CharacterFunction::GetSkillLevelData(*spec);
    CharacterName->SetText(characterId < 0 ? "" : CharacterFunction::GetCardName(characterId));
    Lv->SetText(LevelText(level, levels->table.size()));
    SkillName->SetText(CharacterFunction::GetSkillName(isPassive ? "PSN" : "TEN", spec->skill_ability_id));
    Detail->SetText(CharacterFunction::GetSkillDetail(isPassive ? "PSD" : "TED", *spec,
                                                      CharacterFunction::GetSkillLevelTable(level, levels->table), 1));
    CheckMark->SetEnabled(mark == Mark::Check);
    Filter->SetEnabled(mark == Mark::Filter);
    ShowLocked(false);
}

void CharacterDetailSkillNode::Settinglock(std::int32_t skillId, std::int32_t unlockRank) {
    Setting(skillId, 1, true);
    AnnounceText->SetText(Localized("CMN_1200", {std::int64_t(unlockRank)}));
    ShowLocked(true);
}

void CharacterDetailSkillNode::ShowLocked(bool isLocked) {
    Announce->SetActive(isLocked);
    for (const Ref<TextExpansion>& text : {SkillName, Lv, Detail})
        text->color.a = isLocked ? 0.5f : 1;
}
