#include "support/client/TimedActions.hpp"

#include "battle/BattleManager.hpp"
#include "battle/team/TeamManager.hpp"

namespace {

/// From 0 to 1, always the same for a text.
double Share(const std::string& text) {
    unsigned hash = 7;
    for (const char letter : text)
        hash = hash * 31 + static_cast<unsigned char>(letter);
    return hash % 1000 / 1000.0;
}

}

void TimedActions::Play(const std::string& actionName, int) {
    name = actionName;
    time = 0;
    length = 0.02 + Share(name + GetGameObject().Name());
    if (name.starts_with("Skill") || name.starts_with("SSASkill"))
        hitTime = length * (0.5 + Share(GetGameObject().Name()));
}

void TimedActions::Update() {
    CharacterBase& chara = *GetGameObject().Get<CharacterBase>();
    const BattleManager& battle = *BattleManager::Instance();
    const float delta = chara.teamManager->isLocalTeam ? battle.playerDeltaTime() : battle.opponentDeltaTime();
    time += delta;
    if (hitTime && (*hitTime -= delta) <= 0) {
        hitTime.reset();
        chara.OnSendHit({.action = "DmgStand"}, chara.GetTargetChara());
    }
    overFrames = std::max(overFrames - 1, 0);
    if (name == IDLE || name.starts_with("State") || time < length)
        return;
    name = IDLE;
    overFrames = 2;
}
