#include "battle/peer/FriendMatchingManager.hpp"

#include "data/CharacterParameterGenerator.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"

void FriendMatchingManager::Initialize(std::int32_t rank, std::int64_t rp) {
    const UserData& player = Player();
    FriendMatchingSyncMessage message{
        .name = player.common.name, .ratingRank = rank, .ratingPoint = rp, .characterId = -1};
    for (const auto& slot : player.party.partyInfo.at(std::size_t(player.party.activePartyIndex)).characters)
        if (const auto unit = player.unit.GetUnit(slot.characterId); unit && message.characterId < 0) {
            message.characterId = unit->id;
            message.characterLevel = CharacterParameterGenerator::GetLevel(unit.get());
            message.characterRank = CharacterParameterGenerator::GetRank(unit.get());
        }
    received = {};
    Begin(message, TYPE);
}

bool FriendMatchingManager::Accept(const FriendMatchingSyncMessage& told) {
    received = told;
    return true;
}
