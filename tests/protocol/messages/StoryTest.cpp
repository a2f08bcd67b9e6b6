/*
 * Sends the story, stamina, event and training battle messages through writing and reading, and
 * pins the bytes of one battle result.
 */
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

TEST(StoryMessages, WonBattleOnTheWire) {
    const GetResultStoryBattleRequest request{.battleResultKbn = 1,
                                              .challengeDetailIdField = 101,
                                              .missionUploadPageCnt = 2,
                                              .rankingEventBattleRequest = {.totalScore = 7, .totalPower = 5000},
                                              .nonce = 500};
    // The order is that of the fields: 01, then 101 as 65 00 00 00, 80 for an empty value and 2 in
    // four bytes. The nested request follows without a marker or length: it starts with the 7, its
    // unset fields are written as zeros, and 5000 is 88 13 00 00. The nonce comes last.
    EXPECT_EQ(OnTheWire(request), "50 11 05 00 00 00 00 00 00 00 01 65 00 00 00 80 02 00 00 00 "
                                  "07 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 "
                                  "88 13 00 00 F4 01 00 00 00 00 00 00");
}

}
