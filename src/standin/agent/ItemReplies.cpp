#include "standin/agent/Items.hpp"

#include "protocol/messages/account/PossessionMessages.hpp"
#include "protocol/messages/account/SettingMessages.hpp"
#include "standin/DesignTables.hpp"
#include "standin/agent/AgentReplies.hpp"
#include "standin/agent/Page.hpp"
#include "standin/agent/Rewards.hpp"

namespace StandIn {

using namespace Zephyk::Api;

Period PeriodOf(const DesignRow& drink) {
    constexpr std::int64_t YEAR_2000 = 946'652'400'000; // in Japan. Earlier dates stand for none, as empty cells do.
    if (drink.Text("begin_date").empty() || drink.Text("end_date").empty())
        return {};
    const Period period{drink.Time("begin_date"), drink.Time("end_date")};
    return std::min(period.begin, period.end) >= YEAR_2000 ? period : Period();
}

std::vector<UserItem> Items::Of(ItemCategory::Type category) const {
    std::vector<UserItem> items;
    for (const auto& [key, count] : counts)
        if (key.first == category)
            items.push_back({key.second, count});
    return items;
}

std::vector<std::int32_t> Items::IdsOf(ItemCategory::Type category) const {
    std::vector<std::int32_t> ids;
    for (const UserItem& item : Of(category))
        ids.push_back(item.itemId);
    return ids;
}

std::int32_t Items::Take(ItemCategory::Type category, const UserItem& taken) {
    const auto held = counts.find({category, taken.itemId});
    if (held == counts.end() || taken.itemNum <= 0 || held->second < taken.itemNum)
        throw Refusal{StatusCode::ERROR_IMPL_NOT_ENOUGH_ITEM};
    return held->second -= taken.itemNum;
}

namespace {

std::int64_t PriceOf(ItemCategory::Type category, std::int32_t itemId) {
    constexpr std::array UNSELLABLE{ItemCategory::SHARD, ItemCategory::EQUIPMENT, ItemCategory::GENERAL,
                                    ItemCategory::ASSIST_PHRASE, ItemCategory::HONOR};
    const auto table = ItemCategory::Tables().find(category);
    if (table == ItemCategory::Tables().end() || std::ranges::find(UNSELLABLE, category) != UNSELLABLE.end())
        throw Refusal{StatusCode::ERROR_UNSELLABLE_ITEM};
    const std::int64_t price = FindDesign("ItemGroup", table->second, "item_id", itemId)["exchange_zeny"];
    if (price < 0)
        throw Refusal{StatusCode::ERROR_UNSELLABLE_ITEM};
    return price;
}

/// Commands that ask for all items of one kind.
template <class Request, class Reply>
void AddList(Replies& replies, ItemCategory::Type category) {
    replies.On([category](Player& player, const Request&) {
        Reply reply;
        reply.items = player.Get<Items>().Of(category);
        return reply;
    });
}

GetUserEventPointResponse GetEventPoints(Player& player, const GetUserEventPointRequest&) {
    GetUserEventPointResponse reply;
    for (const UserItem& item : player.Get<Items>().Of(ItemCategory::EVENT_POINT))
        reply.items.push_back({item.itemId, item.itemNum, item.itemNum});
    return reply;
}

GetUserItemAndPointResponse GetItemAndPoint(Player& player, const GetUserItemAndPointRequest&) {
    const Items& items = player.Get<Items>();
    GetUserItemAndPointResponse reply;
    reply.zeny = items.zeny;
    reply.vzpt = items.vzpt;
    reply.stone = items.stones;
    reply.medal = items.Of(ItemCategory::EXCHANGE);
    reply.skipticket = items.Of(ItemCategory::SKIP_TICKET);
    return reply;
}

/// Those whose time is over are gone.
GetUserStaminaRecoverItemResponse GetDrinks(Player& player, const GetUserStaminaRecoverItemRequest&) {
    std::vector<UserItem> drinks = player.Get<Items>().Of(ItemCategory::STAMINA_RECOVER);
    std::erase_if(drinks, [&](const UserItem& drink) {
        const auto design = TryFindDesign("ItemGroup", "item_stamina_recover", "item_id", drink.itemId);
        return design && player.Now() > PeriodOf(*design).end;
    });
    return {.items = drinks};
}

SellItemResponse SellItem(Player& player, const SellItemRequest& request) {
    Items& items = player.Get<Items>();
    const auto category = ItemCategory::Type(request.itemType);
    const std::int64_t price = PriceOf(category, request.itemId);
    const std::int32_t left = items.Take(category, {request.itemId, request.itemNum});
    auto reply = Sell<SellItemResponse>(items, request.itemNum * price);
    reply.item = {request.itemType, request.itemId, left};
    return reply;
}

}

void AddItemReplies(Replies& replies) {
    AddList<GetUserGashaTicketRequest, GetUserGashaTicketResponse>(replies, ItemCategory::GASHA_TICKET);
    AddList<GetUserGeneralItemRequest, GetUserGeneralItemResponse>(replies, ItemCategory::GENERAL);
    AddList<GetUserEquipEnhanceStoneRequest, GetUserEquipEnhanceStoneResponse>(replies, ItemCategory::EQUIP_STONE);
    AddList<GetUserCharaexpMaterialRequest, GetUserCharaexpMaterialResponse>(replies, ItemCategory::EXP);
    AddList<GetUserGenericMaterialRequest, GetUserGenericMaterialResponse>(replies, ItemCategory::GENERIC_MATERIAL);
    AddList<GetUserOnlinestaminaRecoverItemRequest, GetUserOnlinestaminaRecoverItemResponse>(
        replies, ItemCategory::ONLINESTAMINA_RECOVER);
    AddList<GetUserEventSpecialItemRequest, GetUserEventSpecialItemResponse>(replies, ItemCategory::EVENT_SPECIAL_ITEM);
    replies.On(GetDrinks);
    replies.On(GetEventPoints);
    replies.On(GetItemAndPoint);
    replies.On([](Player& player, const GetUserAvatarRequest& request) {
        std::vector<UserItemWT> all;
        for (const auto& [key, count] : player.Get<Items>().counts)
            all.push_back({static_cast<std::uint8_t>(key.first), key.second, count});
        return PageOf(all, request.page, &GetUserAvatarResponse::items);
    });
    replies.On([](Player& player, const GetUserShardRequest& request) {
        return PageOf(player.Get<Items>().Of(ItemCategory::SHARD), request.page, &GetUserShardResponse::items);
    });
    replies.On([](Player& player, const GetUserAssistPhraseRequest& request) {
        GivePhrases(player);
        return PageOf(player.Get<Items>().IdsOf(ItemCategory::ASSIST_PHRASE), request.page,
                      &GetUserAssistPhraseResponse::ids);
    });
    replies.On([](Player& player, const GetUserHonorRequest& request) {
        return PageOf(player.Get<Items>().IdsOf(ItemCategory::HONOR), request.page, &GetUserHonorResponse::ids);
    });
    replies.On(SellItem);
}

}
