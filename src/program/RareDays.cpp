#include "program/RareDays.hpp"

#include "standin/DesignTables.hpp"
#include "standin/agent/Characters.hpp"
#include "standin/agent/Equipment.hpp"
#include "standin/agent/Parties.hpp"
#include "standin/agent/Promotion.hpp"
#include "standin/agent/RankingEvent.hpp"
#include "standin/agent/Rating.hpp"
#include "standin/agent/Settings.hpp"
#include "standin/agent/Stamina.hpp"
#include "standin/agent/Story.hpp"

/// Of the first chapter the last battle is left, all friends are nearly at the next level, and so is the ranking event.
void RareDays::Begin() {
    constexpr std::int32_t CLEAR = 2, NEARLY = 19, FRIENDS = 115;
    const auto lock = world.Lock();
    StandIn::Player& player = world.GetPlayer(uid);
    for (const StandIn::DesignRow& battle : StandIn::DesignTable("StoryGroup", "story_main")) {
        if (battle["image_flag"] != 0)
            break;
        const auto id = std::int32_t(battle["story_master_normal_id"]);
        player.Get<StandIn::Story>().battles[id] = {.storyMasterId = id,
                                                    .currentStoryProgressStatus = CLEAR,
                                                    .currentChallengeDetailIdList = "0000000",
                                                    .beforeChallengeDetailIdList = "0000000",
                                                    .clearCountTotal = 1};
    }
    for (Zephyk::Api::CharacterInfo& character : player.Get<StandIn::Characters>().owned)
        character.friendshipPoint = FRIENDS;
    player.Get<StandIn::RankingEvent>().exPoints = NEARLY;
    player.Get<StandIn::Stamina>().tank = 0;
    player.Get<StandIn::Parties>().parties.front().partyCharacters.front().equipmentInsIds.front() =
        player.Get<StandIn::Equipment>().owned.front().equipmentInsId;
}

void RareDays::LiveThrough() {
    LoseOnceMore();
    RiseInRank();
    tour.FollowPlans();
    FindServersClosed();
}

/// After so many defeats for the same reason the game has some advice.
void RareDays::LoseOnceMore() {
    {
        const auto lock = world.Lock();
        world.GetPlayer(uid).Get<StandIn::Settings>().entries["lose_tutorial_002"] = "6";
    }
    tour.LoseBattle();
}

/// He plays on another device. Here he hears of it when he next comes to the rated battles.
void RareDays::RiseInRank() {
    using enum Zephyk::Api::BattleResultForZephykApi;
    struct Visit {
        StandIn::Promotion promotion;
        std::int32_t gain = 0;
    };
    constexpr std::int32_t MUCH = 300;
    for (const Visit& visit : std::vector<Visit>{{{true, {}}}, {{true, {Win}}}, {{}, MUCH}, {{true, {}}}, {{}}}) {
        {
            const auto lock = world.Lock();
            StandIn::Player& player = world.GetPlayer(uid);
            auto& rating = player.Get<StandIn::Rating>();
            player.Get<StandIn::Promotion>() = visit.promotion;
            rating.points += visit.gain;
            rating.bestPoints = std::max(rating.bestPoints, rating.points);
        }
        tour.GoToRatedBattles();
    }
}

void RareDays::FindServersClosed() {
    data.SetFile("maintenance.json", R"({"andJp": true, "beginDate": 1797900000000, "endDate": -1})");
    tour.StartAgain();
    data.SetFile("maintenance.json", "{}");
    tour.ReachHome();
    data.SetFile("status.php", R"({"status": 1})");
    tour.StartAgain();
    data.SetFile("status.php", R"({"status": 0})");
    tour.ReachHome();
}
