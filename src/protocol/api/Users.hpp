#pragma once

#include "protocol/api/Message.hpp"

namespace Zephyk::Api {

/// A player as others see them.
struct UserInfo {
    std::int64_t userId = 0;
    String10 playerName;
    std::int16_t zlv = 0, playerRank = 0;
    std::int32_t ratingPoint = 0;
    std::int16_t characterId = 0;
    std::int32_t charaLevel = 0;
    std::uint8_t charaRank = 0;
    std::int64_t lastAccess = 0;
    FIELDS(userId, playerName, zlv, playerRank, ratingPoint, characterId, charaLevel, charaRank, lastAccess)
};

/// Stamina and its reserve tank. It grows by 1 every `healingInterval`.
struct StaminaInfo {
    std::int16_t currentStamina = 0, maxStamina = 0, healingInterval = 0;
    std::int64_t nextHealingTime = 0;
    std::int16_t currentSubtank = 0, maxSubtank = 0, healingCount = 0, maxHealingCount = 0;
    FIELDS(currentStamina, maxStamina, healingInterval, nextHealingTime, currentSubtank, maxSubtank, healingCount,
           maxHealingCount)
};

/// The player's stones.
struct StoneStatus {
    std::int32_t paidStone = 0, freeStone = 0;
    FIELDS(paidStone, freeStone)
};

/// Handed out when a battle starts, and sent back with its result. An empty key means none.
struct SessionInfo {
    Secret<String16> sessionKey;
    FIELDS(sessionKey)
};

/// An IPv4 address, its first number first, and a port.
struct EndPoint {
    std::array<std::uint8_t, 4> address{};
    std::int32_t port = 0;
    FIELDS(address, port)
};

}
