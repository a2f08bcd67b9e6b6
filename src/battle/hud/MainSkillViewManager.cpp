#include "battle/hud/MainSkillViewManager.hpp"

#include "battle/BattleManager.hpp"
#include "battle/hud/HudParameter.hpp"
#include "battle/team/TeamManager.hpp"

#include <algorithm>

namespace {

/// A step of 45 degrees for each cosmo, offset by half a step.
float ToFillAmount(std::int32_t cosmo) {
    return (float(cosmo) * 45 + 22.5f) / 360;
}

}

void MainSkillViewManager::Update() {
    if (!BattleManager::IsExist() || !BattleManager::Instance()->isBattleStart || !HudParameter::IsExist())
        return;
    const BattleManager& battle = *BattleManager::Instance();
    const HudParameter& hud = *HudParameter::Instance();
    const TeamManager& team = *battle.playerTeam;
    const CharacterBase& chara = team.activeChara();
    const float step = battle.hudDeltaTime() / cosmoGaugeSpeed;
    for (std::size_t i = 0; i < chargeSkillDesc.size(); i++) {
        const auto type = CosmoType(i);
        const SkillButton& button = *chargeSkillDesc[i];
        const std::int32_t cosmo = team.status->variableTeamStatus.CosmoByType(type);
        const SkillStatus& skill = chara.variableStatus().GetChageSkillStatus(type);
        button.Show(chara, type, cosmo > 0);
        button.icon->sprite = hud.GetCosmoIcon(type);
        button.gauge->color = hud.GetCharacterAttributeData(skill.skillAttribute).attributeColor;
        button.gauge->fillAmount += std::clamp(ToFillAmount(cosmo) - button.gauge->fillAmount, -step, step);
    }
}
