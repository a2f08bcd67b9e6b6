#include "hud/CaptionViewManager.hpp"

#include "battle/team/TeamManager.hpp"
#include "hud/HudController.hpp"

namespace {

void Play(HudType type, HudController::PlayType play) {
    if (HudController::IsExist())
        HudController::Instance()->PlayHud(type, play);
}

Routine Pass(HudType type) {
    co_yield HudController::PlayGroups({type}, HudController::PlayType::In);
    co_yield HudController::PlayGroups({type}, HudController::PlayType::Out);
}

bool IsRunning(const RoutineHandle& routine) {
    return routine && routine->KeepWaiting();
}

}

void CharacterNameViewManager::PlayAnimationIn(const CharacterBase& chara) const {
    statusText->SetText(chara.charaMaster().boss_status_name());
    nameText->SetText(chara.charaMaster().character_name());
    Play(HudType::CharacterName, HudController::PlayType::In);
}

void CharacterNameViewManager::PlayAnimationOut() {
    Play(HudType::CharacterName, HudController::PlayType::Out);
}

void CharacterNameViewManager::PlayAnimationBoth(const CharacterBase& chara) {
    if (IsRunning(passing))
        return;
    PlayAnimationIn(chara);
    passing = StartCoroutine(Pass(HudType::CharacterName));
}

void TechniqueNameViewManager::PlayAnimationIn(const CharacterBase& chara) const {
    const CosmoType type = chara.teamManager->status->variableTeamStatus.decideCosmoType;
    nameText->SetText(chara.charaMaster().GetChargeSkillString(type, true));
    Play(HudType::TechniqueName, HudController::PlayType::In);
}

void TechniqueNameViewManager::PlayAnimationOut() {
    Play(HudType::TechniqueName, HudController::PlayType::Out);
}

void TechniqueNameViewManager::PlayAnimationBoth(const CharacterBase& chara) {
    if (IsRunning(passing))
        return;
    PlayAnimationIn(chara);
    passing = StartCoroutine(Pass(HudType::TechniqueName));
}
