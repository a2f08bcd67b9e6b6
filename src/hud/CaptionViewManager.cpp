#include "hud/CaptionViewManager.hpp"

#include "battle/team/TeamManager.hpp"
#include "hud/HudController.hpp"

namespace {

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
    HudController::PlayIfExists(HudType::CharacterName, HudController::PlayType::In);
}

void CharacterNameViewManager::PlayAnimationOut() {
    HudController::PlayIfExists(HudType::CharacterName, HudController::PlayType::Out);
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
    HudController::PlayIfExists(HudType::TechniqueName, HudController::PlayType::In);
}

void TechniqueNameViewManager::PlayAnimationOut() {
    HudController::PlayIfExists(HudType::TechniqueName, HudController::PlayType::Out);
}

void TechniqueNameViewManager::PlayAnimationBoth(const CharacterBase& chara) {
    if (IsRunning(passing))
        return;
    PlayAnimationIn(chara);
    passing = StartCoroutine(Pass(HudType::TechniqueName));
}
