#include "ScreenTest.hpp"
#include "data/master/CommonGroup.hpp"
#include "data/master/MissionGroup.hpp"
#include "protocol/messages/growth/MissionMessages.hpp"
#include "requests/NetworkConfig.hpp"
#include "scenes/account/AccountCooperationDialog.hpp"
#include "scenes/characters/CharacterDetailed.hpp"
#include "scenes/events/RankEventPointRewardList.hpp"
#include "scenes/menu/PlayerInfo.hpp"
#include "scenes/missions/MissionDetailDialog.hpp"
#include "scenes/missions/MissionList.hpp"
#include "scenes/missions/MissionListAll.hpp"
#include "scenes/missions/MissionListNode.hpp"
#include "scenes/missions/MissionSelect.hpp"
#include "scenes/missions/MissionSparkingLevelUpDialog.hpp"
#include "scenes/missions/MissionSparkingRewardListDialog.hpp"
#include "scenes/news/InformationList.hpp"
#include "scenes/presents/PresentBoxScene.hpp"
#include "scenes/rewards/DialogItemAcquisitionDialog.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/web/WebViewPopup.hpp"
#include "standin/agent/Missions.hpp"
#include "standin/agent/RankingEvent.hpp"
#include "standin/data/DataServer.hpp"
#include "standin/data/WebPages.hpp"

namespace {

class MissionScreenTest : public ScreenTest {
protected:
    static constexpr std::int32_t REACH_LEVEL_20 = 212; // a mission

