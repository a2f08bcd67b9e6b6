#include "engine/core/Routine.hpp"
#include "protocol/messages/growth/CharacterMessages.hpp"
#include "protocol/messages/growth/MissionMessages.hpp"
#include "protocol/messages/growth/PartyMessages.hpp"
#include "protocol/messages/online/HistoryMessages.hpp"
#include "protocol/messages/story/RankingEventMessages.hpp"
#include "protocol/messages/story/StaminaMessages.hpp"
#include "protocol/messages/story/StoryBattleMessages.hpp"
#include "protocol/messages/story/TrainingBattleMessages.hpp"
#include "standin/DesignTables.hpp"
#include "standin/agent/Equipment.hpp"
#include "standin/agent/Items.hpp"
#include "standin/agent/Missions.hpp"
#include "standin/agent/Parties.hpp"
#include "standin/agent/RankingEvent.hpp"
#include "standin/agent/Rating.hpp"
#include "standin/agent/Stamina.hpp"
#include "standin/agent/Story.hpp"
#include "support/engine/ContentFolder.hpp"
#include "support/standin/DirectClient.hpp"

#include <gtest/gtest.h>

#include <functional>

using namespace StandIn;
using namespace Zephyk::Api;

namespace {

constexpr std::int32_t DOOR = 10100400, SECOND_TRAINING = 50020100, EXTRA_STAGE = 50001004, EVENT = 60010200,
                       COMEBACK = 60020100;

/// A player on a Monday, when the second training is closed.
struct Monday : DirectClient {
    Monday() {
        while (RankingEvent::MondayOf(GameDay(world.Now())) != GameDay(world.Now()))
            world.clockAhead += std::chrono::hours(24);
    }
};

std::int32_t BattleWith(std::string_view column, const std::function<bool(std::int64_t)>& fits) {
    for (const DesignRow& row : DesignTable("StoryGroup", "story_master"))
        if (fits(row[column]))
            return std::int32_t(row["story_master_id"]);
    throw std::runtime_error("no battle has such a " + std::string(column));
}

/// Has won the battle, with these challenges, and has a ticket.
void Complete(DirectClient& client, const char* challenges) {
    constexpr std::int32_t CLEAR = 2;
    client.player.Get<Items>().counts[{ItemCategory::SKIP_TICKET, 0}] = 1;
    client.player.Get<Story>().battles[DOOR] = {.storyMasterId = DOOR,
                                                .currentStoryProgressStatus = CLEAR,
                                                .currentChallengeDetailIdList = challenges,
                                                .beforeChallengeDetailIdList = challenges};
}

/// Clients that leave out a check hear of it, and nothing is paid.
TEST(Refusals, KeepBattlesOfTheStoryThatNobodyIsOffered) {
    const std::int32_t limited = BattleWith("try_count_max_day", [](std::int64_t most) { return most > 0; });
    const std::int32_t lesson = BattleWith("skip_ticket_use_enable", [](std::int64_t isOn) { return isOn == 0; });
    struct Case {
        std::int16_t status;
        PlayStoryBattleRequest request;
        std::function<void(DirectClient&)> prepare = [](DirectClient&) {};
    };
    const std::vector<Case> cases{
        {0, {.storyId = DOOR}},
        {0,
         {.storyId = SECOND_TRAINING},
         [](DirectClient& client) {
             EXPECT_EQ(
                 client.Ask<OpenStoryBattleResponse>(OpenStoryBattleRequest{.trainCategoryId = 2002}).resultStatus, 0);
         }},
        {StatusCode::ERROR_TRAIN_GROUP_CLOSED, {.storyId = SECOND_TRAINING}},
        {StatusCode::ERROR_STORY_TRY_COUNT_OVER_DAY,
         {.storyId = limited},
         [limited](DirectClient& client) {
             client.player.Get<Story>().battles[limited] = {.tryCountDay = 99, .updateDate = client.world.Now()};
         }},
        {0,
         {.storyId = limited},
         [limited](DirectClient& client) {
             client.player.Get<Story>().battles[limited] = {.tryCountDay = 99, .updateDate = client.world.Now() - DAY};
         }},
        {StatusCode::ERROR_RANKING_EVENT_LACK_OF_EXPT, {.storyId = EXTRA_STAGE}},
        {StatusCode::ERROR_STORY_SALLY_CHARACTER_REPEATED, {.storyId = DOOR, .sallyCharacter2Id = 1}},
        {StatusCode::ERROR_USER_CHARACTER_NOTFOUND, {.storyId = DOOR, .sallyCharacter2Id = 24}},
        {StatusCode::ERROR_STORY_SKIPTICKET_DISABLE, {.storyId = lesson, .useSkipTicket = 1}},
        {StatusCode::ERROR_STORY_SKIPTICKET_NOTCOMPLETE, {.storyId = DOOR, .useSkipTicket = 1}},
        {StatusCode::ERROR_STORY_SKIPTICKET_NOTCOMPLETE,
         {.storyId = DOOR, .useSkipTicket = 1},
         [](DirectClient& client) { Complete(client, "0000110"); }},
        {0, {.storyId = DOOR, .useSkipTicket = 1}, [](DirectClient& client) { Complete(client, "0000111"); }},
        {StatusCode::ERROR_STORY_PERIOD_OUTSIDE,
         {.storyId = EVENT},
         [](DirectClient& client) { client.world.clockAhead += std::chrono::years(90); }},
        {StatusCode::ERROR_COMEBACK_EVENT_PERIOD_OUTSIDE, {.storyId = COMEBACK}},
        {StatusCode::ERROR_MAINTENANCE_MAINSTORY,
         {.storyId = DOOR},
         [](DirectClient& client) { client.world.closedStories = {StoryType::Episode}; }},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.status);
        Monday client;
        one.prepare(client);
        PlayStoryBattleRequest request = one.request;
        request.sallyCharacter1Id = 1;
        request.sallyCharacter2Id = request.sallyCharacter2Id > 0 ? request.sallyCharacter2Id : -1;
        request.sallyCharacter3Id = request.specialItemId = -1;
        EXPECT_EQ(client.Ask<PlayStoryBattleResponse>(request).resultStatus, one.status);
        if (one.status != 0)
            EXPECT_EQ(client.player.Get<Stamina>().fullAt, 0);
    }
}

