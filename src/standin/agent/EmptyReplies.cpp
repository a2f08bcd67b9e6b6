#include "protocol/api/AllMessages.hpp"
#include "standin/agent/AgentReplies.hpp"

namespace StandIn {

using namespace Zephyk::Api;

void AddEmptyReplies(Replies& replies) {
    std::apply([&replies](auto... lists) { (replies.AddEmpty(lists), ...); }, AllMessages());

    // 0 would not say "nothing" to the client.
    replies.On([](Player&, const GetPersonalMessageRequest&) {
        GetPersonalMessageResponse reply;
        reply.messageId = -1;
        return reply;
    });
}

}
