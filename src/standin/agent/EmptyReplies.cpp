#include "protocol/api/AllMessages.hpp"
#include "standin/agent/AgentReplies.hpp"

namespace StandIn {

using namespace Zephyk::Api;

void AddEmptyReplies(Replies& replies) {
    std::apply([&replies](auto... lists) { (replies.AddEmpty(lists), ...); }, AllMessages());

    // Where 0 would not say "nothing" to the client.
    replies.On([](Player&, const GetRankingEventInfoRequest&) {
        GetRankingEventInfoResponse reply;
        reply.rankingEventInfo.status = NO_RANKING_EVENT;
        reply.rankingEventInfo.totalRank = reply.rankingEventInfo.totalPercent = -1;
        return reply;
    });
}

}
