/*
 * Sends the login messages through writing and reading, and pins the bytes of one request.
 */
#include "protocol/RoundTrip.hpp"
#include "protocol/login/LoginMessages.hpp"

namespace Zephyk::Login::Api {

TEST(LoginMessages, ReadBackWhatTheyWrote) {
    ExpectRoundTrips(LoginMessages(), AllLoginMessages());
}

TEST(LoginMessages, LoginOnTheWire) {
    const RequestLoginRequest request{
        .Guid = Guid{1, 2}, .Key = Guid{3}, .ApiVersion = 19, .RegionId = "USA", .LanguageId = "en"};
    // Both Guids take sixteen bytes, and 19 becomes 13 00. "USA" is cut to two letters, 82 55 53.
    EXPECT_EQ(OnTheWire(request), "00 00 05 00 00 00 00 00 00 00 "
                                  "01 02 00 00 00 00 00 00 00 00 00 00 00 00 00 00 "
                                  "03 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 13 00 82 55 53 82 65 6E");
}

}
