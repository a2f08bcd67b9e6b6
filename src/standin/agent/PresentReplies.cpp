#include "standin/agent/AgentReplies.hpp"
#include "standin/agent/Items.hpp"
#include "standin/agent/Page.hpp"
#include "standin/agent/Presents.hpp"
#include "standin/agent/Rewards.hpp"

namespace StandIn {

using namespace Zephyk::Api;

void Presents::Add(const Item& item, Reason reason, std::int64_t limitDate) {
    constexpr std::int32_t GAME_TEXT = 1, FROM_THE_OFFICE = 12;
    waiting.insert(waiting.begin(), {.presentBoxId = ++lastId,
                                     .itemType = item.categoryId,
                                     .itemId = item.itemId,
                                     .itemNum = item.itemCount,
                                     .titleDefType = GAME_TEXT,
                                     .titleId = FROM_THE_OFFICE,
                                     .descriptionDefType = GAME_TEXT,
                                     .descriptionId = std::int32_t(reason),
                                     .limitDate = limitDate});
}

std::vector<PresentBox> Presents::Of(bool isLimited, std::int64_t now) const {
    std::vector<PresentBox> presents;
    std::ranges::copy_if(waiting, std::back_inserter(presents), [=](const PresentBox& present) {
        return isLimited ? present.limitDate > now : present.limitDate == 0;
    });
    std::ranges::stable_sort(presents, {}, &PresentBox::limitDate);
    return presents;
}

void Presents::Count(NotificationStatus& status, std::int64_t now) const {
    status.presentCount = static_cast<std::int16_t>(Of(false, now).size());
    status.limitedPresentCount = static_cast<std::int16_t>(Of(true, now).size());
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
    constexpr std::size_t MOST_TOLD = 300; // by the history
    if (std::int64_t(request.presentBoxIds.size()) > DesignSetting("prb_receive_limit"))
        throw Refusal{StatusCode::ERROR_RECEIVE_PRESENT_ID_TOO_MANY};
    Presents& presents = player.Get<Presents>();
    ReceivePresentBoxResponse reply;
    for (const std::int64_t id : request.presentBoxIds) {
        const auto found = std::ranges::find(presents.waiting, id, &PresentBox::presentBoxId);
        if (found == presents.waiting.end())
            continue;
        const Item item{found->itemType, found->itemId, found->itemNum};
        const bool isOver = found->limitDate != 0 && found->limitDate <= player.Now();
        if (isOver || !HasRoom(player, item)) {
            const auto why = isOver ? StatusCode::ERROR_PRESENT_LIMIT_EXPIRE : StatusCode::ERROR_GIVE_ITEMS;
            reply.givenItemList.push_back({why, id, item, {}});
            continue;
        }
        const RewardResult given = Give(player, item);
        reply.givenItemList.push_back({given.resultCode, id, given.item, given.itemInsList});
        presents.taken.insert(presents.taken.begin(), *found)->limitDate = player.Now();
        presents.taken.resize(std::min(presents.taken.size(), MOST_TOLD));
        presents.waiting.erase(found);
    }
    if (reply.givenItemList.empty())
        throw Refusal{StatusCode::ERROR_PRESENT_ID_NOT_FOUND};
    reply.zeny = player.Get<Items>().zeny;
    return reply;
}

}

void AddPresentReplies(Replies& replies) {
    replies.On(Receive);
    replies.On([](Player& player, const GetPresentBoxRequest& request) {
        return PresentsOn<GetPresentBoxResponse>(request.page,
                                                 player.Get<Presents>().Of(request.limitedItem != 0, player.Now()));
    });
    replies.On([](Player& player, const GetPresentBoxHistoryRequest& request) {
        return PresentsOn<GetPresentBoxHistoryResponse>(request.page, player.Get<Presents>().taken);
    });
}

}
