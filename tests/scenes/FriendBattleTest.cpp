// Two friends meet in a room. The guest's client runs in a process of its own.

#include "ScreenTest.hpp"
#include "battle/BattleManager.hpp"
#include "data/master/SettingGroup.hpp"
#include "protocol/messages/online/MatchMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "scenes/battle/Select6_3.hpp"
#include "scenes/friends/FriendBattleInvitation.hpp"
#include "scenes/friends/FriendBattleLobby.hpp"
#include "scenes/friends/FriendBattleTop.hpp"
#include "scenes/friends/FriendStageSelectDialog.hpp"
#include "shell/chrome/Footer.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UILoading.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/util/Define.hpp"
#include "standin/agent/Neighbours.hpp"
#include "support/client/DataBase.hpp"
#include "support/client/OnlineClient.hpp"
#include "support/standin/BlockingClient.hpp"

#include <gtest/gtest.h>

#include <sys/wait.h>
#include <unistd.h>

namespace {

constexpr std::int64_t HOST = StandInWorld::UID, GUEST = 8;
constexpr std::int32_t POINTS = 512;                                               // of both, in rated battles
constexpr const char *PORT = "FRIEND_BATTLE_PORT", *TOKEN = "FRIEND_BATTLE_TOKEN"; // for the guest's process

/// How the guest ends it, once both have met. In the first case they also fight, part and meet again before, and at
/// first he says nothing.
enum class End { ReturnsToTitle, Dies, Sleeps };

/// One of the two. Links need real time, so he does everything in it.
class Friend {
public:
    Friend(TestGame& game, const std::string& name) : game(game) {
        game.GetApplication().GetDevice().dataFolder = folder.Path();
        const Ref<OnlineLink> link = OnlineLink::Open();
        link->ways.relay = false;
        link->limits.suspendLimitTime = 1;
        UserDataRoot::Instance()->runState.isCommonAssetsReady = true;
        bool isKnown = false;
        const auto download = [](bool* known) -> Routine {
            co_yield SceneRoot::Instance()->DownloadUserData({});
            *known = true;
        };
        SceneRoot::Instance()->StartCoroutine(download(&isKnown));
        EXPECT_TRUE(Runs([&] { return isKnown; }));
        Player().common.UpdateName(name);
    }

    bool Runs(const std::function<bool()>& isOver, double seconds = 180) { // a full machine takes its time
        return OnlineClient::RunInRealTime(game, seconds, isOver);
    }
    template <class T>
    T& Screen() {
        const auto top = [] { return dynamic_cast<T*>(CurrentScene().Get()); };
        if (!Runs([&] { return top() && top()->IsUsable() && top()->MayClose(); }))
            throw std::runtime_error(std::string(typeid(T).name()) + " doesn't come, but " + CurrentSceneTag());
        pictures.Write(game);
        return *top();
    }
    template <class T>
    T& Go() {
        TapTo(T::TAG);
        return Screen<T>();
    }
    void Tap(const Component& control) {
        finger.Tap(control.GetGameObject());
        Runs({}, 0.5);
    }