TEST(Refusals, EndWhereTheTablesSetNoLimit) {
    constexpr std::int32_t USES = 7, CATEGORY = 2002;
    const auto pay = [&](std::int64_t limit) {
        Content tables(CONTENT_FOLDER);
        const auto change = [&](const std::string& file, const std::string& from, const std::string& to) {
            std::string text = tables.Read(file);
            for (std::size_t at = text.find(from); at != text.npos; at = text.find(from, at + to.size()))
                text.replace(at, from.size(), to);
            tables.Add(file, text);
        };
        change("master/SettingGroup/common_setting.json", R"("st_recover_count_limit", "value": "5")",
               R"("st_recover_count_limit", "value": ")" + std::to_string(std::max<std::int64_t>(limit, 0)) + "\"");
        change("master/StoryGroup/story_train_group.json", R"("open_stone_limit": 3)",
               R"("open_stone_limit": )" + std::to_string(limit));
        SetDesignContent(tables);
        const Finally restored([] { SetDesignContent(Content(CONTENT_FOLDER)); });
        Monday client;
        client.player.Get<Items>().stones.freeStone = 1'000;
        std::int64_t nonce = 0;
        std::pair<int, int> done;
        for (int use = 0; use < USES; use++) {
            client.player.Get<Stamina>().fullAt = client.world.Now() + DAY;
            done.first += client.Ask<RecoverStaminaResponse>(RecoverStaminaRequest{.isUseStone = 1, .nonce = ++nonce})
                              .resultStatus == 0;
            client.player.Get<Story>().trainCategories[CATEGORY].ExpireDate = 0;
            done.second += client
                               .Ask<OpenStoryBattleResponse>(OpenStoryBattleRequest{
                                   .trainCategoryId = CATEGORY, .isUseStone = 1, .nonce = ++nonce})
                               .resultStatus == 0;
        }
        return done;
    };
    EXPECT_EQ(pay(2), std::pair(2, 2));
    EXPECT_EQ(pay(-1), std::pair(USES, USES));
}

TEST(Refusals, KeepRewardsToOneForEachDeed) {
    constexpr std::int32_t FIRST_SCORE = 1;
    Monday client;
    Missions::Of(client.player).Count(MissionCondition::BattlesWon, 100, -1);
    const std::int32_t mission =
        client.Ask<GetCompletedMissionResponse>(GetCompletedMissionRequest()).completedMissionIdList.at(0);
    client.player.Get<RankingEvent>().scores[GameDay(client.world.Now())] = 1'000'000;
    RankingEvent::Of(client.player);
    for (const bool isTwice : {true, false}) {
        const auto ids = [isTwice](std::int32_t id) { return std::vector(isTwice ? 2U : 1U, id); };
        EXPECT_EQ(
            client.Ask<GetMissionRewardResponse>(GetMissionRewardRequest{.missionIdList = ids(mission), .nonce = 1})
                .resultStatus,
            isTwice ? StatusCode::ERROR_MISSION_REWARD_GAIN_LIMIT_OVER : 0);
        EXPECT_EQ(client
                      .Ask<GetRankingEventTotalScoreRewardResponse>(
                          GetRankingEventTotalScoreRewardRequest{.rewardIdList = ids(FIRST_SCORE), .nonce = 2})
                      .resultStatus,
                  isTwice ? StatusCode::ERROR_RANKING_EVENT_REWARD_GAIN_SETTLED : 0);
    }
}

