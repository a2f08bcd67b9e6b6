#include "protocol/RoundTrip.hpp"
#include "protocol/api/AgentMessages.hpp"
#include "protocol/messages/social/FriendMessages.hpp"
#include "protocol/messages/social/PresentMessages.hpp"
#include "protocol/messages/social/ProfileMessages.hpp"

namespace Zephyk::Api {

TEST(SocialMessages, ReadBackWhatTheyWrote) {
    ExpectRoundTrips(AgentMessages(), FriendMessages());
    ExpectRoundTrips(AgentMessages(), PresentMessages());
    ExpectRoundTrips(AgentMessages(), ProfileMessages());
}

}
