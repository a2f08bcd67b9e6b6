#pragma once

#include <cstdint>
#include <map>
#include <string>

namespace master {

/// An item is named by its category and its id in there.
struct ItemCategory {
    enum Type : std::int32_t {
        None = 0,
        STONE = 1,
        ZENY = 2,
        SHARD = 3,
        EQUIPMENT = 7,
        EXCHANGE = 8,
        GASHA_TICKET = 9,
        SKIP_TICKET = 17,
        GENERAL = 19,
        GENERIC_MATERIAL = 20,
        EXP = 21,
        EQUIP_STONE = 22,
        STAMINA_RECOVER = 23,
        VZ_Point = 24,
        ONLINESTAMINA_RECOVER = 25,
        ASSIST_PHRASE = 26,
        EVENT_POINT = 27,
        MISSION_POINT = 28,
        HONOR = 29,
        EVENT_SPECIAL_ITEM = 30,
        CREATE_UNIT = 103 // who has come with the first shards
    };

    /// What a material is for.
    enum class GenericSubType {
        None,
        EquipCreate,
        EquipEnhance,
        SkillEnhance,
        MoneyExchange,
        BoardMaterial,
        Count // of the kinds
    };

    /// As it is written above; of an unknown category its number.
    static std::string NameOf(std::int32_t type);
    /// The design table of the items of each kind that has one.
    static const std::map<std::int64_t, std::string>& Tables();
};

}
