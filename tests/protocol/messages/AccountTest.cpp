/*
 * Sends the account messages through writing and reading, and pins the exact bytes of one login
 * request.
 */
#include "protocol/RoundTrip.hpp"
#include "protocol/api/AgentMessages.hpp"
#include "protocol/messages/account/AccountMessages.hpp"
#include "protocol/messages/account/ConventionMessages.hpp"
#include "protocol/messages/account/LoginBonusMessages.hpp"
#include "protocol/messages/account/PossessionMessages.hpp"
#include "protocol/messages/account/SettingMessages.hpp"

namespace Zephyk::Api {

TEST(AccountMessages, ReadBackWhatTheyWrote) {
    ExpectRoundTrips(AgentMessages(), AccountMessages());
    ExpectRoundTrips(AgentMessages(), ConventionMessages());
    ExpectRoundTrips(AgentMessages(), LoginBonusMessages());
    ExpectRoundTrips(AgentMessages(), PossessionMessages());
    ExpectRoundTrips(AgentMessages(), SettingMessages());
}

TEST(AccountMessages, LoginOnTheWire) {
    const LoginUserRequest request{
        .romType = 1, .platformId = 1, .platformUserId = "abc", .countryCode = "JP", .currencyCode = "JPY"};
    // After ten bytes of header come the two numbers, a byte each. A text starts with 80 plus its
    // length, so "abc" is 83 61 62 63, and the last 80 is an empty value of a field not set here.
    EXPECT_EQ(OnTheWire(request), "17 10 05 00 00 00 00 00 00 00 01 01 83 61 62 63 82 4A 50 83 4A 50 59 80");
}

}
