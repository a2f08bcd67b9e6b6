/*
 * Declares the single call that recovers stamina, paid with stones or with an item, and its reply
 * with the counts that result.
 */
#pragma once

#include "protocol/api/Items.hpp"
#include "protocol/api/Message.hpp"

namespace Zephyk::Api {

// Stamina.

struct RecoverStaminaRequest : Request<0x1156> {
    // Tells whether stones pay for the recovery. With an item, useItemId and useItemCount say
    // which and how many.
    std::uint8_t isUseStone = 0;
    std::int32_t useItemId = 0, useItemCount = 0;
    std::int64_t nonce = 0;
    FIELDS(isUseStone, useItemId, useItemCount, nonce)
};

struct RecoverStaminaResponse : Response<0x1156> {
    CommonResponse common;
    std::int32_t stoneTotalCount = 0;
    std::int16_t subTankStaminaCount = 0;
    std::int64_t recoveryTime = 0;
    std::int16_t skipTicketCount = 0, recoveryCountToday = 0;
    UserItem userItem;
    FIELDS(common, stoneTotalCount, subTankStaminaCount, recoveryTime, skipTicketCount, recoveryCountToday, userItem)
};

using StaminaMessages = MessageList<RecoverStaminaRequest, RecoverStaminaResponse>;
void AddStaminaMessages(MessageTable& table);

}
