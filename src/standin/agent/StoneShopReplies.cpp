#include "protocol/messages/shop/PackageMessages.hpp"
#include "standin/agent/AgentReplies.hpp"
#include "standin/agent/Items.hpp"
#include "standin/agent/Page.hpp"
#include "standin/agent/Rewards.hpp"
#include "standin/agent/StoneShop.hpp"

#include <algorithm>
#include <ranges>

namespace StandIn {

using namespace Zephyk::Api;

namespace {

constexpr std::int32_t PASS = 1; // the category of the products that aren't stones

std::int32_t Number(const DesignRow& row, const char* column) {
    return static_cast<std::int32_t>(row[column]);
}

ShopProduct Product(std::int32_t id, std::int32_t stones, std::int32_t price) {
    ShopProduct product{.shopItemId = id, .productNum = stones, .purchasableCount = -1, .productPrice = price};
    product.displayOrder = static_cast<std::int16_t>(id);
    product.remainingCount = -1; // as often as the player likes
    product.jpnIosProductId = product.jpnAndroidProductId = product.otherIosProductId = product.otherAndroidProductId =
        "product_" + std::to_string(id);
    return product;
}

/// Stones, and the passes of the design tables.
std::vector<ShopProduct> Products(Player& player) {
    std::vector<ShopProduct> products{Product(1, 10, 120), Product(2, 55, 600), Product(3, 300, 3000)};
    for (const DesignRow& design : DesignTable("ItemGroup", "vip_master")) {
        const std::int32_t id = Number(design, "vip_id");
        ShopProduct& pass = products.emplace_back(Product(id, 1, 480));
        pass.shopItemCategory = PASS;
        pass.productVipId = id;
        const StoneShop::Pass& held = player.Get<StoneShop>().passes[id];
        pass.vipEndDate = held.end;
        pass.purchasableCount = 1;
        pass.remainingCount = held.end > player.Now() && held.received < design["max_count"] ? 0 : 1;
    }
    return products;
}

StoneShop::Pass& FindPass(Player& player, std::int32_t id) {
    auto& passes = player.Get<StoneShop>().passes;
    const auto pass = passes.find(id);
    if (pass == passes.end() || pass->second.end <= player.Now())
        throw Refusal{StatusCode::ERROR_VIP_STATUS_NOTFOUND};
    return pass->second;
}

/// What it brings. Whoever has paid for a pass has it till its end, also when the publisher takes it out of the tables.
/// Nothing when that was before its rows were kept.
std::optional<DesignRow> TermsOf(std::int32_t id, StoneShop::Pass& pass) {
    if (const auto design = TryFindDesign("ItemGroup", "vip_master", "vip_id", id)) {
        pass.design = design->ToJson();
        pass.rewards =
            FindDesign("ItemGroup", "vip_reward", "vip_reward_table_id", (*design)["vip_reward_table_id"]).ToJson();
    }
    if (!pass.design.As<JsonObject>())
        return std::nullopt;
    return DesignRow(pass.design);
}

/// Who comes each day gets a delivery each day, at whatever hour.
std::int64_t AfterDelivery(const DesignRow& design, std::int64_t now) {
    const std::int64_t next = now + design["next_reward_duration_time"] * HOUR;
    return GameDay(next) > GameDay(now) ? BeginOfDay(GameDay(next)) : next;
}

GetVipRewardInfoResponse TellOfPass(Player& player, const GetVipRewardInfoRequest& request) {
    StoneShop::Pass& pass = FindPass(player, request.vipId);
    const DesignRow design = TermsOf(request.vipId, pass).value();
    GetVipRewardInfoResponse reply;
    reply.vipEndDate = pass.end;
    reply.vipReceiveCount = pass.received;
    reply.vipMaxCount = Number(design, "max_count");
    reply.nextVipRewardDate = pass.nextReward;
    return reply;
}

GiveVipRewardResponse GiveReward(Player& player, const GiveVipRewardRequest& request) {
    StoneShop::Pass& pass = FindPass(player, request.vipId);
    const DesignRow design = TermsOf(request.vipId, pass).value();
    if (player.Now() < pass.nextReward || pass.received >= design["max_count"])
        throw Refusal{StatusCode::ERROR_VIP_REWARD_NOTRECEIVABLE};
    pass.received++;
    pass.nextReward = AfterDelivery(design, player.Now());
    GiveVipRewardResponse reply;
    for (const DesignRow& reward : DesignRow(pass.rewards).Table("table"))
        reply.vipRewardItemList.push_back(Give(player, ItemIn(reward, "item_type", "item_id", "item_num")));
    return reply;
}

/// Those that still bring something.
GetAvailableVipIdListResponse ListPasses(Player& player, const GetAvailableVipIdListRequest&) {
    GetAvailableVipIdListResponse reply;
    for (auto& [id, pass] : player.Get<StoneShop>().passes)
        if (pass.end > player.Now())
            if (const auto terms = TermsOf(id, pass); terms && pass.received < (*terms)["max_count"])
                reply.vipIdList.push_back(id);
    return reply;
}

}

void StoneShop::Buy(Player& player, std::int32_t shopItemId) {
    const std::vector<ShopProduct> products = Products(player);
    const auto product = std::ranges::find(products, shopItemId, &ShopProduct::shopItemId);
    if (product == products.end() || product->remainingCount == 0)
        throw Refusal{StatusCode::ERROR_SHOP_ITEM_NOT_FOUND};
    StoneShop& shop = player.Get<StoneShop>();
    if (product->shopItemCategory == PASS) {
        const DesignRow pass = FindDesign("ItemGroup", "vip_master", "vip_id", shopItemId);
        shop.passes[shopItemId] = {.end = player.Now() + pass["vip_duration_time"] * DAY};
    } else {
        player.Get<Items>().stones.paidStone += product->productNum;
    }
    PurchaseLog log{.shopItemId = shopItemId, .shopItemCategory = product->shopItemCategory};
    log.productId = product->otherAndroidProductId.Text();
    log.productNum = product->productNum;
    log.price = std::to_string(product->productPrice);
    log.currencyCode = "JPY";
    log.purchaseDate = player.Now();
    shop.purchases.insert(shop.purchases.begin(), log);
}

void AddStoneShopReplies(Replies& replies) {
    replies.On([](Player& player, const GetShopItemListRequest&) {
        GetShopItemListResponse reply;
        reply.shopItemList = Products(player);
        reply.currentPage = reply.totalPage = 1;
        reply.pageSize = std::int32_t(reply.shopItemList.size());
        return reply;
    });
    replies.On([](Player& player, const GetPurchaseHistoryRequest&) {
        GetPurchaseHistoryResponse reply;
        const std::vector<PurchaseLog>& all = player.Get<StoneShop>().purchases; // of which the newest fit
        const auto count = std::ptrdiff_t(FitOnPage(all, 0, all.size()));
        reply.purchaseHistory.purchaseLogList.assign(all.begin(), all.begin() + count);
        reply.purchaseHistory.currentPage = reply.purchaseHistory.totalPage = 1;
        reply.purchaseHistory.pageSize = std::int32_t(reply.purchaseHistory.purchaseLogList.size());
        return reply;
    });
    replies.On(TellOfPass);
    replies.On(GiveReward);
    replies.On(ListPasses);
}

}
