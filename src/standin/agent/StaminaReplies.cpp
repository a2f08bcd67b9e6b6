#include "protocol/messages/story/StaminaMessages.hpp"
#include "standin/DesignTables.hpp"
#include "standin/agent/AgentReplies.hpp"
#include "standin/agent/Items.hpp"
#include "standin/agent/Rewards.hpp"
#include "standin/agent/Stamina.hpp"

#include <algorithm>

namespace StandIn {

using namespace Zephyk::Api;

namespace {

constexpr std::int64_t POINT = Stamina::HEALING_SECONDS * 1000;

}

void Stamina::GrowWith(std::int32_t playerLevel) {
    max = 99 + playerLevel;
    tankMax = 200 + playerLevel / 10 * 10;
}

std::int32_t Stamina::Current(std::int64_t now) const {
    const std::int64_t seconds = std::max<std::int64_t>((fullAt - now) / 1000, 0);
    return seconds < 1 ? max : std::int32_t(std::max<std::int64_t>(max - seconds / HEALING_SECONDS - 1, 0));
}

/// The first point has begun to come back when the client hears of it.
void Stamina::Spend(std::int64_t points, std::int64_t now) {
    if (Current(now) < points)
        throw Refusal{StatusCode::ERROR_LACK_OF_STAMINA};
    if (points > 0)
        fullAt = (fullAt > now ? fullAt : now - 1) + points * POINT;
}

void Stamina::Add(std::int64_t points, std::int64_t now) {
    const std::int64_t restored = std::min<std::int64_t>(points, max - Current(now));
    fullAt = Current(now) + restored == max ? 0 : fullAt - restored * POINT;
    tank = std::int32_t(std::min<std::int64_t>(tank + points - restored, tankMax));
}

std::int32_t Stamina::RecoveriesOn(std::int64_t now) const {
    return GameDay(now) == gameDay ? recoveries : 0;
}

StaminaInfo Stamina::Info(std::int64_t now) const {
    const std::int32_t current = Current(now);
    return {.currentStamina = std::int16_t(current),
            .maxStamina = std::int16_t(max),
            .healingInterval = HEALING_SECONDS,
            .nextHealingTime = current == max ? 0 : fullAt - (max - current - 1) * POINT,
            .currentSubtank = std::int16_t(tank),
            .maxSubtank = std::int16_t(tankMax),
            .healingCount = std::int16_t(RecoveriesOn(now)),
            .maxHealingCount = std::int16_t(DesignSetting("st_recover_count_limit"))};
}

namespace {

/// Each recovery of a day costs more, until the last price stays. A limit of 0 is none.
void PayStones(Player& player) {
    Stamina& stamina = player.Get<Stamina>();
    const std::int32_t today = stamina.RecoveriesOn(player.Now());
    const std::int64_t limit = DesignSetting("st_recover_count_limit");
    if (limit > 0 && today >= limit)
        throw Refusal{StatusCode::ERROR_STAMINA_HEALING_COUNT_LIMIT};
    const std::vector<DesignRow> prices = DesignTable("CommonGroup", "stamina_recover");
    const DesignRow& price = prices.at(std::min(std::size_t(today), prices.size() - 1));
    Pay(player, {ItemCategory::STONE, 0, std::int32_t(price["healing_cost"])});
    stamina.recoveries = today + 1;
    stamina.gameDay = GameDay(player.Now());
}

RecoverStaminaResponse RecoverStamina(Player& player, const RecoverStaminaRequest& request) {
    constexpr std::int32_t FOR_STONES = 100;
    Stamina& stamina = player.Get<Stamina>();
    const std::int64_t now = player.Now();
    if (stamina.Current(now) == stamina.max)
        throw Refusal{StatusCode::ERROR_OVER_STAMINA_MAX};

    RecoverStaminaResponse reply;
    if (request.isUseStone) {
        PayStones(player);
        stamina.Add(FOR_STONES, now);
    } else if (request.useItemId >= 0) {
        const UserItem used{request.useItemId, request.useItemCount};
        const DesignRow drink = FindDesign("ItemGroup", "item_stamina_recover", "item_id", used.itemId);
        const auto [begin, end] = PeriodOf(drink);
        if (now < begin)
            throw Refusal{StatusCode::ERROR_RECOVER_ITEM_PERIOD_BEFORE};
        if (now > end)
            throw Refusal{StatusCode::ERROR_RECOVER_ITEM_PERIOD_AFTER};
        reply.userItem = {used.itemId, player.Get<Items>().Take(ItemCategory::STAMINA_RECOVER, used)};
        stamina.Add(drink["recover_point"] * used.itemNum, now);
    } else {
        if (stamina.tank < 1)
            throw Refusal{StatusCode::ERROR_SUBTANK_EMPTY};
        stamina.Add(std::exchange(stamina.tank, 0), now);
    }
    reply.stoneTotalCount = player.Get<Items>().StoneCount();
    reply.subTankStaminaCount = std::int16_t(stamina.tank);
    reply.recoveryTime = stamina.fullAt;
    reply.recoveryCountToday = std::int16_t(stamina.RecoveriesOn(now));
    return reply;
}

}

void AddStaminaReplies(Replies& replies) {
    replies.On(RecoverStamina);
}

}
