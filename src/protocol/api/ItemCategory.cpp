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

const std::map<std::int64_t, std::string>& ItemCategory::Tables() {
    static const std::map<std::int64_t, std::string> TABLES{
        {SHARD, "item_shard"},
        {EQUIPMENT, "item_equipment"},
        {EXCHANGE, "item_medal"},
        {GASHA_TICKET, "item_gasha_ticket"},
        {SKIP_TICKET, "item_skipticket"},
        {GENERAL, "item_general"},
        {GENERIC_MATERIAL, "item_generic_material"},
        {EXP, "item_charaexp_material"},
        {EQUIP_STONE, "item_equip_enhance_stone"},
        {STAMINA_RECOVER, "item_stamina_recover"},
        {ASSIST_PHRASE, "item_assist_phrase"},
        {EVENT_POINT, "item_event_point"},
        {HONOR, "item_honor"},
        {EVENT_SPECIAL_ITEM, "item_event_special"},
    };
    return TABLES;
}

}
