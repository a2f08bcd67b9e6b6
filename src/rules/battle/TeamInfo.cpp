#include "rules/battle/TeamInfo.hpp"

#include "data/UserDataRoot.hpp"
#include "data/master/ItemGroup.hpp"
#include "data/player/UserData.hpp"

#include <algorithm>

const CharacterMasterProxy& TeamInfo::GetCharacterMasterAt(std::size_t indexInTeam) const {
    return indexInTeam < battleCharacters.size() ? battleCharacters[indexInTeam]
                                                 : backupCharacters.at(indexInTeam - battleCharacters.size());
}

void TeamInfo::SetBattleMemberEquip(std::int32_t partyIndex) {
    using PartyCharacter = Mirror::Party::PartyInfo::PartyCharacter;
    UserData& player = Player();
    const auto& members = player.party.partyInfo.at(std::size_t(partyIndex)).characters;
    for (std::vector<CharacterMasterProxy>* const characters : {&battleCharacters, &backupCharacters})
        for (CharacterMasterProxy& character : *characters) {
            const auto member = std::ranges::find(members, character.character_id(), &PartyCharacter::characterId);
            if (character.isStoryChara() || member == members.end() || !player.unit.GetUnit(character.character_id()))
                continue;
            std::vector<SEquipmentInfo> worn;
            for (const Mirror::OwnItemInfo::EquipItem& item : player.item.equipItems)
                if (std::ranges::find(member->equips, item.id) != member->equips.end() &&
                    item_equipment::GetData(item.equipId)) // else it has left the tables
                    worn.emplace_back(item);
            character.SetEquipments(std::move(worn));
        }
}
