/*
 * Sends the shop, home, package, gasha and trading messages through writing and reading, and pins
 * the bytes of one trade.
 */
#include "protocol/RoundTrip.hpp"
#include "protocol/api/AgentMessages.hpp"
#include "protocol/messages/shop/GashaMessages.hpp"
#include "protocol/messages/shop/HomeMessages.hpp"
#include "protocol/messages/shop/PackageMessages.hpp"
#include "protocol/messages/shop/ShopMessages.hpp"
#include "protocol/messages/shop/TradingMessages.hpp"

namespace Zephyk::Api {

TEST(ShopMessages, ReadBackWhatTheyWrote) {
    ExpectRoundTrips(AgentMessages(), GashaMessages());
    ExpectRoundTrips(AgentMessages(), HomeMessages());
    ExpectRoundTrips(AgentMessages(), PackageMessages());
    ExpectRoundTrips(AgentMessages(), ShopMessages());
    ExpectRoundTrips(AgentMessages(), TradingMessages());
}

TEST(ShopMessages, TradeOnTheWire) {
    const TradeItemRequest request{.tradingItemId = 301, .tradingCount = 2, .nonce = 500};
    // Numbers have fixed widths, lowest byte first: 301 is 2D 01 00 00, the count takes four bytes
    // too, and the nonce 500 takes eight, from F4 01.
    EXPECT_EQ(OnTheWire(request), "13 15 05 00 00 00 00 00 00 00 2D 01 00 00 02 00 00 00 F4 01 00 00 00 00 00 00");
}

}
