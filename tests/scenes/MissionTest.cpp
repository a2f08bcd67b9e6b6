#include "battle/BattleManager.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/MissionGroup.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/MissionManager.hpp"
#include "requests/NetworkConfig.hpp"
#include "rules/battle/FoughtBattle.hpp"
#include "rules/missions/MissionBattleCount.hpp"
#include "rules/missions/MissionFunction.hpp"
#include "scenes/news/InformationList.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "standin/agent/Missions.hpp"
#include "standin/agent/Presents.hpp"
#include "support/client/SmallGame.hpp"
#include "support/engine/Finger.hpp"

#include <gtest/gtest.h>

namespace {

using namespace Zephyk::Api;
using Stats::Counter;
using Stats::Situation;

constexpr std::int32_t LINK_ACCOUNT = 103; // the mission

class MissionTest : public testing::Test {
protected:
    MissionTest() {
        NetworkConfig::Instance()->signInPage = "https://publisher.test/";
        game.GoTo("Home");
    }

    static MissionManager& Manager() { return *MissionManager::Instance(); }

    static const MissionInfoData* Find(std::int32_t id) {
        const auto& missions = Manager().MissionInfoList();
        const auto found = std::ranges::find(missions, id, &MissionInfoData::missionId);
        return found == missions.end() ? nullptr : &*found;
    }

    SmallGame game;
};

TEST_F(MissionTest, AllPagesAreReadAndSorted) {
    {
        const auto lock = game.world.servers.world.Lock();
        game.world.servers.world.GetPlayer(StandInWorld::UID).Get<StandIn::Missions>().progress = {{201, 40}, {203, 9}};
    }
    ASSERT_TRUE(game.Finish(Manager().UpdateMissionData()));
    const auto& missions = Manager().MissionInfoList();
    ASSERT_EQ(missions.size(), mission_master::data().size());
    EXPECT_GT(game.world.servers.agent.Received(GetMissionInfoRequest::CmdId), 1);
    EXPECT_EQ(missions[0].missionId, 201) << "it is complete";
    EXPECT_EQ(missions[1].type, MissionType::Event);
    const MissionInfoData* const turns = Find(302);
    EXPECT_EQ(turns->clearNeed, 1) << "victory, in so many turns";
    EXPECT_EQ(turns->rewardItems.size(), 1U);
    EXPECT_EQ(Find(203)->clearCurrent, 9);
}

TEST_F(MissionTest, LeadToTheNewsWhichCountAsRead) {
    constexpr std::int32_t NEWS = 16;
    MissionFunction::SceneJump(NEWS, -1);
    EXPECT_TRUE(game.RunUntil([&] {
        return CurrentSceneTag() == InformationList::TAG &&
               game.world.servers.agent.Received(UpdateMissionProgressRequest::CmdId) == 1;
    }));
}

TEST_F(MissionTest, ACompleteMissionIsToldOnceAndBringsItsReward) {
    ASSERT_TRUE(game.Finish(Manager().UpdateMissionData()));
    ASSERT_TRUE(game.Finish(Manager().RequestSNS()));
    EXPECT_TRUE(Manager().isMissionCompleteCheckDirty);
    for (int visit = 0; visit < 2; visit++) {
        ASSERT_TRUE(game.Finish(SceneRoot::Instance()->CompleteMiissionCheckProc(visit == 1)));
        Manager().ShowCompleteNotice(true);
        game.RunSeconds(1);
        const CanvasGroup& banner = *Manager().CompleteNotice->MainGroup;
        EXPECT_EQ(banner.alpha, visit == 0 ? 1 : 0);
        EXPECT_EQ(game.ShowsNow(MissionFunction::GetMissionDetail(LINK_ACCOUNT)), visit == 0);
        game.RunSeconds(4);
        EXPECT_EQ(banner.alpha, 0);
    }

    int rewards = 0, misses = 0;
    const auto take = Free([&](const MissionManager::Reward& reward) { (reward ? rewards : misses)++; });
    ASSERT_TRUE(game.Finish(Manager().MissionRewardRequest({LINK_ACCOUNT}, take, false)));
    EXPECT_EQ(rewards, 1);
    EXPECT_FALSE(Find(LINK_ACCOUNT));
    EXPECT_EQ(Player().common.totalUserExp, 50);
    EXPECT_EQ(game.world.Get<StandIn::Presents>().waiting.front().itemNum, 40) << "stones";

    const RoutineHandle late = Manager().StartCoroutine(Manager().MissionRewardRequest({LINK_ACCOUNT}, take, false));
    ASSERT_TRUE(game.Shows(LanguageMasterData::GetLocalizeText("MIS_0700")));
    game.RunSeconds(1);
    Finger(game).Tap(TestGame::TopDialog().buttonCenter->GetGameObject());
    ASSERT_TRUE(game.RunUntil([&] { return !late->KeepWaiting(); }));
    EXPECT_EQ(misses, 1);
}

TEST_F(MissionTest, NobodyIsAskedToSignInWhereThereIsNoPageForIt) {
    ASSERT_TRUE(game.Finish(Manager().UpdateMissionData()));
    EXPECT_TRUE(Find(LINK_ACCOUNT));
    NetworkConfig::Instance()->signInPage = "";
    ASSERT_TRUE(game.Finish(Manager().UpdateMissionData()));
    EXPECT_FALSE(Find(LINK_ACCOUNT));
}

/// A battle of which every statistic was counted.
class MissionsAfterABattle : public MissionTest {
protected:
    MissionsAfterABattle() {
        for (const std::int32_t id : {1, 2, 3})
            setting.playerTeam.battleCharacters.emplace_back(id, -1, CharacterMasterProxy::Growth{}, true);
        setting.enemyTeam = setting.playerTeam;
        setting.spec.storyId = 10100400;
    }

