#pragma once

#include <cstdint>

namespace StandIn {

/// Why the agent server refuses a command.
struct StatusCode {
    static constexpr std::int16_t API_ACCESS_DENIED = 1002, ILLEGAL_API_REQ_LIST_PAGE = 9902, ITEM_LIMIT = 11001,
                                  IMPL_NOT_ENOUGH_ITEM = 11005, ZENY_LIMIT = 11007, UNSELLABLE_ITEM = 11017,
                                  LACK_OF_STAMINA = 13001, OVER_STAMINA_MAX = 13002, SUBTANK_EMPTY = 13003,
                                  STAMINA_HEALING_COUNT_LIMIT = 13004, LACK_OF_STONE = 13005,
                                  PRESENT_ID_NOT_FOUND = 14010, STORY_SESSION_KEY_DISCORDANCE = 15011,
                                  STORY_USE_SKIPTICKET_AND_SPITEM = 15022, LACK_OF_TRAIN_PLAY_TIME = 15032,
                                  TRAIN_MAX_RECOVER_COUNT = 15035, TRAIN_PLAYTIMES_REMAINING = 15038,
                                  USER_CHARACTER_NOTFOUND = 16003, EQUIPMENT_NOTFOUND = 16006,
                                  EQUIPMENT_UNLOCKSLOT_NOTFOUND = 16007, BOOSTBOAD_LOCKED = 16012,
                                  PARTY_NOT_FOUND = 16022, LOCKED_EQUIPMENT = 16030, MISSION_REWARD_EXPIRED = 23010,
                                  GASHA_DRAW_LIMIT = 18007, CANNOT_TRADE_TRADING_ITEM = 22036,
                                  CANNOT_PURCHASE_PACKAGE_PRODUCT = 22038;
};

/// Why the login server refuses a command.
struct LoginStatus {
    static constexpr std::int16_t AUTHORIZATION_FAILURE = 503, NOT_FOUND = 1003, INVALID_PARAMETER = 1004;
};

}
