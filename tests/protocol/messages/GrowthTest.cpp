/*
 * Sends the messages about characters, equipment, parties and the like through writing and
 * reading, and pins the exact bytes of one party update.
 */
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

TEST(GrowthMessages, PartyOnTheWire) {
    const PartyCharacterEquipmentInfo member{.characterId = 101, .partyMemberId = 1, .supportSkill = -1};
    const UpdatePartyInfoRequest request{.partyInfo = {.partyName = "Main", .partyCharacters = {member}}};
    // The 00 after the ten header bytes is a field left at its default. Then come "Main" behind 84
    // and the list behind 81, for one element. That element has no marker of its own: 65 00 is
    // 101, 01 the member, 80 an empty value and FF FF the -1 in two bytes.
    EXPECT_EQ(OnTheWire(request), "01 13 05 00 00 00 00 00 00 00 00 84 4D 61 69 6E 81 65 00 01 80 FF FF");
}

}
