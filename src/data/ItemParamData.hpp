#pragma once

#include <cstdint>
#include <string>

/// A number of one item: a reward, a price, something that was gained.
struct ItemParamData {
    std::int32_t itemType = 0; // of master::ItemCategory
    std::int32_t itemId = 0;
    std::int32_t count = 0;
    std::int64_t instanseId = -1; // of one owned piece; -1 for what is only counted

    /// A place that a row of a design table doesn't use: it has no category, or -1.
    bool IsNone() const { return itemType <= 0; }
    std::string ToString() const;
};
