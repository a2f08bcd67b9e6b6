#include "battle/hud/ActionAnnounceViewManager.hpp"

#include "assets/LanguageMasterData.hpp"
#include "battle/hud/HudParameter.hpp"
#include "battle/team/TeamManager.hpp"

namespace {

const char* NameOf(CommandType command) {
    switch (command) {
    case CommandType::Charge:
        return "CSN_70000";
    case CommandType::Change:
        return "BTL_0931";
    default:
        return "BTL_0932";
    }
}

}

void ActionAnnounceViewManager::PlayAnimation(const TeamManager& team, const ReservedInfo& command) const {
    ActionAnnounceView& view = team.isLocalTeam ? *player : *opponent;
    const bool isSupport = command.commandType == CommandType::SupportSkill;
    const CharacterBase& actor = isSupport ? team.GetCharacter(command.commandArg2) : team.activeChara();
    const CharacterMasterProxy& chara = actor.charaMaster();
    const auto type = CosmoType(command.commandArg1);
    const bool isSkill = IsInvolvedCosmoType(command.commandType);
    view.face->sprite = "faces/" + chara.character_asset_name();
    view.charaName->SetText(chara.character_name());
    view.actionName->SetText(isSkill ? chara.GetChargeSkillString(type, false)
                                     : LanguageMasterData::GetLocalizeText(NameOf(command.commandType)));
    view.cosmo->SetEnabled(isSkill && HudParameter::IsExist());
    view.quickInfo->GetGameObject().SetActive(isSkill);
    if (isSkill && HudParameter::IsExist()) {
        view.cosmo->sprite = HudParameter::Instance()->GetCosmoIcon(type);
        view.quickInfo->UpdateChargeSkillInfoView(actor, command.commandType, type);
    }
    view.Show();
}
