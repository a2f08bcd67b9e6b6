#include "protocol/messages/growth/DispatchMessages.hpp"
#include "protocol/messages/shop/ShopMessages.hpp"
#include "standin/agent/AgentReplies.hpp"
#include "standin/agent/Items.hpp"

namespace StandIn {

using namespace Zephyk::Api;

namespace {

/// Fills the reply to a command from what the player holds.
template <class Request, class Reply>
void Add(Replies& replies, void (*fill)(Reply& reply, const Items& items)) {
    replies.On([fill](Player& player, const Request&) {
        Reply reply;
        fill(reply, player.Get<Items>());
        return reply;
    });
}

}

/// These commands cost and bring nothing here. The client replaces its own numbers by those of the reply all the same.
void AddBalanceReplies(Replies& replies) {
    Add<GetBalanceRequest, GetBalanceResponse>(
        replies, [](GetBalanceResponse& reply, const Items& items) { reply.stoneStatus = items.stones; });
    Add<StartDispatchRequest, StartDispatchResponse>(replies, [](StartDispatchResponse& reply, const Items& items) {
        reply.zeny = items.zeny;
        reply.stone = items.StoneCount();
    });
}

}
