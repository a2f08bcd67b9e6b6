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

}
