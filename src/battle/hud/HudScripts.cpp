#include "battle/hud/HudScripts.hpp"

#include "battle/action/OrvelEngine.hpp"
#include "battle/hud/ActionAnnounceViewManager.hpp"
#include "battle/hud/AnnounceViewManager.hpp"
#include "battle/hud/CaptionViewManager.hpp"
#include "battle/hud/HitDamageViewManager.hpp"
#include "battle/hud/HudController.hpp"
#include "battle/hud/TeamView.hpp"
#include "battle/team/TeamManager.hpp"
#include "engine/loading/SceneFiller.hpp"

namespace {

/// What tells of actions and their effects.
void PlayMessages(HudController::PlayType play) {
    for (const HudType type : {HudType::ActionAnnounce, HudType::SkillAnnounce, HudType::Counter})
        HudController::PlayIfExists(type, play);
}

}

void HudScript::OnInvoke(OrvelEngine& engine, std::uint32_t handlingFlag, std::int32_t&) const {
    const auto* const chara = engine.GetGameObject().Get<CharacterBase>();
    if (!chara)
        return;
    if (handlingFlag & KeyHandlingFlag::Passed)
        Begin(*chara);
    if (handlingFlag & KeyHandlingFlag::OnTerminate)
        End();
}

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

void ShowHudCharacterName::Begin(const CharacterBase& chara) const {
    if (CharacterNameViewManager::IsExist())
        CharacterNameViewManager::Instance()->PlayAnimationIn(chara);
}

void ShowHudCharacterName::End() const {
    CharacterNameViewManager::PlayAnimationOut();
}

/// What abilities have done would lie over it, and is told afterwards.
void ShowHudTechniqueName::Begin(const CharacterBase& chara) const {
    if (TechniqueNameViewManager::IsExist())
        TechniqueNameViewManager::Instance()->PlayAnimationIn(chara);
    PlayMessages(HudController::PlayType::Out);
}

void ShowHudTechniqueName::End() const {
    TechniqueNameViewManager::PlayAnimationOut();
    PlayMessages(HudController::PlayType::In);
}

void ShowHudHitDamage::Begin(const CharacterBase& chara) const {
    if (HitDamageViewManager::IsExist())
        HitDamageViewManager::Instance()->PlayAnimation(chara.teamManager->isLocalTeam);
}

void ShowHudKoFinish::Begin(const CharacterBase& chara) const {
    using enum AnnounceViewManager::AnnounceType;
    if (!AnnounceViewManager::IsExist())
        return;
    const CharacterBase& own = isOpponent ? chara.GetTargetChara() : chara;
    const CharacterBase& other = own.GetTargetChara();
    const bool isOwnDown = own.IsDeadCause(), isOtherDown = other.IsDeadCause();
    if (!isOwnDown && !isOtherDown)
        return;
    const bool isOwnSideDown = own.teamManager->status->GetAliveCharacterNum() == 0;
    const bool isOtherSideDown = other.teamManager->status->GetAliveCharacterNum() == 0;
    AnnounceViewManager::Instance()->PlayAnimation(isOwnSideDown && isOtherSideDown   ? DoubleFinish
                                                   : isOwnSideDown || isOtherSideDown ? Finish
                                                   : isOwnDown && isOtherDown         ? DoubleKO
                                                                                      : KO);
}

void ShowHudSkillAnnounce::Begin(const CharacterBase& chara) const {
    using enum SkillAnnounceManager::FlushTiming;
    for (const SkillAnnounceManager::FlushTiming timing : flushTargets) {
        if (timing == PlayerClench) { // of whichever side
            chara.teamManager->HealClenched();
            continue;
        }
        if (SkillAnnounceManager::IsExist())
            SkillAnnounceManager::Instance()->Flush(timing);
        if (timing != PostAttack || !TeamViewManager::IsExist())
            continue;
        TeamViewManager::Instance()->playerTeam->StartLifeGaugeAnimation();
        TeamViewManager::Instance()->opponentTeam->StartLifeGaugeAnimation();
    }
}

void ShowHudTeam::Begin(const CharacterBase&) const {
    HudController::PlayIfExists(HudType::Team, HudController::PlayType::In);
}

void AddHudScripts(TypeTable& types) {
    types.AddData<HideHud, ShowHudActionAnnounce, ShowHudCharacterName, ShowHudHitDamage, ShowHudKoFinish,
                  ShowHudSkillAnnounce, ShowHudTeam, ShowHudTechniqueName>();
}