TEST(Refusals, KeepBooksThatTeachNothing) {
    Monday client;
    client.player.Get<Items>().counts[{ItemCategory::EXP, 1}] = 1'000'000;
    const auto train = [&client](std::int32_t books) {
        return client
            .Ask<IncreaseCharaexpResponse>(
                IncreaseCharaexpRequest{.characterId = 1, .consumingCharaexpMaterials = {{1, books}}, .nonce = books})
            .resultStatus;
    };
    EXPECT_EQ(train(900'000), 0);
    EXPECT_EQ(train(1), StatusCode::ERROR_CHARACTER_LEVEL_MAX);
    const int left = client.player.Get<Items>().counts[{ItemCategory::EXP, 1}];
    EXPECT_EQ(left, 100'000);
}

TEST(Refusals, KeepPartiesWhole) {
    constexpr std::int64_t PIECE = 1001;
    Monday client;
    const PartyInfo before = client.player.Get<Parties>().Find(0);
    const auto change = [&](const std::function<void(PartyInfo&)>& edit) {
        PartyInfo party = before;
        edit(party);
        return client.Ask<UpdatePartyInfoResponse>(UpdatePartyInfoRequest{.partyInfo = party}).resultStatus;
    };
    EXPECT_EQ(change([](PartyInfo& party) { party.partyCharacters[1].characterId = 1; }),
              StatusCode::ERROR_CHARACTER_DUPLICATION);
    EXPECT_EQ(change([](PartyInfo& party) { party.partyCharacters[1].characterId = 24; }),
              StatusCode::ERROR_USER_CHARACTER_NOTFOUND);
    EXPECT_EQ(change([](PartyInfo& party) {
                  for (PartyCharacterEquipmentInfo& member : party.partyCharacters)
                      member.equipmentInsIds[0] = PIECE;
              }),
              StatusCode::ERROR_SAME_INSID_FOUND);
    EXPECT_EQ(change([](PartyInfo& party) { party.partyName = "  "; }), StatusCode::ERROR_ILLEGAL_PARTY_NAME);
    EXPECT_EQ(client.player.Get<Parties>().Find(0).partyCharacters[1].characterId, 2);
    EXPECT_EQ(change([](PartyInfo& party) { std::swap(party.partyCharacters[0], party.partyCharacters[1]); }), 0);
}

/// Such pieces can only be won. They have no ability, and nobody has the element that they ask for.
TEST(Refusals, KeepPiecesToThoseWhomTheySuit) {
    Content tables(CONTENT_FOLDER);
    tables.Add("master/ItemGroup/item_equipment.json",
               R"([{"rows": 6, "item_id": [1, 1], "slot1_ability_table_id": -1, "cond_element_id_a1": 5}])");
    SetDesignContent(tables);
    const Finally restored([] { SetDesignContent(Content(CONTENT_FOLDER)); });
    Monday client;
    const EquipmentInfo piece = client.player.Get<Equipment>().Add(1);
    EXPECT_EQ(piece.slot1AbilityId, -1);
    PartyInfo party = client.player.Get<Parties>().Find(0);
    party.partyCharacters[0].equipmentInsIds[0] = piece.equipmentInsId;
    EXPECT_EQ(client.Ask<UpdatePartyInfoResponse>(UpdatePartyInfoRequest{.partyInfo = party}).resultStatus,
              StatusCode::ERROR_CONDITION_UNMATCH);
}

TEST(Refusals, KeepRatedBattlesBetweenPlayersWithTheirOwnCharacters) {
    Monday client;
    const auto play = [&](std::int64_t enemy, std::int16_t character) {
        const auto info = client.Ask<GetRatingBattleInfoResponse>(GetRatingBattleInfoRequest());
        return client
            .Ask<PlayRatingBattleResponse>(PlayRatingBattleRequest{.sessionInfo = info.sessionInfo,
                                                                   .enemyUid = enemy,
                                                                   .myCharacterIdList = {character},
                                                                   .nonce = enemy * 100 + character})
            .resultStatus;
    };
    EXPECT_EQ(play(client.player.Uid(), 1), StatusCode::ERROR_ENEMY_UID_OWN);
    EXPECT_EQ(play(2, 24), StatusCode::ERROR_RATING_NO_HAVE_CHARACTER);
    EXPECT_EQ(client.player.Get<Rating>().fullAt, 0) << "nothing is paid";
    EXPECT_EQ(play(2, 1), 0);
    constexpr std::uint8_t EMPTY = 6;
    for (const std::int16_t status :
         {client.Ask<GetRatingBattleInfoResponse>(GetRatingBattleInfoRequest{.partyId = EMPTY}).resultStatus,
          client.Ask<PlayFriendBattleResponse>(PlayFriendBattleRequest{.enemyUid = 2, .partyId = EMPTY}).resultStatus})
        EXPECT_EQ(status, StatusCode::ERROR_RATING_NO_PARTY_CHARA_USE);
}

TEST(Refusals, KeepTheComputerFromBeingReported) {
    Monday client;
    client.player.Get<Rating>().history = {{.userOnlineBattleId = 1, .enemyUserId = -7}};
    EXPECT_EQ(client.Ask<AlertUserResponse>(AlertUserRequest{.userOnlineBattleId = 1}).resultStatus,
              StatusCode::ERROR_CANNOT_ALERT_CPU_PLAYER);
}

}
