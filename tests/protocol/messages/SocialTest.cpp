/*
 * Sends the friend, present and profile messages through writing and reading, and pins the bytes
 * of one search.
 */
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

TEST(SocialMessages, SearchOnTheWire) {
    const SearchUserRequest request{.friendCode = "123456789"};
    // The code has nine digits but only eight are written: 88 is the length, and the 9 is cut off.
    EXPECT_EQ(OnTheWire(request), "08 11 05 00 00 00 00 00 00 00 88 31 32 33 34 35 36 37 38");
}

}
