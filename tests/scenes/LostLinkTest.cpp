// Two clients fight each other over sockets of this machine, until one of them loses its network.

#include "ScreenTest.hpp"
#include "battle/BattleManager.hpp"
#include "battle/peer/PeerNetworkManager.hpp"
#include "battle/team/TeamManager.hpp"
#include "data/records/LocalSaveData.hpp"
#include "requests/ClientRequest.hpp"
#include "scenes/battle/BattleResultStory.hpp"
#include "scenes/battle/BeforeBattleLoad.hpp"
#include "scenes/online/OnlineBattleTop.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "standin/agent/Rating.hpp"
#include "support/client/LossyLink.hpp"

#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

using Result = BattleResultForZephykApi;

/// Both clients go on frame by frame together, for as long as both are there.
class LoopbackLink : public PeerNetworkManager {
public:
    FIELDS()

    int socket = -1;

    bool IsConnected() const override { return socket >= 0; }
    void SendToPeer(const PeerMessage& message) override { PeerPacket::Add(toSend, message); }
    void EndMatching() override {
        if (socket >= 0)
            close(std::exchange(socket, -1));
    }
    void OnDestroy() override { EndMatching(); }
    void Update() override {
        if (socket < 0)
            return;
        const std::string packet = '+' + std::exchange(toSend, {});
        (void)send(socket, packet.data(), packet.size(), MSG_NOSIGNAL);
        static std::array<char, 1 << 17> buffer;
        const ssize_t size = recv(socket, buffer.data(), buffer.size(), 0);
        if (size <= 0)
            return ForceDisconnect(ErrorType::IceLinkError);
        for (std::string_view rest(buffer.data() + 1, std::size_t(size) - 1); !rest.empty();)
            OnReceivedMessage(PeerPacket::Take(rest));
    }

private:
    std::string toSend;
};

/// The other client is there, but never says that it is ready.
class IdleLink : public PeerNetworkManager {
public:
    FIELDS()

    bool IsConnected() const override { return isUp; }
    void SendToPeer(const PeerMessage&) override {}
    void EndMatching() override { isUp = false; }

private:
    bool isUp = true;
};

/// At which the network is lost: also when both have agreed to begin, while the last blow is on its way, or right after
/// it. Friends keep it to fight again.
enum class Stage { Loading, Agreed, Command, Action, Strike, Blow, Result, Friends };

bool IsLastTurn(Stage stage) {
    return stage == Stage::Strike || stage == Stage::Blow;
}

/// One of the two players.
class PeerPlayer : public ScreenTest {
public:
    explicit PeerPlayer(bool isFirst) : isFirst(isFirst) { isFailureWanted = true; }
    void TestBody() override {}

    template <class Link>
    Link& AddLink() {
        return SceneRoot::Instance()->GetGameObject().AddChild("link").Add<Link>();
    }

    void WaitInVain() {
        Begin(false);
        ASSERT_TRUE(Lasts([] { return SceneRoot::Instance()->IsOpenErrorDialog(); }));
        EXPECT_TRUE(game.ErrorDialog().dialogText->text.starts_with(Localized("FRB_0020")));
        Tap(*game.ErrorDialog().buttonCenter);
        EXPECT_TRUE(Lasts([] { return CurrentSceneTag() != BeforeBattleLoad::TAG; }));
    }

    /// There isn't even a link.
    void FailToBuild() {
        Begin(false);
        ReadOn<OnlineBattleTop>();
        game.RunSeconds(1);
        EXPECT_FALSE(Saves().onlineData.ExistsSession());
    }

