#include "protocol/RoundTrip.hpp"
#include "protocol/api/AgentMessages.hpp"
#include "protocol/messages/story/RankingEventMessages.hpp"
#include "protocol/messages/story/StaminaMessages.hpp"
#include "protocol/messages/story/StoryBattleMessages.hpp"
#include "protocol/messages/story/StoryMessages.hpp"
#include "protocol/messages/story/TrainingBattleMessages.hpp"

namespace Zephyk::Api {

TEST(StoryMessages, ReadBackWhatTheyWrote) {
    ExpectRoundTrips(AgentMessages(), RankingEventMessages());
    ExpectRoundTrips(AgentMessages(), StaminaMessages());
    ExpectRoundTrips(AgentMessages(), StoryBattleMessages());
    ExpectRoundTrips(AgentMessages(), StoryMessages());
    ExpectRoundTrips(AgentMessages(), TrainingBattleMessages());
}

}
