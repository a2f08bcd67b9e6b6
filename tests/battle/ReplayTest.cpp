#include "battle/replay/BattleRecorder.hpp"
#include "engine/device/Device.hpp"
#include "engine/math/FreeRandom.hpp"
#include "shell/downloads/MasterDataLoader.hpp"
#include "support/client/BattleTest.hpp"
#include "support/engine/TemporaryFolder.hpp"

#include <fstream>

namespace {

/// The computer plays both sides, unless a record does.
class Fight : public BattleTest {
public:
    explicit Fight(const TemporaryFolder& folder) : recorder(engine.AddObject("recorder").Add<BattleRecorder>()) {
        engine.GetApplication().GetDevice().dataFolder = folder.Path();
        DataBaseRoot::Instance()->MasterData->loader = &engine.AddObject("loader").Add<MasterDataLoader>();
        setting.playerTeam.battleCharacters = {CharacterMasterProxy(1, -1, {.level = 30}, true),
                                               CharacterMasterProxy(2, -1, {.level = 30}, true)};
        setting.playerTeam.randomSeed = 10;
        setting.enemyTeam.aiDataAssetName = "ai_story";
        setting.enemyTeam.aiDataMarrowfallMax = 1000;
        setting.spec.timeLimit = 15;
    }
    void TestBody() override {}

    const std::vector<TurnDigest::Line>& Play(ReplayInfo::ReplayMode mode) {
        const bool isRecorded = mode == ReplayInfo::ReplayMode::Record;
        setting.replayInfo.mode = mode;
        battle.isAutoPlay = isRecorded;
        battle.enemyTeam->aiEngine->SetEnabled(isRecorded);
        Begin();
        Run(5000);
        EXPECT_TRUE(hasEnded);
        EXPECT_EQ(engine.Log(), std::vector<std::string>{});
        return battle.turnDigest.Lines();
    }

    BattleSetting& Setting() { return setting; }
    std::int32_t Result() const { return std::int32_t(battle.battleResult); }

    BattleRecorder& recorder;
};

TEST(BattleReplayTest, ARecordedBattleIsFoughtAgainToTheLastBit) {
    const TemporaryFolder folder;
    std::vector<TurnDigest::Line> fought;
    {
        FreeRandom::Seed(7);
        Fight fight(folder);
        fought = fight.Play(ReplayInfo::ReplayMode::Record);
        EXPECT_FALSE(fight.recorder.data.playerInputs.judgmentScores.empty()) << "take a seed with a mini-game";
        EXPECT_EQ(Application::Current().GetDevice().mediaIndex->Files().size(), 1U) << "other apps find it";
    }
    std::ofstream(folder.Path() / "replay_damaged") << "{";

    FreeRandom::Seed(4);
    Fight fight(folder);
    EXPECT_EQ(fight.recorder.GetReplayFileList(), (std::vector<std::string>{"replay_0001", "replay_damaged"}));
    ASSERT_TRUE(fight.recorder.Load("replay_0001"));
    fight.recorder.data.ApplySetting(fight.Setting());
    const std::string binary = fight.recorder.GetBinary();
    fight.recorder.data = {};
    ASSERT_TRUE(fight.recorder.LoadBinary(binary));
    EXPECT_EQ(fight.Play(ReplayInfo::ReplayMode::Play), fought);
    EXPECT_EQ(fight.Result(), fight.recorder.data.result);
    EXPECT_FALSE(fight.recorder.Load("replay_damaged"));
    EXPECT_FALSE(fight.recorder.LoadBinary(binary.substr(0, binary.size() / 2)));
    EXPECT_FALSE(fight.recorder.data.playerInputs.sequenceInputs.empty()) << "what was there stays";
}

TEST(BattleReplayTest, ARecordThatDoesntSayWhatACharacterIsWorthCountsItsBoards) {
    const TemporaryFolder folder;
    Fight fight(folder);
    BattleRecord::Setting& record = fight.recorder.data.setting;
    record.playerTeam.battleCharacters = {{._id = 1, .boostSkills = {{.boardId = 1, .releaseFlags = 0xFFFF}}}};
    record.enemyTeam.battleCharacters = {{._id = 1}, {._id = 1}}; // stories may have two of a kind
    fight.recorder.data.ApplySetting(fight.Setting());
    EXPECT_GT(fight.Setting().playerTeam.battleCharacters[0].unit_parameter().health,
              fight.Setting().enemyTeam.battleCharacters[0].unit_parameter().health);
}

}
