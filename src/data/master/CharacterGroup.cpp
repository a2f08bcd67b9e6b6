/*
 * Reads the numbered columns of a skill level by number. TimeCountsOf and ParamsOf pick the seven
 * columns of one effect, OfCosmo takes one of them, and AllCosmos does so for each count from 0 to
 * 7. The getters of Table at the end join these steps; power and critical belong to no effect and
 * go to NumberedColumn directly.
 */
#include "data/master/CharacterGroup.hpp"

#include <optional>

namespace {

using Table = character_skill_level_table::Table;

// Pointers into a level, valid only while that level lives. The place in the array stands for the
// cosmo count, so the columns must be listed from 1 to 7.
template <class Column>
using ByCosmo = std::array<const Column*, 7>;

/// Of an effect; nothing when there is no such effect.
std::optional<ByCosmo<std::int16_t>> TimeCountsOf(const Table& level, int effectIndex) {
    switch (effectIndex) {
    case 1:
        return {{&level.time_count1, &level.time_count2, &level.time_count3, &level.time_count4, &level.time_count5,
                 &level.time_count6, &level.time_count7}};
    case 2:
        return {{&level.time_count1_e2, &level.time_count2_e2, &level.time_count3_e2, &level.time_count4_e2,
                 &level.time_count5_e2, &level.time_count6_e2, &level.time_count7_e2}};
    case 3:
        return {{&level.time_count1_e3, &level.time_count2_e3, &level.time_count3_e3, &level.time_count4_e3,
                 &level.time_count5_e3, &level.time_count6_e3, &level.time_count7_e3}};
    case 4:
        return {{&level.time_count1_e4, &level.time_count2_e4, &level.time_count3_e4, &level.time_count4_e4,
                 &level.time_count5_e4, &level.time_count6_e4, &level.time_count7_e4}};
    case 5:
        return {{&level.time_count1_e5, &level.time_count2_e5, &level.time_count3_e5, &level.time_count4_e5,
                 &level.time_count5_e5, &level.time_count6_e5, &level.time_count7_e5}};
    default:
        return std::nullopt;
    }
}

// The same choice for the params, which are 32 bits wide where the time counts have 16. A further
// effect needs a case in both switches.
std::optional<ByCosmo<std::int32_t>> ParamsOf(const Table& level, int effectIndex) {
    switch (effectIndex) {
    case 1:
        return {
            {&level.param1, &level.param2, &level.param3, &level.param4, &level.param5, &level.param6, &level.param7}};
    case 2:
        return {{&level.param1_e2, &level.param2_e2, &level.param3_e2, &level.param4_e2, &level.param5_e2,
                 &level.param6_e2, &level.param7_e2}};
    case 3:
        return {{&level.param1_e3, &level.param2_e3, &level.param3_e3, &level.param4_e3, &level.param5_e3,
                 &level.param6_e3, &level.param7_e3}};
    case 4:
        return {{&level.param1_e4, &level.param2_e4, &level.param3_e4, &level.param4_e4, &level.param5_e4,
                 &level.param6_e4, &level.param7_e4}};
    case 5:
        return {{&level.param1_e5, &level.param2_e5, &level.param3_e5, &level.param4_e5, &level.param5_e5,
                 &level.param6_e5, &level.param7_e5}};
    default:
        return std::nullopt;
    }
}

template <class Column>
std::int32_t OfCosmo(const std::optional<ByCosmo<Column>>& columns, int cosmo) {
    // An unknown effect gives 0 here, before any column is read. Otherwise a count of 0 is asked
    // for as 1.
    return columns ? NumberedColumn(*columns, cosmo == 0 ? 1 : cosmo, Column(0)) : 0;
}

template <class Number, class Column>
std::array<Number, Table::ArrayLengthByCosmo> AllCosmos(const std::optional<ByCosmo<Column>>& columns) {
    // Has eight places for seven columns: place 0 repeats place 1, so callers can index by the
    // cosmo count itself. For an unknown effect all eight are 0.
    std::array<Number, Table::ArrayLengthByCosmo> all{};
    for (std::size_t cosmo = 0; cosmo < all.size(); cosmo++)
        all[cosmo] = Number(OfCosmo(columns, int(cosmo)));
    return all;
}

}

// Here a count of 0 is passed on as it is, and power1 goes along as the last argument where the
// effects pass 0.
std::int32_t Table::GetPower(int cosmo) const {
    return NumberedColumn(std::array{&power1, &power2, &power3, &power4, &power5, &power6, &power7}, cosmo, power1);
}

std::int32_t Table::GetCritical(int cosmo) const {
    return NumberedColumn(
        std::array{&critical1, &critical2, &critical3, &critical4, &critical5, &critical6, &critical7}, cosmo,
        critical1);
}

std::int32_t Table::GetTimeCount(int effectIndex, int cosmo) const {
    return OfCosmo(TimeCountsOf(*this, effectIndex), cosmo);
}

std::int32_t Table::GetParam(int effectIndex, int cosmo) const {
    return OfCosmo(ParamsOf(*this, effectIndex), cosmo);
}

std::array<std::int32_t, Table::ArrayLengthByCosmo> Table::TimeCountsByCosmo(int effectIndex) const {
    return AllCosmos<std::int32_t>(TimeCountsOf(*this, effectIndex));
}

// The conversion to float is exact up to 16777216; larger params may be rounded.
std::array<float, Table::ArrayLengthByCosmo> Table::ParamsByCosmo(int effectIndex) const {
    return AllCosmos<float>(ParamsOf(*this, effectIndex));
}
