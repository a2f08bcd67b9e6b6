// A player looks for an opponent, chooses three of his six, and fights. Where the opponent is another player, his
// client runs in a process of its own.

#include "ScreenTest.hpp"
#include "battle/BattleManager.hpp"
#include "data/master/StoryGroup.hpp"
#include "engine/core/FrameClock.hpp"
#include "requests/ClientRequest.hpp"
#include "scenes/battle/BattleResultStory.hpp"
#include "scenes/battle/BattleScene.hpp"
#include "scenes/battle/Select6_3.hpp"
#include "scenes/online/OnlineBattleTop.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIBackButton.hpp"
#include "shell/dialogs/OpenDialog.hpp"
#include "standin/agent/Match.hpp"
#include "standin/agent/Rating.hpp"
#include "support/client/DataBase.hpp"
#include "support/client/OnlineClient.hpp"

#include <csignal>
#include <sys/wait.h>
#include <unistd.h>

namespace {

constexpr int RIVAL = 8;
constexpr const char* ORDERS = "ONLINE_SELECT_ORDERS"; // for the rival: where the servers are, and his fate
constexpr double LONGEST = 60;                         // seconds

/// What the rival does once both see each other.
enum class Fate { Fights, Dies, Sleeps, LosesNetwork };

void FinishTutorial() {
    Mirror::Tutorial& guides = UserDataRoot::Instance()->userData->tutorialData; // he has read them all
    guides.state = Mirror::Tutorial::State::FinishedAll;
    for (std::int64_t guide = 1; guide < 20; guide++)
        guides.flags[Format("tutorial_{0:D3}", {guide})] = true;
}

bool IsOn(const std::string& tag) {
    const Ref<SceneBase> top = SceneRoot::Instance()->CurrentScene();
    return top && top->SceneTag() == tag && top->IsUsable();
}

/// The screen where a player chooses, seen and used by him while the link needs real time.
class Choice {
public:
    explicit Choice(TestEngine& game) : game(game) { OnlineLink::Open()->ways.relay = false; }

    bool Runs(const std::function<bool()>& isOver, double seconds = LONGEST) {
        return OnlineClient::RunInRealTime(game, seconds, isOver);
    }
    bool Meets() {
        return Runs([] { return IsOn(Select6_3::TAG); }) &&
               Runs([] { return Screen().online->opponent->team->Active(); });
    }
    void Take(std::size_t first) {
        for (std::size_t slot = first; slot < first + Select6_3::SELECT_NUM; slot++)
            Screen().party[slot]->mTapIcon->Button->OnForceClick();
        Runs({}, 0.5);
        Screen().online->readyButton->OnForceClick();
    }
    bool Fights() {
        return Runs([] { return SceneRoot::Instance()->CurrentSceneTag() == Battle::TAG; });
    }
    /// He hears of it in these words.
    bool IsTold(const char* text) {
        const auto isTold = [text] {
            return IsOn(CommonDialog::ERROR_TAG) && TestGame::TopDialog().dialogText->text.starts_with(Localized(text));
        };
        return Runs(isTold);
    }
    bool GoesBack() {
        game.GetApplication().GetDevice().isNetworkReachable = true;
        TestGame::TopDialog().buttonCenter->OnForceClick();
        return Runs([] {
            const Ref<SceneBase> active = SceneRoot::Instance()->ActiveScene();
            return active && active->SceneTag() == OnlineBattleTop::TAG && active->GetSceneState() == SceneState::Wait;
        });
    }

    static const Select6_3& Screen() { return dynamic_cast<Select6_3&>(*SceneRoot::Instance()->ActiveScene()); }

private:
    TestEngine& game;
};

/// Which of his steps failed; 0 when none did.
int PlayRival(std::uint16_t port, Fate fate) {
    OnlineClient client(RIVAL, port);
    const TemporaryFolder folder;
    client.game.GetApplication().GetDevice().dataFolder = folder.Path();
    UserDataRoot::Instance()->runState.isCommonAssetsReady = true;
    const RoutineHandle download = client.link->StartCoroutine(SceneRoot::Instance()->DownloadUserData({}));
    if (!client.Run(LONGEST, [&] { return !download->KeepWaiting(); }))
        return 1;
    const ICommand standing = ClientRequest::RatingTopInfo(false); // players of the same rank meet
    if (!client.Run(LONGEST, [&] { return !standing->KeepWaiting(); }))
        return 1;
    FinishTutorial();
    Choice choice(client.game);
    ChangeTo<Select6_3>([](Select6_3& select) { select.SetupOnline(0, {}); });
    if (!choice.Meets())
        return 2;
    if (fate == Fate::Dies)
        std::raise(SIGKILL);
    if (fate == Fate::Sleeps)
        std::raise(SIGSTOP);
    if (fate == Fate::LosesNetwork) {
        client.game.GetApplication().GetDevice().isNetworkReachable = false;
        return !choice.IsTold("FRB_0009") ? 3 : !choice.GoesBack() ? 4 : 0;
    }
    choice.Take(0);
    if (!choice.Fights())
        return 5;
    choice.Runs({}, 5); // the other one may need it to get there, too
    return 0;
}

class OnlineSelectTest : public ScreenTest {
protected:
    OnlineSelectTest() {
        Download();
        FinishTutorial();
        const auto lock = game.world.servers.world.Lock();
        game.world.servers.world.sparesLonePlayers = true;
    }

