#include "hud/SkillButton.hpp"

#include "battle/rules/Calculator.hpp"
#include "battle/team/TeamManager.hpp"
#include "rules/battle/AttributeCorrelation.hpp"

void SkillButton::Show(const CharacterBase& chara, CosmoType type, bool isUsable) const {
    constexpr std::int32_t USUAL = AttributeCorrelation::DefaultCoeficcientOnAttribute;
    const SkillStatus& skill = chara.variableStatus().GetChageSkillStatus(type);
    const TeamManager& opponent = *chara.teamManager->OpponentTeam;
    const std::int32_t effect =
        isUsable && IsDamageSkill(skill.attackType)
            ? Calculator::Damage::BaseAttributeEffect(skill, *opponent.status, opponent.activeCharaIndex)
            : USUAL;
    weak->SetEnabled(effect > USUAL);
    resist->SetEnabled(effect < USUAL);
    quickInfo->UpdateChargeSkillInfoView(chara, command, type);
}
