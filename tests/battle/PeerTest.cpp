#include "battle/BattleManager.hpp"
#include "battle/peer/NetworkBattleLog.hpp"
#include "battle/peer/PeerNetworkErrorCode.hpp"
#include "battle/peer/PeerTeam.hpp"
#include "battle/sequence/SequenceManager.hpp"
#include "battle/team/TeamManager.hpp"
#include "data/master/ItemGroup.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/device/Device.hpp"
#include "engine/loading/Template.hpp"
#include "support/client/BattleRun.hpp"
#include "support/engine/TemporaryFolder.hpp"

#include <gtest/gtest.h>

#include <fstream>

namespace {

using TargetClass = PeerMessageHeader::TargetClass;
constexpr int COMMAND_END = 14; // a checkpoint, as all clients number it

TEST(PeerWireTest, BytesAreThoseThatBothClientsAgreeOn) {
    const auto bytes = [](std::initializer_list<int> values) { return std::string(values.begin(), values.end()); };
    EXPECT_EQ(PeerWire::Write(FlowSyncMessage()), "");
    EXPECT_EQ(PeerWire::Write(CommandMessage()), bytes({0x1A, 0})) << "a message within one is always written";
    EXPECT_EQ(PeerWire::Write(JudgmentGameResponseMessage{-1}).size(), 11U);
    EXPECT_EQ(PeerWire::Write(JudgmentGameMessage{300, 0, 1}), bytes({0x08, 0xAC, 0x02, 0x1D, 0, 0, 0x80, 0x3F}));

    const CommandMessage sent{3, 1005, {4, 1, -2, 9, 0}, 1006, true};
    const auto read = PeerWire::Read<CommandMessage>(PeerWire::Write(sent) + bytes({0xA2, 0x01, 1, 7}));
    ASSERT_TRUE(read) << "field 20 isn't known";
    EXPECT_EQ(read->command.arg2, -2);
    EXPECT_EQ(read->decidePriority, 1006);
    EXPECT_TRUE(read->judgmentGame);
    const auto lists = PeerWire::Read<CharacterParameterMessage>(bytes({0x58, 1, 0x5A, 2, 0, 3}));
    ASSERT_TRUE(lists) << "one by one, and two in one entry";
    EXPECT_EQ(lists->chargeLevel, (std::vector<std::int32_t>{1, 0, 3}));
    for (const std::string& damaged : {bytes({0x08}), bytes({0x08, 0x80}), bytes({0x0D, 0, 0, 0, 0}),
                                       bytes({0x1A, 5, 0}), bytes({0x0B}), bytes({0, 0})})
        EXPECT_FALSE(PeerWire::Read<CommandMessage>(damaged));
}

/// Counts how often somebody copies it.
struct CopiedMessage {
    static inline int copies = 0;
    std::int32_t first = 0, second = 0;
    FIELDS(first, second)

