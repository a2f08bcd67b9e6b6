#pragma once

#include "battle/peer/PeerStep.hpp"

/// Who waits in the lobby, with the character that leads his party.
struct FriendMatchingSyncMessage {
    std::string name;
    std::int32_t ratingRank = 0;
    std::int64_t ratingPoint = 0;
    std::int32_t characterId = 0, characterLevel = 0, characterRank = 0;
    bool isResponse = false;
    FIELDS(name, ratingRank, ratingPoint, characterId, characterLevel, characterRank, isResponse)
};

/// Introduces two friends to each other.
class FriendMatchingManager : public PeerExchange<FriendMatchingSyncMessage> {
public:
    static constexpr std::uint8_t TYPE = 0;

    FriendMatchingManager() : PeerExchange(PeerMessageHeader::TargetClass::MatchingManager) {}
    FIELDS()

    /// With the player's rank and points in rated battles.
    void Initialize(std::int32_t rank, std::int64_t rp);
    /// His party may have no leader, or one that this client doesn't know.
    const FriendMatchingSyncMessage& ReceivedMessage() const { return received; }

private:
    bool Accept(const FriendMatchingSyncMessage& told) override;

    FriendMatchingSyncMessage received;
};
