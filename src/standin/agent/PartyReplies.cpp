#include "engine/format/Format.hpp"
#include "protocol/messages/account/PossessionMessages.hpp"
#include "protocol/messages/growth/EquipmentMessages.hpp"
#include "protocol/messages/growth/PartyMessages.hpp"
#include "standin/DesignTables.hpp"
#include "standin/agent/AgentReplies.hpp"
#include "standin/agent/Characters.hpp"
#include "standin/agent/Equipment.hpp"
#include "standin/agent/Missions.hpp"
#include "standin/agent/Parties.hpp"

#include <algorithm>
#include <set>

namespace StandIn {

using namespace Zephyk::Api;

static constexpr std::uint8_t MEMBERS = 6;
static constexpr std::size_t SLOTS = 6;

Parties::Parties() {
    constexpr std::uint8_t PARTIES = 7;
    for (std::uint8_t id = 0; id < PARTIES; id++) {
        PartyInfo& party = parties.emplace_back();
        party.partyId = id;
        for (std::uint8_t member = 1; member <= MEMBERS; member++)
            party.partyCharacters.push_back({.characterId = id == 0 ? std::int16_t(member) : NOBODY,
                                             .partyMemberId = member,
                                             .equipmentInsIds = std::vector(SLOTS, NO_EQUIPMENT),
                                             .supportSkill = -1});
    }
}

PartyInfo& Parties::Find(std::int32_t partyId) {
    const auto found = std::ranges::find(parties, partyId, &PartyInfo::partyId);
    if (found == parties.end())
        throw Refusal{StatusCode::ERROR_PARTY_NOT_FOUND};
    return *found;
}

void Parties::TakeOff(std::int64_t equipmentInsId) {
    for (PartyInfo& party : parties)
        for (PartyCharacterEquipmentInfo& member : party.partyCharacters)
            std::ranges::replace(member.equipmentInsIds, equipmentInsId, NO_EQUIPMENT);
}

namespace {

/// Such as a piece that has become too big since.
bool WearsAlready(Player& player, std::int16_t characterId, std::int64_t piece) {
    return std::ranges::any_of(player.Get<Parties>().parties, [&](const PartyInfo& party) {
        return std::ranges::any_of(party.partyCharacters, [&](const PartyCharacterEquipmentInfo& member) {
            return member.characterId == characterId && std::ranges::count(member.equipmentInsIds, piece) > 0;
        });
    });
}

/// The character has an element of each group that the piece names.
bool Suits(std::int64_t characterId, const DesignRow& kind) {
    std::set<std::int64_t> elements;
    for (const DesignRow& row : DesignTable("CharacterGroup", "character_element_correlation_master"))
        if (row["character_id"] == characterId)
            elements.insert(row["element_id"]);
    return std::ranges::all_of(std::string_view("abc"), [&](char group) {
        bool isNamed = false, isMet = false;
        for (int i = 1; i <= 3; i++) {
            const std::int64_t id = kind[Format("cond_element_id_{0}{1}", {std::string(1, group), i})];
            isNamed |= TryFindDesign("CharacterGroup", "character_element_master", "element_id", id).has_value();
            isMet |= elements.contains(id);
        }
        return !isNamed || isMet;
    });
}

/// Each part of the body has its place, and some pieces are too big for beginners.
void CheckFit(Player& player, const PartyCharacterEquipmentInfo& member) {
    constexpr std::int64_t PARTS = 6;
    for (std::size_t part = 0; part < member.equipmentInsIds.size(); part++) {
        if (member.equipmentInsIds[part] == Parties::NO_EQUIPMENT)
            continue;
        const auto kind = TryFindDesign("ItemGroup", "item_equipment", "item_id",
                                        player.Get<Equipment>().Find(member.equipmentInsIds[part]).equipmentId);
        if (!kind)
            continue; // it has left the tables, and stays where it is
        if ((*kind)["group_id"] % PARTS != std::int64_t(part))
            throw Refusal{StatusCode::ERROR_GROUP_NOT_MATCH};
        if (member.characterId == Parties::NOBODY ||
            WearsAlready(player, member.characterId, member.equipmentInsIds[part]))
            continue;
        if (player.Get<Characters>().Find(member.characterId).charaLevel < (*kind)["cond_level"])
            throw Refusal{StatusCode::ERROR_NOT_ENOUGH_CHARACTER_LEVEL};
        if (!Suits(member.characterId, *kind))
            throw Refusal{StatusCode::ERROR_CONDITION_UNMATCH};
    }
}

/// The player's own characters and pieces, each once.
void CheckMembers(Player& player, const std::vector<PartyCharacterEquipmentInfo>& members) {
    for (const PartyCharacterEquipmentInfo& member : members)
        CheckFit(player, member);
    std::set<std::int32_t> there;
    std::set<std::int64_t> worn;
    for (const PartyCharacterEquipmentInfo& member : members) {
        if (member.characterId != Parties::NOBODY &&
            !there.insert(player.Get<Characters>().Find(member.characterId).characterId).second)
            throw Refusal{StatusCode::ERROR_CHARACTER_DUPLICATION};
        for (const std::int64_t id : member.equipmentInsIds)
            if (id != Parties::NO_EQUIPMENT && !worn.insert(id).second)
                throw Refusal{StatusCode::ERROR_SAME_INSID_FOUND};
    }
}

/// It has no name until the player gives it one, which must be seen.
UpdatePartyInfoResponse ChangeParty(Player& player, const UpdatePartyInfoRequest& request) {
    PartyInfo& party = player.Get<Parties>().Find(request.partyInfo.partyId);
    const std::string name = request.partyInfo.partyName.Text();
    if (!name.empty() && name.find_first_not_of(' ') == std::string::npos)
        throw Refusal{StatusCode::ERROR_ILLEGAL_PARTY_NAME};
    CheckMembers(player, request.partyInfo.partyCharacters);
    party = request.partyInfo;
    return {};
}

/// The client changes equipment without touching the support skills: it sends none.
ChangeEquipmentResponse ChangeEquipment(Player& player, const ChangeEquipmentRequest& request) {
    PartyInfo& party = player.Get<Parties>().Find(request.partyId);
    std::vector<PartyCharacterEquipmentInfo> members = party.partyCharacters;
    bool isNew = false; // nobody wears more by asking again
    for (const PartyCharacterEquipmentInfo& changed : request.partyCharacterEquipments)
        for (PartyCharacterEquipmentInfo& member : members)
            if (member.partyMemberId == changed.partyMemberId) {
                if (member.characterId != changed.characterId)
                    throw Refusal{StatusCode::ERROR_CHARACTER_DIFFERENT};
                isNew = isNew || member.equipmentInsIds != changed.equipmentInsIds;
                member.equipmentInsIds = changed.equipmentInsIds;
            }
    CheckMembers(player, members);
    party.partyCharacters = members;
    if (isNew)
        Missions::Of(player).Count(MissionCondition::EquipmentWorn, 1, -1);
    return {};
}

}

void AddPartyReplies(Replies& replies) {
    replies.On([](Player& player, const GetPartyRequest&) {
        const Parties& parties = player.Get<Parties>();
        GetPartyResponse reply;
        reply.mainPartyId = parties.mainPartyId;
        reply.partyInfos = parties.parties;
        return reply;
    });
    replies.On(ChangeParty);
    replies.On([](Player& player, const UpdateMainPartyRequest& request) {
        Parties& parties = player.Get<Parties>();
        parties.mainPartyId = parties.Find(request.partyId).partyId;
        return UpdateMainPartyResponse();
    });
    replies.On(ChangeEquipment);
}

}
