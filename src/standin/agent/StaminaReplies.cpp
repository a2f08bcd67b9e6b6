#include "protocol/messages/story/StaminaMessages.hpp"

#include "standin/DesignTables.hpp"
#include "standin/agent/AgentReplies.hpp"
#include "standin/agent/Items.hpp"
#include "standin/agent/Stamina.hpp"

#include <algorithm>

namespace StandIn {

using namespace Zephyk::Api;

namespace {

constexpr std::int64_t POINT = Stamina::HEALING_SECONDS * 1000;

/// The game's day begins at 6:00 UTC.
std::int64_t GameDay(std::int64_t now) {
    constexpr std::int64_t HOUR = 3'600'000;
    return (now - 6 * HOUR) / (24 * HOUR);
}

}

std::int32_t Stamina::Current(std::int64_t now) const {
    const std::int64_t seconds = std::max<std::int64_t>((fullAt - now) / 1000, 0);
    return seconds < 1 ? MAX : std::int32_t(MAX - seconds / HEALING_SECONDS - 1);
}

void Stamina::Spend(std::int32_t points, std::int64_t now) {
    fullAt = std::max(fullAt, now) + points * POINT;
}

void Stamina::Add(std::int32_t points, std::int64_t now) {
    const std::int32_t restored = std::min(points, MAX - Current(now));
    fullAt = Current(now) + restored == MAX ? 0 : fullAt - restored * POINT;
    tank = std::min(tank + points - restored, TANK_MAX);
}

std::int32_t Stamina::RecoveriesOn(std::int64_t now) const {
    return GameDay(now) == gameDay ? recoveries : 0;
}

StaminaInfo Stamina::Info(std::int64_t now) const {
    const std::int32_t current = Current(now);
    return {.currentStamina = std::int16_t(current),
            .maxStamina = MAX,
            .healingInterval = HEALING_SECONDS,
            .nextHealingTime = current == MAX ? 0 : fullAt - (MAX - current - 1) * POINT,
            .currentSubtank = std::int16_t(tank),
            .maxSubtank = TANK_MAX,
            .healingCount = std::int16_t(RecoveriesOn(now)),
            .maxHealingCount = 5};
}

namespace {

void PayStones(Items& items, Stamina& stamina, std::int64_t now) {
    const std::int32_t number = stamina.RecoveriesOn(now) + 1;
    const auto prices = DesignTable("CommonGroup", "stamina_recover");
    const auto price =
        std::ranges::find_if(prices, [&](const DesignRow& row) { return row["healing_count"] == number; });
    if (price == prices.end())
        throw Refusal{StatusCode::STAMINA_RECOVERY_LIMIT};
    items.PayStones(std::int32_t((*price)["healing_cost"]));
    stamina.recoveries = number;
    stamina.gameDay = GameDay(now);
}

RecoverStaminaResponse RecoverStamina(Player& player, const RecoverStaminaRequest& request, std::int64_t now) {
    constexpr std::int32_t FOR_STONES = 100;
    Stamina& stamina = player.Get<Stamina>();
    Items& items = player.Get<Items>();
    if (stamina.Current(now) == Stamina::MAX)
        throw Refusal{StatusCode::STAMINA_ALREADY_MAX};

    RecoverStaminaResponse reply;
    if (request.isUseStone) {
        PayStones(items, stamina, now);
        stamina.Add(FOR_STONES, now);
    } else if (request.useItemId >= 0) {
        const UserItem used{request.useItemId, request.useItemCount};
        const DesignRow drink = FindDesign("ItemGroup", "item_stamina_recover", "item_id", used.itemId);
        reply.userItem = {used.itemId, items.Take(ItemCategory::StaminaRecover, used)};
        stamina.Add(std::int32_t(drink["recover_point"]) * used.itemNum, now);
    } else {
        stamina.Add(std::exchange(stamina.tank, 0), now);
    }
    reply.stoneTotalCount = items.StoneCount();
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