    /// Names are shown as they are, whatever they hold.
    FriendBattleLobby& Meet() {
        auto& lobby = Screen<FriendBattleLobby>();
        if (!Runs([&] { return lobby.enemy->Active(); }))
            throw std::runtime_error("nobody comes");
        EXPECT_TRUE(game.Shows(getenv(PORT) ? "<b>Aki</b>" : "Rosa"));
        EXPECT_TRUE(game.Shows(Localized("ONL_0008", {POINTS}))) << "also when they have never been at rated battles";
        EXPECT_FALSE(lobby.centerButton->GetGameObject().Active()) << "they are friends";
        LimitIntroduction<15>();
        return lobby;
    }
    template <int SECONDS>
    static void LimitIntroduction() {
        ChangeRows<SettingGroup>(+[](common_setting& setting) {
            if (setting.keyname == "friend_connection_timeout")
                setting.value = std::to_string(SECONDS);
        });
    }
    /// Both are ready, and end it as soon as it begins. The host is back in his room before the guest.
    void Fight() {
        const FriendBattleLobby& lobby = Meet();
        Runs({}, 2);
        pictures.Write(game);
        std::int32_t& party = Player().party.activePartyIndex;
        const std::int32_t chosen = std::exchange(party, Mirror::Party::PARTY_MAX - 1); // where nobody is
        Tap(*lobby.nextButton);
        Read("PTY_1300");
        party = chosen;
        Tap(*Screen<FriendBattleLobby>().nextButton);
        const auto select = [] { return dynamic_cast<Select6_3*>(ActiveScene().Get()); };
        EXPECT_TRUE(Runs([&] {
            return select() && select()->MayClose() && select()->online->timer->Active() &&
                   !GeneralRoot::Instance()->GetUIRay()->IsBlocking();
        }));
        for (std::size_t slot = 0; slot < Select6_3::SELECT_NUM; slot++)
            Tap(*select()->party[slot]->mTapIcon->Button);
        Tap(*select()->online->readyButton);
        EXPECT_TRUE(Runs([] {
            return BattleManager::IsExist() && BattleManager::Instance()->currentFlowRole() == FlowRole::CommandPhase;
        }));
        pictures.Write(game);
        EXPECT_EQ(BattleManager::Instance()->battleSetting.stage.id, 1) << "as the host has chosen";
        LimitIntroduction<1>(); // which doesn't hold for those who have met
        if (getenv(PORT))
            Runs({}, 4);
        BattleManager::Instance()->battleResult = BattleManager::Result::Draw;
        BattleManager::Instance()->TransitionBattleFlowByRole(FlowRole::Finish);
        EXPECT_TRUE(Runs([] { return !BattleManager::IsExist(); }));
    }
    /// But for the codes that the player was told.
    bool HasNoErrors() const {
        return std::ranges::all_of(game.Log(), [](const std::string& line) { return line.starts_with("peer: PN"); });
    }
    void Read(const std::string& textId) {
        auto& dialog = Screen<CommonDialog>();
        EXPECT_TRUE(game.ShowsPart(Localized(textId))) << dialog.dialogText->text;
        Tap(*dialog.buttonCenter);
    }
    /// Their first link doesn't come up in time.
    void MissOther(const std::function<void()>& meet) {
        float& limit = OnlineLink::Open()->connectionTimeOut;
        const float usual = std::exchange(limit, 0.01f);
        meet();
        Screen<CommonDialog>();
        limit = usual;
        Read("FRB_0020");
    }
    /// He comes in, but says nothing of himself until the host sends him away.
    void StayMute(const std::string& token) {
        const Ref<OnlineLink> link = OnlineLink::Open();
        link->StartCoroutine(link->RequestMatching(token, {}));
        EXPECT_TRUE(Runs([&] { return link->IsConnected(); }));
        EXPECT_TRUE(Runs([&] { return !link->IsConnected(); }));
    }
    CommonDialog& ReadFarewell(const std::string& name) {
        auto& dialog = Screen<CommonDialog>();
        EXPECT_EQ(dialog.dialogText->text, Localized("FRB_0028", {name}));
        return dialog;
    }

    TestGame& game;
    TemporaryFolder folder;
    Finger finger{game};
    Pictures pictures;
};

class FriendBattleTest : public testing::TestWithParam<End> {
protected:
    /// It begins afresh: a mere copy of this process would lack its threads.
    pid_t StartGuest(const std::string& token) {
        const std::string port = std::to_string(game->world.servers.login.Port());
        const testing::TestInfo& test = *testing::UnitTest::GetInstance()->current_test_info();
        const std::string filter = std::string("--gtest_filter=") + test.test_suite_name() + "." + test.name();
        const pid_t child = fork();
        if (child != 0)
            return child;
        setenv(PORT, port.c_str(), true);
        setenv(TOKEN, token.c_str(), true);
        execl("/proc/self/exe", "guest", filter.c_str(), nullptr);
        _exit(100);
    }
    void Befriend() {
        const auto lock = game->world.servers.world.Lock();
        for (const auto& [uid, other, name] : {std::tuple(HOST, GUEST, "Aki"), std::tuple(GUEST, HOST, "Rosa")}) {
            StandIn::Player& player = game->world.servers.world.GetPlayer(uid);
            StandIn::Grow(player);
            player.Get<StandIn::Profile>().name = name;
            player.Get<StandIn::Friends>().friends[other] = false;
            player.Get<StandIn::Rating>().points = POINTS;
        }
    }

