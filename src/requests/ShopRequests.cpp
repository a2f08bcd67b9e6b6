#include "data/ItemParameter.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "protocol/messages/shop/PackageMessages.hpp"
#include "protocol/messages/shop/ShopMessages.hpp"
#include "protocol/messages/shop/TradingMessages.hpp"
#include "requests/ApiCalls.hpp"
#include "requests/SaveSteps.hpp"

#include <algorithm>

using namespace Zephyk::Api;
using master::ItemCategory;

/// The player's data get the shop only as a whole. A page alone doesn't count as having asked.
ICommand ApiCalls::GetMedalShopItemList(OnSucceeded<GetMedalShopItemListResponse> onSucceeded,
                                        OnFailure<GetMedalShopItemListResponse> onFailure) {
    constexpr std::uint16_t COMMAND = GetMedalShopItemListRequest::CmdId;
    if (!Player().isUpdateRequestTime(COMMAND))
        return {};
    const auto pages = std::make_shared<std::vector<GetMedalShopItemListResponse>>();
    const auto merge = [pages](const GetMedalShopItemListResponse& reply) {
        UserData& player = Player();
        pages->push_back(reply);
        if (pages->size() < reply.lastPage)
            return player.RemoveApiRequest(COMMAND);
        player.exchange.shopInfo = pages->front();
        std::vector<MedalShopItemInfo>& all = player.exchange.shopInfo.medalShopItemList;
        for (std::size_t page = 1; page < pages->size(); page++)
            std::ranges::copy((*pages)[page].medalShopItemList, std::back_inserter(all));
    };
    return PagedApiCall<GetMedalShopItemListRequest, GetMedalShopItemListResponse>()(
        SaveFirst(merge, std::move(onSucceeded)), std::move(onFailure));
}

void AddShopSteps(SaveSteps& steps) {
    steps.On(
        [](UserData& player, const GetBalanceResponse& reply) { player.item.UpdateStoneStatus(reply.stoneStatus); });
    steps.On([](UserData& player, const PurchasePackageProductResponse& reply) {
        player.item.UpdateStones(reply.afterTotalStone);
    });
    steps.On([](UserData&, const GiveVipRewardResponse& reply) {
        NoteGains(ItemParameter::TAG_VIP_REWARD, reply.vipRewardItemList);
    });
    steps.On([](UserData&, const TradeMedalItemResponse& reply) {
        const ItemIns& medal = reply.medalItemInsVar;
        SetCount(medal.itemType, medal.itemId, medal.itemNum);
        NoteGains(ItemParameter::TAG_EXCHANGE_TRADE, {reply.tradeItem});
        CheckMissions();
    });
    steps.On([](UserData&, const TradeItemResponse& reply) {
        SetCount(reply.tradedItemType, reply.tradedItemId, reply.afterItemNum);
    });
    steps.On([](UserData& player, const ReshuffleTradingItemListResponse& reply) {
        player.item.UpdateStones(reply.afterStoneNum);
    });
}
