#include "ScreenTest.hpp"
#include "protocol/api/StatusCode.hpp"
#include "protocol/messages/online/HistoryMessages.hpp"
#include "protocol/messages/social/FriendMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/OnlineFunction.hpp"
#include "rules/story/NvTmpData.hpp"
#include "scenes/online/AlertInputDialog.hpp"
#include "scenes/online/OnlineBattleHistory.hpp"
#include "scenes/online/OnlineBattleHistoryInfo.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "standin/agent/Neighbours.hpp"

#include <algorithm>

namespace Api = Zephyk::Api;

namespace {

/// A player who has fought twelve battles, four of them against a friend, and has reported one opponent.
class BattleHistoryTest : public ScreenTest {
protected:
    static constexpr int REPORTED = 6; // by its place in the list

    BattleHistoryTest() {
        const auto lock = game.world.servers.world.Lock();
        StandIn::World& world = game.world.servers.world;
        StandIn::AddNeighbours(world, world.GetPlayer(StandInWorld::UID));
        StandIn::AddRivals(world);
        StandIn::AddHistory(world, world.GetPlayer(StandInWorld::UID));
    }

    OnlineBattleHistoryInfo& Look(int battle) {
        auto& history = Go<OnlineBattleHistory>();
        history.list->SetAnchoredPosition(-history.list->ItemDistance() * float(std::max(battle - 1, 0)));
        game.RunSeconds(0.5);
        Tap(*Entry<OnlineBattleHistoryItem>(*history.list, battle).button, 1);
        return Screen<OnlineBattleHistoryInfo>();
    }
    /// A category, and what has happened.
    void Write(const std::string& comment) {
        auto& dialog = Screen<AlertInputDialog>();
        Tap(*dialog.dropdown);
        WritePicture();
        finger.Tap(dialog.dropdown->list->GetInChildren<Text>()[1]->GetGameObject());
        game.RunSeconds(0.5);
        finger.Type(dialog.inputField->GetGameObject(), comment);
        game.RunSeconds(0.5);
        WritePicture();
        Tap(*dialog.okButton, 1);
    }
    void ExpectNoReport(const OnlineBattleHistoryInfo& battle) {
        Tap(*battle.alertButton, 1);
        EXPECT_EQ(CurrentSceneTag(), OnlineBattleHistoryInfo::TAG) << "once is enough";
    }
    bool IsReported(int battle) {
        return game.world.Get<StandIn::Rating>().history.at(std::size_t(battle)).alerted != 0;
    }
};

TEST_F(BattleHistoryTest, TabsShowOneKindOfBattlesEach) {
    auto& history = Go<OnlineBattleHistory>();
    const auto count = [&](int tab) {
        Tap(*history.tabButton->tabButtons[std::size_t(tab)]);
        WritePicture();
        return history.list->iconMax;
    };
    const int rated = count(1), friendly = count(2);
    EXPECT_GT(friendly, 0);
    EXPECT_EQ(rated + friendly, count(0));
    Change([](StandIn::Player& player) { player.Get<StandIn::Rating>().history.clear(); });
    game.PressBackKey(1);
    EXPECT_TRUE(Go<OnlineBattleHistory>().noneObject->Active());
}

TEST_F(BattleHistoryTest, WhoHasLookedAtABattleIsBackAtItsPlace) {
    constexpr int LAST = 11;
    Look(LAST);
    game.PressBackKey(1);
    auto& history = Screen<OnlineBattleHistory>();
    EXPECT_LT(history.list->AnchoredPosition(), 0);
    Tap(*history.tabButton->tabButtons[2]);
    Tap(*Entry<OnlineBattleHistoryItem>(*history.list, 0).button, 1);
    Screen<OnlineBattleHistoryInfo>();
    game.PressBackKey(1);
    EXPECT_LT(Screen<OnlineBattleHistory>().list->iconMax, LAST) << "only those against friends";
}

TEST_F(BattleHistoryTest, AnOpponentWithoutHisLeaderIsStillListed) {
    Change([](StandIn::Player& player) {
        Api::OnlineBattleHistory& battle = player.Get<StandIn::Rating>().history.front();
        battle.enemyCharacterList.clear();
        battle.battleResult = 4;
        battle.enemyPlayerName = "<b>Bo</b>";
    });
    const auto& history = Go<OnlineBattleHistory>();
    EXPECT_TRUE(game.Shows("<b>Bo</b>"));
    EXPECT_EQ(history.list->iconMax, 12);
    EXPECT_FALSE(Look(0).GetGameObject().GetInChildren<HistoryMember>().empty()) << "the player's own party";
}

TEST_F(BattleHistoryTest, OnlyARatedBattleIsLostByBreakingItOff) {
    Change([](StandIn::Player& player) {
        auto& battles = player.Get<StandIn::Rating>().history;
        battles[0].battleType = std::int16_t(Api::OnlineBattleType::Rating);
        battles[1].battleType = std::int16_t(Api::OnlineBattleType::Friend);
        battles[0].battleResult = battles[1].battleResult = std::int16_t(Api::BattleResultForZephykApi::Unjust);
    });
    const auto& list = *Go<OnlineBattleHistory>().list;
    EXPECT_EQ(Entry<OnlineBattleHistoryItem>(list, 0).resultImage->word, "lose");
    EXPECT_EQ(Entry<OnlineBattleHistoryItem>(list, 1).resultImage->word, "draw");
}

TEST_F(BattleHistoryTest, AReportNamesTheOpponentAsHeWritesHimself) {
    const std::string name = "<b>Bo</b>";
    Change([&](StandIn::Player& player) { player.Get<StandIn::Rating>().history.front().enemyPlayerName = name; });
    const auto& battle = Look(0);
    Tap(*battle.alertButton, 1);
    Screen<CommonDialog>();
    EXPECT_TRUE(game.Shows(Localized("BHT_0200", {name})));
    game.PressBackKey(1);
    Tap(*Screen<OnlineBattleHistoryInfo>().friendButton, 1);
    EXPECT_TRUE(game.Shows(Localized("FRI_0307", {name})));
    game.PressBackKey(1);
    OpenDialog<CommonDialog>([](CommonDialog& dialog) { dialog.SetupNotice("Look"); });
    EXPECT_TRUE(Screen<CommonDialog>().dialogText->richText) << "the next one is as ever";
}

TEST_F(BattleHistoryTest, AReportIsWrittenReadAgainAndSentOnce) {
    const std::string comment = "<color=red>He</color> stole my umbrella.";
    auto& battle = Look(0);
    TapTwice(*battle.alertButton);
    Tap(*Screen<CommonDialog>().buttonRight, 1);
    EXPECT_FALSE(IsReported(0));
    Write(comment);
    const auto& read = Screen<AlertInputDialog>();
    EXPECT_EQ(read.categoryText->text, OnlineFunction::GetAlertCategory(2));
    EXPECT_TRUE(game.Shows(comment)) << "a player's brackets are no tags";
    Tap(*read.cancelButton, 1);
    EXPECT_EQ(Screen<AlertInputDialog>().inputField->GetText(), comment) << "he goes on writing";
    Tap(*Screen<AlertInputDialog>().okButton, 1);
    LoseReply(Api::AlertUserRequest::CmdId);
    TapTwice(*Screen<AlertInputDialog>().okButton);
    Tap(*Screen<CommonDialog>().buttonRight, 1); // try again
    EXPECT_TRUE(game.Shows(Localized("BHT_0208")));
    Tap(*Screen<CommonDialog>().buttonCenter, 1);
    EXPECT_TRUE(IsReported(0));
    ExpectNoReport(Screen<OnlineBattleHistoryInfo>());
}

TEST_F(BattleHistoryTest, ARefusedReportIsntCalledSent) {
    isFailureWanted = true;
    auto& battle = Look(0);
    game.world.servers.agent.SetOrder(Api::AlertUserRequest::CmdId,
                                      {.status = Api::StatusCode::ERROR_ALERT_NO_HISTORY});
    Tap(*battle.alertButton);
    Tap(*Screen<CommonDialog>().buttonRight, 1);
    Write("Rain");
    Tap(*Screen<AlertInputDialog>().okButton, 1);
    ASSERT_TRUE(game.RunUntil([] { return SceneRoot::Instance()->IsOpenErrorDialog(); }));
    EXPECT_FALSE(game.ShowsNow(Localized("BHT_0208")));
}

TEST_F(BattleHistoryTest, WhoeverWasAFriendIsNoneAlsoAfterALostReply) {
    constexpr int FRIENDLY = 3;
    const std::int64_t opponent = game.world.Get<StandIn::Rating>().history.at(FRIENDLY).enemyUserId;
    ClientRequest::GetFriendList();
    ASSERT_TRUE(game.RunUntil([&] { return Player().friends.IsFriend(opponent); }));
    Tap(*Look(FRIENDLY).friendButton, 1);
    LoseReply(Api::DissolveFriendRequest::CmdId);
    Tap(*Screen<CommonDialog>().buttonRight, 1);
    Tap(*Screen<CommonDialog>().buttonRight, 1); // try again
    EXPECT_TRUE(game.Shows(Localized("FRI_0312")));
    Tap(*Screen<CommonDialog>().buttonCenter, 1);
    EXPECT_FALSE(Player().friends.IsFriend(opponent));
}

TEST_F(BattleHistoryTest, OpponentsBecomeFriends) {
    ExpectNoReport(Look(REPORTED));
    auto& battle = Look(0);
    Tap(*battle.friendButton);
    Tap(*Screen<CommonDialog>().buttonRight, 1);
    EXPECT_EQ(Screen<OnlineBattleHistoryInfo>().friendButtonText->text, Localized("FRI_0008"));
    ClientRequest::GetFriendList(); // neighbours say yes by then
    const std::int64_t opponent = game.world.Get<StandIn::Rating>().history.front().enemyUserId;
    ASSERT_TRUE(game.RunUntil([&] { return Player().friends.IsFriend(opponent); }));
    EXPECT_EQ(Look(0).friendButtonText->text, Localized("CMN_0126"));
}

}
