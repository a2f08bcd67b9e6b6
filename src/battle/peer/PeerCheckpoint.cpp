#include "battle/peer/PeerCheckpoint.hpp"

#include "battle/BattleManager.hpp"
#include "battle/peer/NetworkBattleLog.hpp"
#include "battle/team/TeamManager.hpp"

#include <tuple>

void PeerCheckpoint::Reach(int flow, int transitions, bool isVerifyCheckHealth) {
    const auto health = [](const TeamManager& team) { return team.activeChara().variableStatus().Health(); };
    reached = {.flow = flow,
               .turn = battle.currentTurn,
               .transitions = transitions,
               .playerHealth = health(*battle.playerTeam),
               .enemyHealth = health(*battle.enemyTeam)};
    isFlowSynchronized = !battle.battleSetting.spec.isNetwork;
    isVerifyCheck = isVerifyCheckHealth;
    flowSyncTimer = 0;
    if (NetworkBattleLog::IsExist() && !isFlowSynchronized)
        NetworkBattleLog::Instance()->latencies.push_back(0);
    Sync();
}

bool PeerCheckpoint::IsWaiting() {
    // Whoever has seen the end may leave. But nothing goes on while the player reads that the link is lost.
    if (isFlowSynchronized || (battle.IsDecided() && !IsLinked() && !battle.IsPaused(PauseHud)))
        return false;
    constexpr float FLOW_SYNC_TIME = 90;
    if (!battle.isProblemOccuredWithP2P && (!IsLinked() || flowSyncTimer > FLOW_SYNC_TIME)) {
        battle.isProblemOccuredWithP2P = true;
        if (networkManager)
            networkManager->ForceDisconnect(PeerNetworkManager::ErrorType::BattleFlowError, false, reached.flow);
    }
    flowSyncTimer += battle.systemDeltaTime();
    if (NetworkBattleLog::IsExist() && !NetworkBattleLog::Instance()->latencies.empty())
        NetworkBattleLog::Instance()->latencies.back() = flowSyncTimer;
    return true;
}

bool PeerCheckpoint::IsSync() const {
    return battle.isBattleStart;
}

/// A client that stands at this checkpoint or has passed it proves that nobody has to wait here. One that still stands
/// at an earlier one goes on only when he is answered for that. This client has compared his health there already.
void PeerCheckpoint::ReceivedSyncMessage(const PeerMessage& message) {
    const auto other = PeerWire::Read<FlowSyncMessage>(message.body);
    if (!other || !battle.isBattleStart)
        return;
    const auto placeOf = [](const FlowSyncMessage& place) { return std::tie(place.turn, place.flow); };
    const FlowSyncMessage agreed{.flow = other->flow,
                                 .turn = other->turn,
                                 .transitions = other->transitions,
                                 .playerHealth = other->enemyHealth,
                                 .enemyHealth = other->playerHealth};
    if (message.header.messageType == Request && placeOf(*other) <= placeOf(reached))
        SendMessage(MakeMessage(placeOf(*other) < placeOf(reached) ? agreed : reached, Response), REPEATS);
    if (isFlowSynchronized || placeOf(*other) < placeOf(reached))
        return;
    isFlowSynchronized = true;
    if (isVerifyCheck && placeOf(*other) == placeOf(reached))
        CheckVerify(*other);
}

void PeerCheckpoint::CheckVerify(const FlowSyncMessage& other) {
    const bool isEqual = other.playerHealth == reached.enemyHealth && other.enemyHealth == reached.playerHealth;
    if (!isEqual && !std::exchange(isDetectErrorHealth, true))
        Log("battle", "[PvP] Sync error of health");
}
