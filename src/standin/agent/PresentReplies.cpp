#include "standin/agent/AgentReplies.hpp"
#include "standin/agent/Items.hpp"
#include "standin/agent/Page.hpp"
#include "standin/agent/Presents.hpp"
#include "standin/agent/Rewards.hpp"

namespace StandIn {

using namespace Zephyk::Api;

void Presents::Add(const Item& item) {
    waiting.insert(
        waiting.begin(),
        {.presentBoxId = ++lastId, .itemType = item.categoryId, .itemId = item.itemId, .itemNum = item.itemCount});
}

namespace {

template <class Reply>
Reply PresentsOn(std::int32_t page, const std::vector<PresentBox>& presents) {
    const auto size = static_cast<std::int32_t>(PAGE_SIZE), count = static_cast<std::int32_t>(presents.size());
    const std::int32_t begin = std::clamp((page - 1) * size, 0, count), end = std::min(begin + size, count);
    Reply reply;
    reply.page = page;
    reply.pageSize = size;
    reply.isNextPage = end < count;
    reply.presentBoxList.assign(presents.begin() + begin, presents.begin() + end);
    return reply;
}

/// Without a nonce: those that a lost reply has told of are gone.
ReceivePresentBoxResponse Receive(Player& player, const ReceivePresentBoxRequest& request) {
    Presents& presents = player.Get<Presents>();
    ReceivePresentBoxResponse reply;
    for (const std::int64_t id : request.presentBoxIds) {
        const auto found = std::ranges::find(presents.waiting, id, &PresentBox::presentBoxId);
        if (found == presents.waiting.end())
            continue;
        const RewardResult given = Give(player, {found->itemType, found->itemId, found->itemNum});
        reply.givenItemList.push_back({given.resultCode, id, given.item, given.itemInsList});
        presents.taken.insert(presents.taken.begin(), *found);
        presents.waiting.erase(found);
    }
    if (reply.givenItemList.empty())
        throw Refusal{StatusCode::PRESENT_ID_NOT_FOUND};
    reply.zeny = player.Get<Items>().zeny;
    return reply;
}

}

void AddPresentReplies(Replies& replies) {
    replies.On(Receive);
    replies.On([](Player& player, const GetPresentBoxRequest& request) {
        static const std::vector<PresentBox> NONE; // nothing here is limited
        return PresentsOn<GetPresentBoxResponse>(request.page,
                                                 request.limitedItem ? NONE : player.Get<Presents>().waiting);
    });
    replies.On([](Player& player, const GetPresentBoxHistoryRequest& request) {
        return PresentsOn<GetPresentBoxHistoryResponse>(request.page, player.Get<Presents>().taken);
    });
}

}
