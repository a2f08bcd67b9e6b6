#include "battle/peer/MatchingManager.hpp"

#include "battle/peer/PeerTeam.hpp"
#include "battle/peer/Seal.hpp"
#include "data/TimeFunction.hpp"
#include "engine/math/FreeRandom.hpp"
#include "rules/battle/StageNames.hpp"

#include <algorithm>

namespace {

std::vector<CharacterMasterMessage> AllOf(const TeamInfoMessage& team) {
    std::vector<CharacterMasterMessage> all = team.battleCharacters;
    all.insert(all.end(), team.backupCharacters.begin(), team.backupCharacters.end());
    return all;
}

/// Every bit of both changes all of the result.
std::int32_t SeedFor(std::int64_t uid, std::int64_t battleSeed) {
    std::uint64_t mixed = std::uint64_t(battleSeed) + std::uint64_t(uid) * 0x9E3779B97F4A7C15;
    mixed = (mixed ^ mixed >> 30) * 0xBF58476D1CE4E5B9;
    mixed = (mixed ^ mixed >> 27) * 0x94D049BB133111EB;
    return std::int32_t(mixed >> 33);
}

}

void MatchingManager::Initialize(SyncMode mode, const BattleSetting& setting, std::int32_t stageId) {
    constexpr int MOST = 2'000'000'000;
    if (mode == Matching)
        shown.clear();
    syncMode = mode;
    enemySeal.clear();
    MatchingSyncMessage message{.teamInfo = PeerTeam::ToMessage(setting.playerTeam),
                                .bootDate = FreeRandom::Next(1, MOST) * (FreeRandom::Next(0, 2) ? 1 : -1),
                                .unixTime = TimeFunction::NowUnixTime(),
                                .stageId = stageId == StageSetting::STATGE_RANDOM_ID ? StageNames::GetRandomStageId()
                                                                                     : stageId,
                                .salt = NewSalt()};
    message.seal = SealOf(message);
    Begin(std::move(message), mode);
}

/// Whole teams are no secret.
MatchingSyncMessage MatchingManager::Tell() const {
    return syncMode == Ready && enemySeal.empty() ? MatchingSyncMessage{.seal = own.seal} : own;
}

/// Whoever chooses can't bring others than he has shown, nor the same in another strength or with other equipment.
bool MatchingManager::Accept(const MatchingSyncMessage& told) {
    if (enemySeal.empty())
        enemySeal = told.seal;
    if (told.salt.empty())
        return false; // he waits for this client's seal
    const std::vector<CharacterMasterMessage> fighters = AllOf(told.teamInfo);
    const auto wasShown = [this](const CharacterMasterMessage& one) {
        return std::ranges::find(shown, one) != shown.end();
    };
    try {
        if (SealOf(told) != enemySeal)
            throw std::runtime_error("the other player has changed his choice");
        if (StageNames::GetAssetNameFromId(told.stageId).empty())
            throw std::runtime_error("the other player fights on a stage that nobody knows");
        if (!shown.empty() && !std::ranges::all_of(fighters, wasShown))
            throw std::runtime_error("the other player has chosen somebody whom he hadn't shown");
        enemyTeamInfo = PeerTeam::FromMessage(told.teamInfo);
    } catch (const std::exception& error) { // nobody can fight it
        Log("peer", error.what());
        networkManager->ForceDisconnect(PeerNetworkManager::ErrorType::MatchingManagerError);
        return false;
    }
    enemy = told;
    if (syncMode == Matching)
        shown = fighters;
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

void MatchingManager::ShareSeed(BattleSetting& setting, std::int64_t playerUid, std::int64_t enemyUid) const {
    const std::int64_t battleSeed = GetRandomSeed(playerUid, enemyUid);
    setting.playerTeam.randomSeed = SeedFor(playerUid, battleSeed);
    setting.enemyTeam.randomSeed = SeedFor(enemyUid, battleSeed);
}
