#include "protocol/messages/story/StaminaMessages.hpp"
#include "standin/DesignTables.hpp"
#include "standin/agent/AgentReplies.hpp"
#include "standin/agent/Items.hpp"
#include "standin/agent/Rewards.hpp"
#include "standin/agent/Stamina.hpp"

#include <algorithm>

namespace StandIn {

using namespace Zephyk::Api;

std::int16_t Stamina::At(std::int64_t now) const {
    const std::int64_t missing = (std::max<std::int64_t>(fullAt - now, 0) + RECOVERY - 1) / RECOVERY;
    return static_cast<std::int16_t>(std::max<std::int64_t>(MOST - missing, 0));
}

/// The first point has begun to come back when the client hears of it.
void Stamina::Spend(std::int64_t points, std::int64_t now) {
    if (At(now) < points)
        throw Refusal{StatusCode::LACK_OF_STAMINA};
    if (points > 0)
        fullAt = (fullAt > now ? fullAt : now - 1) + points * RECOVERY;
}

void Stamina::Recover(std::int64_t points, std::int64_t now) {
    fullAt = std::max(fullAt - points * RECOVERY, now);
}

StaminaInfo Stamina::InfoAt(std::int64_t now) const {
    const std::int16_t current = At(now);
    return {.currentStamina = current,
            .maxStamina = MOST,
            .healingInterval = RECOVERY / 1000,
            .nextHealingTime = current < MOST ? fullAt - RECOVERY * (MOST - current - 1) : fullAt,
            .currentSubtank = subtank,
            .maxSubtank = MOST,
            .healingCount = recoveries};
}

namespace {

/// Each recovery of a day costs more, up to the last row.
std::int32_t PriceOfRecovery(std::int16_t recoveries) {
    const std::vector<DesignRow> prices = DesignTable("CommonGroup", "stamina_recover");
    return static_cast<std::int32_t>(prices[std::min<std::size_t>(recoveries, prices.size() - 1)]["healing_cost"]);
}

RecoverStaminaResponse Recover(Player& player, const RecoverStaminaRequest& request) {
    Stamina& stamina = player.Get<Stamina>();
    const std::int64_t now = player.Now();
    if (stamina.At(now) >= Stamina::MOST)
        throw Refusal{StatusCode::OVER_STAMINA_MAX};
    if (request.isUseStone != 0) {
        Pay(player, {std::int16_t(ItemCategory::Stone), 0, PriceOfRecovery(stamina.recoveries)});
        stamina.Recover(Stamina::MOST, now);
        stamina.recoveries++;
    } else if (request.useItemId >= 0) {
        Pay(player, {std::int16_t(ItemCategory::StaminaRecover), request.useItemId, request.useItemCount});
        const DesignRow item = FindDesign("ItemGroup", "item_stamina_recover", "item_id", request.useItemId);
        stamina.Recover(item["recover_point"] * request.useItemCount, now);
    } else {
        if (stamina.subtank < 1)
            throw Refusal{StatusCode::SUBTANK_EMPTY};
        const auto used = std::min<std::int16_t>(stamina.subtank, Stamina::MOST - stamina.At(now));
        stamina.subtank -= used;
        stamina.Recover(used, now);
    }
    RecoverStaminaResponse reply;
    reply.stoneTotalCount = player.Get<Items>().StoneCount();
    reply.subTankStaminaCount = stamina.subtank;
    reply.recoveryTime = stamina.fullAt;
    reply.recoveryCountToday = stamina.recoveries;
    return reply;
}

}

void AddStaminaReplies(Replies& replies) {
    replies.On(Recover);
}

}
