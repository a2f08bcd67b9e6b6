#pragma once

#include "engine/math/Fields.hpp"

#include <cstdint>
#include <map>

namespace StandIn {

/// What things cost when the player looked at them last. He is asked before he pays, and prices may rise meanwhile.
struct SeenPrices {
    enum class Of : std::uint8_t { Packages, Trades, Reshuffling, Draws };

    std::map<std::int32_t, std::map<std::int64_t, std::int64_t>> prices; // by kind and number
    FIELDS(prices)

    void See(Of kind, std::int64_t id, std::int64_t price) { prices[std::int32_t(kind)][id] = price; }
    bool AreBelow(Of kind, std::int64_t id, std::int64_t price) {
        const std::map<std::int64_t, std::int64_t>& seen = prices[std::int32_t(kind)];
        const auto known = seen.find(id);
        return known != seen.end() && known->second < price;
    }
};

}
