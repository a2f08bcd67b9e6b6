#pragma once

#include "battle/peer/PeerStep.hpp"
#include "rules/battle/BattleSetting.hpp"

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
/// a seed without another word. A side that can't be ends the link.
class MatchingManager : public PeerExchange<MatchingSyncMessage> {
public:
    /// Whole teams after the match, then those that were chosen among them.
    enum SyncMode : std::uint8_t { Invalid, Matching, Ready };

    MatchingManager() : PeerExchange(PeerMessageHeader::TargetClass::MatchingManager) {}
    FIELDS()

    /// The stage may be StageSetting::STATGE_RANDOM_ID.
    void Initialize(SyncMode mode, const BattleSetting& setting, std::int32_t stageId);

    TeamInfo enemyTeamInfo; // once IsMatching()

    std::int32_t GetResultStageId() const { return Chosen().stageId; }
    /// That of the host.
    std::int32_t GetFriendBattleStageId(BattleSetting::FriendBattleType type) const;
    std::int64_t GetRandomSeed(std::int64_t playerUid, std::int64_t enemyUid) const;

private:
    bool Accept(const MatchingSyncMessage& told) override;
    /// The same on both sides.
    const MatchingSyncMessage& Chosen() const;

    SyncMode syncMode = Invalid;
    MatchingSyncMessage enemy;
};
