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

}