    CopiedMessage() = default;
    CopiedMessage(const CopiedMessage& other) : first(other.first), second(other.second) { copies++; }
    CopiedMessage& operator=(const CopiedMessage&) = delete;
};
struct OuterMessage {
    CopiedMessage inner;
    FIELDS(inner)
};

TEST(PeerWireTest, AMessageInManyPartsIsntCopiedForEach) {
    std::string parts;
    for (int i = 0; i < 1000; i++)
        parts += {0x0A, 2, 0x08, 7, 0x0A, 2, 0x10, 9};
    const std::optional<OuterMessage> read = PeerWire::Read<OuterMessage>(parts);
    ASSERT_TRUE(read);
    EXPECT_EQ(read->inner.first, 7);
    EXPECT_EQ(read->inner.second, 9);
    EXPECT_LE(CopiedMessage::copies, 2);
}

TEST(PeerTeamTest, ASideArrivesAsItWasSentAndAnImpossibleOneIsRefused) {
    TestEngine engine(BattleTypes(), BareBattleContent());
    AddDataBase(engine);
    const MasterRows<character_spec_master_novir> specs = character_spec_master_novir::data();
    TeamInfo sent{.name = "", .userName = "Ann", .ratingPoint = -5, .randomSeed = 77};
    for (std::size_t i = 0; i < 4; i++)
        (i < 3 ? sent.battleCharacters : sent.backupCharacters)
            .emplace_back(
                specs[i].character_id, -1,
                CharacterMasterProxy::Growth{.level = 30, .chargeLevel = {20, 2, 1}, .supportSkill = CosmoType::C},
                true);
    SEquipmentInfo worn;
    worn.equipmentId = item_equipment::data()[0].item_id;
    worn.ability1.abilityId = 4711; // which no piece can get any more
    worn.ability1.effectParam1 = 10'000;
    worn.ability1.effectParam2 = -1;
    sent.battleCharacters[1].SetEquipments({worn});
    const TeamInfoMessage message = PeerTeam::ToMessage(sent);
    const auto told = PeerWire::Read<TeamInfoMessage>(PeerWire::Write(message));
    ASSERT_TRUE(told);
    const TeamInfo received = PeerTeam::FromMessage(*told);
    EXPECT_EQ(PeerWire::Write(PeerTeam::ToMessage(received)), PeerWire::Write(message));
    EXPECT_EQ(received.userName, "Ann");
    EXPECT_EQ(received.GetCharacterMasterAt(3).unit_parameter().health,
              sent.GetCharacterMasterAt(3).unit_parameter().health);

    const auto refuses = [&](auto change) {
        TeamInfoMessage changed = message;
        change(changed);
        EXPECT_ANY_THROW(PeerTeam::FromMessage(changed));
    };
    refuses([](TeamInfoMessage& side) { side.battleCharacters.clear(); });
    refuses([](TeamInfoMessage& side) { side.battleCharacters.push_back(side.battleCharacters[0]); });
    refuses([](TeamInfoMessage& side) { side.battleCharacters[1].id = 4711; });
    refuses([](TeamInfoMessage& side) { side.backupCharacters[0].parameter.health = 0; });
    refuses([](TeamInfoMessage& side) { side.battleCharacters[2].parameter.force_def = -1; });
    refuses([](TeamInfoMessage& side) { side.battleCharacters[0].parameter.force_atk = 2'000'000'000; });
    refuses(
        [](TeamInfoMessage& side) { side.battleCharacters[1].equipments[0].ability1.effectParam1 = 2'000'000'000; });
    refuses([](TeamInfoMessage& side) { side.backupCharacters[0] = side.battleCharacters[0]; });
    refuses([](TeamInfoMessage& side) { side.battleCharacters[0].supportSkill = 77; });
    refuses([](TeamInfoMessage& side) { side.battleCharacters[0].parameter.chargeLevel[1] = -2; });
}

/// The other client stands wherever this one does, at once or later, and says what the test says. It leaves as soon as
/// the battle is decided.
class EchoLink : public PeerNetworkManager {
public:
    FIELDS()

    bool IsConnected() const override {
        return BattleManager::Instance()->battleResult == BattleManager::Result::Undecided;
    }
    void SendToPeer(const PeerMessage& message) override {
        if (message.header == PeerMessageHeader{TargetClass::BattleManager, 1})
            answered = *PeerWire::Read<FlowSyncMessage>(message.body);
        if (message.header != PeerMessageHeader{TargetClass::BattleManager, 0})
            return;
        if (std::exchange(asked, message.body) != message.body)
            since = Clock().Time();
        if (Clock().Time() - since >= delay)
            OnReceivedMessage({{TargetClass::BattleManager, 1}, message.body});
    }
    void ForceDisconnect(ErrorType, bool, int) override { errors++; }
    void EndMatching() override {}

    void SayCommand(std::int32_t turn, CommandType type, std::int32_t argument1, std::int32_t argument2 = 0,
                    std::int32_t decidePriority = 0) const {
        const CommandMessage message{
            .turn = turn, .command = {std::int32_t(type), argument1, argument2}, .decidePriority = decidePriority};
        OnReceivedMessage({{TargetClass::SequenceManager}, PeerWire::Write(message)});
    }

    using PeerNetworkManager::OnReceivedMessage;

    int errors = 0;
    double delay = 0; // seconds
    FlowSyncMessage answered;

private:
    std::string asked;
    double since = 0;
};

TEST(PeerNetworkErrorCodeTest, TellsTheSupportWhatHappenedWhere) {
    using enum PeerNetworkManager::ErrorType;
    using PeerNetworkErrorCode::GetPeerNetworkErrorCode;
    using PeerNetworkErrorCode::UseScene;
    EXPECT_EQ(GetPeerNetworkErrorCode(InternetReachabilityError, true, UseScene::Select6_3, -1), "PN10-020300");
    TestEngine engine;
    engine.AddObject("link").Add<EchoLink>().connectedType = 3;
    EXPECT_EQ(GetPeerNetworkErrorCode(BattleFlowError, false, UseScene::Battle, 7), "PN23-040807");
    EXPECT_EQ(GetPeerNetworkErrorCode(IceLinkError, false, UseScene::Battle, 123), "PN23-0401123");
}

TEST(NetworkBattleLogTest, EachBattleIsAddedToTheFile) {
    TestEngine engine(BattleTypes(), BareBattleContent());
    const TemporaryFolder folder;
    engine.GetApplication().GetDevice().dataFolder = folder.Path();
    auto& log = engine.AddObject("log").Add<NetworkBattleLog>();
    for (const char* const opponent : {"Ann", "Bo"}) {
        log.Reset();
        log.opponentName = opponent;
        log.latencies = {0, 0.5f, 0.25f};
        log.Serialize();
    }
    std::ifstream file(NetworkBattleLog::GetPath());
    const std::string text{std::istreambuf_iterator(file), {}};
    EXPECT_NE(text.find("Opponent = Ann"), std::string::npos);
    EXPECT_NE(text.find("Latency Ave = 0.25, Max = 0.5, Count = 2\nPhase 0: 0\nPhase 1: 0.5\nPhase 2: 0.25\n\nDate = "),
              std::string::npos)
        << text;
    EXPECT_EQ(engine.GetApplication().GetDevice().mediaIndex->Files().size(), 1U) << "it is new only once";
}

/// One fighter against the two of a player on another device.
class PeerBattleTest : public testing::Test {
protected:
    PeerBattleTest() {
        AddDataBase(engine);
        const CharacterMasterProxy fighter = CharacterMasterProxy::OfStory(101004001);
        battle.SetBattleSetting({.playerTeam = {.battleCharacters = {fighter}},
                                 .enemyTeam = {.battleCharacters = {fighter, fighter}},
                                 .spec = {.mode = BattleSetting::Mode::Online, .timeLimit = 8, .isNetwork = true}});
    }
    static Routine Fight(Ref<BattleManager> battle) {
        co_yield battle->Initialize();
        battle->StartBattleFlow();
    }
    EchoLink& Begin() {
        EchoLink& link = engine.AddObject("link").Add<EchoLink>();
        battle.StartCoroutine(Fight(&battle));
        for (int frame = 0; frame < 100 && battle.currentFlowRole() != FlowRole::CommandPhase; frame++)
            engine.GetApplication().Step(0.1);
        engine.GetApplication().Step(0.1);
        EXPECT_EQ(battle.currentFlowRole(), FlowRole::CommandPhase);
        return link;
    }
    bool Reaches(FlowRole role) {
        for (int frame = 0; frame < 100 && battle.currentFlowRole() != role; frame++)
            engine.GetApplication().Step(0.1);
        return battle.currentFlowRole() == role;
    }

    TestEngine engine{BattleTypes(), BareBattleContent()};
    BattleManager& battle = Instantiate(Template<BattleManager>{"Battle"}, engine.AddObject("scene"));
};

TEST_F(PeerBattleTest, DoesNotBeginWithoutALink) {
    const RoutineHandle building = battle.StartCoroutine(battle.Initialize());
    EXPECT_TRUE(engine.RunUntil([&] { return !building->KeepWaiting(); }));
    EXPECT_TRUE(building->IsFailed());
}

TEST_F(PeerBattleTest, WhoHasSeenTheEndMayLeave) {
    const EchoLink& link = Begin();
    bool hasEnded = false;
    battle.onTerminateBattle.Add(Bound(&battle, [&hasEnded] { hasEnded = true; }));
    battle.conditionManager->AttachToCharacter(
        {.attachConditionInfo = {{Btl::Condition::Hellfire, {}, 1}}, .baseDuration = -1}, 100, true, 0, {false, 0});
    battle.playerTeam->command->ReserveCommand_Through(CommandThroughCause::Skip);
    for (int frame = 0; frame < 1000 && !hasEnded; frame++) {
        link.SayCommand(1, CommandType::Through, 0, 0, 1);
        engine.GetApplication().Step(0.1);
    }
    EXPECT_TRUE(hasEnded);
    EXPECT_EQ(battle.battleResult, BattleManager::Result::Lose);
    EXPECT_EQ(link.errors, 0);
}

/// What he said of the order can get lost, and so can the answer to where he stands.
TEST_F(PeerBattleTest, NobodyIsKeptByWhatIsSaidNoMore) {
    EchoLink& link = Begin();
    battle.playerTeam->command->ReserveCommand_Through(CommandThroughCause::Skip);
    link.SayCommand(1, CommandType::Through, 0);
    ASSERT_TRUE(Reaches(FlowRole::ActionsBegin));
    link.delay = 60; // seconds, for which this client stands at the end of the turn
    ASSERT_TRUE(Reaches(FlowRole::TurnEnd));
    for (int frame = 0; frame < 20; frame++)
        engine.GetApplication().Step(0.1);
    link.OnReceivedMessage({{TargetClass::BattleManager}, PeerWire::Write(FlowSyncMessage{COMMAND_END, 1})});
    EXPECT_EQ(link.answered.flow, COMMAND_END) << "he takes no other answer";
}

/// Else a counter would answer on one client and not on the other.
TEST_F(PeerBattleTest, ASkillIsAsFastWhenNothingWasHeardOfTheOrder) {
    const EchoLink& link = Begin();
    for (const Ref<TeamManager>& team : battle.TeamsInOrder())
        team->status->variableTeamStatus.SetCosmo(CosmoType::A, 3);
    battle.playerTeam->status->variableCharaStatus[0].chargeSkillStatus[0].attackType =
        AttackParameterType::CounterStrikeAttack;
    ASSERT_TRUE(battle.playerTeam->command->ReserveCommand_ChargeSkill(CosmoType::A));
    link.SayCommand(1, CommandType::ChargeSkill, 0);
    ASSERT_TRUE(Reaches(FlowRole::TurnEnd));
    EXPECT_EQ(battle.sequenceManager->CounterTargetSpeed(),
              battle.enemyTeam->status->GetChargeSkillSpeed(0, CosmoType::A));
}

/// At a checkpoint, or else with his command.
class LatePeerTest : public PeerBattleTest, public testing::WithParamInterface<bool> {};

TEST_P(LatePeerTest, WhoeverKeepsThisOneWaitingForTooLongIsGivenUp) {
    constexpr double TOO_LONG = 100;
    EchoLink& link = Begin();
    link.delay = GetParam() ? TOO_LONG : 0;
    double waited = 0;
    std::int32_t turn = 0;
    int second = 0;
    for (; second < 600 && link.errors == 0; second++) {
        if (std::exchange(turn, battle.currentTurn) != battle.currentTurn)
            waited = 0;
        battle.playerTeam->command->ReserveCommand_Through(CommandThroughCause::Skip);
        if (battle.currentFlowRole() == FlowRole::CommandPhase && (GetParam() || waited++ >= TOO_LONG))
            link.SayCommand(turn, CommandType::Through, 0, 0, battle.HasInitiativeInThisTurn() ? 1 : 2);
        for (int frame = 0; frame < 10; frame++)
            engine.GetApplication().Step(0.1);
    }
    EXPECT_EQ(link.errors, 1);
    EXPECT_GT(second, 60);
}

INSTANTIATE_TEST_SUITE_P(Moments, LatePeerTest, testing::Bool());

TEST_F(PeerBattleTest, TheOtherPlayerCanOnlyDoWhatHisSideCan) {
    const EchoLink& link = Begin();
    VariableTeamStatus& enemy = battle.enemyTeam->status->variableTeamStatus;
    enemy.SetCosmo(CosmoType::B, 0);
    enemy.SetCosmo(CosmoType::A, 3);
    link.SayCommand(1, CommandType::ChargeSkill, 1, 7);
    link.SayCommand(1, CommandType::ChargeSkill, -5, 7);
    link.SayCommand(1, CommandType::Change, 77);
    link.SayCommand(1, CommandType::SupportSkill, 0, 0);
    link.SayCommand(1, CommandType(99), 0);
    EXPECT_EQ(engine.Log().size(), 5U);
    link.SayCommand(0, CommandType::Charge, 0);
    link.SayCommand(2, CommandType::Charge, 0);
    EXPECT_FALSE(enemy.isSelectedCommand) << "of another turn";

    link.SayCommand(1, CommandType::ChargeSkill, 0, 7);
    link.SayCommand(1, CommandType::Charge, 0);
    EXPECT_TRUE(enemy.isSelectedCommand);
    const ReservedInfo& command = battle.enemyTeam->command->CurrentCommand();
    EXPECT_EQ(command.commandType, CommandType::ChargeSkill) << "the first counts";
    EXPECT_EQ(command.Cosmos(), 3) << "with the cosmos that it really has";
    EXPECT_EQ(engine.Log().size(), 5U);
}

}
