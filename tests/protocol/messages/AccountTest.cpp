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

}
