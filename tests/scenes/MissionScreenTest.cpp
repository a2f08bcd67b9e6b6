#include "ScreenTest.hpp"
#include "protocol/messages/growth/MissionMessages.hpp"
#include "scenes/missions/MissionList.hpp"
#include "scenes/missions/MissionListAll.hpp"
#include "scenes/missions/MissionListNode.hpp"
#include "scenes/missions/MissionSelect.hpp"
#include "scenes/missions/MissionSparkingLevelUpDialog.hpp"
#include "scenes/rewards/DialogItemAcquisitionDialog.hpp"

namespace {

class MissionScreenTest : public ScreenTest {
protected:
    int Requests() { return game.world.servers.agent.Received(Zephyk::Api::GetMissionRewardRequest::CmdId); }
};

TEST_F(MissionScreenTest, EverythingIsTakenAtOnceAndRaisesTheLevel) {
    auto& list = Go<MissionList>();
    const std::int32_t levelBefore = MissionManager::UserLevel();
    Tap(*list.continuousReward, 0.05);
    list.ContinuousRewardEvent(); // of a second finger: nothing is asked for twice
    const auto& rewards = Screen<DialogItemAcquisitionDialog>();
    EXPECT_EQ(rewards.dialogText->text, LanguageMasterData::GetLocalizeText("MIS_0501"));
    EXPECT_NE(rewards.dialogTitle->text, "") << "how many missions these are for";
    Tap(*rewards.buttons[0]);
    Tap(Screen<MissionSparkingLevelUpDialog>());
    Screen<MissionList>();
    EXPECT_EQ(Requests(), 1);
    EXPECT_GT(MissionManager::UserLevel(), levelBefore);
    for (const MissionInfoData& mission : MissionManager::Instance()->MissionInfoList())
        EXPECT_EQ(mission.isComplete, IsRankEventMission(mission.type)) << mission.missionId;
}

TEST_F(MissionScreenTest, ABannerLeadsToItsMissionsWhichArePaidOneByOne) {
    constexpr std::size_t NORMAL = 3;
    Tap(*Go<MissionSelect>().nodeList[NORMAL]->button, 1);
    ReadGuide();
    auto& list = Screen<MissionListAll>();
    ASSERT_EQ(list.Shown().front().type, MissionType::Normal);
    const std::size_t before = list.Shown().size();
    Tap(*Entry<MissionListNode>(*list.scrollList, 0).ClearButton);
    Tap(*Screen<DialogItemAcquisitionDialog>().buttons[0], 3);
    while (dynamic_cast<MissionSparkingLevelUpDialog*>(&Screen<SceneBase>()))
        Tap(Screen<SceneBase>(), 1);
    EXPECT_EQ(Screen<MissionListAll>().Shown().size(), before - 1);
}

}
