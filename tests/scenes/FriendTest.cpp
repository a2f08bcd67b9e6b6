#include "ScreenTest.hpp"
#include "data/records/LocalSaveData.hpp"
#include "protocol/api/StatusCode.hpp"
#include "protocol/messages/social/FriendMessages.hpp"
#include "requests/FriendFunction.hpp"
#include "scenes/friends/FriendList.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "standin/agent/Neighbours.hpp"

#include <ranges>

namespace {

using namespace Zephyk::Api;

constexpr std::int64_t MIRA = StandIn::FIRST_NEIGHBOUR, TOBIAS = MIRA + 1, YUNA = MIRA + 2;

class FriendTest : public ScreenTest {
protected:
    using Tab = FriendList::Tab;
    using Ids = std::vector<std::int64_t>;

    FriendTest() {
        const auto lock = game.world.servers.world.Lock();
        StandIn::AddNeighbours(game.world.servers.world, game.world.servers.world.GetPlayer(StandInWorld::UID));
        Saves().userData.UpdateUserCode("", StandIn::FriendCode(StandInWorld::UID));
    }

    FriendList& GoTo(Tab tab) {
        auto& screen = Go<FriendList>();
        if (tab != Tab::Friend)
            Tap(*screen.tabButton->tabButtons[std::size_t(tab)], 1);
        return Screen<FriendList>();
    }
    void Answer(bool isYes) {
        auto& dialog = Screen<CommonDialog>();
        Tap(isYes ? *dialog.buttonRight : *dialog.buttonLeft, 1);
    }
    /// By a nervous player. The reply to this command is lost at first.
    void Agree(const ButtonExpansion& button, const std::string& doneId, std::uint16_t lost = 0) {
        if (lost != 0)
            LoseReply(lost);
        TapTwice(button, 1);
        TapTwice(*Screen<CommonDialog>().buttonRight);
        if (lost != 0)
            Answer(true); // to try again
        Read(doneId);
        Screen<FriendList>();
    }
    void Read(const std::string& textId) {
        auto& dialog = Screen<CommonDialog>();
        EXPECT_TRUE(game.Shows(Localized(textId))) << textId;
        Tap(*dialog.buttonCenter, 1);
    }
    void Search(FriendList& screen, const std::string& code) {
        finger.Type(screen.searchInputField->GetGameObject(), code);
        game.RunSeconds(0.5);
        Tap(*screen.searchButton, 1);
    }