    int Requests() { return game.world.servers.agent.Received(Zephyk::Api::GetMissionRewardRequest::CmdId); }
};

TEST_F(MissionScreenTest, EverythingIsTakenAtOnceAndRaisesTheLevel) {
    auto& list = Go<MissionList>();
    const std::int32_t levelBefore = MissionManager::UserLevel();
    Tap(*list.continuousReward, 0.05);
    list.ContinuousRewardEvent(); // of a second finger: nothing is asked for twice
    const auto& rewards = Screen<DialogItemAcquisitionDialog>();
    EXPECT_EQ(rewards.dialogText->text, LanguageMasterData::GetLocalizeText("MIS_0503"));
    EXPECT_NE(rewards.dialogTitle->text, "") << "how many missions these are for";
    Tap(*rewards.buttons[0]);
    Tap(Screen<MissionSparkingLevelUpDialog>());
    Screen<MissionList>();
    EXPECT_EQ(Requests(), 1);
    EXPECT_GT(MissionManager::UserLevel(), levelBefore);
    for (const MissionInfoData& mission : MissionManager::Instance()->MissionInfoList())
        EXPECT_EQ(mission.isComplete, IsRankEventMission(mission.type)) << mission.missionId;
}

TEST_F(MissionScreenTest, WhatARewardCompletesIsCollectedNext) {
    constexpr std::int32_t POINTS_OF_LEVEL_20 = 3'160;
    Change([](StandIn::Player& player) { player.Get<StandIn::Missions>().points = POINTS_OF_LEVEL_20 - 1; });
    Download();
    auto& select = Go<MissionSelect>();
    const auto isWaiting = [] {
        return std::ranges::any_of(MissionManager::Instance()->MissionInfoList(), [](const MissionInfoData& mission) {
            return mission.missionId == REACH_LEVEL_20 && mission.isComplete;
        });
    };
    EXPECT_FALSE(isWaiting());
    Tap(*select.lumpReward);
    Tap(*Screen<DialogItemAcquisitionDialog>().buttons[0]);
    Tap(Screen<MissionSparkingLevelUpDialog>());
    Screen<MissionSelect>();
    EXPECT_TRUE(game.RunUntil(isWaiting));
    EXPECT_EQ(select.lumpBadge->numberText->text, "1");
    Tap(*select.lumpReward);
    const auto& rewards = Screen<DialogItemAcquisitionDialog>();
    ASSERT_TRUE(rewards.presentsButton->GetGameObject().Active());
    Tap(*rewards.presentsButton, 1);
    Screen<PresentBoxScene>();
}

TEST_F(MissionScreenTest, ABannerLeadsToItsMissionsWhichArePaidOneByOne) {
    constexpr std::size_t NORMAL = 3;
    const MissionSelect& select = Go<MissionSelect>();
    EXPECT_EQ(select.lumpBadge->numberText->text, "7");
    Tap(*select.nodeList[NORMAL]->button, 1);
    ReadGuide();
    auto& list = Screen<MissionListAll>();
    ASSERT_EQ(list.Shown().front().type, MissionType::Normal);
    const std::size_t before = list.Shown().size();
    Tap(*Entry<MissionListNode>(*list.scrollList, 0).ClearButton);
    Tap(*Screen<DialogItemAcquisitionDialog>().buttons[0], 3);
    while (dynamic_cast<MissionSparkingLevelUpDialog*>(&Screen<SceneBase>()))
        Tap(Screen<SceneBase>(), 1);
    EXPECT_EQ(Screen<MissionListAll>().Shown().size(), before - 1);

    const std::int32_t level = MissionManager::UserLevel();
    Tap(*list.lumpReward);
    Tap(*Screen<DialogItemAcquisitionDialog>().buttons[0]);
    Tap(Screen<MissionSparkingLevelUpDialog>());
    Screen<MissionListAll>();
    EXPECT_GT(MissionManager::UserLevel(), level);
    EXPECT_TRUE(game.RunUntil([&] {
        const auto reachLevel = std::ranges::find(list.Shown(), REACH_LEVEL_20, &MissionInfoData::missionId);
        return reachLevel != list.Shown().end() && reachLevel->clearCurrent == MissionManager::UserLevel();
    }));
}

TEST_F(MissionScreenTest, ARewardIsPaidOnceThoughTheReplyIsLost) {
    auto& list = Go<MissionList>();
    const MissionInfoData mission = list.Shown().front();
    const std::int64_t points = game.world.Get<StandIn::Missions>().points;
    LoseReply(Zephyk::Api::GetMissionRewardRequest::CmdId);
    Tap(*Entry<MissionListNode>(*list.scrollList, 0).ClearButton);
    Tap(*Screen<CommonDialog>().buttonRight); // try again
    Screen<DialogItemAcquisitionDialog>();
    EXPECT_GT(mission.rewardSp, 0);
    EXPECT_EQ(game.world.Get<StandIn::Missions>().points, points + mission.rewardSp);
    EXPECT_EQ(Player().common.totalUserExp, points + mission.rewardSp);
}

TEST_F(MissionScreenTest, AMissionIsExplainedBeforeItLeadsToItsPlace) {
    const auto look = [this] {
        auto& list = Screen<MissionList>();
        const auto open = std::ranges::find(list.Shown(), false, &MissionInfoData::isComplete);
        const int place = int(open - list.Shown().begin());
        list.scrollList->GoTo(place);
        game.RunSeconds(0.1);
        Tap(*Entry<MissionListNode>(*list.scrollList, place).DetailButton);
        return open->missionId;
    };
    auto& list = Go<MissionList>();
    Tap(*list.tabGroup->tabButtons[1]); // which has more than the screen shows
    const std::int32_t id = look();
    const MissionDetailDialog& dialog = Screen<MissionDetailDialog>();
    EXPECT_EQ(dialog.dialogText->text, MissionFunction::GetMissionDetail(id));
    Tap(*dialog.buttons[0], 1);
    EXPECT_LT(list.scrollList->AnchoredPosition(), 0) << "he reads on where he was";
    look();
    Tap(*Screen<MissionDetailDialog>().buttons[1]);
    EXPECT_TRUE(game.RunUntil([] { return CurrentSceneTag() != MissionList::TAG; }));
}

TEST_F(MissionScreenTest, AMissionWithoutAPlaceOffersNoWay) {
    constexpr std::int32_t REACH_LEVEL_20 = 212;
    Go<MissionList>();
    OpenDialog<MissionDetailDialog>([](MissionDetailDialog& dialog) { dialog.Setting({.missionId = REACH_LEVEL_20}); });
    EXPECT_FALSE(Screen<MissionDetailDialog>().buttons[1]->GetGameObject().Active());
}

TEST_F(MissionScreenTest, TheNextLevelsShowWhatTheyBring) {
    Download();
    auto& list = Go<MissionList>();
    Tap(*list.userInfoArea->rewardListButton);
    Tap(*Screen<MissionSparkingRewardListDialog>().buttons[0]);
    Screen<MissionList>();
    MissionManager::UpdateTotalUserExp(Player().common.totalUserExp, sparking_point_master::GetMaxUserRank());
    Tap(*list.userInfoArea->rewardListButton);
    Screen<CommonDialog>();
    EXPECT_TRUE(game.Shows(LanguageMasterData::GetLocalizeText("MIS_0301")));
}

TEST_F(MissionScreenTest, WhereAMissionSentThePlayerLeadsBackToIt) {
    constexpr std::int32_t PROFILE = 14, CHARACTERS = 6, WHO_FIGHTS = 0, AKI = 1;
    Download();
    auto& party = Player().party.partyInfo.front().characters;
    for (auto& member : party)
        member.characterId = member.characterId == AKI ? -1 : member.characterId;
    Go<MissionListAll>();
    ReadGuide();
    MissionFunction::SceneJump(PROFILE, -1);
    Screen<PlayerInfo>();
    game.PressBackKey();
    Screen<MissionListAll>();
    MissionFunction::SceneJump(CHARACTERS, WHO_FIGHTS);
    const std::int32_t trained = Screen<CharacterDetailed>().CharacterId();
    EXPECT_TRUE(std::ranges::any_of(party, [=](const auto& member) { return member.characterId == trained; }))
        << "Aki doesn't fight";
    game.PressBackKey();
    Screen<MissionListAll>();
}

TEST_F(MissionScreenTest, NewsThatAreReadOverTheListRenewIt) {
    constexpr std::int32_t NEWS = 16;
    auto& list = Go<MissionListAll>();
    ReadGuide();
    const std::size_t before = list.Shown().size();
    MissionFunction::SceneJump(NEWS, -1);
    Screen<InformationList>();
    Change([](StandIn::Player& player) {
        auto& missions = player.Get<StandIn::Missions>();
        for (const mission_master& mission : mission_master::data())
            missions.received.insert(mission.mission_id);
    });
    game.PressBackKey();
    EXPECT_TRUE(game.RunUntil([&] { return list.Shown().size() < before; }));
    Screen<MissionListAll>();
}

TEST_F(MissionScreenTest, WhoLinksHisGameFromTheListIsPaidThere) {
    constexpr std::int32_t LINK_ACCOUNT = 103;
    Change([=](StandIn::Player& player) { player.Get<StandIn::Missions>().received.erase(LINK_ACCOUNT); });
    StandIn::DataServer pages;
    StandIn::ServeWebPages(pages, game.world.servers.world);
    NetworkConfig::Instance()->signInPage = pages.Address() + "sign-in";
    MissionManager::Instance()->currentMissionType = MissionType::Beginner;
    auto& list = Go<MissionListAll>();
    ReadGuide();
    ASSERT_EQ(list.Shown().front().missionId, LINK_ACCOUNT);
    Tap(*Entry<MissionListNode>(*list.scrollList, 0).DetailButton);
    Tap(*Screen<MissionDetailDialog>().buttons[1]);
    Tap(*Screen<AccountCooperationDialog>().linkButton);
    const GameObject& page = Screen<WebViewPopup>().GetGameObject();
    ASSERT_TRUE(game.RunUntil([&] { return page.GetInChildren<WebParagraph>().size() > 1; }));
    finger.Tap(page.GetInChildren<WebParagraph>().back()->GetGameObject());
    Tap(*Screen<CommonDialog>().buttonCenter);
    EXPECT_TRUE(game.RunUntil([&] { return list.Shown().front().isComplete; }));
}

TEST_F(MissionScreenTest, TheRankingEventsMissionsRaiseTheLevelBeforeTheyLeadBack) {
    Change([](StandIn::Player& player) {
        player.Get<StandIn::RankingEvent>().status = StandIn::RankingEvent::OPEN;
        player.Get<StandIn::Missions>().points = 99;
    });
    Download();
    ASSERT_TRUE(ChangeTo(MissionList::RANK_EVENT_TAG));
    auto& list = Screen<MissionList>();
    const std::int32_t level = MissionManager::UserLevel();
    Tap(*Entry<MissionListNode>(*list.scrollList, 0).ClearButton);
    Tap(*Screen<DialogItemAcquisitionDialog>().buttons[0]);
    Tap(Screen<MissionSparkingLevelUpDialog>());
    Tap(*Screen<MissionList>().continuousReward); // there are more
    Tap(*Screen<DialogItemAcquisitionDialog>().buttons[0]);
    Tap(Screen<MissionSparkingLevelUpDialog>());
    Screen<RankEventPointRewardList>();
    EXPECT_GT(MissionManager::UserLevel(), level);
}

}
