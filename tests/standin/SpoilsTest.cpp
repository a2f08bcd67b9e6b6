#include "protocol/messages/story/StoryBattleMessages.hpp"
#include "standin/agent/Items.hpp"
#include "support/standin/DirectClient.hpp"

#include <gtest/gtest.h>

using namespace StandIn;
using namespace Zephyk::Api;

namespace {

/// What one victory adds to the item.
std::int32_t Gain(std::int32_t storyId, ItemCategory category, std::int32_t itemId) {
    DirectClient client;
    const auto play = client.Ask<PlayStoryBattleResponse>(PlayStoryBattleRequest{.storyId = storyId,
                                                                                 .partyId = 1,
                                                                                 .sallyCharacter1Id = 1,
                                                                                 .sallyCharacter2Id = -1,
                                                                                 .sallyCharacter3Id = -1,
                                                                                 .specialItemId = -1,
                                                                                 .nonce = 1});
    EXPECT_EQ(play.resultStatus, 0) << storyId;
    std::int32_t& count = client.player.Get<Items>().counts[{category, itemId}];
    const std::int32_t before = count;
    client.Ask<GetResultStoryBattleResponse>(
        GetResultStoryBattleRequest{.battleResultKbn = 1, .sessionInfo = play.sessionInfo, .nonce = 2});
    return count - before;
}

TEST(Spoils, GrowWithTheDifficultyAndWithEvents) {
    constexpr std::int32_t DOOR = 10100400, FELT = 2, LAST_BUN = 60010300, RIBBONS = 1;
    EXPECT_EQ(Gain(DOOR, ItemCategory::GenericMaterial, FELT), 1);
    EXPECT_EQ(Gain(DOOR + 1, ItemCategory::GenericMaterial, FELT), 2);
    EXPECT_EQ(Gain(DOOR + 3, ItemCategory::GenericMaterial, FELT), 6);
    EXPECT_EQ(Gain(LAST_BUN, ItemCategory::EventPoint, RIBBONS), 30);
}

}
