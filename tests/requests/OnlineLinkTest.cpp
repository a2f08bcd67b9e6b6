// Whole clients look for each other through the servers. The other player's client runs in a process of its own.

#include "data/UserDataRoot.hpp"
#include "data/master/SettingGroup.hpp"
#include "data/player/UserData.hpp"
#include "engine/device/Device.hpp"
#include "hud/CommunicationViewManager.hpp"
#include "protocol/messages/account/SettingMessages.hpp"
#include "protocol/messages/online/MatchMessages.hpp"
#include "protocol/messages/online/PeerMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/FriendInvitations.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "standin/agent/Match.hpp"
#include "standin/agent/Neighbours.hpp"
#include "support/client/DataBase.hpp"
#include "support/client/OnlineClient.hpp"
#include "support/client/SmallGame.hpp"
#include "support/standin/BlockingClient.hpp"

#include <gtest/gtest.h>

#include <csignal>
#include <limits>
#include <sys/wait.h>
#include <unistd.h>

namespace {

using MatchingType = OnlineLink::MatchingType;

constexpr const char* PORT = "ONLINE_LINK_PORT";   // where the rival finds the servers
constexpr const char* STAYS = "ONLINE_LINK_STAYS"; // he does nothing but wait
constexpr int RIVAL = 8;
constexpr double LONGEST = 20;

/// The first question after a pause is lost on its way, or all of them: then the other client never answers.
class LosingLink : public OnlineLink {
public:
    FIELDS()

    int suspendChecks = 0, lost = 1;

    void SendToPeer(const PeerMessage& message) override {
        const bool isCheck = message.header == PeerMessageHeader{PeerMessageHeader::TargetClass::PeerNetworkManager,
                                                                 std::uint8_t(LinkMessage::SuspendCheck)};
        if (!isCheck || suspendChecks++ >= lost)
            OnlineLink::SendToPeer(message);
    }
};

/// What one of the two players does.
class Player {
public:
    explicit Player(TestEngine& game) : game(game), link(OnlineLink::Open()) {
        link->ways.relay = false;
        link->matchingDelay = link->ghostDelay = 0.1f;
    }

    /// Whom he has found; nothing when somebody has cancelled it.
    std::optional<OnlineLink::Opponent> Finish(Routine search) {
        found.reset();
        const RoutineHandle routine = link->StartCoroutine(std::move(search));
        EXPECT_TRUE(Runs([&] { return !routine->KeepWaiting(); }));
        return found;
    }
    bool Meets(Routine search) {
        const auto opponent = Finish(std::move(search));
        return opponent && opponent->id > 0 && link->IsConnected() && link->OpponentId() == opponent->id;
    }
    /// On a crowded machine the two can miss each other once.
    bool Meets() { return Meets(Search()) || Meets(Search()); }
    Routine Search() { return link->RequestMatching(MatchingType::Rating, Found()); }
    OnlineLink::Found Found() {
        return Free([this](const OnlineLink::Opponent& opponent) { found = opponent; });
    }

    bool HasGhost() const { return found && found->id == OnlineLink::Opponent::GHOST; }

    enum class Leaver { Nobody, Himself, Other };
    /// As this client sees it, once the link is lost.
    Leaver WhoLeaves(double seconds = 5) {
        Leaver leaver = Leaver::Nobody;
        link->SetOnP2PDisconnected(Free([&](PeerNetworkManager::ErrorType, bool isLocalCause, int) {
            leaver = isLocalCause ? Leaver::Himself : Leaver::Other;
        }));
        Runs([&] { return leaver != Leaver::Nobody; }, seconds);
        link->SetOnP2PDisconnected({});
        return leaver;
    }
    bool IsLeft() { return WhoLeaves() == Leaver::Other && !link->IsConnected(); }
    /// Tests needn't take as long as players do.
    void LosePatienceSoon() {
        link->limits.noneResponseLimitTime = link->limits.serverLimitTime = 0.5f;
        link->limits.sleepLimitTime = 1;
    }
    /// The app is put aside, for as long as the device's clock says.
    void Suspend(double seconds) {
        auto& uptime = game.GetApplication().GetDevice().clock.uptime;
        game.GetApplication().Pause(true);
        uptime = [before = uptime, passed = std::int64_t(seconds * 1000)] { return before() + passed; };
        game.GetApplication().Pause(false);
    }
    bool Runs(const std::function<bool()>& isOver, double seconds = LONGEST) {
        return OnlineClient::RunInRealTime(game, seconds, isOver);
    }

