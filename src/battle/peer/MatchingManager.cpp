#include "battle/peer/MatchingManager.hpp"

#include "battle/peer/PeerTeam.hpp"
#include "data/TimeFunction.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/math/FreeRandom.hpp"
#include "rules/battle/BattleSetting.hpp"

MatchingManager::MatchingManager() : PeerSync(PeerMessageHeader::TargetClass::MatchingManager) {}

void MatchingManager::Initialize(SyncMode mode, const BattleSetting& setting, std::int32_t stageId) {
    constexpr int MOST = 2'000'000'000;
    syncMode = mode;
    isMatching = false;
    player = {.teamInfo = PeerTeam::ToMessage(setting.playerTeam),
              .bootDate = FreeRandom::Next(1, MOST) * (FreeRandom::Next(0, 2) ? 1 : -1),
              .unixTime = TimeFunction::NowUnixTime(),
              .stageId = stageId};
    InitializePeerSync(*this, setting);
}

void MatchingManager::Update() {
    UpdatePeerSync(Clock().UnscaledDeltaTime());
}

void MatchingManager::ReceivedSyncMessage(const PeerMessage& message) {
    const auto told = PeerWire::Read<MatchingSyncMessage>(message.body);
    if (!told || message.header.messageType != std::uint8_t(syncMode))
        return;
    try {
        enemyTeamInfo = PeerTeam::FromMessage(told->teamInfo);
    } catch (const std::exception&) { // nobody can fight it
        return networkManager->ForceDisconnect(PeerNetworkManager::ErrorType::MatchingManagerError);
    }
    enemy = *told;
    isMatching = true;
}

const MatchingSyncMessage& MatchingManager::Chosen() const {
    // It may overflow, on both sides alike.
    const auto distance = std::int32_t(std::uint32_t(enemy.bootDate) - std::uint32_t(player.bootDate));
    if (distance != 0 && distance != std::numeric_limits<std::int32_t>::min())
        return distance > 0 ? player : enemy;
    const auto rest = [](const MatchingSyncMessage& side) { return std::pair(side.unixTime, side.stageId); };
    return rest(enemy) > rest(player) ? player : enemy;
}

std::int64_t MatchingManager::GetRandomSeed(std::int64_t playerUid, std::int64_t enemyUid) const {
    const auto part = [](std::int64_t uid, std::int32_t bootDate) { return bootDate == 0 ? 0 : uid / bootDate; };
    return part(playerUid, player.bootDate) + part(enemyUid, enemy.bootDate) + Chosen().unixTime;
}
