#include "hud/SpareHudScripts.hpp"

#include "battle/BattleManager.hpp"
#include "battle/team/TeamManager.hpp"
#include "hud/ActionAnnounceViewManager.hpp"
#include "hud/HitDamageViewManager.hpp"
#include "hud/HudController.hpp"

void ShowHudActionAnnounce::Begin(const CharacterBase& chara) const {
    const VariableTeamStatus& decided = chara.teamManager->status->variableTeamStatus;
    const bool isSupport = decided.decideCommandType == CommandType::SupportSkill;
    if (ActionAnnounceViewManager::IsExist())
        ActionAnnounceViewManager::Instance()->PlayAnimation(
            *chara.teamManager,
            {.commandType = decided.decideCommandType,
             .commandArg1 = std::int32_t(decided.decideCosmoType),
             .commandArg2 = isSupport ? chara.charaIndex : decided.decideCosmo},
            false);
}

void ShowHudHitDamage::Begin(const CharacterBase& chara) const {
    if (HitDamageViewManager::IsExist())
        HitDamageViewManager::Instance()->PlayAnimation(chara.teamManager->isLocalTeam);
}

void ShowHudTeam::Begin(const CharacterBase&) const {
    if (BattleManager::Instance()->battleSetting.spec.mode != BattleSetting::Mode::Preview)
        HudController::PlayIfExists(HudType::Team, HudController::PlayType::In);
}
