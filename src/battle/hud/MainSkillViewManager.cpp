/*
 * Draws the three skills of the player's active character and the cosmos that the team holds for
 * them. Update reads the battle anew each frame, so a change of character needs no notice.
 * ShowCosmo compares the count with the one it saw last to notice a gain, and moves the ring
 * towards it.
 */
#include "battle/hud/MainSkillViewManager.hpp"

#include "battle/BattleManager.hpp"
#include "battle/hud/HudParameter.hpp"
#include "battle/hud/HudSound.hpp"
#include "battle/team/TeamManager.hpp"

#include <algorithm>

namespace {

/// A step of 45 degrees for each cosmo, offset by half a step.
float ToFillAmount(std::int32_t cosmo) {
    // No cosmo gives 22.5 / 360 = 0.0625 and two give 112.5 / 360 = 0.3125.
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
    const bool isStandby = battle.currentFlowRole() == FlowRole::StandbyPhase;
    const float step = battle.hudDeltaTime() / cosmoGaugeSpeed;
    for (std::size_t i = 0; i < chargeSkillDesc.size(); i++) {
        // The place in chargeSkillDesc is the cosmo type, so the order of the buttons must follow
        // that enum.
        const auto type = CosmoType(i);
        const SkillButton& button = *chargeSkillDesc[i];
        const std::int32_t cosmo = team.status->variableTeamStatus.CosmoByType(type);
        const SkillStatus& skill = chara.variableStatus().GetChageSkillStatus(type);
        button.Show(chara, type, cosmo > 0);
        button.icon->sprite = hud.GetCosmoIcon(skill.skillAttribute, type);
        button.chargeCosmoIcon->SetEnabled(isStandby);
        button.gauge->color = hud.GetCharacterAttributeData(skill.skillAttribute).attributeColor;
        ShowCosmo(i, cosmo, step);
    }
}

void MainSkillViewManager::ShowCosmo(std::size_t skill, std::int32_t cosmo, float step) {
    const SkillButton& button = *chargeSkillDesc[skill];
    // The new count is stored even when it fell, so that the next gain is noticed; only a rise
    // plays the effect.
    if (std::exchange(shownCosmo[skill], cosmo) < cosmo) {
        button.animator->Play("B_Hud_ChargeSkill_Cosmo_Ef", true);
        PlaySound(SystemSound::Hud_Cosmo_is_Converted);
    }
    const float target = ToFillAmount(cosmo);
    button.gauge->fillAmount += std::clamp(target - button.gauge->fillAmount, -step, step);
    const bool isFull = cosmo == VariableTeamStatus::cosmoMax && button.gauge->fillAmount == target;
    // Must be asked before SetEnabled below, or the sound would never play.
    if (isFull && !button.full->Enabled())
        PlaySound(SystemSound::Hud_Cosmo_Fill_Up);
    button.full->SetEnabled(isFull);
}
