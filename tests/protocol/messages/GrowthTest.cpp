#include "protocol/RoundTrip.hpp"
#include "protocol/api/AgentMessages.hpp"
#include "protocol/messages/growth/CharacterMessages.hpp"
#include "protocol/messages/growth/DispatchMessages.hpp"
#include "protocol/messages/growth/EquipmentMessages.hpp"
#include "protocol/messages/growth/MissionMessages.hpp"
#include "protocol/messages/growth/PartyMessages.hpp"
#include "protocol/messages/growth/TrainingMessages.hpp"

namespace Zephyk::Api {

TEST(GrowthMessages, ReadBackWhatTheyWrote) {
    ExpectRoundTrips(AgentMessages(), CharacterMessages());
    ExpectRoundTrips(AgentMessages(), DispatchMessages());
    ExpectRoundTrips(AgentMessages(), EquipmentMessages());
    ExpectRoundTrips(AgentMessages(), MissionMessages());
    ExpectRoundTrips(AgentMessages(), PartyMessages());
    ExpectRoundTrips(AgentMessages(), TrainingMessages());
}

}
