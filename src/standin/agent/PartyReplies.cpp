#include "protocol/messages/account/PossessionMessages.hpp"
#include "protocol/messages/growth/EquipmentMessages.hpp"
#include "protocol/messages/growth/PartyMessages.hpp"
#include "standin/agent/AgentReplies.hpp"
#include "standin/agent/Missions.hpp"
#include "standin/agent/Parties.hpp"

#include <algorithm>

namespace StandIn {

using namespace Zephyk::Api;

Parties::Parties() {
    constexpr std::uint8_t PARTIES = 7, MEMBERS = 6;
    constexpr std::size_t SLOTS = 6;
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

/// The client changes equipment without touching the support skills: it sends none.
ChangeEquipmentResponse ChangeEquipment(Player& player, const ChangeEquipmentRequest& request) {
    PartyInfo& party = player.Get<Parties>().Find(request.partyId);
    for (const PartyCharacterEquipmentInfo& changed : request.partyCharacterEquipments)
        for (PartyCharacterEquipmentInfo& member : party.partyCharacters)
            if (member.partyMemberId == changed.partyMemberId)
                member.equipmentInsIds = changed.equipmentInsIds;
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
    replies.On([](Player& player, const UpdatePartyInfoRequest& request) {
        player.Get<Parties>().Find(request.partyInfo.partyId) = request.partyInfo;
        return UpdatePartyInfoResponse();
    });
    replies.On([](Player& player, const UpdateMainPartyRequest& request) {
        Parties& parties = player.Get<Parties>();
        parties.mainPartyId = parties.Find(request.partyId).partyId;
        return UpdateMainPartyResponse();
    });
    replies.On(ChangeEquipment);
}

}