    TestEngine& game;
    Ref<OnlineLink> link;

private:
    std::optional<OnlineLink::Opponent> found;
};

/// Which of his steps failed; 0 when none did.
int PlayRival(std::uint16_t port) {
    OnlineClient client(RIVAL, port);
    Player rival(client.game);
    if (getenv(STAYS))
        rival.LosePatienceSoon();
    if (!rival.Meets())
        return 1;
    if (getenv(STAYS))
        return int(rival.WhoLeaves(LONGEST));
    if (!rival.IsLeft())
        return 2;
    if (!rival.Meets())
        return 3;
    client.Run(0.5);
    rival.link->CancelMatching();

    std::string token;
    rival.Finish(rival.link->CreateFriendToken(Free([&](const std::string& created) { token = created; })));
    if (token.size() != 8)
        return 4;
    rival.link->DeliverFriendMatchToken({StandInWorld::UID});
    if (!rival.Meets(rival.link->WaitForFriend(rival.Found())))
        return 5;
    client.Run(1);
    return client.game.Log().empty() ? 0 : 6;
}

class OnlineLinkTest : public testing::Test {
protected:
    /// Begins afresh, since a copy of this process would lack its threads.
    pid_t StartRival(bool stays = false) {
        const std::uint16_t port = game->world.servers.login.Port();
        const pid_t child = fork();
        if (child != 0)
            return child;
        setenv(PORT, std::to_string(port).c_str(), true);
        if (stays)
            setenv(STAYS, "", true);
        execl("/proc/self/exe", "rival", "--gtest_filter=OnlineLinkTest.PlayersMeetLeaveAndMeetAgain", nullptr);
        _exit(100);
    }

