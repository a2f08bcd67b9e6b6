#include "battle/field/TargetPoint.hpp"

#include "battle/BattleManager.hpp"
#include "battle/team/TeamManager.hpp"

#include <algorithm>

void TargetPoint::Update() {
    const auto* const chara = GetGameObject().Get<CharacterBase>();
    if (!BattleManager::IsExist() || !BattleManager::Instance()->isBattleStart)
        return;
    lostTime -= chara->teamManager->DeltaTime();
    if (lostTime > 0)
        return;
    const Transform& target = chara->GetTargetChara().GetTransform();
    const float aside = nearMissMode == NearMissMode::Right ? 1 : nearMissMode == NearMissMode::Left ? -1 : 0;
    position = target.LocalToWorld().Point({aside, 0, 0});
}

void TargetPoint::DisableHoming(float duration) {
    lostTime = lostTime > 0 ? std::min(lostTime, duration) : duration;
}
