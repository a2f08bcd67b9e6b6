#include "hud/ActionAnnounceViewManager.hpp"

#include "battle/BattleManager.hpp"
#include "battle/team/TeamManager.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/format/Format.hpp"
#include "hud/HudParameter.hpp"

namespace {

std::string NameOf(const CharacterMasterProxy& chara, const ReservedInfo& command) {
    const auto type = command.Skill();
    switch (command.commandType) {
    case CommandType::ChargeSkill:
    case CommandType::SupportSkill:
        return Format("{0} {1}{2}", {chara.GetChargeSkillString(type, false), Localized("PRM_0806"),
                                     chara.GetChargeSkillLevel(type)});
    case CommandType::CounterChargeSkill: // which one it will be is a surprise
        return Localized("CSN_70010");
    case CommandType::Charge:
        return Localized("CSN_70000");
    case CommandType::Change:
        return Localized("BTL_0931");
    default:
        return "";
    }
}

}

void ActionAnnounceViewManager::PlayAnimation(const TeamManager& team, const ReservedInfo& command,
                                              bool isOrderTold) const {
    if (command.commandType == CommandType::Through)
        return;
    const bool isSupport = command.commandType == CommandType::SupportSkill;
    const CharacterBase& actor = isSupport ? team.GetCharacter(command.Supporter()) : team.activeChara();
    const CharacterMasterProxy& chara = actor.charaMaster();
    const Ref<ActionAnnounceView>& usual = team.isLocalTeam ? player : opponent;
    ActionAnnounceView& view = command.IsSpecialSkill(chara) ? *special : *usual;
    view.moment = usual->moment;
    const auto type = command.Skill();
    view.face->sprite = HudParameter::GetFace(chara.LookName());
    view.charaName->SetText(chara.character_name());
    view.order->SetWord(!isOrderTold || command.commandType == CommandType::CounterChargeSkill ? ""
                        : team.status->variableTeamStatus.isFirstAttack                        ? "actionFirst"
                                                                                               : "actionAfter");
    view.actionName->SetText(NameOf(chara, command));
    const std::int32_t spent = command.commandType == CommandType::ChargeSkill ? command.Cosmos() : 0;
    for (std::size_t i = 0; i < view.cosmos.size(); i++) {
        view.cosmos[i]->SetEnabled(std::int32_t(i) < spent);
        if (HudParameter::IsExist())
            view.cosmos[i]->sprite = HudParameter::Instance()->GetCosmoIcon(
                actor.variableStatus().GetChageSkillStatus(type).skillAttribute, type);
    }
    view.quickInfo->GetGameObject().SetActive(IsCounterTarget(command.commandType));
    if (IsCounterTarget(command.commandType))
        view.quickInfo->UpdateChargeSkillInfoView(actor, command.commandType, type);
    view.Show();
}