    void Count(std::initializer_list<Situation> situations, std::initializer_list<std::pair<Counter, int>> counts) {
        for (const Situation situation : situations)
            player.AddPhaseSituationFlag(situation);
        for (const auto& [counter, count] : counts)
            player.AddPhaseLog(counter, count);
        player.ConfirmPhaseLog(1);
        player.ClearPhaseLog();
    }

    /// Of each entry of this condition.
    std::vector<std::pair<std::int32_t, std::int64_t>> Entries(std::int32_t conditionId) const {
        std::vector<std::pair<std::int32_t, std::int64_t>> entries;
        for (const MissionProgressBulk& entry : MissionBattleCount::GetCount(battle))
            if (entry.missionConditionId == conditionId)
                entries.emplace_back(entry.actionCount, entry.param1);
        return entries;
    }

    using Pairs = std::vector<std::pair<std::int32_t, std::int64_t>>;

    BattleSetting setting;
    Stats::Manager player, opponent;
    FoughtBattle battle{.setting = setting,
                        .result = BattleManager::Result::Win,
                        .player = &player,
                        .opponent = &opponent,
                        .remainingTurns = 12};
};

TEST_F(MissionsAfterABattle, CountWhatHappenedInIt) {
    Count({Situation::OwnCharacter0}, {{Counter::AddPoison, 3}, {Counter::AddStun, 2}, {Counter::SentDamage, 70}});
    Count({Situation::OwnCharacter0, Situation::SSA}, {{Counter::Turn, 8}, {Counter::SentDamage, 90}});
    EXPECT_EQ(Entries(184), (Pairs{{3, -1}, {2, -1}}));
    EXPECT_EQ(Entries(152), (Pairs{{2, -1}}));
    EXPECT_EQ(Entries(172), (Pairs{{90, -1}}));
    EXPECT_EQ(Entries(1013), (Pairs{{8, 1}}));
    EXPECT_EQ(Entries(1022), (Pairs{{90, 1}})) << "the best hit, by character";
    EXPECT_EQ(Entries(1031), (Pairs{{12, 10100400}}));
    battle.result = BattleManager::Result::Lose;
    EXPECT_EQ(Entries(1013).size() + Entries(1031).size(), 0U);
    battle.player = nullptr;
    EXPECT_TRUE(MissionBattleCount::GetCount(battle).empty());
}

TEST_F(MissionsAfterABattle, CountWhoWasBeatenLast) {
    Count({Situation::OpponentDownAndFinish, Situation::OwnDownAndFinish, Situation::OpponentCharacter1},
          {{Counter::FinishedOpponentNo, 2}, {Counter::KO, 1}});
    EXPECT_EQ(Entries(171), (Pairs{{1, 2}}));
    EXPECT_EQ(Entries(175).size(), 1U);
    setting.spec.storyId = -1;
    EXPECT_EQ(Entries(175).size(), 0U) << "only stories name the others";
}

TEST_F(MissionsAfterABattle, GoUpInPages) {
    for (const Situation own : {Situation::OwnCharacter0, Situation::OwnCharacter1, Situation::OwnCharacter2})
        for (std::int32_t i = 0; i < std::int32_t(Counter::_Num); i++)
            Count({own, Situation::SSA, Situation::OpponentDown}, {{Counter(i), 1}});
    const std::size_t count = MissionBattleCount::GetCount(battle).size();
    ASSERT_GT(count, MissionManager::MAX_REQUEST_MISSIONPROGRESS_LIMIT_);
    const MissionPages pages = MissionManager::BattleRequest(battle);
    ASSERT_EQ(pages.size(), 2U);
    EXPECT_EQ(pages[0].missionProgressList.size() + pages[1].missionProgressList.size(), count);
    EXPECT_EQ(pages[1].page, 2);
}

}
