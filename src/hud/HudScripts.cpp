#include "hud/HudScripts.hpp"

#include "battle/team/TeamManager.hpp"
#include "hud/AnnounceViewManager.hpp"
#include "hud/CaptionViewManager.hpp"
#include "hud/CounterViewManager.hpp"
#include "hud/HudController.hpp"

void ShowHudCharacterName::Begin(const CharacterBase& chara) const {
    if (CharacterNameViewManager::IsExist())
        CharacterNameViewManager::Instance()->PlayAnimationIn(chara);
}

void ShowHudCharacterName::End() const {
    CharacterNameViewManager::PlayAnimationOut();
}

/// What abilities have done would lie over it, and is told afterwards. That it is a counter has been said.
void ShowHudTechniqueName::Begin(const CharacterBase& chara) const {
    if (TechniqueNameViewManager::IsExist())
        TechniqueNameViewManager::Instance()->PlayAnimationIn(chara);
    HudController::PlayIfExists(HudType::SkillAnnounce, HudController::PlayType::Out);
    if (CounterViewManager::IsExist())
        CounterViewManager::Instance()->Leave();
}

void ShowHudTechniqueName::End() const {
    TechniqueNameViewManager::PlayAnimationOut();
    HudController::PlayIfExists(HudType::SkillAnnounce, HudController::PlayType::In);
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
    HudController::PlayIfExists(HudType::Team, HudController::PlayType::Out); // it would lie over who has fallen
    const bool isOwnSideDown = own.teamManager->status->GetAliveCharacterNum() == 0;
    const bool isOtherSideDown = other.teamManager->status->GetAliveCharacterNum() == 0;
    AnnounceViewManager::Instance()->PlayAnimation(isOwnSideDown && isOtherSideDown   ? DoubleFinish
                                                   : isOwnSideDown || isOtherSideDown ? Finish
                                                   : isOwnDown && isOtherDown         ? DoubleKO
                                                                                      : KO);
}
