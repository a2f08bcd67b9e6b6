#include "battle/peer/MatchingManager.hpp"

#include "battle/peer/PeerTeam.hpp"
#include "data/TimeFunction.hpp"
#include "engine/math/FreeRandom.hpp"
#include "rules/battle/StageNames.hpp"

#include <limits>

void MatchingManager::Initialize(SyncMode mode, const BattleSetting& setting, std::int32_t stageId) {
    constexpr int MOST = 2'000'000'000;
    syncMode = mode;
    Begin({.teamInfo = PeerTeam::ToMessage(setting.playerTeam),
           .bootDate = FreeRandom::Next(1, MOST) * (FreeRandom::Next(0, 2) ? 1 : -1),
           .unixTime = TimeFunction::NowUnixTime(),
           .stageId = stageId == StageSetting::STATGE_RANDOM_ID ? StageNames::GetRandomStageId() : stageId},
          mode);
}

bool MatchingManager::Accept(const MatchingSyncMessage& told) {
    try {
        if (StageNames::GetAssetNameFromId(told.stageId).empty())
            throw std::runtime_error("the other player fights on a stage that nobody knows");
        enemyTeamInfo = PeerTeam::FromMessage(told.teamInfo);
    } catch (const std::exception& error) { // nobody can fight it
        Log("peer", error.what());
        networkManager->ForceDisconnect(PeerNetworkManager::ErrorType::MatchingManagerError);
        return false;
    }
    enemy = told;
    return true;
}

const MatchingSyncMessage& MatchingManager::Chosen() const {
    // It may overflow, on both sides alike.
    const auto distance = std::int32_t(std::uint32_t(enemy.bootDate) - std::uint32_t(own.bootDate));
    if (distance != 0 && distance != std::numeric_limits<std::int32_t>::min())
        return distance > 0 ? own : enemy;
    const auto rest = [](const MatchingSyncMessage& side) { return std::pair(side.unixTime, side.stageId); };
    return rest(own) > rest(enemy) ? own : enemy;
}

std::int32_t MatchingManager::GetFriendBattleStageId(BattleSetting::FriendBattleType type) const {
    return type == BattleSetting::FriendBattleType::Host ? own.stageId : enemy.stageId;
}

std::int64_t MatchingManager::GetRandomSeed(std::int64_t playerUid, std::int64_t enemyUid) const {
    const auto part = [](std::int64_t uid, std::int32_t bootDate) {
        return std::uint64_t(bootDate == 0 ? 0 : uid / bootDate);
    };
    return std::int64_t(part(playerUid, own.bootDate) + part(enemyUid, enemy.bootDate) +
                        std::uint64_t(Chosen().unixTime));
}
