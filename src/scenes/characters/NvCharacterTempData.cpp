#include "scenes/characters/NvCharacterTempData.hpp"

#include "data/DataBaseRoot.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"

#include <algorithm>

void NvCharacterTempData::SetPartyInfo() {
    const Mirror::Party& parties = UserDataRoot::Instance()->userData->party;
    current_party_info = parties.partyInfo.at(std::size_t(parties.activePartyIndex));
}

bool NvCharacterTempData::IsInParty(std::int32_t characterId) const {
    return std::ranges::count(current_party_info.characters, characterId, &PartyInfo::PartyCharacter::characterId) > 0;
}

std::vector<NvUnitInfo> NvCharacterTempData::InitUnitInfo(bool isAll) {
    const Mirror::UserUnit& owned = UserDataRoot::Instance()->userData->unit;
    std::vector<NvUnitInfo> units = NvUnitInfo::Convert(owned.unitInfo);
    if (isAll)
        for (const auto& character : DataBaseRoot::Instance()->MasterData->ReleaseCharacterProperyList())
            if (character->character_list_flag != 0 && !owned.GetUnit(character->character_id))
                units.emplace_back(character->character_id);
    return units;
}
