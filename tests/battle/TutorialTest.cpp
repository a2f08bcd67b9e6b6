#include "battle/judgment/JudgmentGameManager.hpp"
#include "support/client/BattleTest.hpp"

namespace {

/// Battles in which somebody learns to play.
class TutorialTest : public BattleTest {
protected:
    void Begin(int modeParam, std::int32_t storyId = -1) {
        setting.spec = {.mode = BattleSetting::Mode::Tutorial,
                        .modeParam = modeParam,
                        .storyId = storyId,
                        .timeLimit = -1,
                        .supplyCosmo = 6};
        BattleTest::Begin();
        RunTo(FlowRole::CommandPhase);
    }
    static std::string CosmosOf(const TeamManager& team) {
        const VariableTeamStatus& status = team.status->variableTeamStatus;
        std::string cosmos;
        for (const CosmoType type : {CosmoType::A, CosmoType::B, CosmoType::C})
            cosmos += std::to_string(status.CosmoByType(type));
        return cosmos;
    }
    /// The player attacks with all that he has, or passes. Returns the damage.
    std::int32_t PlayTurn(bool isAttack) {
        VariableCharacterStatus& target = battle.enemyTeam->activeChara().variableStatus();
        target.maxHealth = 1'000'000'000;
        target.SetHealth(target.maxHealth, VariableCharacterStatus::HealthUpdateReason::Healed);
        battle.playerTeam->abilityManager.abilities.clear();
        battle.enemyTeam->abilityManager.abilities.clear();
        if (isAttack)
            EXPECT_TRUE(Player().ReserveCommand_ChargeSkill(CosmoType::A));
        else
            Player().ReserveCommand_Through(CommandThroughCause::Skip);
        Enemy().ReserveCommand_Through(CommandThroughCause::Skip);
        RunTo(FlowRole::TurnEnd);
        const std::int32_t damage = target.maxHealth - target.Health();
        for (int frame = 0; frame < 100 && !hasEnded && battle.currentFlowRole() != FlowRole::CommandPhase; frame++)
            Run(1);
        return damage;
    }
};

TEST_F(TutorialTest, ALessonLeavesNothingToChance) {
    Begin(BattleSetting::Instruction, 1040);
    EXPECT_TRUE(battle.isTutorialGuide());
    EXPECT_EQ(CosmosOf(*battle.playerTeam), "321");
    EXPECT_EQ(CosmosOf(*battle.enemyTeam), "222");
    EXPECT_EQ(PlayTurn(true), 0) << "the enemy shows how to dodge";
    EXPECT_EQ(CosmosOf(*battle.playerTeam), "342") << "the next six letters";
    EXPECT_GT(PlayTurn(true), 0);
    const Stats::Manager& stats = battle.playerTeam->statsMgr;
    EXPECT_EQ(stats.GetCount(Stats::Counter::OccurredCritical), 0);
    EXPECT_TRUE(engine.Log().empty());
}

TEST_F(TutorialTest, TheFirstBattleEndsWithItsLastExplanation) {
    Begin(BattleSetting::NewUserTutorial_1);
    for (int turn = 1; turn <= 4; turn++) {
        EXPECT_EQ(battle.currentTurn, turn);
        EXPECT_FALSE(hasEnded);
        PlayTurn(false);
    }
    EXPECT_TRUE(hasEnded);
    EXPECT_EQ(battle.battleResult, BattleManager::Result::Undecided);
}

/// By a player who strikes as hard as he can.
TEST_F(TutorialTest, TheFirstOpponentLeavesWithTheLastExplanation) {
    constexpr std::int32_t STRAY = 1001, FRIEND = 1011;
    setting.enemyTeam.battleCharacters = {CharacterMasterProxy::OfStory(STRAY)};
    setting.playerTeam.battleCharacters = {CharacterMasterProxy::OfStory(FRIEND)};
    Begin(BattleSetting::NewUserTutorial_1);
    for (const CosmoType skill : {CosmoType::B, CosmoType::A, CosmoType::B, CosmoType::A}) {
        EXPECT_EQ(battle.enemyTeam->status->GetAliveCharacterNum(), 1) << "in turn " << battle.currentTurn;
        EXPECT_TRUE(Player().ReserveCommand_ChargeSkill(skill));
        Enemy().ReserveCommand_Through(CommandThroughCause::Skip);
        RunTo(FlowRole::TurnEnd);
        if (battle.currentTurn < 4)
            RunTo(FlowRole::CommandPhase);
    }
    EXPECT_EQ(battle.enemyTeam->status->GetAliveCharacterNum(), 0);
}

TEST_F(TutorialTest, InOneTurnOnlyTheGaugeDecides) {
    Begin(BattleSetting::Instruction, 1010);
    const auto speeds = [this] {
        std::vector<std::int32_t> all;
        for (const Ref<TeamManager>& team : {battle.playerTeam, battle.enemyTeam})
            for (const CosmoType skill : {CosmoType::A, CosmoType::B, CosmoType::C})
                all.push_back(team->status->GetChargeSkillSpeed(team->activeCharaIndex, skill));
        return all;
    };
    const std::vector<std::int32_t> usual = speeds();
    PlayTurn(false);
    PlayTurn(false);
    EXPECT_EQ(std::ranges::count(speeds(), speeds()[0]), 6);
    Player().ReserveCommand_ChargeSkill(CosmoType::B);
    Enemy().ReserveCommand_ChargeSkill(CosmoType::A);
    for (int frame = 0; frame < 100 && !battle.judgmentGameManager->isActive(); frame++)
        Run(1);
    EXPECT_TRUE(battle.judgmentGameManager->isActive());
    RunTo(FlowRole::TurnEnd);
    RunTo(FlowRole::CommandPhase);
    EXPECT_EQ(speeds(), usual);
}

TEST_F(TutorialTest, TheSecondOneHasAHandForEachTurn) {
    Begin(BattleSetting::NewUserTutorial_2);
    EXPECT_EQ(CosmosOf(*battle.enemyTeam), "123");
    PlayTurn(false);
    EXPECT_EQ(CosmosOf(*battle.enemyTeam), "444") << "CBBAAA comes to what it has";
    for (int turn = 2; turn < 5; turn++)
        PlayTurn(false);
    EXPECT_EQ(battle.currentTurn, 5);
    EXPECT_FALSE(battle.tutorial->IsManagedDamage()) << "from now on it is a battle like others";
    EXPECT_GT(battle.playerTeam->status->variableTeamStatus.cosmoLibrary.size(), 6U);
}

TEST(GuidedBattlesTest, EverythingThatIsExplainedHasAText) {
    const TestEngine engine(BattleTypes(), Content(CONTENT_FOLDER));
    const std::string texts = Content(CONTENT_FOLDER).Read("texts/LES.json");
    const Asset<GuidedBattles> written = Asset<GuidedBattles>::Load("battle/guided_battles");
    for (const GuidedBattle& battle : written->battles)
        for (const GuidedBattle::Explanation& explanation : battle.explanations)
            EXPECT_NE(texts.find("\"LES_" + std::to_string(explanation.id) + "\""), texts.npos) << explanation.id;
}

}
