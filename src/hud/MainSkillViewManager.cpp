#include "hud/MainSkillViewManager.hpp"

#include "battle/BattleManager.hpp"
#include "battle/team/TeamManager.hpp"
#include "hud/HudParameter.hpp"
#include "hud/HudSound.hpp"

#include <algorithm>
#include <cmath>

namespace {

/// A step of 45 degrees for each cosmo, offset by half a step.
float ToFillAmount(std::int32_t cosmo) {
    return (float(cosmo) * 45 + 22.5f) / 360;
}

}

void MainSkillViewManager::Start() {
    if (BattleManager::IsExist())
        BattleManager::Instance()->RegisterEventListener(*this, EventParam::Flow, EventPriority::Middle);
}

/// What was spent or gained out of sight is there at once. What the turn deals comes after this event.
void MainSkillViewManager::OnReceiveEvent(const EventParam& param) {
    const bool isHidden = param.flow == FlowRole::Start || param.flow == FlowRole::StandbyBegin;
    if (!isHidden && param.flow != FlowRole::CommandBegin)
        return;
    PlayCosmoGauge(false);
    if (!isHidden)
        return;
    oldCosmo = shownCosmo;
    followed = 1;
}

void MainSkillViewManager::Update() {
    if (!BattleManager::IsExist() || !BattleManager::Instance()->isBattleStart || !HudParameter::IsExist())
        return;
    const BattleManager& battle = *BattleManager::Instance();
    const HudParameter& hud = *HudParameter::Instance();
    const CharacterBase& chara = battle.playerTeam->activeChara();
    const bool isStandby = battle.currentFlowRole() == FlowRole::StandbyPhase;
    followed = std::min(followed + battle.hudDeltaTime() / cosmoGaugeSpeed, 1.0f);
    for (std::size_t i = 0; i < chargeSkillDesc.size(); i++) {
        const auto type = CosmoType(i);
        const SkillButton& button = *chargeSkillDesc[i];
        const SkillStatus& skill = chara.variableStatus().GetChageSkillStatus(type);
        button.Show(chara, type, shownCosmo[i] > 0);
        button.icon->sprite = HudParameter::GetSkillIcon(chara.charaMaster(), type, skill.skillAttribute);
        button.chargeCosmoIcon->SetEnabled(isStandby);
        button.gauge->color = hud.GetCharacterAttributeData(skill.skillAttribute).attributeColor;
        button.gauge->fillAmount = std::lerp(ToFillAmount(oldCosmo[i]), ToFillAmount(shownCosmo[i]), followed);
        const bool isFull =
            shownCosmo[i] == VariableTeamStatus::cosmoMax && (followed == 1 || oldCosmo[i] == shownCosmo[i]);
        if (isFull && !button.full->Enabled() && oldCosmo[i] < shownCosmo[i])
            PlaySound(SystemSound::Hud_Cosmo_Fill_Up);
        button.full->SetEnabled(isFull);
    }
}

void MainSkillViewManager::PlayCosmoGauge(bool isEffect) {
    const VariableTeamStatus& team = BattleManager::Instance()->playerTeam->status->variableTeamStatus;
    for (std::size_t i = 0; i < shownCosmo.size(); i++) {
        oldCosmo[i] = std::exchange(shownCosmo[i], team.CosmoByType(CosmoType(i)));
        if (!isEffect || oldCosmo[i] >= shownCosmo[i])
            continue;
        chargeSkillDesc[i]->animator->Play("B_Hud_ChargeSkill_Cosmo_Ef", true);
        PlaySound(SystemSound::Hud_Cosmo_is_Converted);
    }
    if (oldCosmo != shownCosmo)
        followed = 0;
}

bool MainSkillViewManager::IsPlayingCosmoGauge() const {
    return followed < 1 ||
           std::ranges::any_of(
               chargeSkillDesc, [](const auto& button) { return button->animator->AnimatorIsPlaying(); });
}
