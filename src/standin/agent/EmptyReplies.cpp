#include "protocol/api/AllMessages.hpp"
#include "standin/agent/AgentReplies.hpp"

namespace StandIn {

void AddEmptyReplies(Replies& replies) {
    std::apply([&replies](auto... lists) { (replies.AddEmpty(lists), ...); }, Zephyk::Api::AllMessages());
}

}
