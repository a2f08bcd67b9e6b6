#include "protocol/messages/account/LoginBonusMessages.hpp"
#include "protocol/messages/shop/PackageMessages.hpp"
#include "protocol/messages/story/RankingEventMessages.hpp"
#include "protocol/messages/story/StoryBattleMessages.hpp"
#include "standin/agent/Items.hpp"
#include "standin/agent/Missions.hpp"
#include "standin/agent/Neighbours.hpp"
#include "standin/agent/Parties.hpp"
#include "standin/agent/Presents.hpp"
#include "standin/agent/Rewards.hpp"
#include "standin/agent/Stamina.hpp"
#include "standin/agent/Story.hpp"
#include "support/standin/DirectClient.hpp"

#include <gtest/gtest.h>

using namespace StandIn;
using namespace Zephyk::Api;

namespace {

constexpr std::int32_t DOOR = 10100400;

std::int64_t NewNonce() {
    static std::int64_t last = 0;
    return ++last;
}

SessionInfo Play(DirectClient& client, std::int32_t storyId) {
    const auto play = client.Ask<PlayStoryBattleResponse>(PlayStoryBattleRequest{.storyId = storyId,
                                                                                 .partyId = 1,
                                                                                 .sallyCharacter1Id = 1,
                                                                                 .sallyCharacter2Id = -1,
                                                                                 .sallyCharacter3Id = -1,
                                                                                 .specialItemId = -1,
                                                                                 .nonce = NewNonce()});
    EXPECT_EQ(play.resultStatus, 0) << storyId;
    return play.sessionInfo;
}

GetResultStoryBattleResponse Win(DirectClient& client, std::int32_t storyId, std::int32_t score = 0) {
    const SessionInfo session = Play(client, storyId);
    GetResultStoryBattleRequest result{.battleResultKbn = 1, .sessionInfo = session, .nonce = NewNonce()};
    result.rankingEventBattleRequest.totalScore = score;
    return client.Ask<GetResultStoryBattleResponse>(result);
}

/// What one victory adds to the item.
std::int32_t Gain(std::int32_t storyId, ItemCategory::Type category, std::int32_t itemId) {
    DirectClient client;
    std::int32_t& count = client.player.Get<Items>().counts[{category, itemId}];
    const std::int32_t before = count;
    Win(client, storyId);
    return count - before;
}

TEST(Spoils, GrowWithTheDifficultyAndWithEvents) {
    constexpr std::int32_t FELT = 2, LAST_BUN = 60010300, RIBBONS = 1;
    EXPECT_EQ(Gain(DOOR, ItemCategory::GENERIC_MATERIAL, FELT), 1);
    EXPECT_EQ(Gain(DOOR + 1, ItemCategory::GENERIC_MATERIAL, FELT), 2);
    EXPECT_EQ(Gain(DOOR + 3, ItemCategory::GENERIC_MATERIAL, FELT), 6);
    EXPECT_EQ(Gain(LAST_BUN, ItemCategory::EVENT_POINT, RIBBONS), 30);
}

/// Who has done it once may do it again, for nothing.
TEST(Spoils, OfALessonComeOnce) {
    constexpr std::int32_t LESSON = 1010, WIN_A_BATTLE = 102;
    DirectClient client;
    const Items& items = client.player.Get<Items>();
    Win(client, LESSON);
    const std::int64_t buttons = items.zeny;
    const auto counts = items.counts;
    EXPECT_TRUE(Win(client, LESSON).storyBattleBasicReward.empty());
    EXPECT_EQ(items.zeny, buttons);
    EXPECT_EQ(items.counts, counts);
    EXPECT_EQ(Missions::Of(client.player).progress[WIN_A_BATTLE], 1);
}

TEST(Spoils, SomeMissionsAskForVictoriesInTheirEvent) {
    constexpr std::int32_t IN_THE_STORM = 601, IN_THE_BAKERY = 301, STAGE = 50001000, DOUGH = 60010100;
    DirectClient client;
    auto& progress = Missions::Of(client.player).progress;
    Win(client, DOOR);
    EXPECT_EQ(progress[IN_THE_STORM] + progress[IN_THE_BAKERY], 0);
    Win(client, STAGE);
    EXPECT_EQ(progress[IN_THE_STORM], 1);
    Win(client, DOUGH);
    EXPECT_EQ(progress[IN_THE_BAKERY], 1);
}

/// And the reply tells it, for the client asks for the list only once.
TEST(Friends, BringTheirPhraseWhenTheyJoin) {
    constexpr std::int32_t GIL = 7;
    DirectClient client;
    const RewardResult joined = Give(client.player, {ItemCategory::SHARD, GIL, 100});
    const auto phrase = std::ranges::find(joined.itemInsList, ItemCategory::ASSIST_PHRASE,
                                          [](const ItemIns& one) { return std::int16_t(one.itemType); });
    ASSERT_NE(phrase, joined.itemInsList.end());
    EXPECT_EQ(phrase->itemId, GIL - 1);
    EXPECT_EQ(client.player.Get<Items>().IdsOf(ItemCategory::ASSIST_PHRASE).size(), 7U) << "and the first six";
}

TEST(Friends, SeeTheFirstOfAPartyWhereverHeStands) {
    DirectClient client;
    auto& places = client.player.Get<Parties>().parties.front().partyCharacters;
    for (auto& place : places)
        place.characterId = Parties::NOBODY;
    places[1].characterId = 3;
    places[2].characterId = 2;
    EXPECT_EQ(Describe<UserInfo>(client.player, 0).characterId, 3);
}

TEST(Rankings, ShowThePartyThatMadeTheScore) {
    constexpr std::int32_t STAGE = 50001000, SCORE = 4'000;
    DirectClient client;
    PartyInfo& party = client.player.Get<Parties>().Find(1);
    party.partyCharacters.front().characterId = 1;
    Win(client, STAGE, SCORE);
    party.partyCharacters.front().characterId = 2;
    const GetRankingEventBestScoreRankingRequest ranking{.page = 1};
    const auto best = client.Ask<GetRankingEventBestScoreRankingResponse>(ranking);
    ASSERT_EQ(best.entryList.size(), 1U);
    EXPECT_EQ(best.entryList[0].bestScore, SCORE);
    EXPECT_EQ(best.entryList[0].battleCharacterList.front().characterId, 1);
    client.world.clockAhead += std::chrono::days(7);
    EXPECT_TRUE(client.Ask<GetRankingEventBestScoreRankingResponse>(ranking).entryList.empty()) << "he hasn't come";
}

/// They stay in the box, in case the publisher puts them back into his tables.
TEST(Presents, OfWhatNoTableKnowsDontKeepTheOthersBack) {
    constexpr std::int32_t GONE = 9'999;
    DirectClient client;
    Presents& presents = client.player.Get<Presents>();
    for (const Item& item : {Item{ItemCategory::STONE, 0, 5}, Item{ItemCategory::GENERIC_MATERIAL, GONE, 1},
                             Item{ItemCategory::EQUIPMENT, GONE, 1}, Item{ItemCategory::ZENY, 0, 7}})
        presents.Add(item);
    const auto reply = client.Ask<ReceivePresentBoxResponse>(ReceivePresentBoxRequest{.presentBoxIds = {1, 2, 3, 4}});
    std::vector<std::int16_t> results;
    for (const auto& given : reply.givenItemList)
        results.push_back(given.resultCode);
    constexpr std::int16_t NOT_GIVEN = StatusCode::ERROR_GIVE_ITEMS;
    EXPECT_EQ(results, (std::vector<std::int16_t>{0, NOT_GIVEN, NOT_GIVEN, 0}));
    EXPECT_EQ(presents.waiting.size(), 2U);
}

/// The publisher has taken its event out of the tables while it was fought.
TEST(Spoils, ABattleThatIsGoneCostsNothing) {
    DirectClient client;
    const auto stamina = [&client] { return client.player.Get<Stamina>().Current(client.player.Now()); };
    const std::int32_t before = stamina();
    const SessionInfo session = Play(client, DOOR);
    EXPECT_LT(stamina(), before);
    client.player.Get<Story>().battle.storyId = 4711;
    const GetResultStoryBattleRequest result{.battleResultKbn = 1, .sessionInfo = session, .nonce = NewNonce()};
    EXPECT_EQ(client.Ask<GetResultStoryBattleResponse>(result).resultStatus, StatusCode::ERROR_STORY_PERIOD_OUTSIDE);
    EXPECT_EQ(stamina(), before);
}

}
