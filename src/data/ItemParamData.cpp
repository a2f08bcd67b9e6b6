#include "data/ItemParamData.hpp"

#include "data/ItemCategory.hpp"
#include "engine/format/Format.hpp"

#include <algorithm>
#include <array>
#include <utility>

namespace {

std::string NameOfCategory(std::int32_t type) {
    using master::ItemCategory;
    static constexpr std::array<std::pair<std::int32_t, const char*>, 21> NAMES{{
        {ItemCategory::None, "None"},
        {ItemCategory::STONE, "STONE"},
        {ItemCategory::ZENY, "ZENY"},
        {ItemCategory::SHARD, "SHARD"},
        {ItemCategory::EQUIPMENT, "EQUIPMENT"},
        {ItemCategory::EXCHANGE, "EXCHANGE"},
        {ItemCategory::GASHA_TICKET, "GASHA_TICKET"},
        {ItemCategory::SKIP_TICKET, "SKIP_TICKET"},
        {ItemCategory::GENERAL, "GENERAL"},
        {ItemCategory::GENERIC_MATERIAL, "GENERIC_MATERIAL"},
        {ItemCategory::EXP, "EXP"},
        {ItemCategory::EQUIP_STONE, "EQUIP_STONE"},
        {ItemCategory::STAMINA_RECOVER, "STAMINA_RECOVER"},
        {ItemCategory::VZ_Point, "VZ_Point"},
        {ItemCategory::ONLINESTAMINA_RECOVER, "ONLINESTAMINA_RECOVER"},
        {ItemCategory::ASSIST_PHRASE, "ASSIST_PHRASE"},
        {ItemCategory::EVENT_POINT, "EVENT_POINT"},
        {ItemCategory::MISSION_POINT, "MISSION_POINT"},
        {ItemCategory::HONOR, "HONOR"},
        {ItemCategory::EVENT_SPECIAL_ITEM, "EVENT_SPECIAL_ITEM"},
        {ItemCategory::CREATE_UNIT, "CREATE_UNIT"},
    }};
    const auto* const found = std::ranges::find(NAMES, type, &std::pair<std::int32_t, const char*>::first);
    return found == NAMES.end() ? std::to_string(type) : found->second;
}

}

std::string ItemParamData::ToString() const {
    return Format("Type : {0} ID : {1} count : {2}",
                  {NameOfCategory(itemType), std::int64_t(itemId), std::int64_t(count)});
}
