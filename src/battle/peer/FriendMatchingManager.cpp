#include "battle/peer/FriendMatchingManager.hpp"

#include "battle/peer/PeerTeam.hpp"
#include "data/CharacterParameterGenerator.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"

#include <limits>

void FriendMatchingManager::Initialize(std::int32_t rank, std::int64_t rp) {
    const UserData& player = Player();
    FriendMatchingSyncMessage message{.name = player.common.name, .ratingRank = rank, .ratingPoint = rp};
    for (const auto& slot : player.party.partyInfo.at(std::size_t(player.party.activePartyIndex)).characters)
        if (const auto unit = player.unit.GetUnit(slot.characterId); unit && message.characterId == 0) {
            message.characterId = unit->id;
            message.characterLevel = CharacterParameterGenerator::GetLevel(unit.get());
            message.characterRank = CharacterParameterGenerator::GetRank(unit.get());
        }
    received = {};
    Begin(message, TYPE);
}

/// All of it is shown.
bool FriendMatchingManager::Accept(const FriendMatchingSyncMessage& told) {
    const auto isWithin = [](std::int64_t value, std::int64_t most) { return 0 <= value && value <= most; };
    if (!PeerTeam::IsName(told.name) || !isWithin(told.ratingPoint, std::numeric_limits<std::int32_t>::max()) ||
        !isWithin(told.characterLevel, CharacterParameterGenerator::LEVEL_MAX) ||
        !isWithin(told.characterRank, CharacterParameterGenerator::RANK_MAX - 1))
        return false;
    received = told;
    return true;
}
