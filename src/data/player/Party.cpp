/*
 * Turns the server's party messages into slots with characters, equipment and support skills, and
 * derives cosmo counts and power from them. Filling a slot or replacing the whole list leaves
 * these derived numbers at zero. Initialize then runs down from the list to each party and slot,
 * and the sums come back up. The UpdateParty that takes an index does this itself; after the other
 * changes the caller has to.
 */
#include "data/player/Party.hpp"

#include "data/CharacterParameterGenerator.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/ArtsGroup.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/LanguageMasterData.hpp"

namespace Mirror {

namespace Api = Zephyk::Api;
using PartyInfo = Party::PartyInfo;

// The reset keeps only the slot's number, so counts and power drop to zero. With the id -1 it ends
// there, and the equipment and skill passed along are ignored.
void PartyInfo::PartyCharacter::UpdateCharacterId(std::int32_t newCharacterId, CosmoType newSupportSkill,
                                                  const Equips& newEquips) {
    *this = {.number = number};
    if (newCharacterId == -1)
        return;
    characterId = newCharacterId;
    equips = newEquips;
    supportSkill = newSupportSkill;
}

void PartyInfo::PartyCharacter::Initialize(std::int32_t partyIndex) {
    cosmoCount = {};
    power = 0;
    const auto spec = character_spec_master_novir::GetData(characterId);
    if (!spec)
        return;
    // A negative id is an unused column, and an id without a row is skipped as well. The type is
    // the index into the count, so it has to be 0 to 2.
    for (const std::int32_t id : {spec->cosmo_id1, spec->cosmo_id2, spec->cosmo_id3, spec->cosmo_id4, spec->cosmo_id5})
        if (const auto cosmo = id < 0 ? nullptr : cosmo_master::GetData(id))
            cosmoCount[std::size_t(cosmo->Type())]++;
    // Power stays 0 for a character that the player doesn't own, though its cosmos have been
    // counted.
    if (const auto unit = Player().unit.GetUnit(characterId))
        power = CharacterParameterGenerator::Parameter(*unit, partyIndex).total_power;
}

PartyInfo::PartyInfo(const Api::PartyInfo& info) : id(info.partyId), partyName(info.partyName.Text()) {
    // Numbers come first so that slots beyond the message have one too: with four characters sent,
    // slots 4 and 5 stay empty but numbered.
    for (int i = 0; i < MEMBER_MAX; i++)
        characters[i].number = i;
    for (std::size_t i = 0; i < std::min(characters.size(), info.partyCharacters.size()); i++) {
        const Api::PartyCharacterEquipmentInfo& from = info.partyCharacters[i];
        PartyCharacter& slot = characters[i];
        slot.characterId = from.characterId;
        slot.number = from.partyMemberId - 1; // the server counts from 1, also the skills
        std::copy_n(from.equipmentInsIds.begin(), std::min(slot.equips.size(), from.equipmentInsIds.size()),
                    slot.equips.begin());
        // A 1 becomes type 0 and a 3 becomes type 2. Below 1 no skill was sent: a character then
        // gets A, an empty slot keeps None.
        if (from.supportSkill >= 1)
            slot.supportSkill = CosmoType(from.supportSkill - 1);
        else if (from.characterId != -1)
            slot.supportSkill = CosmoType::A;
    }
}

std::string PartyInfo::Name() const {
    // Ids count from 0, the names shown from 1: party 0 gets the number 1.
    return partyName.empty() ? Localized("PTY_1512", {id + 1}) : partyName;
}

void PartyInfo::MemberClera() {
    for (PartyCharacter& slot : characters)
        slot.UpdateCharacterId(-1, CosmoType::None, CLEAR_EQUIP);
}

void PartyInfo::Initialize() {
    cosmoCount = {};
    power = 0;
    for (PartyCharacter& slot : characters) {
        slot.Initialize(id);
        // Adds place by place: {1, 0, 2} and {0, 3, 1} give {1, 3, 3}.
        std::ranges::transform(cosmoCount, slot.cosmoCount, cosmoCount.begin(), std::plus<>());
        power += slot.power;
    }
}

void Party::UpdateParty(const std::vector<Api::PartyInfo>& parties) {
    partyInfo = {parties.begin(), parties.end()};
}

void Party::UpdateParty(std::size_t index, const PartyInfo& info) {
    // Replaces a party but can't append one: an index past the list throws before anything
    // changes.
    partyInfo.at(index) = info;
    Initialize();
}

void Party::Initialize() {
    for (PartyInfo& party : partyInfo)
        party.Initialize();
}

}
