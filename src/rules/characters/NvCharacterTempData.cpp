#include "rules/characters/NvCharacterTempData.hpp"

#include "data/DataBaseRoot.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"

#include <algorithm>

void NvCharacterTempData::SetPartyInfo() {
    const Mirror::Party& parties = Player().party;
    if (const auto active = std::size_t(parties.activePartyIndex); active < parties.partyInfo.size())
        current_party_info = parties.partyInfo[active];
}

bool NvCharacterTempData::IsInParty(std::int32_t characterId) const {
    return std::ranges::count(current_party_info.characters, characterId, &PartyInfo::PartyCharacter::characterId) > 0;
}

std::int32_t NvCharacterTempData::Leader() {
    constexpr std::int32_t NOBODY = -1, FIRST_FRIEND = 2;
    Mirror::Party& party = Player().party;
    if (party.partyInfo.empty())
        return FIRST_FRIEND;
    party.activePartyIndex = std::clamp(party.activePartyIndex, 0, int(party.partyInfo.size()) - 1);
    const auto& members = party.partyInfo[std::size_t(party.activePartyIndex)].characters;
    const auto leader = std::ranges::find_if(members, [](const auto& member) { return member.characterId != NOBODY; });
    return leader == members.end() ? FIRST_FRIEND : leader->characterId;
}

Zephyk::Api::PartyInfo NvCharacterTempData::ToMessage(const PartyInfo& party) {
    Zephyk::Api::PartyInfo message{.partyId = std::uint8_t(party.id),
                                   .partyName = Zephyk::Api::String10(party.partyName)};
    for (std::size_t slot = 0; slot < party.characters.size(); slot++) {
        const PartyInfo::PartyCharacter& member = party.characters[slot];
        const bool hasSkill = member.supportSkill != CosmoType::None;
        message.partyCharacters.push_back({.characterId = std::int16_t(member.characterId),
                                           .partyMemberId = std::uint8_t(slot + 1),
                                           .equipmentInsIds = {member.equips.begin(), member.equips.end()},
                                           .supportSkill = std::int16_t(hasSkill ? int(member.supportSkill) + 1 : -1)});
    }
    return message;
}

/// Strangers only when the tables tell of their strength, too, which lists show and go by.
std::vector<NvUnitInfo> NvCharacterTempData::InitUnitInfo(bool isAll) {
    const Mirror::UserUnit& owned = Player().unit;
    std::vector<NvUnitInfo> units = NvUnitInfo::Convert(owned.unitInfo);
    if (isAll)
        for (const auto& character : DataBaseRoot::Instance()->MasterData->ReleaseCharacterProperyList())
            if (character->character_list_flag != 0 && !owned.GetUnit(character->character_id) &&
                character_spec_master_novir::GetData(character->character_id))
                units.emplace_back(character->character_id);
    return units;
}
