#include "hud/ChargeSkillQuickInfo.hpp"

#include "battle/BattleManager.hpp"
#include "battle/team/TeamManager.hpp"
#include "hud/HudParameter.hpp"
#include "shell/widgets/ShowPicture.hpp"

void ChargeSkillQuickInfo::UpdateChargeSkillInfoView(const CharacterBase& chara, CommandType command, CosmoType type,
                                                     Color tint) {
    if (!HudParameter::IsExist())
        return;
    const HudParameter& hud = *HudParameter::Instance();
    const SkillStatus& skill = chara.variableStatus().GetChageSkillStatus(type);
    const TeamStatus& status = *chara.teamManager->status;
    ShowPicture(*attackTypeSprite, hud.GetAttackTypeIcon(skill.attackType));
    ShowPicture(*attributeFrame, hud.GetCharacterAttributeData(skill.skillAttribute).attributeIcon);
    const bool isReversed = BattleManager::IsExist() && BattleManager::Instance()->conditionManager->AnyCondition(
                                                            Btl::Condition::SpeedChargeSkillReverse);
    attackTypeSprite->color = attributeFrame->color = tint;
    speedNumberSprite->SetColor(isReversed ? hud.speedReverseColor * tint : tint);
    speedNumberSprite->SetValue(command == CommandType::ChargeSkill
                                    ? status.GetChargeSkillSpeed(chara.charaIndex, type)
                                    : status.GetChargeSkillSpeedValue(chara.charaIndex, type));
}
