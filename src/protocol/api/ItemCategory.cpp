#include "protocol/api/ItemCategory.hpp"

#include <algorithm>
#include <array>
#include <utility>

namespace master {

std::string ItemCategory::NameOf(std::int32_t type) {
    static constexpr std::array<std::pair<std::int32_t, const char*>, 21> NAMES{{
        {None, "None"},
        {STONE, "STONE"},
        {ZENY, "ZENY"},
        {SHARD, "SHARD"},
        {EQUIPMENT, "EQUIPMENT"},
        {EXCHANGE, "EXCHANGE"},
        {GASHA_TICKET, "GASHA_TICKET"},
        {SKIP_TICKET, "SKIP_TICKET"},
        {GENERAL, "GENERAL"},
        {GENERIC_MATERIAL, "GENERIC_MATERIAL"},
        {EXP, "EXP"},
        {EQUIP_STONE, "EQUIP_STONE"},
        {STAMINA_RECOVER, "STAMINA_RECOVER"},
        {VZ_Point, "VZ_Point"},
        {ONLINESTAMINA_RECOVER, "ONLINESTAMINA_RECOVER"},
        {ASSIST_PHRASE, "ASSIST_PHRASE"},
        {EVENT_POINT, "EVENT_POINT"},
        {MISSION_POINT, "MISSION_POINT"},
        {HONOR, "HONOR"},
        {EVENT_SPECIAL_ITEM, "EVENT_SPECIAL_ITEM"},
        {CREATE_UNIT, "CREATE_UNIT"},
    }};
    const auto* const found = std::ranges::find(NAMES, type, &std::pair<std::int32_t, const char*>::first);
    return found == NAMES.end() ? std::to_string(type) : found->second;
}

}
