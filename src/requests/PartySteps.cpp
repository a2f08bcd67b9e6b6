#include "data/player/UserData.hpp"
#include "protocol/messages/growth/EquipmentMessages.hpp"
#include "protocol/messages/growth/PartyMessages.hpp"
#include "requests/SaveSteps.hpp"

using namespace Zephyk::Api;

void AddPartySteps(SaveSteps& steps) {
    steps.On([](UserData&, const UpdatePartyInfoResponse&) { CheckMissions(); });
    steps.On([](UserData&, const ChangeEquipmentResponse&) { CheckMissions(); });
}
