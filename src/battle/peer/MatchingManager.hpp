#pragma once

#include "battle/peer/PeerSync.hpp"
#include "rules/battle/TeamInfo.hpp"

/// A player's side on its way to the other one, with what only one of them can choose.
struct MatchingSyncMessage {
    TeamInfoMessage teamInfo;
    std::int32_t bootDate = 0;
    std::int64_t unixTime = 0;
    std::int32_t stageId = 0;
    bool isResponse = false;
    FIELDS(teamInfo, bootDate, unixTime, stageId, isResponse)
};

/// Tells the other player's client who fights on this side, and hears the same of it. Both then agree on a stage and on
/// a seed without another word.
class MatchingManager : public Component, public PeerSync {
public:
    /// Whole teams after the match, then those that were chosen.
    enum class SyncMode : std::uint8_t { Invalid, Matching, Ready };

    MatchingManager();
    FIELDS()

    void Initialize(SyncMode mode, const BattleSetting& setting, std::int32_t stageId);
    void Update() override;

    bool isMatching = false; // the other side is known
    TeamInfo enemyTeamInfo;

    std::int32_t GetResultStageId() const { return Chosen().stageId; }
    std::int64_t GetRandomSeed(std::int64_t playerUid, std::int64_t enemyUid) const;

private:
    bool IsSync() const override { return syncMode != SyncMode::Invalid; }
    PeerMessage CreateSyncMessage() const override { return MakeMessage(player, std::uint8_t(syncMode)); }
    void ReceivedSyncMessage(const PeerMessage& message) override;
    /// The same on both sides.
    const MatchingSyncMessage& Chosen() const;

    SyncMode syncMode = SyncMode::Invalid;
    MatchingSyncMessage player, enemy;
};