    // The guest's process has only his.
    const std::unique_ptr<SmallGame> game = getenv(PORT) ? nullptr : std::make_unique<SmallGame>();
};

const FriendInviteListItem& FirstOf(const FriendBattleInvitation& dialog) {
    return dynamic_cast<FriendInviteListItem&>(*dialog.list->IconBaseList().front());
}

void AcceptInvitation(Friend& guest) {
    const Ref<Footer> footer = GeneralRoot::Instance()->UIFooter();
    const ButtonExpansion& invitation = *footer->SubView().GetWay(FooterButton::Invitation).button;
    guest.Runs([] { return !FriendInvitations::Instance()->List().empty(); });
    footer->OnPushMenu();
    guest.Runs([&] { return invitation.GetGameObject().ActiveInHierarchy(); });
    guest.Runs({}, 1);
    guest.Tap(invitation);
    guest.Tap(*FirstOf(guest.Screen<FriendBattleInvitation>()).yesButton);
}

void PlayGuest(End end) {
    OnlineClient client(GUEST, std::uint16_t(std::atoi(getenv(PORT))));
    Friend guest(client.game, "Rosa");
    const auto enter = [&guest] {
        const auto& top = guest.Screen<FriendBattleTop>();
        guest.finger.Type(top.inputField->GetGameObject(), getenv(TOKEN));
        guest.Tap(*top.inButton);
    };
    if (end == End::ReturnsToTitle)
        guest.StayMute(getenv(TOKEN));
    guest.Go<FriendBattleTop>();
    if (end == End::Sleeps)
        guest.MissOther(enter);
    enter();
    if (end == End::Dies) { // he has gone back before, while both still waited for each other
        guest.Screen<FriendBattleLobby>();
        guest.Runs([&] { return client.link->P2PConnection() == OnlineLink::ConnectionStatus::Checking; });
        client.game.PressBackKey();
        enter();
    }
    if (end == End::ReturnsToTitle)
        guest.Fight();
    guest.Meet();
    guest.Runs({}, 1);
    if (end == End::Dies)
        _exit(0);
    if (end == End::Sleeps) {
        client.game.GetApplication().Pause(true);
        sleep(4);
        client.game.GetApplication().Pause(false);
        guest.Read("FRB_0009");
        guest.Screen<FriendBattleTop>();
        return;
    }
    guest.Tap(*guest.ReadFarewell("<b>Aki</b>").buttonCenter);
    guest.Screen<FriendBattleTop>();
    AcceptInvitation(guest);
    guest.Meet();
    guest.Runs({}, 1); // until the host has met him, too
    EXPECT_TRUE(guest.HasNoErrors());
    SceneRoot::Instance()->ForceTitleBack();
    EXPECT_TRUE(guest.Runs([] { return CurrentSceneTag() == Define::initialLoadSceneTag; }));
    guest.Runs({}, 1); // for his last words
}

TEST_P(FriendBattleTest, FriendsMeetFightAgainAndHearWhyItEnds) {
    if (getenv(PORT)) {
        try {
            PlayGuest(GetParam());
            _exit(HasFailure());
        } catch (const std::exception& error) {
            std::fprintf(stderr, "guest: %s\n", error.what());
            _exit(2);
        }
    }
    Befriend();
    Friend host(*game, "<b>Aki</b>");
    host.Tap(*host.Go<FriendBattleTop>().makeButton);
    auto& room = host.Screen<FriendBattleLobby>();
    const std::string token = room.lobbyText->text;
    EXPECT_EQ(token.size(), 8U);
    host.Tap(*room.stageButton);
    auto& stages = host.Screen<FriendStageSelectDialog>();
    host.Tap(*stages.Items().at(1)->button);
    host.Tap(*stages.buttons.back());
    EXPECT_TRUE(game->Shows(Localized("STG_0001")));
    pid_t guest = 0;
    const auto invite = [&] { guest = StartGuest(token); };
    if (GetParam() == End::Sleeps)
        host.MissOther(invite); // and his room stays open
    else
        invite();
    if (GetParam() == End::ReturnsToTitle) {
        Friend::LimitIntroduction<3>();
        host.Fight();
        const FriendBattleLobby& again = host.Meet();
        EXPECT_EQ(again.lobbyText->text, token);
        EXPECT_EQ(again.stageText->text, Localized("STG_0001"));
        EXPECT_EQ(game->world.Get<StandIn::Rating>().history.at(0).enemyPlayerName.Text(), "Rosa");
        Zephyk::Api::FriendMatchTokenReceivedResponse push;
        push.from = GUEST;
        push.token.value = "ABCDEFGH";
        game->world.servers.agent.Push(HOST, push);
        AcceptInvitation(host);
        host.Tap(*host.Screen<CommonDialog>().buttonLeft); // he stays in his room after all
        EXPECT_EQ(FriendInvitations::Instance()->List().size(), 1U) << "and can still change his mind";
        FriendInvitations::Instance()->Clear();
        const auto goBack = [&] {
            host.Screen<FriendBattleLobby>();
            host.Runs({}, 1);
            game->GetApplication().GetDevice().backKey.Press();
        };
        goBack(); // from the menu, which is there again
        goBack();
        host.Tap(*host.Screen<CommonDialog>().buttonRight);
        host.Tap(*host.Screen<FriendBattleTop>().makeButton);
        host.Tap(*host.Screen<FriendBattleLobby>().centerButton);
        auto& invitation = host.Screen<FriendBattleInvitation>();
        host.Tap(*FirstOf(invitation).friendButton);
        host.Tap(*invitation.yesButton);
    }
    const FriendBattleLobby& lobby = host.Meet();
    const std::string code = lobby.lobbyText->text, stage = lobby.stageText->text;
    if (GetParam() == End::Dies) {
        host.Read("FRB_0020");
        host.Screen<FriendBattleTop>();
    } else {
        host.Tap(*host.ReadFarewell("Rosa").buttonRight);
        const auto& next = host.Screen<FriendBattleLobby>();
        EXPECT_EQ(next.lobbyText->text, code) << "it is the same room";
        EXPECT_EQ(next.stageText->text, stage);
    }
    int status = -1;
    EXPECT_TRUE(host.Runs([&] { return waitpid(guest, &status, WNOHANG) == guest; }));
    EXPECT_EQ(status, 0) << "the guest";
    EXPECT_TRUE(host.HasNoErrors());
}

INSTANTIATE_TEST_SUITE_P(Ends, FriendBattleTest, testing::Values(End::ReturnsToTitle, End::Dies, End::Sleeps));

/// Alone: no link is needed for that.
class FriendRoomTest : public ScreenTest {
protected:
    FriendRoomTest() {
        {
            const auto lock = game.world.servers.world.Lock();
            StandIn::AddNeighbours(game.world.servers.world, game.world.servers.world.GetPlayer(HOST));
        }
        Download();
    }
    void Invite(std::int64_t uid, const std::string& token = "ABCDEFGH") {
        Zephyk::Api::FriendMatchTokenReceivedResponse push;
        push.from = uid;
        push.token.value = token;
        game.world.servers.agent.Push(HOST, push);
        EXPECT_TRUE(game.RunUntil([&] {
            return std::ranges::any_of(FriendInvitations::Instance()->List(),
                                       [&](const auto& one) { return one.uid == uid && one.token == token; });
        }));
    }
    void Read(const std::string& textId) {
        auto& dialog = Screen<CommonDialog>();
        EXPECT_TRUE(game.ShowsPart(Localized(textId))) << dialog.dialogText->text;
        Tap(*dialog.buttonCenter, 1);
    }
};

TEST_F(FriendRoomTest, InvitationsAreDeclinedOrHaveRunOut) {
    constexpr std::int64_t TOBIAS = StandIn::FIRST_NEIGHBOUR + 1, YUNA = TOBIAS + 1, STRANGER = 99;
    isFailureWanted = true; // the codes that the player is told are logged
    for (const std::int64_t uid : {STRANGER, TOBIAS, YUNA, TOBIAS})
        Invite(uid);
    const auto& received = FriendInvitations::Instance()->List();
    EXPECT_EQ(received.size(), 3U);
    const Footer& footer = *GeneralRoot::Instance()->UIFooter();
    WritePicture();
    EXPECT_TRUE(game.Shows(Localized("MNU_0012", {"Tobias"})));
    Tap(*footer.defaultMenuButton.FriendInvitation);
    Tap(*FirstOf(Screen<FriendBattleInvitation>()).noButton);
    ASSERT_EQ(received.size(), 2U);
    EXPECT_EQ(received.back().uid, TOBIAS);
    Invite(TOBIAS, "NEWRQQMS");
    Tap(*FirstOf(Screen<FriendBattleInvitation>()).yesButton, 1);
    EXPECT_EQ(dynamic_cast<FriendBattleLobby&>(*ActiveScene()).lobbyText->text, "NEWRQQMS");
    Read("FRB_0023");
    auto& top = Screen<FriendBattleTop>();
    EXPECT_EQ(received.size(), 1U);
    Screen<FriendBattleTop>();
    finger.Type(top.inputField->GetGameObject(), "abcdefg");
    Tap(*top.inButton);
    finger.Type(top.inputField->GetGameObject(), "abcdefgh");
    Tap(*top.inButton, 1);
    Read("FRB_0007");
    Tap(*footer.defaultMenuButton.FriendInvitation);
    Screen<FriendBattleInvitation>();
    EXPECT_TRUE(game.Shows(Localized("FRB_0026")));
    EXPECT_TRUE(received.empty()) << "nobody but a stranger was left";
}

TEST_F(FriendRoomTest, AnUnansweredFriendListForgetsNoInvitation) {
    constexpr std::int64_t TOBIAS = StandIn::FIRST_NEIGHBOUR + 1;
    isFailureWanted = true;
    Invite(TOBIAS);
    LoseReply(Zephyk::Api::GetFriendListRequest::CmdId);
    OpenDialog(FriendBattleInvitation::TAG);
    Tap(*game.ErrorDialog().buttons.front());
    EXPECT_EQ(FriendInvitations::Instance()->List().size(), 1U);
}

TEST_F(FriendRoomTest, AGuestCanLeaveWhileTheHostTakesHisTime) {
    BlockingClient host = Enter(game.world.servers, 2);
    const auto room =
        host.Ask<Zephyk::Api::CreateFriendMatchTokenResponse>(Zephyk::Api::CreateFriendMatchTokenRequest());
    const auto& top = Go<FriendBattleTop>();
    finger.Type(top.inputField->GetGameObject(), room.token.value.Text());
    Tap(*top.inButton);
    const auto waits = [&](const std::function<bool()>& isOver) {
        return OnlineClient::RunInRealTime(game, 3, isOver); // else no time passes while the server owes a reply
    };
    EXPECT_TRUE(waits([&] {
        return game.world.servers.agent.Received(Zephyk::Api::RequestFriendMatchRequest::CmdId) == 1 &&
               CurrentScene()->IsUsable();
    }));
    game.GetApplication().Pause(true); // he tells his friend
    game.GetApplication().Pause(false);
    EXPECT_FALSE(waits([] { return GeneralRoot::Instance()->GetUILoading()->isRferring(); }));
    game.PressBackKey();
    Screen<FriendBattleTop>();
    host.Expect<Zephyk::Api::FriendMatchRequestResponse>();
    host.Expect<Zephyk::Api::FrinedMatchCanceledResponse>();
}

}
