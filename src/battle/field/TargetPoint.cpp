#include "battle/field/TargetPoint.hpp"

#include "battle/BattleManager.hpp"
#include "battle/team/TeamManager.hpp"

#include <algorithm>

void TargetPoint::Update() {
    const auto* const chara = GetGameObject().Get<CharacterBase>();
    if (!BattleManager::IsExist() || !BattleManager::Instance()->isBattleStart)
        return;
    const BattleManager& battle = *BattleManager::Instance();
    lostTime -= chara->teamManager->isLocalTeam ? battle.playerDeltaTime() : battle.opponentDeltaTime();
    if (lostTime <= 0)
        position = chara->GetTargetChara().GetTransform().Position();
}

void TargetPoint::DisableHoming(float duration) {
    lostTime = std::max(lostTime, duration);
}
