#pragma once

#include "data/ItemParamData.hpp"

#include <vector>

/// What some panels of a boost board cost together.
struct BoostCostData {
    std::vector<ItemParamData> cost; // materials
    std::int32_t zeny = 0, vzpt = 0;

    /// All of it, the money and the points last.
    std::vector<ItemParamData> Items() const;
};