    void Play(Stage stage, bool losesNetwork) {
        Begin(stage == Stage::Friends);
        if (stage == Stage::Command)
            WatchLoading();
        if (IsLastTurn(stage))
            StrikeLastBlow();
        ASSERT_TRUE(Lasts([stage] { return Reached(stage); }));
        if (stage == Stage::Friends)
            return CheckFriends();
        if (stage == Stage::Agreed) // which the other one may hear a little later
            game.RunSeconds(0.5);
        if (losesNetwork && PeerNetworkManager::Instance()->IsConnected())
            PeerNetworkManager::Instance()->ForceDisconnect(PeerNetworkManager::ErrorType::InternetReachabilityError,
                                                            true);
        const auto result = IsLastTurn(stage) && !losesNetwork ? Result::Lose : Result::Win;
        if (stage != Stage::Result) {
            const std::string text = stage == Stage::Loading ? (losesNetwork ? "FRB_0009" : "FRB_0020")
                                     : IsLastTurn(stage)     ? "ONL_0019"
                                     : losesNetwork          ? "INS_0012"
                                                             : "ONL_0021";
            ASSERT_TRUE(Lasts([] { return SceneRoot::Instance()->IsOpenErrorDialog(); }));
            EXPECT_TRUE(game.ErrorDialog().dialogText->text.starts_with(LanguageMasterData::GetLocalizeText(text)));
            game.RunSeconds(0.5);
            if (stage == Stage::Action)
                EXPECT_EQ(BattleManager::Instance()->currentTurn, 1) << "no new turn begins below it";
            WritePicture();
            // Also when the player closes the app here
            const Saved::Online& record = Saves().onlineData;
            EXPECT_EQ(record.ExistsSession(), stage != Stage::Loading);
            if (text == "ONL_0019" || text == "ONL_0021")
                EXPECT_EQ(record.Result().battleResult, result);
            Tap(*game.ErrorDialog().buttonCenter);
        }
        if (stage == Stage::Loading) {
            ReadOn<OnlineBattleTop>();
        } else if (losesNetwork && stage < Stage::Strike) {
            EXPECT_TRUE(Lasts([] { return IsOn("InitialLoad"); })) << "where the way to the title begins";
        } else {
            ReadResult();
            ReadOn<OnlineBattleTop>();
        }
        game.RunSeconds(2);
        EXPECT_FALSE(BattleManager::IsExist());
        EXPECT_FALSE(GeneralRoot::Instance()->GetUIRay()->IsBlocking());
        const bool isTold = stage != Stage::Loading && (stage >= Stage::Strike || !losesNetwork);
        Change([&](StandIn::Player& player) {
            const auto& told = player.Get<StandIn::Rating>().history;
            ASSERT_EQ(told.size(), isTold ? 1U : 0U);
            if (isTold && stage != Stage::Result)
                EXPECT_EQ(told[0].battleResult, std::int16_t(result));
        });
    }

private:
    static bool Reached(Stage stage) {
        const BattleManager* const battle = BattleManager::Instance().Get();
        const FlowRole role = battle ? battle->currentFlowRole() : FlowRole::None;
        switch (stage) {
        case Stage::Loading:
            return CurrentSceneTag() == BeforeBattleLoad::TAG;
        case Stage::Agreed: {
            const auto* const loading = dynamic_cast<BeforeBattleLoad*>(CurrentScene().Get());
            return loading && loading->syncManager->IsSyncEnd();
        }
        case Stage::Command:
            return role == FlowRole::CommandPhase;
        case Stage::Action:
        case Stage::Strike:
            return role == FlowRole::ActionsPhase;
        case Stage::Blow:
            return battle &&
                   (battle->playerTeam->activeChara().IsDeadCause() || battle->enemyTeam->activeChara().IsDeadCause());
        case Stage::Result:
        case Stage::Friends:
            return role == FlowRole::Result;
        }
        return false;
    }

    static constexpr std::int64_t OTHER = 8;

    /// Each client knows the same two sides, its own first.
    void Begin(bool isFriendBattle) {
        Player().tutorialData.state = Mirror::Tutorial::State::FinishedAll;
        const auto wait = [this](const ICommand& request) {
            ASSERT_TRUE(game.RunUntil([&] { return !request->KeepWaiting(); }));
        };
        if (isFriendBattle) {
            wait(ClientRequest::PlayFriendBattle({.enemyUid = OTHER}, Mirror::FriendBattleType::Host));
        } else {
            wait(ClientRequest::GetRatingBattleInfo({}));
            wait(ClientRequest::PlayRatingBattle(
                {.sessionInfo = UserDataRoot::Instance()->sessionInfo, .enemyUid = OTHER, .enemyName = "Bo"}));
        }
        std::array<TeamInfo, 2> sides;
        for (std::size_t side = 0; side < 2; side++) {
            sides[side].randomSeed = std::int32_t(7 + side);
            sides[side].userName = NAMES[side];
            for (int i = 0; i < 2; i++)
                sides[side].battleCharacters.emplace_back(
                    character_spec_master_novir::data()[side * 3 + std::size_t(i)].character_id, -1,
                    CharacterMasterProxy::Growth{.level = 10}, true);
        }
        BattleSetting setting{.playerTeam = sides[!isFirst],
                              .enemyTeam = sides[isFirst],
                              .stage = {.id = 5},
                              .spec = {.mode = BattleSetting::Mode::Online,
                                       .lastTurn = 3,
                                       .timeLimit = 4,
                                       .supplyCosmo = 4,
                                       .isNetwork = true},
                              .playerInitiative = isFirst};
        setting.onlineBattleType =
            isFriendBattle ? BattleSetting::OnlineBattleType::Friend : BattleSetting::OnlineBattleType::Rating;
        if (PeerNetworkManager::IsExist()) // as the choice of the characters leaves it
            PeerNetworkManager::Instance()->SetDafaultP2PDisconnected();
        SceneRoot::Instance()->StartCoroutine(BeforeBattleLoad::Begin(setting));
    }

