#include "protocol/RoundTrip.hpp"
#include "protocol/login/LoginMessages.hpp"

namespace Zephyk::Login::Api {

TEST(LoginMessages, ReadBackWhatTheyWrote) {
    ExpectRoundTrips(LoginMessages(), AllLoginMessages());
}

}