    static Ids Mirrored() {
        const auto ids = Player().friends.GetFriendList() | std::views::transform(&UserFriendInfo::userId);
        return {ids.begin(), ids.end()};
    }
    /// The server, the mirror and the screen agree.
    void ExpectFriends(const FriendList& screen, const Ids& ids) {
        const auto shown = screen.Listed(Tab::Friend) | std::views::transform(&UserFriendInfo::userId);
        EXPECT_EQ(Ids(shown.begin(), shown.end()), ids);
        EXPECT_EQ(Mirrored(), ids);
        const auto known = game.world.Get<StandIn::Friends>();
        const auto held = known.friends | std::views::keys;
        EXPECT_EQ(Ids(held.begin(), held.end()), ids);
    }
};

TEST_F(FriendTest, WhoeverAsksIsAcceptedOnce) {
    Change([](StandIn::Player& player) {
        player.Get<StandIn::Friends>() = {.friends = {{YUNA, false}}, .requests = {MIRA, TOBIAS}};
    });
    auto& screen = GoTo(Tab::Waiting);
    const auto first = [&]() -> const ButtonExpansion& { return *Entry<FriendListItem>(*screen.list, 0).yesButton; };
    Agree(first(), "FRI_0311");
    ExpectFriends(screen, {MIRA, YUNA});
    Agree(first(), "FRI_0313", ApproveFriendRequestRequest::CmdId);
    ExpectFriends(screen, {MIRA, TOBIAS, YUNA});
    EXPECT_TRUE(screen.Listed(Tab::Waiting).empty());
    EXPECT_EQ(screen.newBadges[0]->GetNumber(), 2);
    EXPECT_EQ(Player().notification.GetNotificationStatus().friendCount, 0) << "the menu's mark";
    Tap(*screen.tabButton->tabButtons[0], 1);
    EXPECT_TRUE(game.Shows("Mira"));
    Tap(*screen.tabButton->tabButtons[1], 1);
    EXPECT_EQ(screen.newBadges[0]->GetNumber(), 0) << "he has seen them";
}

TEST_F(FriendTest, WhoeverIsDeclinedIsGone) {
    auto& screen = GoTo(Tab::Waiting);
    Tap(*Entry<FriendListItem>(*screen.list, 0).noButton, 1);
    Answer(false);
    EXPECT_EQ(screen.Listed(Tab::Waiting).size(), 1U);
    Agree(*Entry<FriendListItem>(*screen.list, 0).noButton, "FRI_0314", RejectFriendRequestRequest::CmdId);
    EXPECT_TRUE(screen.Listed(Tab::Waiting).empty());
    ExpectFriends(screen, {TOBIAS, YUNA});
}

TEST_F(FriendTest, FriendsAreRemovedOneByOne) {
    auto& screen = GoTo(Tab::Friend);
    Agree(*Entry<FriendListItem>(*screen.list, 0).friendButton, "FRI_0309");
    ExpectFriends(screen, {YUNA});
    Agree(*Entry<FriendListItem>(*screen.list, 0).friendButton, "FRI_0312", DissolveFriendRequest::CmdId);
    ExpectFriends(screen, {});
    EXPECT_TRUE(game.Shows(Localized("FRI_0003")));
}

TEST_F(FriendTest, TheLastOfManyLeavesTheOthersInSight) {
    constexpr int MANY = 30;
    {
        const auto lock = game.world.servers.world.Lock();
        StandIn::AddRivals(game.world.servers.world);
    }
    Change([](StandIn::Player& player) {
        for (std::int64_t rival = 0; rival < MANY; rival++)
            player.Get<StandIn::Friends>().friends[9'100'001 + rival] = false;
    });
    auto& screen = GoTo(Tab::Friend);
    const int last = int(screen.Listed(Tab::Friend).size()) - 1;
    screen.list->SetAnchoredPosition(-screen.list->ItemDistance() * float(last));
    game.RunSeconds(1);
    Agree(*Entry<FriendListItem>(*screen.list, last).friendButton, "FRI_0309");
    game.RunSeconds(1);
    const auto& next = Entry<FriendListItem>(*screen.list, last - 1);
    EXPECT_EQ(next.player->nameText->text, screen.Listed(Tab::Friend).back().playerName.Text());
    Tap(*next.friendButton, 1); // it can be touched where it is now
    Answer(false);
}

TEST_F(FriendTest, OthersAreFoundByTheirCodes) {
    auto& screen = GoTo(Tab::Search);
    const std::string code = StandIn::FriendCode(MIRA);
    Search(screen, code.substr(1));
    EXPECT_TRUE(Screen<FriendList>().searchExplainText->GetGameObject().ActiveInHierarchy()) << "half a code";
    Search(screen, Saves().userData.FriendCode());
    Read("FRI_0306");
    Search(screen, "00000000");
    Read("FRI_0305");
    Search(screen, StandIn::FriendCode(TOBIAS));
    Tap(*screen.SearchResult().friendButton, 1);
    EXPECT_EQ(CurrentSceneTag(), FriendList::TAG) << "he is a friend already";
    {
        const auto lock = game.world.servers.world.Lock();
        game.world.servers.world.GetPlayer(MIRA).Get<StandIn::Profile>().name = "<b>M</b>";
    }
    Search(screen, code);
    EXPECT_TRUE(game.Shows("<b>M</b>"));
    Tap(*screen.SearchResult().friendButton, 1);
    Answer(true);
    EXPECT_TRUE(game.Shows(Localized("FRI_0008")));
    Screen<FriendList>();
    Tap(*screen.tabButton->tabButtons[0], 1);
    ExpectFriends(Screen<FriendList>(), {MIRA, TOBIAS, YUNA});
}

TEST_F(FriendTest, ARefusedRequestSaysWhyAndMayBeSentAgain) {
    auto& screen = GoTo(Tab::Search);
    Search(screen, StandIn::FriendCode(MIRA));
    const auto ask = [&](const std::string& reason) {
        Tap(*screen.SearchResult().friendButton, 1);
        Answer(true);
        Read(reason);
    };
    Player().friends.SetFriendList(FriendList::People(std::size_t(FriendFunction::GetFriendMax())));
    ask("FRI_0304"); // without asking the server, which would agree
    Player().friends.SetFriendList({});
    const std::array refusals{std::pair{StatusCode::ERROR_FRIEND_AND_RECV_MAX_OTHER, "FRI_0303"},
                              std::pair{StatusCode::ERROR_FRIEND_AND_RECV_MAX_OWN, "FRI_0304"},
                              std::pair{StatusCode::ERROR_FRIEND_REQUEST_ALREADY_FRIEND, "FRI_0313"}};
    for (const auto& [status, reason] : refusals) {
        game.world.servers.agent.SetOrder(SendFriendRequestRequest::CmdId, {.status = status});
        ask(reason);
    }
    EXPECT_FALSE(game.ShowsNow(Localized("FRI_0008"))) << "nothing was sent";
    const auto lock = game.world.servers.world.Lock();
    EXPECT_TRUE(game.world.servers.world.GetPlayer(MIRA).Get<StandIn::Friends>().requests.empty());
}

}