    // The rival's process has only his.
    const std::unique_ptr<SmallGame> game = getenv(PORT) ? nullptr : std::make_unique<SmallGame>();
};

TEST_F(OnlineLinkTest, PlayersMeetLeaveAndMeetAgain) {
    if (const char* const port = getenv(PORT))
        _exit(PlayRival(std::uint16_t(std::atoi(port))));
    const pid_t rival = StartRival();
    auto& losing = ClientRequest::Instance()->GetGameObject().AddChild("link").Add<LosingLink>();
    constexpr double LONG = 8; // seconds, in which the other one may have lost patience
    Player player(*game);
    player.link->limits.suspendLimitTime = LONG + 1;
    EXPECT_TRUE(player.Meets());
    player.Suspend(LONG);
    player.Runs({}, 2.5);
    EXPECT_EQ(losing.suspendChecks, 2) << "again until there is an answer";
    player.link->CancelMatching();
    EXPECT_FALSE(player.link->IsConnected());
    EXPECT_TRUE(player.Meets());
    {
        const auto lock = game->world.servers.world.Lock();
        StandIn::World& world = game->world.servers.world;
        world.GetPlayer(player.link->OpponentId()).Get<StandIn::Friends>().friends[StandInWorld::UID] = false;
    }
    EXPECT_TRUE(player.IsLeft());
    const auto& invitations = FriendInvitations::Instance()->List();
    ASSERT_TRUE(player.Runs([&] { return !invitations.empty(); }));
    EXPECT_TRUE(player.Meets(player.link->RequestMatching(invitations.front().token, player.Found())));
    player.Suspend(LONG);
    bool isLocal = false;
    player.link->SetOnP2PDisconnected(
        Free([&](PeerNetworkManager::ErrorType, bool isLocalCause, int) { isLocal = isLocalCause; }));
    player.link->ForceDisconnect(PeerNetworkManager::ErrorType::BattleFlowError);
    EXPECT_TRUE(isLocal) << "nobody has answered since he was away";
    int status = -1;
    waitpid(rival, &status, 0);
    EXPECT_EQ(WEXITSTATUS(status), 0) << "the step of the rival that failed";
    EXPECT_EQ(game->Log(), std::vector<std::string>{});
}

template <int MILLISECONDS>
void LimitPings() {
    ChangeRows<SettingGroup>(+[](common_setting& setting) {
        if (setting.keyname == "ping_border")
            setting.value = std::to_string(MILLISECONDS);
    });
}

/// Both hear that the first link is too slow, and look for each other again.
TEST_F(OnlineLinkTest, ASlowMomentKeepsNobodyApart) {
    LimitPings<0>();
    Player player(*game);
    const RoutineHandle search = player.link->StartCoroutine(player.Search());
    ASSERT_TRUE(player.Runs([&] { return player.link->P2PConnection() == OnlineLink::ConnectionStatus::Searching; }));
    const pid_t rival = StartRival(true);
    const auto isChecking = [&] { return player.link->P2PConnection() == OnlineLink::ConnectionStatus::Checking; };
    ASSERT_TRUE(player.Runs(isChecking));
    ASSERT_TRUE(player.Runs([&] { return !isChecking(); }));
    LimitPings<1000>();
    EXPECT_TRUE(player.Runs([&] { return !search->KeepWaiting(); }));
    EXPECT_TRUE(player.link->IsConnected());
    kill(rival, SIGKILL);
    waitpid(rival, nullptr, 0);
}

/// He is stopped in the midst of it, as by a device that sleeps, and wakes up when the other one has given him up.
TEST_F(OnlineLinkTest, WhoeverSleptHasLeft) {
    const pid_t rival = StartRival(true);
    Player player(*game);
    player.LosePatienceSoon();
    ASSERT_TRUE(player.Meets());
    player.Runs({}, 0.5);
    kill(rival, SIGSTOP);
    EXPECT_EQ(player.WhoLeaves(), Player::Leaver::Other);
    player.Runs({}, 1);
    kill(rival, SIGCONT);
    int status = -1;
    waitpid(rival, &status, 0);
    EXPECT_EQ(Player::Leaver(WEXITSTATUS(status)), Player::Leaver::Himself);
}

/// Both the other player and the server fall silent. A network that comes back brings all answers at once.
TEST_F(OnlineLinkTest, WhoeverLostHisNetworkHasLeftButNotWhoeverWaitsForASlowServer) {
    struct Case {
        const char* name;
        int lateAnswers;
        Player::Leaver leaver;
    };
    for (const auto& [name, lateAnswers, leaver] : {Case{"the server answers", 0, Player::Leaver::Other},
                                                    Case{"it takes its time for each", 9, Player::Leaver::Other},
                                                    Case{"the network comes back", 1, Player::Leaver::Himself}}) {
        SCOPED_TRACE(name);
        const pid_t rival = StartRival(true);
        Player player(*game);
        player.LosePatienceSoon();
        ASSERT_TRUE(player.Meets());
        if (lateAnswers > 0)
            game->world.servers.agent.SetOrder(Zephyk::Api::GetVersionRequest::CmdId,
                                               {.delay = std::chrono::milliseconds(2500), .times = lateAnswers});
        kill(rival, SIGKILL);
        waitpid(rival, nullptr, 0);
        EXPECT_EQ(player.WhoLeaves(LONGEST), leaver);
        game->world.servers.agent.SetOrder(Zephyk::Api::GetVersionRequest::CmdId, {});
    }
}

/// Whether it is back before the other one vanishes, or sends everybody away until nobody waits for him any more.
TEST_F(OnlineLinkTest, AServerThatIsAwayMakesNobodyLose) {
    for (const bool isBack : {true, false}) {
        SCOPED_TRACE(isBack);
        const pid_t rival = StartRival(true);
        Player player(*game);
        player.LosePatienceSoon();
        player.link->limits.noneResponseLimitTime = 1; // it logs in again each two seconds
        ASSERT_TRUE(player.Meets());
        game->world.servers.login.RefuseConnections(isBack ? 0 : std::numeric_limits<int>::max());
        game->world.servers.agent.DropAll();
        player.Runs({}, isBack ? 2 : 0);
        kill(rival, SIGKILL);
        waitpid(rival, nullptr, 0);
        EXPECT_EQ(player.WhoLeaves(LONGEST), Player::Leaver::Other);
        game->world.servers.login.RefuseConnections(0);
    }
}

/// The other client never says that it is still there. He who is away for so long that it may have lost patience needs
/// that, or to hear it play on.
TEST_F(OnlineLinkTest, AShortPauseIsNoReasonToLoseAgainstWhoeverFallsSilent) {
    struct Case {
        const char* name;
        double silence, pause, playsOn; // seconds: of the other one before the pause; of both after it
        Player::Leaver leaver;
    };
    auto& losing = ClientRequest::Instance()->GetGameObject().AddChild("link").Add<LosingLink>();
    losing.lost = std::numeric_limits<int>::max();
    for (const auto& [name, silence, pause, playsOn, leaver] :
         {Case{"short", 0, 1, 0, Player::Leaver::Other}, Case{"long", 0, 2.2, 0, Player::Leaver::Himself},
          Case{"long, and he plays on", 0, 2.2, 3, Player::Leaver::Other},
          Case{"after he has vanished", 1.2, 1, 0, Player::Leaver::Other}}) {
        SCOPED_TRACE(name);
        const pid_t rival = StartRival(true);
        Player player(*game);
        player.LosePatienceSoon();
        ASSERT_TRUE(player.Meets());
        const auto vanish = [rival] {
            kill(rival, SIGKILL);
            waitpid(rival, nullptr, 0);
        };
        if (silence > 0)
            vanish();
        player.Runs({}, silence);
        player.Suspend(pause);
        player.Runs({}, playsOn);
        EXPECT_TRUE(player.link->IsConnected());
        if (silence == 0)
            vanish();
        EXPECT_EQ(player.WhoLeaves(), leaver);
    }
}

TEST_F(OnlineLinkTest, WhoeverVanishesLeavesTheOtherInTheSearch) {
    constexpr std::uint8_t ROOM = 255; // of who has no rank yet
    StandIn::StandInServers& servers = game->world.servers;
    Player player(*game);
    std::optional<BlockingClient> other = Enter(servers, 2);
    other->Send(Quillet::Runtime::ToByteString(Zephyk::Api::RequestRankMatchRequest{{}, ROOM}));
    const RoutineHandle search = player.link->StartCoroutine(player.Search());
    ASSERT_TRUE(player.Runs([&] { return player.link->OpponentId() == 2; }));
    {
        const auto lock = servers.world.Lock();
        servers.world.GetPlayer(StandInWorld::UID).Get<StandIn::Match>().patience = std::chrono::milliseconds(200);
    }
    other.reset();
    ASSERT_TRUE(player.Runs([&] { return !search->KeepWaiting(); }));
    EXPECT_EQ(servers.agent.Received(Zephyk::Api::RequestRankMatchRequest::CmdId), 3) << "he looked again";
    EXPECT_TRUE(player.HasGhost());
    EXPECT_FALSE(SceneRoot::Instance()->IsOpenErrorDialog());

    const auto unknown = player.Finish(player.link->RequestMatching("ABCDEFGH", player.Found()));
    ASSERT_TRUE(unknown);
    EXPECT_EQ(unknown->status, 1003);
    EXPECT_FALSE(unknown->IsThere());
}

TEST_F(OnlineLinkTest, ACancelledSearchFindsNobodyAlsoWhenTheAnswerIsOnItsWay) {
    constexpr std::uint8_t ROOM = 255;
    StandIn::StandInServers& servers = game->world.servers;
    Player player(*game);
    BlockingClient other = Enter(servers, 2);
    other.Send(Quillet::Runtime::ToByteString(Zephyk::Api::RequestRankMatchRequest{{}, ROOM}));
    servers.agent.SetOrder(Zephyk::Api::RequestRankMatchRequest::CmdId, {.delay = std::chrono::milliseconds(300)});
    const RoutineHandle search = player.link->StartCoroutine(player.Search());
    ASSERT_TRUE(player.Runs([&] { return servers.agent.Received(Zephyk::Api::RequestRankMatchRequest::CmdId) == 2; }));
    player.link->CancelMatching();
    EXPECT_TRUE(player.Runs([&] { return !search->KeepWaiting(); }, 1));
    player.Runs({}, 1);
    EXPECT_EQ(player.link->P2PConnection(), OnlineLink::ConnectionStatus::Disconnected);
    EXPECT_EQ(player.link->OpponentId(), 0);
    other.Expect<Zephyk::Api::RequestRankMatchResponse>();
    EXPECT_NE(other.Ask<Zephyk::Api::SendPeerInfoResponse>(Zephyk::Api::SendPeerInfoRequest{{}, 7, {}}).resultStatus, 0)
        << "he needn't wait for somebody who has changed his mind";
}

/// The player sees why nothing moves.
TEST_F(OnlineLinkTest, AsksWhoHasLeftUntilThePlayerWantsSomebodyElse) {
    game->world.servers.agent.SetOrder(Zephyk::Api::GetVersionRequest::CmdId, {.reply = StandIn::Order::Reply::None});
    Player player(*game);
    const ICommand login = ClientRequest::RatingTopInfo(false);
    ASSERT_TRUE(player.Runs([&] { return !login->KeepWaiting(); }));
    const auto& view = Instantiate(Template<CommunicationViewManager>{"hud/Communication"}, game->AddObject("view"));
    const auto isWarned = [&] {
        player.Runs({}, 0.2);
        return view.enemyTeam->Active();
    };
    EXPECT_FALSE(isWarned());
    player.link->ForceDisconnect(PeerNetworkManager::ErrorType::NoneResponseError);
    EXPECT_TRUE(isWarned());
    player.link->CancelMatching();
    EXPECT_FALSE(isWarned());
}

TEST_F(OnlineLinkTest, AMissingReplyAboutTheWayOnlyFailsTheTry) {
    constexpr std::uint8_t ROOM = 255;
    StandIn::StandInServers& servers = game->world.servers;
    Player player(*game);
    player.link->retryCount = 1;
    BlockingClient other = Enter(servers, 2);
    other.Send(Quillet::Runtime::ToByteString(Zephyk::Api::RequestRankMatchRequest{{}, ROOM}));
    servers.agent.SetOrder(Zephyk::Api::RequestTurnExRequest::CmdId,
                           {.reply = StandIn::Order::Reply::None, .drop = true});
    player.Finish(player.Search());
    EXPECT_EQ(servers.agent.Received(Zephyk::Api::RequestTurnExRequest::CmdId), 1);
    EXPECT_TRUE(player.HasGhost());
    EXPECT_FALSE(SceneRoot::Instance()->IsOpenErrorDialog());
}

/// One is turned away before the host has seen him, one when nobody may come any more.
TEST_F(OnlineLinkTest, GuestsWhoAreGoneOrUnwantedHoldNobodyUp) {
    StandIn::StandInServers& servers = game->world.servers;
    Player host(*game);
    std::string token;
    host.Finish(host.link->CreateFriendToken(Free([&](const std::string& created) { token = created; })));
    const auto ask = [&](BlockingClient& guest, std::int64_t uid, std::chrono::milliseconds patience) {
        {
            const auto lock = servers.world.Lock();
            servers.world.GetPlayer(uid).Get<StandIn::Match>().patience = patience;
        }
        guest.Send(Quillet::Runtime::ToByteString(Zephyk::Api::RequestFriendMatchRequest{{}, {token}}));
        host.Runs({}, 0.3);
    };
    BlockingClient late = Enter(servers, 2), unwanted = Enter(servers, 3);
    ask(late, 2, std::chrono::milliseconds(1));
    const RoutineHandle search = host.link->StartCoroutine(host.link->WaitForFriend(host.Found()));
    host.Runs([&] { return servers.agent.Received(Zephyk::Api::AcceptFriendMatchRequest::CmdId) == 1; });
    host.Runs({}, 0.3);
    EXPECT_TRUE(search->KeepWaiting());
    host.link->CancelMatching();
    ask(unwanted, 3, std::chrono::seconds(100));
    servers.agent.SetOrder(Zephyk::Api::DenyFriendMatchRequest::CmdId, {.reply = StandIn::Order::Reply::None});
    host.link->InvalidateFriendToken();
    host.Runs({}, 0.3);
    EXPECT_NE(unwanted.Expect<Zephyk::Api::RequestFriendMatchErrorResponse>().resultStatus, 0);
    EXPECT_TRUE(ClientRequest::Instance()->IsIdle()) << "nor does the server, when it says nothing to that";
}

}
