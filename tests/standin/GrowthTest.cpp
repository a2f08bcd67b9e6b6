#include "protocol/messages/growth/CharacterMessages.hpp"
#include "protocol/messages/story/StoryBattleMessages.hpp"
#include "standin/DesignTables.hpp"
#include "standin/agent/Characters.hpp"
#include "standin/agent/Items.hpp"
#include "standin/agent/Stamina.hpp"
#include "support/standin/DirectClient.hpp"

#include <gtest/gtest.h>

using namespace StandIn;
using namespace Zephyk::Api;

namespace {

/// A player who has just begun wins with three friends, and they share what he wins.
class GrowthTest : public testing::Test {
protected:
    static constexpr std::array<std::int32_t, 3> FRIENDS{1, 2, 3};

    static std::vector<std::int32_t> Battles() {
        std::vector<std::int32_t> ids;
        for (const DesignRow& row : DesignTable("StoryGroup", "story_main"))
            ids.push_back(std::int32_t(row["story_master_normal_id"]));
        return ids;
    }

    void Win(std::int32_t battle) {
        client.player.Get<Stamina>() = {}; // he waits, or drinks
        const auto play = client.Ask<PlayStoryBattleResponse>(PlayStoryBattleRequest{.storyId = battle,
                                                                                     .partyId = 1,
                                                                                     .sallyCharacter1Id = FRIENDS[0],
                                                                                     .sallyCharacter2Id = FRIENDS[1],
                                                                                     .sallyCharacter3Id = FRIENDS[2],
                                                                                     .specialItemId = -1,
                                                                                     .nonce = ++nonce});
        ASSERT_EQ(play.resultStatus, 0) << battle;
        client.Ask<GetResultStoryBattleResponse>(
            GetResultStoryBattleRequest{.battleResultKbn = 1, .sessionInfo = play.sessionInfo, .nonce = ++nonce});
    }

    static std::int64_t EnemyLevel(std::int32_t battle) {
        const DesignRow party =
            FindDesign("StoryGroup", "story_party", "story_party_id",
                       FindDesign("StoryGroup", "story_master", "story_master_id", battle)["enemy_story_party_id"]);
        return FindDesign("StoryGroup", "story_character_master", "story_character_id",
                          party["story_party_story_character1_id"])["story_character_level"];
    }

    std::int32_t Level() { return client.player.Get<Characters>().Find(FRIENDS.back()).charaLevel; }

    void Study() {
        std::vector<UserItem> books;
        for (const auto& [item, count] : client.player.Get<Items>().counts)
            if (item.first == ItemCategory::EXP && count >= std::int32_t(FRIENDS.size()))
                books.push_back({item.second, count / std::int32_t(FRIENDS.size())});
        for (const std::int32_t id : FRIENDS)
            client.Ask<IncreaseCharaexpResponse>(IncreaseCharaexpRequest{
                .characterId = std::int16_t(id), .consumingCharaexpMaterials = books, .nonce = ++nonce});
    }

    DirectClient client;
    std::int64_t nonce = 0;
};

/// Without any books, too: who forgets them isn't stopped.
TEST_F(GrowthTest, AFirstEveningOfWinsIsNeverAWall) {
    constexpr std::int64_t FIRST_KITE = 4'800, FIRST_PIECES = 3 * 2'000;
    for (const std::int32_t battle : Battles()) {
        EXPECT_GE(Level() + 3, EnemyLevel(battle)) << battle;
        Win(battle);
    }
    EXPECT_EQ(Level(), 43);
    EXPECT_GT(client.player.Get<Items>().zeny, FIRST_KITE + FIRST_PIECES);
    EXPECT_LT(client.player.Get<Items>().zeny, 3 * FIRST_KITE) << "there is a reason to choose";
    Study();
    EXPECT_EQ(Level(), 49);
    constexpr int REST_OF_THE_EVENING = 20;
    for (int i = 0; i < REST_OF_THE_EVENING; i++)
        Win(Battles().back());
    Study();
    EXPECT_GE(Level(), 95);
    EXPECT_LE(Level(), 100) << "the first class ends there";
}

TEST(Skills, CostAsManyWinsAsTheyShould) {
    constexpr int TABLE = 1, LEVEL = 10, WINS = 45;
    std::int64_t materials = 0; // each victory at the first difficulty brings one
    for (const DesignRow& row : DesignTable("CharacterGroup", "character_skill_improve_item"))
        if (row["character_skill_level_table_id"] == TABLE && row["skill_level"] <= LEVEL)
            materials += row["material_item_num1"];
    EXPECT_EQ(materials, WINS);
}

}
