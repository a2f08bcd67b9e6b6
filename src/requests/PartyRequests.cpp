#include "data/player/UserData.hpp"
#include "protocol/messages/account/PossessionMessages.hpp"
#include "protocol/messages/growth/EquipmentMessages.hpp"
#include "protocol/messages/growth/PartyMessages.hpp"
#include "requests/SaveSteps.hpp"

using namespace Zephyk::Api;

void AddPartySteps(SaveSteps& steps) {
    steps.On([](UserData& player, const GetPartyResponse& reply) {
        player.party.UpdateParty(reply.partyInfos);
        player.party.activePartyIndex = reply.mainPartyId < reply.partyInfos.size() ? reply.mainPartyId : 0;
    });
    steps.On([](UserData&, const UpdatePartyInfoResponse&) { CheckMissions(); });
    steps.On([](UserData&, const ChangeEquipmentResponse&) { CheckMissions(); });
}
