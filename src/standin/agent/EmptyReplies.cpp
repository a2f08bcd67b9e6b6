#include "protocol/api/AllMessages.hpp"
#include "standin/agent/AgentReplies.hpp"

namespace StandIn {

using namespace Zephyk::Api;

void AddEmptyReplies(Replies& replies) {
    std::apply([&replies](auto... lists) { (replies.AddEmpty(lists), ...); }, AllMessages());
}

}
