#include "hud/SkillDescriptionViewManager.hpp"

#include "battle/BattleManager.hpp"
#include "battle/rules/Calculator.hpp"
#include "battle/team/TeamManager.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "hud/HudController.hpp"
#include "hud/HudParameter.hpp"
#include "rules/characters/CharacterFunction.hpp"

void SkillDescriptionViewManager::Start() {
    closeButton->onClick.Add(Bound(this, [this] { OnClose(); }));
    if (BattleManager::IsExist())
        BattleManager::Instance()->RegisterEventListener(
            *this, EventParam::Flow | EventParam::CommandSelected | EventParam::PushButton, EventPriority::Middle);
}

void SkillDescriptionViewManager::OnReceiveEvent(const EventParam& param) {
    if (param.type != EventParam::Flow || param.flow == FlowRole::CommandEnd)
        OnClose();
}

void SkillDescriptionViewManager::OnOpen(const CharacterBase& chara, CommandType command, CosmoType type) {
    if (!HudController::IsExist() || !HudParameter::IsExist())
        return;
    for (const Ref<TextExpansion>& text : {powerText, typeText, speedText, ctText})
        text->SetText("");
    if (command == CommandType::Charge) {
        iconImage->sprite = chargeSprite;
        nameText->SetText(Localized("CSN_70000"));
        detailText->SetText(ability_master::LocalizedDetailText(AbilityManager::Charge));
    } else {
        ShowSkill(chara, command, type);
    }
    isOpen = true;
    if (BattleManager::IsExist())
        BattleManager::Instance()->isReading = true;
    HudController::Instance()->PlaySkillDescription(HudController::PlayType::In, true);
}

void SkillDescriptionViewManager::ShowSkill(const CharacterBase& chara, CommandType command, CosmoType type) {
    const CharacterMasterProxy& master = chara.charaMaster();
    const TeamStatus& team = *chara.teamManager->status;
    const auto spec = CharacterFunction::GetSkillSpec(master.GetChargeSkillId(type));
    const auto levels = CharacterFunction::GetSkillLevelData(*spec);
    const auto& level = CharacterFunction::GetSkillLevelTable(master.GetChargeSkillLevel(type), levels->table);
    const bool isSupport = command == CommandType::SupportSkill;
    const std::int32_t cosmo = isSupport ? 0 : team.variableTeamStatus.CosmoByType(type);
    const bool isReversed =
        BattleManager::Instance()->conditionManager->AnyCondition(Btl::Condition::SpeedChargeSkillReverse);
    iconImage->sprite =
        HudParameter::GetSkillIcon(master, type, chara.variableStatus().GetChageSkillStatus(type).skillAttribute);
    nameText->SetText(master.GetChargeSkillString(type, false));
    powerText->SetText(CharacterFunction::GetSkillPower(level, cosmo));
    typeText->SetText(CharacterFunction::GetSkillAttackTypeName(spec.get()));
    speedText->SetText(Localized("PRM_0712") +
                       std::to_string(isSupport ? team.GetChargeSkillSpeedValue(chara.charaIndex, type)
                                                : team.GetChargeSkillSpeed(chara.charaIndex, type)));
    speedText->color = isReversed ? HudParameter::Instance()->speedReverseColor : typeText->color;
    ctText->SetText(Localized("PRM_0711", {master.GetChargeSkillCoolTimeBySkillLevel(type)}));
    detailText->SetText(CharacterFunction::GetSkillDetail("CSD", *spec, level, cosmo));
}

void SkillDescriptionViewManager::OnClose() {
    if (!std::exchange(isOpen, false))
        return;
    if (BattleManager::IsExist())
        BattleManager::Instance()->isReading = false;
    if (HudController::IsExist())
        HudController::Instance()->PlaySkillDescription(HudController::PlayType::Out, true);
}