    Select6_3& Search() {
        const OnlineBattleTop& top = GoAndRead<OnlineBattleTop>();
        searchBegin = top.Clock().Time();
        Tap(*top.rateButton);
        return Screen<Select6_3>();
    }
    void Choose(const Select6_3& select) {
        for (std::size_t slot = 1; slot <= Select6_3::SELECT_NUM; slot++)
            Tap(*select.party[slot]->mTapIcon->Button);
    }

    double searchBegin = 0;
};

TEST_F(OnlineSelectTest, AGhostPlaysWhereNobodyElseDoes) {
    ChangeRows<StoryGroup>(+[](story_character_master& weak) { weak.health = 1; });
    const std::int32_t before = game.world.Get<StandIn::Rating>().points;
    const Select6_3& select = Search();
    const OpponentPanel& opponent = *select.online->opponent;
    EXPECT_TRUE(opponent.search->Active());
    ASSERT_TRUE(game.RunUntil([&] { return opponent.leader->Active(); }));
    EXPECT_NEAR(opponent.Clock().Time() - searchBegin, 4, 1);
    EXPECT_FALSE(GeneralRoot::Instance()->GetUIBackButton()->Display());
    WritePicture();
    ASSERT_TRUE(game.RunUntil([&] { return opponent.team->Active(); }));
    Choose(select);
    WritePicture();
    Tap(*select.online->readyButton);
    ASSERT_TRUE(Lasts([] { return SceneRoot::Instance()->CurrentSceneTag() == Battle::TAG; }));
    const BattleManager& battle = *BattleManager::Instance();
    EXPECT_EQ(battle.battleSetting.playerTeam.battleCharacters.at(0).character_id(),
              Player().party.partyInfo[0].characters[1].characterId);
    EXPECT_EQ(battle.battleSetting.enemyTeam.battleCharacters.size(), 3U);
    BattleManager::Instance()->isAutoPlay = BattleManager::Instance()->isFastForward = true;
    ASSERT_TRUE(Lasts([] { return SceneRoot::Instance()->CurrentSceneTag() == BattleResultStory::TAG; }));
    Screen<BattleResultStory>();
    const auto rating = game.world.Get<StandIn::Rating>();
    ASSERT_EQ(rating.history.size(), 1U);
    EXPECT_LT(rating.history[0].enemyUserId, 0);
    EXPECT_GE(rating.points, before + 20);
}

/// Against another player.
class OnlineRivalTest : public OnlineSelectTest, public testing::WithParamInterface<Fate> {
protected:
    OnlineRivalTest() {
        {
            const auto lock = game.world.servers.world.Lock();
            game.world.servers.world.sparesLonePlayers = false;
            StandIn::Grow(game.world.servers.world.GetPlayer(RIVAL));
        }
        const std::string orders =
            std::to_string(game.world.servers.login.Port()) + " " + std::to_string(int(GetParam()));
        rival = fork();
        if (rival != 0)
            return;
        setenv(ORDERS, orders.c_str(), true);
        execl("/proc/self/exe", "rival", "--gtest_filter=*OnlineRivalTest*", nullptr);
        _exit(100);
    }
    ~OnlineRivalTest() override {
        kill(rival, SIGKILL);
        waitpid(rival, nullptr, 0);
    }

    /// The rival's process begins afresh, since a copy of this one would lack its threads.
    static void SetUpTestSuite() {
        const char* const orders = getenv(ORDERS);
        if (!orders)
            return;
        std::istringstream said(orders);
        int port = 0, fate = 0;
        said >> port >> fate;
        _exit(PlayRival(std::uint16_t(port), Fate(fate)));
    }

    /// The step of the rival that failed, 0 for none; below 0 when he has none to end.
    int RivalEnds() const {
        int status = 0;
        return waitpid(rival, &status, 0) == rival && WIFEXITED(status) ? WEXITSTATUS(status) : -1;
    }

    pid_t rival = 0;
};

TEST_P(OnlineRivalTest, EndsForBothWhereTheyCanGoOn) {
    Choice choice(game);
    Search();
    ASSERT_TRUE(choice.Meets());
    WritePicture();
    if (GetParam() == Fate::Fights) {
        choice.Take(1);
        ASSERT_TRUE(choice.Fights());
        const BattleSetting& setting = BattleManager::Instance()->battleSetting;
        EXPECT_TRUE(setting.spec.isNetwork);
        const auto told = game.world.Get<StandIn::Rating>().battle.opponent.enemyCharacterList;
        ASSERT_EQ(told.size(), 6U);
        for (std::size_t i = 0; i < 3; i++) {
            EXPECT_EQ(told[i].charaSelect, i + 1);
            EXPECT_EQ(told[i].characterId, setting.enemyTeam.battleCharacters[i].character_id());
        }
    } else {
        isFailureWanted = true;
        ASSERT_TRUE(choice.IsTold("FRB_0020"));
        WritePicture();
        EXPECT_TRUE(choice.GoesBack());
        EXPECT_TRUE(Screen<OnlineBattleTop>().rateButton->GetGameObject().ActiveInHierarchy());
    }
    if (GetParam() == Fate::Fights || GetParam() == Fate::LosesNetwork)
        EXPECT_EQ(RivalEnds(), 0);
}

INSTANTIATE_TEST_SUITE_P(Fates, OnlineRivalTest,
                         testing::Values(Fate::Fights, Fate::Dies, Fate::Sleeps, Fate::LosesNetwork));

}
