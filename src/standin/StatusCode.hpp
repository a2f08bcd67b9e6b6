#pragma once

#include <cstdint>

namespace StandIn {

/// Why the agent server refuses a command.
struct StatusCode {
    static constexpr std::int16_t API_ACCESS_DENIED = 1002, ILLEGAL_API_REQ_LIST_PAGE = 9902;
    static constexpr std::int16_t ITEM_LIMIT = 11001, IMPL_NOT_ENOUGH_ITEM = 11005, ZENY_LIMIT = 11007,
                                  UNSELLABLE_ITEM = 11017;
    static constexpr std::int16_t LACK_OF_STAMINA = 13001, OVER_STAMINA_MAX = 13002, SUBTANK_EMPTY = 13003,
                                  STAMINA_HEALING_COUNT_LIMIT = 13004, LACK_OF_STONE = 13005;
    static constexpr std::int16_t PRESENT_ID_NOT_FOUND = 14010;
    static constexpr std::int16_t STORY_SESSION_KEY_DISCORDANCE = 15011, STORY_USE_SKIPTICKET_AND_SPITEM = 15022,
                                  LACK_OF_TRAIN_PLAY_TIME = 15032, TRAIN_MAX_RECOVER_COUNT = 15035,
                                  TRAIN_PLAYTIMES_REMAINING = 15038, NO_CURRENT_RANKING_EVENT = 15052,
                                  RANKING_EVENT_LACK_OF_SCORE = 15055, RANKING_EVENT_REWARD_GAIN_SETTLED = 15056;
    static constexpr std::int16_t USER_CHARACTER_NOTFOUND = 16003, EQUIPMENT_NOTFOUND = 16006,
                                  EQUIPMENT_UNLOCKSLOT_NOTFOUND = 16007, BOOSTBOAD_LOCKED = 16012,
                                  PARTY_NOT_FOUND = 16022, LOCKED_EQUIPMENT = 16030;
    static constexpr std::int16_t GASHA_DRAW_LIMIT = 18007;
    static constexpr std::int16_t FRIEND_NOT_EXIST_USER = 18200, FRIEND_SEARCH_NOT_FOUND = 18201,
                                  FRIEND_REQUEST_OWN = 18203, FRIEND_REQUEST_ALREADY_FRIEND = 18213,
                                  FRIEND_NOT_EXIST_REQUEST = 18214, FRIEND_DISSOLVE_NOT_FRIEND_OWN = 18218;
    static constexpr std::int16_t RATING_SESSION_KEY_DISCORDANCE = 18305, ALERT_NO_HISTORY = 18400,
                                  ALREADY_ALERTED = 18401, LACK_OF_ONLINE_STAMINA = 18410,
                                  ONLINE_STAMINA_IS_FULL = 18411;
    static constexpr std::int16_t CANNOT_TRADE_TRADING_ITEM = 22036, CANNOT_PURCHASE_PACKAGE_PRODUCT = 22038;
    static constexpr std::int16_t MISSION_REWARD_EXPIRED = 23010;
};

/// Why the login server refuses a command.
struct LoginStatus {
    static constexpr std::int16_t AUTHORIZATION_FAILURE = 503, NOT_FOUND = 1003, INVALID_PARAMETER = 1004;
};

}