    /// By the one who is to lose his network. The other one has a single fighter left, and nearly no health.
    void StrikeLastBlow() {
        ASSERT_TRUE(Lasts([] { return Reached(Stage::Command); }));
        const BattleManager& battle = *BattleManager::Instance();
        TeamManager &winner = battle.GetTeam(isFirst), &loser = battle.GetTeam(!isFirst);
        for (VariableCharacterStatus& fighter : loser.status->variableCharaStatus)
            fighter.SetHealth(&fighter == &loser.activeChara().variableStatus(),
                              VariableCharacterStatus::HealthUpdateReason::MaxHealthChanged);
        winner.status->variableTeamStatus.SetCosmo(CosmoType::A, VariableTeamStatus::cosmoMax);
        game.RunSeconds(0.5); // the other one has them so, too
        if (isFirst)
            winner.command->ReserveCommand_ChargeSkill(CosmoType::A);
        else
            loser.command->ReserveCommand_Through(CommandThroughCause::Skip);
    }

    /// Each sees how far the other one is, until both are there.
    void WatchLoading() {
        ASSERT_TRUE(Lasts([] { return IsOn(BeforeBattleLoad::TAG); }));
        const auto& loading = Screen<BeforeBattleLoad>();
        EXPECT_FALSE(loading.commonGageTop->Active());
        EXPECT_EQ(loading.enemyNameText->text, NAMES[isFirst]);
        ASSERT_TRUE(Lasts([&] { return loading.enemyGage->GageValue() >= 1; }));
        EXPECT_EQ(loading.playerGage->GageValue(), 1);
    }

    /// The result is told without a word to the player, and both are still linked.
    void CheckFriends() {
        const Ref<SceneRoot> root = SceneRoot::Instance();
        ASSERT_TRUE(Lasts([&] { return !BattleManager::IsExist() && !root->IsChange(); }));
        ASSERT_TRUE(Lasts([&] { return root->CurrentScene() && root->CurrentScene()->IsUsable(); }));
        EXPECT_NE(root->CurrentSceneTag(), BattleResultStory::TAG);
        EXPECT_TRUE(PeerNetworkManager::Instance()->IsConnected());
        Change([](StandIn::Player& player) {
            const auto& told = player.Get<StandIn::Rating>().history;
            ASSERT_EQ(told.size(), 1U);
            EXPECT_EQ(told[0].battleType, int(Zephyk::Api::OnlineBattleType::Friend));
        });
        game.RunSeconds(2); // the other one may need it to see the same
    }

    void ReadResult() {
        ASSERT_TRUE(Lasts([] { return IsOn(BattleResultStory::TAG); }));
        for (int seconds = 0; seconds < 60 && ActiveScene()->SceneTag() != OnlineBattleTop::TAG; seconds++) {
            const auto* const result = dynamic_cast<BattleResultStory*>(ActiveScene().Get());
            if (result && result->nextButton->GetGameObject().ActiveInHierarchy())
                Tap(*result->nextButton);
            WritePicture();
            game.RunSeconds(1);
        }
        game.RunSeconds(2);
    }

    static constexpr std::array NAMES{"Ann", "Bo"};
    const bool isFirst;
};

/// The other player's client runs the same test, and finds its end of the link here.
constexpr const char* OTHER_SOCKET = "LOST_LINK_SOCKET";

class LostLinkTest : public testing::TestWithParam<Stage> {
protected:
    /// It begins afresh: a mere copy of this process would lack the threads that earlier tests have started.
    [[noreturn]] static void BecomeOther(int socket) {
        const testing::TestInfo& test = *testing::UnitTest::GetInstance()->current_test_info();
        const std::string filter = std::string("--gtest_filter=") + test.test_suite_name() + "." + test.name();
        setenv(OTHER_SOCKET, std::to_string(socket).c_str(), true);
        execl("/proc/self/exe", "other", filter.c_str(), nullptr);
        _exit(1);
    }
};

TEST_P(LostLinkTest, EndsForBothWhereItShould) {
    if (const char* const socket = getenv(OTHER_SOCKET)) {
        PeerPlayer other(true);
        other.AddLink<LoopbackLink>().socket = std::atoi(socket);
        return other.Play(GetParam(), true);
    }
    std::array<int, 2> sockets{};
    ASSERT_EQ(socketpair(AF_UNIX, SOCK_SEQPACKET, 0, sockets.data()), 0);
    const pid_t child = fork();
    if (child == 0) {
        close(sockets[0]);
        BecomeOther(sockets[1]);
    }
    close(sockets[1]);
    {
        PeerPlayer player(false);
        player.AddLink<LoopbackLink>().socket = sockets[0];
        player.Play(GetParam(), false);
    }
    int status = 0;
    waitpid(child, &status, 0);
    EXPECT_EQ(status, 0) << "the one who lost his network";
}

TEST(LoadingTest, NobodyWaitsForEverForAnOpponentWhoIsNeverReady) {
    PeerPlayer player(false);
    player.AddLink<IdleLink>();
    player.WaitInVain();
}

TEST(LoadingTest, ABattleThatCannotBeBuiltIsNoDefeat) {
    PeerPlayer player(false);
    player.FailToBuild();
}

INSTANTIATE_TEST_SUITE_P(Stages, LostLinkTest,
                         testing::Values(Stage::Loading, Stage::Agreed, Stage::Command, Stage::Action, Stage::Strike,
                                         Stage::Blow, Stage::Result, Stage::Friends));

}
