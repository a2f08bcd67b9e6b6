#include "protocol/messages/shop/GashaMessages.hpp"
#include "standin/agent/AgentReplies.hpp"
#include "standin/agent/Items.hpp"
#include "standin/agent/Missions.hpp"
#include "standin/agent/Page.hpp"
#include "standin/agent/Rewards.hpp"

#include <algorithm>
#include <map>
#include <random>
#include <set>
#include <sstream>

namespace StandIn {

using namespace Zephyk::Api;

namespace {

/// Goes on where it was when the servers start again.
struct Luck : std::minstd_rand {
    Json ToJson() const {
        std::ostringstream state;
        state << *this;
        return state.str();
    }
    void FromJson(const Json& json) {
        std::string state;
        JsonReader().Read(json, state);
        std::istringstream(state) >> *this;
    }
};

/// What a player has drawn. Each player has luck of his own, always the same.
struct Draws {
    std::map<std::int32_t, std::int32_t> counts; // by pack
    std::map<std::int64_t, std::int64_t> steps;  // those taken of each series that has some
    std::vector<GashaItemHistory> history;       // the newest first
    Luck luck;
    FIELDS(counts, steps, history, luck)
};

/// How many steps the pack's series has; 0 for a pack that is always there.
std::int64_t StepsOf(const DesignRow& pack) {
    if (pack["step_number"] < 1)
        return 0;
    std::int64_t steps = 0;
    for (const DesignRow& other : DesignTable("GashaGroup", "gasha_pack"))
        if (other["gasha_series_id"] == pack["gasha_series_id"])
            steps = std::max(steps, other["step_number"]);
    return steps;
}

bool IsUsedUp(Draws& draws, const DesignRow& pack) {
    const std::int64_t limit = pack["draw_limit"];
    return limit > 0 && draws.counts[std::int32_t(pack["gasha_pack_id"])] >= limit;
}

/// After the last step comes the first, or the last one stays.
bool IsNextStep(Draws& draws, const DesignRow& pack) {
    const std::int64_t series = pack["gasha_series_id"], steps = StepsOf(pack), taken = draws.steps[series];
    if (steps == 0)
        return true;
    const bool beginsAnew =
        FindDesign("GashaGroup", "gasha_series", "gasha_series_id", series)["return_to_head_flag"] != 0;
    return (beginsAnew ? taken % steps : std::min(taken, steps - 1)) + 1 == pack["step_number"];
}

Item DrawFrom(std::int64_t table, std::minstd_rand& luck) {
    std::vector<DesignRow> items;
    std::vector<double> weights;
    for (const DesignRow& row : DesignTable("GashaGroup", "gasha_table_item"))
        if (row["gasha_table_id"] == table) {
            items.push_back(row);
            weights.push_back(double(row["weight"]));
        }
    const std::size_t drawn = std::discrete_distribution<std::size_t>(weights.begin(), weights.end())(luck);
    return ItemIn(items.at(drawn), "item_type", "item_id", "item_num");
}

ExecuteGashaResponse Draw(Player& player, const ExecuteGashaRequest& request) {
    const DesignRow pack = FindDesign("GashaGroup", "gasha_pack", "gasha_pack_id", request.gashaId);
    Draws& draws = player.Get<Draws>();
    const Item price = ItemIn(pack, "consume_item_type", "consume_item_id", "consume_item_num");
    if (!pack.IsOpen(player.Now()))
        throw Refusal{StatusCode::ERROR_INVALID_TERM_GASHA_PACK};
    if (!FindDesign("GashaGroup", "gasha_series", "gasha_series_id", pack["gasha_series_id"]).IsOpen(player.Now()))
        throw Refusal{StatusCode::ERROR_INVALID_TERM_GASHA_SERIES};
    if (IsUsedUp(draws, pack))
        throw Refusal{StatusCode::ERROR_GASHA_DRAW_LIMIT};
    if (!IsNextStep(draws, pack))
        throw Refusal{StatusCode::ERROR_STEP_UP_INVALID};
    ExecuteGashaResponse reply;
    if (price.categoryId == ItemCategory::GASHA_TICKET &&
        player.Get<Items>().counts[{ItemCategory::GASHA_TICKET, price.itemId}] < price.itemCount)
        throw Refusal{StatusCode::ERROR_NO_GASHA_TICKET};
    if (price.itemCount > 0)
        reply.consumeItem = {.itemType = price.categoryId,
                             .itemId = price.itemId,
                             .itemNum = std::int32_t(Pay(player, price)),
                             .itemVar = price.itemCount,
                             .realVar = -price.itemCount};
    draws.counts[request.gashaId]++;
    draws.steps[pack["gasha_series_id"]] += StepsOf(pack) > 0;
    Missions::Of(player).Count(MissionCondition::Draws, 1, -1);
    GashaItemHistory past{.gashaDatetime = player.Now(), .gashaId = request.gashaId, .consumeItem = price};
    for (const DesignRow& table : DesignTable("GashaGroup", "gasha_table"))
        for (std::int64_t i = 0; table["gasha_pack_id"] == request.gashaId && i < table["lottery_num"]; i++) {
            reply.gashaRewardList.push_back(Give(player, DrawFrom(table["gasha_table_id"], draws.luck)));
            past.gashaItemList.push_back({reply.gashaRewardList.back().item, {}});
        }
    constexpr std::size_t MOST_TOLD = 100;
    draws.history.insert(draws.history.begin(), past);
    draws.history.resize(std::min(draws.history.size(), MOST_TOLD));
    if (const std::int64_t bonuses = pack["reward_pack_id"]; bonuses >= 0)
        for (const DesignRow& bonus : DesignTable("GashaGroup", "gasha_reward"))
            if (bonus["reward_pack_id"] == bonuses)
                reply.bonusItemList.push_back(Give(player, ItemIn(bonus, "item_type", "item_id", "item_num")));
    return reply;
}

/// The packs that are open now. A series goes once none of them can be drawn any more.
std::vector<DesignRow> OffersTo(Player& player) {
    Draws& draws = player.Get<Draws>();
    std::vector<DesignRow> offers;
    std::set<std::int64_t> alive;
    for (const DesignRow& series : DesignTable("GashaGroup", "gasha_series"))
        for (const DesignRow& pack : DesignTable("GashaGroup", "gasha_pack"))
            if (pack["gasha_series_id"] == series["gasha_series_id"] && series.IsOpen(player.Now()) &&
                pack.IsOpen(player.Now()) && IsNextStep(draws, pack)) {
                offers.push_back(pack);
                if (!IsUsedUp(draws, pack))
                    alive.insert(pack["gasha_series_id"]);
            }
    std::erase_if(offers, [&](const DesignRow& pack) { return !alive.contains(pack["gasha_series_id"]); });
    return offers;
}

GetGashaInfoResponse GetInfo(Player& player, const GetGashaInfoRequest&) {
    GetGashaInfoResponse reply;
    for (const DesignRow& pack : OffersTo(player)) {
        const Item price = ItemIn(pack, "consume_item_type", "consume_item_id", "consume_item_num");
        const auto id = static_cast<std::int32_t>(pack["gasha_pack_id"]);
        reply.gashaInfoList.push_back({.gashaPackId = id,
                                       .gashaSeriesId = static_cast<std::int32_t>(pack["gasha_series_id"]),
                                       .consumeItemType = price.categoryId,
                                       .consumeItemId = price.itemId,
                                       .consumeItemNum = price.itemCount,
                                       .currentDrawCount = player.Get<Draws>().counts[id],
                                       .limitDrawCount = static_cast<std::int32_t>(pack["draw_limit"]),
                                       .maxStep = static_cast<std::int32_t>(StepsOf(pack)),
                                       .stepNumber = static_cast<std::int32_t>(pack["step_number"])});
    }
    return reply;
}

}

void AddGashaReplies(Replies& replies) {
    replies.On(Draw);
    replies.On(GetInfo);
    replies.On([](Player& player, const GetGashaItemHistoryRequest& request) {
        return PageOf(player.Get<Draws>().history, std::uint8_t(request.page),
                      &GetGashaItemHistoryResponse::gashaItemHistoryList);
    });
}

}
