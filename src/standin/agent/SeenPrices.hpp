#pragma once

#include <cstdint>
#include <map>
#include <utility>

namespace StandIn {

/// What things cost when the player looked at them last, for the moment. He is asked before he pays, and prices may
/// rise meanwhile.
struct SeenPrices {
    enum class Of : std::uint8_t { Packages, Trades, Reshuffling, Draws };

    void See(Of kind, std::int64_t id, std::int64_t price) { prices[{kind, id}] = price; }
    bool AreBelow(Of kind, std::int64_t id, std::int64_t price) const {
        const auto seen = prices.find({kind, id});
        return seen != prices.end() && seen->second < price;
    }

private:
    std::map<std::pair<Of, std::int64_t>, std::int64_t> prices;
};

}
