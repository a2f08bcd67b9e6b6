#include "battle/field/DistanceManager.hpp"

#include "battle/BattleManager.hpp"
#include "battle/BattleSystemParam.hpp"
#include "battle/team/TeamManager.hpp"

void DistanceManager::Start() {
    BattleManager::Instance()->RegisterEventListener(*this, EventParam::Flow, EventPriority::Middle);
}

void DistanceManager::OnReceiveEvent(const EventParam& param) {
    enableAdjustDistance = param.flow <= FlowRole::TurnEnd;
}

void DistanceManager::PauseAdjustDistance(bool valid) {
    pauseAdjustDistance = std::max(pauseAdjustDistance + (valid ? 1 : -1), 0);
}

void DistanceManager::Update() {
    if (!enableAdjustDistance || pauseAdjustDistance > 0)
        return;
    const auto place = [](TeamManager& team, Vector3 position, Quaternion rotation) {
        Transform& transform = team.activeChara().GetTransform();
        transform.SetPosition(position);
        transform.localRotation = rotation;
    };
    constexpr Quaternion BACKWARDS{0, 1, 0, 0}; // half a turn about the y axis
    const BattleManager& battle = *BattleManager::Instance();
    place(*battle.playerTeam, {}, {});
    place(*battle.enemyTeam, BattleSystemParam::Instance()->opponentCharaInstantiatePosition, BACKWARDS);
}
