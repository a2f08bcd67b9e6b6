#pragma once

#include <cstdint>

namespace StandIn {

/// Why the agent server refuses a command.
struct StatusCode {
    static constexpr std::int16_t API_ACCESS_DENIED = 1002, ILLEGAL_API_REQ_LIST_PAGE = 9902,
                                  IMPL_NOT_ENOUGH_ITEM = 11005, UNSELLABLE_ITEM = 11017, STAMINA_ALREADY_MAX = 13002,
                                  STAMINA_RECOVERY_LIMIT = 13008, EXPIRED_STAMINA_ITEM = 13009,
                                  USER_CHARACTER_NOTFOUND = 16003, EQUIPMENT_NOTFOUND = 16006,
                                  EQUIPMENT_UNLOCKSLOT_NOTFOUND = 16007, BOOSTBOAD_LOCKED = 16012,
                                  PARTY_NOT_FOUND = 16022, LOCKED_EQUIPMENT = 16030, MISSION_REWARD_EXPIRED = 23010;
};

/// Why the login server refuses a command.
struct LoginStatus {
    static constexpr std::int16_t AUTHORIZATION_FAILURE = 503, NOT_FOUND = 1003, INVALID_PARAMETER = 1004;
};

}
