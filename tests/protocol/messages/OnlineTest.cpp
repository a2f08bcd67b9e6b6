/*
 * Sends the messages about matches, peers and rankings through writing and reading, and pins the
 * bytes of a success and of an error.
 */
#include "protocol/RoundTrip.hpp"
#include "protocol/api/AgentMessages.hpp"
#include "protocol/messages/online/HistoryMessages.hpp"
#include "protocol/messages/online/MatchMessages.hpp"
#include "protocol/messages/online/PeerMessages.hpp"
#include "protocol/messages/online/RankingMessages.hpp"
#include "protocol/messages/online/RatingMessages.hpp"

namespace Zephyk::Api {

TEST(OnlineMessages, ReadBackWhatTheyWrote) {
    ExpectRoundTrips(AgentMessages(), HistoryMessages());
    ExpectRoundTrips(AgentMessages(), MatchMessages());
    ExpectRoundTrips(AgentMessages(), PeerMessages());
    ExpectRoundTrips(AgentMessages(), RankingMessages());
    ExpectRoundTrips(AgentMessages(), RatingMessages());
}

TEST(OnlineMessages, RankMatchOnTheWire) {
    const RequestRankMatchResponse found{.uid = 1234, .controlling = 1};
    // A response has two more header bytes than a request, for the status, here 00 00. Then 1234
    // follows as D2 04 in eight bytes.
    EXPECT_EQ(OnTheWire(found), "01 A1 05 00 00 00 00 00 00 00 00 00 D2 04 00 00 00 00 00 00 01");
    RequestRankMatchErrorResponse failed;
    failed.resultStatus = 1005;
    // The same first bytes as the success, but it ends after the status: 1005 is ED 03.
    EXPECT_EQ(OnTheWire(failed), "01 A1 05 00 00 00 00 00 00 00 ED 03");
}

}
