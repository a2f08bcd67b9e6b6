#pragma once

#include "engine/math/Fields.hpp"
#include "engine/records/Digest.hpp"
#include "engine/records/Json.hpp"

#include <cstdint>
#include <map>
#include <string>

namespace StandIn {

/// What things cost when the player looked at them last, and what he gets for it. He is asked before he pays, and the
/// publisher may change both meanwhile.
struct SeenPrices {
    enum class Of : std::uint8_t { Packages, Trades, Reshuffling, Draws };

    std::map<std::int32_t, std::map<std::int64_t, std::int64_t>> prices; // by kind and number
    std::map<std::int32_t, std::map<std::int64_t, std::string>> goods;   // their digests
    FIELDS(prices, goods)

    void See(Of kind, std::int64_t id, std::int64_t price, const Json& bought = {}) {
        prices[std::int32_t(kind)][id] = price;
        goods[std::int32_t(kind)][id] = Md5Text(bought.ToString());
    }
    /// He would pay more than he has seen, or get something else.
    bool AreOver(Of kind, std::int64_t id, std::int64_t price, const Json& bought = {}) {
        auto& seen = prices[std::int32_t(kind)];
        auto& known = goods[std::int32_t(kind)];
        return (seen.contains(id) && seen[id] < price) ||
               (known.contains(id) && known[id] != Md5Text(bought.ToString()));
    }
};

}
