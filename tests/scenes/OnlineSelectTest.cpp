// A player looks for an opponent, chooses three of his six, and fights. Where the opponent is another player, his
// client runs in a process of its own.

#include "ScreenTest.hpp"
#include "battle/BattleManager.hpp"
#include "data/master/RatingGroup.hpp"
#include "data/master/SettingGroup.hpp"
#include "data/master/StoryGroup.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/core/AnswerOf.hpp"
#include "engine/core/FrameClock.hpp"
#include "hud/ToggleButtonViewManager.hpp"
#include "protocol/messages/online/MatchMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "rules/online/GhostOpponent.hpp"
#include "scenes/battle/BattleResultStory.hpp"
#include "scenes/battle/BattleScene.hpp"
#include "scenes/battle/BeforeBattleLoad.hpp"
#include "scenes/battle/Select6_3.hpp"
#include "scenes/characters/TeamSkillDetailPopup.hpp"
#include "scenes/online/OnlineBattleTop.hpp"
#include "scenes/rewards/DialogItemAcquisitionDialog.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIBackButton.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "standin/agent/Match.hpp"
#include "standin/agent/Rating.hpp"
#include "support/client/DataBase.hpp"
#include "support/client/OnlineClient.hpp"
#include "support/client/SystemSounds.hpp"

#include <csignal>
#include <sys/wait.h>
#include <unistd.h>

namespace {

constexpr int RIVAL = 8;
constexpr const char* ORDERS = "ONLINE_SELECT_ORDERS"; // for the rival: where the servers are, and his fate
constexpr double LONGEST = 180;                        // seconds, on a full machine

/// What the rival does once both see each other. One has gone before that, one goes when both have chosen, one closes
/// his window while the battle is loading, one in the midst of it, where another is stopped, as by a device that
/// sleeps.
enum class Fate { Fights, Dies, Sleeps, LosesNetwork, Dawdles, GoesUnseen, Withdraws, StopsLoading, Closes, Freezes };

bool DoesFight(Fate fate) {
    return fate == Fate::Fights || fate == Fate::Closes || fate == Fate::Freezes;
}

void ChangeSetting(const std::string& key, const std::string& value) {
    static std::string changedKey, changedValue; // for a function without captures
    changedKey = key;
    changedValue = value;
    ChangeRows<SettingGroup>(+[](common_setting& setting) {
        if (setting.keyname == changedKey)
            setting.value = changedValue;
    });
}

void FinishTutorial() {
    Mirror::Tutorial& guides = Player().tutorialData; // he has read them all
    guides.state = Mirror::Tutorial::State::FinishedAll;
    for (std::int64_t guide = 1; guide < 20; guide++)
        guides.flags[Format("tutorial_{0:D3}", {guide})] = true;
}

/// The screen where a player chooses, seen and used by him while the link needs real time.
class Choice {
public:
    explicit Choice(TestEngine& game) : game(game) {
        const Ref<OnlineLink> link = OnlineLink::Open();
        link->ways.relay = false;
        link->retryCount = 100; // however crowded the machine is, the rival is found
        link->connectionTimeOut = 0;
        link->limits.noneResponseLimitTime = 1.5f; // loading a battle is no silence there, either
        link->limits.suspendLimitTime = 1;
        link->limits.sleepLimitTime = 6;
    }

    bool Runs(const std::function<bool()>& isOver, double seconds = LONGEST) {
        return OnlineClient::RunInRealTime(game, seconds, isOver);
    }
    bool Meets() {
        return Runs([] { return IsOn(Select6_3::TAG); }) &&
               Runs([] { return Screen().online->opponent->team->Active(); });
    }
    void Take(std::size_t first) {
        Runs([] { return Screen().online->timer->Active(); }); // before that, nobody can choose
        for (std::size_t slot = first; slot < first + Select6_3::SELECT_NUM; slot++)
            Screen().party[slot]->mTapIcon->Button->OnForceClick();
        Runs({}, 0.5);
        Screen().online->readyButton->OnForceClick();
    }
    bool Fights() {
        return Runs([] { return BattleManager::IsExist() && BattleManager::Instance()->isBattleStart; });
    }
    bool EndsFight() {
        BattleManager::Instance()->isAutoPlay = true;
        return Runs([] { return IsOn(BattleResultStory::TAG); });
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
            const Ref<SceneBase> active = ActiveScene();
            return active && active->SceneTag() == OnlineBattleTop::TAG && active->GetSceneState() == SceneState::Wait;
        });
    }

    static const Select6_3& Screen() { return dynamic_cast<Select6_3&>(*ActiveScene()); }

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
    Player().common.name = "Rosa";
    ChangeSetting("online_limit_turn", "2");
    Choice choice(client.game);
    if (fate == Fate::GoesUnseen) {
        AnswerOf<OnlineLink::Opponent> found;
        const RoutineHandle search =
            client.link->StartCoroutine(client.link->RequestMatching(OnlineLink::MatchingType::Rating, found.Hand()));
        const bool hasMet = client.Run(LONGEST, [&] { return !search->KeepWaiting(); }) && found && found->id > 0;
        client.link->CancelMatching();
        client.Run(1);
        return hasMet ? 0 : 2;
    }
    TapTo<Select6_3>([](Select6_3& select) { select.SetupOnline(0, {}); });
    if (!choice.Meets())
        return 2;
    if (fate == Fate::Dies)
        std::raise(SIGKILL);
    if (fate == Fate::Withdraws) {
        choice.Take(0);
        const bool hasChosen = choice.Runs([] { return Choice::Screen().cutin->GetGameObject().Active(); });
        client.link->CancelMatching();
        client.Run(1);
        return hasChosen ? 0 : 5;
    }
    if (fate == Fate::StopsLoading) {
        choice.Take(0);
        const auto isOtherLoading = [] {
            const auto* const loading = dynamic_cast<BeforeBattleLoad*>(CurrentScene().Get());
            return loading && loading->loadSyncManager->EnemyProgress() > 0;
        };
        return choice.Runs(isOtherLoading) ? 0 : 5;
    }
    if (fate == Fate::Sleeps) {
        client.game.GetApplication().Pause(true);
        sleep(4);
        client.game.GetApplication().Pause(false);
    }
    if (fate == Fate::LosesNetwork)
        client.game.GetApplication().GetDevice().isNetworkReachable = false;
    if (!DoesFight(fate)) {
        const bool isToBlame = fate != Fate::Dawdles; // for all that he knows
        return !choice.IsTold(isToBlame ? "FRB_0009" : "FRB_0020") ? 3 : !choice.GoesBack() ? 4 : 0;
    }
    choice.Take(0);
    if (!choice.Fights())
        return 5;
    if (fate == Fate::Closes) { // once both have got there
        const auto isInTurn = [] { return BattleManager::Instance()->currentFlowRole() == FlowRole::CommandPhase; };
        return choice.Runs(isInTurn) ? 0 : 6;
    }
    if (fate == Fate::Fights)
        return choice.EndsFight() ? 0 : 6;
    if (!choice.IsTold("INS_0012"))
        return 7;
    return Saves().onlineData.Result().nonce == 0 ? 0 : 8; // it was broken off
}

class OnlineSelectTest : public ScreenTest {
protected:
    OnlineSelectTest() {
        Download();
        FinishTutorial();
        Player().common.name = "Aki";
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
    ChangeRows<StoryGroup>(+[](story_character_master& weak) { weak.health = weak.strike_atk = weak.force_atk = 1; });
    const std::int32_t before = game.world.Get<StandIn::Rating>().points;
    const Select6_3& select = Search();
    const OpponentPanel& opponent = *select.online->opponent;
    EXPECT_TRUE(opponent.search->Active());
    Tap(*select.teamSkillButton);
    Screen<TeamSkillDetailPopup>();
    ASSERT_TRUE(game.RunUntil([&] { return opponent.leader->Active(); }));
    EXPECT_FALSE(PiledScene()) << "nothing hides who it is";
    EXPECT_NEAR(opponent.Clock().Time() - searchBegin, 4, 1);
    EXPECT_FALSE(GeneralRoot::Instance()->GetUIBackButton()->Display());
    WritePicture();
    ASSERT_TRUE(game.RunUntil([&] { return opponent.team->Active(); }));
    Choose(select);
    WritePicture();
    Tap(*select.online->readyButton);
    ASSERT_TRUE(Lasts([] { return CurrentSceneTag() == Battle::TAG; }));
    const BattleManager& battle = *BattleManager::Instance();
    EXPECT_EQ(battle.battleSetting.playerTeam.battleCharacters.at(0).character_id(),
              Player().party.partyInfo[0].characters[1].characterId);
    EXPECT_EQ(battle.battleSetting.enemyTeam.battleCharacters.size(), 3U);
    EXPECT_FALSE(ToggleButtonViewManager::Instance()->fastForward.button->GetGameObject().Active())
        << "as with players";
    BattleManager::Instance()->isAutoPlay = BattleManager::Instance()->isFastForward = true;
    ASSERT_TRUE(Lasts([] { return CurrentSceneTag() == BattleResultStory::TAG; }));
    Screen<BattleResultStory>();
    const auto rating = game.world.Get<StandIn::Rating>();
    ASSERT_EQ(rating.history.size(), 1U);
    EXPECT_LT(rating.history[0].enemyUserId, 0);
    EXPECT_GE(rating.points, before + 20);
}

TEST_F(OnlineSelectTest, WhoeverDoesntChooseInTimeFightsWithTheFirstOfHisParty) {
    const Select6_3& select = Search();
    const auto& timer = select.online->timerText->text;
    ASSERT_TRUE(game.RunUntil([&] { return select.online->timer->Active(); }));
    const int before = std::stoi(timer);
    auto& uptime = game.GetApplication().GetDevice().clock.uptime;
    uptime = [] { return std::int64_t(0); };
    game.GetApplication().Pause(true);
    uptime = [] { return std::int64_t(5000); };
    game.GetApplication().Pause(false);
    game.Run(2);
    EXPECT_NEAR(std::stoi(timer), before - 5, 1) << "the time of the other one goes on";
    Choose(select);
    Tap(*select.chosen[1]->Button); // he thinks again
    Tap(*select.online->readyButton);
    EXPECT_TRUE(game.ShowsPart(Localized("STR_0413")));
    game.PressBackKey();
    ASSERT_TRUE(Lasts([&] { return timer == "12"; }));
    EXPECT_TRUE(WasHeard(SystemSound::Hud_TimeCount));
    EXPECT_FALSE(select.online->alarm->GetGameObject().Active());
    ASSERT_TRUE(Lasts([&] { return timer == "8"; }));
    EXPECT_TRUE(select.online->alarm->GetGameObject().Active());
    WritePicture();
    ASSERT_TRUE(Lasts([&] { return select.cutin->GetGameObject().Active(); }));
    WritePicture();
    const auto& party = Player().party.partyInfo[0].characters;
    const auto fighters = Player().onlineData.battleInfo.characterIds;
    const std::vector<std::int16_t> expected{std::int16_t(party[1].characterId), std::int16_t(party[0].characterId),
                                             std::int16_t(party[3].characterId)};
    EXPECT_EQ(fighters, expected);
    ASSERT_TRUE(Lasts([] { return CurrentSceneTag() == BattleResultStory::TAG; })) << "he doesn't choose there, either";
    Screen<BattleResultStory>();
    EXPECT_TRUE(game.Shows(Localized("ONL_0416")));
    WritePicture();
}

TEST_F(OnlineSelectTest, ASearchIsLeftAtAnyMoment) {
    {
        const auto lock = game.world.servers.world.Lock();
        game.world.servers.world.sparesLonePlayers = false; // nobody comes for a while
    }
    const auto isSearching = [this] { return game.world.Get<StandIn::Match>().room.has_value(); };
    for (const float moment : {0.0f, 1.0f, 1.6f, 3.0f}) {
        const Select6_3& select = Search();
        game.RunSeconds(moment);
        EXPECT_TRUE(isSearching() || moment < 2);
        Tap(*select.party[0]->mTapIcon->Button);
        game.PressBackKey();
        Screen<OnlineBattleTop>();
        EXPECT_TRUE(game.RunUntil([&] { return !isSearching(); }));
    }
}

TEST_F(OnlineSelectTest, WhoeverLooksAtHisTeamCanStillLeaveTheSearch) {
    {
        const auto lock = game.world.servers.world.Lock();
        game.world.servers.world.sparesLonePlayers = false; // nobody comes for a while
    }
    const Select6_3& select = Search();
    ASSERT_TRUE(game.RunUntil([&] { return game.world.Get<StandIn::Match>().room.has_value(); }));
    Tap(*select.teamSkillButton);
    game.RunSeconds(2);
    EXPECT_TRUE(PiledScene() && PiledScene()->IsUsable());
    game.PressBackKey();
    game.PressBackKey();
    Screen<OnlineBattleTop>();
}

TEST_F(OnlineSelectTest, ASearchGoesOnAfterTheServerWasLost) {
    isFailureWanted = true;
    LoseReply(Zephyk::Api::RequestRankMatchRequest::CmdId);
    const Select6_3& select = Search();
    Tap(*game.ErrorDialog().buttons.back());
    EXPECT_TRUE(Lasts([&] { return select.online->opponent->team->Active(); }));
}

TEST_F(OnlineSelectTest, NobodyIsFoundForWhoeverHasNoStamina) {
    Change([](StandIn::Player& player) { player.Get<StandIn::Rating>().fullAt = player.Now() + 100'000'000; });
    Tap(*GoAndRead<OnlineBattleTop>().rateButton, 1);
    EXPECT_TRUE(game.ShowsPart(Localized("ONL_0020")));
    WritePicture();
    game.PressBackKey(1);
    Player().onlineData.staminaInfo.max = 0;
    Tap(*Screen<OnlineBattleTop>().rateButton, 1);
    Screen<Select6_3>(); // the server has no such stamina
}

TEST_F(OnlineSelectTest, NobodyIsFoundForAnEmptyParty) {
    constexpr std::int32_t EMPTY = 6;
    const auto& top = GoAndRead<OnlineBattleTop>();
    Player().party.activePartyIndex = EMPTY;
    Tap(*top.rateButton, 1);
    EXPECT_TRUE(game.ShowsPart(Localized("PTY_1300")));
    WritePicture();
    game.PressBackKey(1);
    TapTo<Select6_3>([](Select6_3& select) { select.SetupOnline(EMPTY, {}); });
    Tap(*Screen<CommonDialog>().buttonCenter, 1);
    Screen<OnlineBattleTop>();
}

TEST_F(OnlineSelectTest, GhostsFitThePlayer) {
    Player().common.name = "Ben";
    struct Case {
        std::int32_t power;
        std::int16_t rank;
        std::int32_t rp, ranking;
    };
    for (const auto& [power, rank, rp, ranking] : {Case{0, 1, 0, 0},
                                                   {1644, 4, 320, 1},
                                                   {1700, 5, 410, 2},
                                                   {1950, 5, 380, 7},
                                                   {-5, 0, 0, -1},
                                                   {9'999'999, 10, 999'999, 40},
                                                   {2000, 11, 2'000'000, 3}})
        for (int draw = 0; draw < 100; draw++) {
            const GhostOpponent ghost = GhostOpponent::Draw(power, {.seasonRanking = ranking, .rp = rp, .rank = rank});
            const std::string where = Format("rank {0}, {1} RP", {rank, rp});
            EXPECT_EQ(ghost.fighterIds.size(), 3U) << where;
            EXPECT_FALSE(ghost.team.userName.empty()) << where;
            EXPECT_NE(ghost.team.userName, "Ben") << "it would look as if he had fought himself";
            const auto own = rating_battle_rank::GetData(rank), next = rating_battle_rank::GetData(rank + 1);
            EXPECT_GE(ghost.team.ratingPoint, own ? own->rank_up_point : 0) << where;
            if (next && own)
                EXPECT_LT(ghost.team.ratingPoint, next->rank_up_point) << where;
            EXPECT_LE(ghost.team.ratingPoint, 999'999) << where;
            if (ranking == 1)
                EXPECT_LE(ghost.team.ratingPoint, rp) << where;
            if (ranking > 0)
                EXPECT_EQ(ghost.team.ranking<ranking, ghost.team.ratingPoint> rp && ranking > 1) << where;
            else
                EXPECT_EQ(ghost.team.ranking, ranking) << where;
        }
}

/// Against another player.
class OnlineRivalTest : public OnlineSelectTest, public testing::WithParamInterface<Fate> {
protected:
    OnlineRivalTest() {
        {
            const auto lock = game.world.servers.world.Lock();
            StandIn::World& world = game.world.servers.world;
            world.sparesLonePlayers = false;
            StandIn::Grow(world.GetPlayer(RIVAL));
            for (const std::int64_t uid : {StandInWorld::UID, std::int64_t(RIVAL)})
                world.GetPlayer(uid).Get<StandIn::Match>().patience = std::chrono::hours(1);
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
    if (GetParam() == Fate::Dawdles) // his own clock is another one
        ChangeSetting("online_select63_limit_sec", "3");
    ChangeSetting("online_limit_turn", "2");
    Choice choice(game);
    if (GetParam() == Fate::Closes) // else silence would tell it, too
        OnlineLink::Open()->limits.noneResponseLimitTime = float(LONGEST);
    const bool hasWon = GetParam() == Fate::Dies;
    if (hasWon) { // and fights all the same
        ASSERT_TRUE(game.Finish(WinUntold()));
        const ICommand standing = ClientRequest::RatingTopInfo(false); // players of the same rank meet
        ASSERT_TRUE(choice.Runs([&] { return !standing->KeepWaiting(); }));
        TapTo<Select6_3>([](Select6_3& select) { select.SetupOnline(0, {}); });
    } else {
        Search();
    }
    if (GetParam() == Fate::GoesUnseen) { // and nobody else comes
        ASSERT_TRUE(choice.Runs([&] { return game.world.Get<StandIn::Match>().opponent == RIVAL; }));
        const auto lock = game.world.servers.world.Lock();
        game.world.servers.world.GetPlayer(StandInWorld::UID).Get<StandIn::Match>().patience = {};
    }
    ASSERT_TRUE(choice.Meets());
    WritePicture();
    if (GetParam() == Fate::GoesUnseen) {
        EXPECT_NE(Choice::Screen().online->opponent->enemy.nameText->text, "Rosa") << "a ghost comes";
        EXPECT_EQ(RivalEnds(), 0);
        return;
    }
    EXPECT_EQ(Choice::Screen().online->opponent->enemy.nameText->text, "Rosa");
    if (DoesFight(GetParam())) {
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
        if (GetParam() != Fate::Fights) {
            if (GetParam() == Fate::Freezes)
                kill(rival, SIGSTOP);
            EXPECT_TRUE(choice.IsTold("ONL_0021"));
            WritePicture();
            choice.Runs({}, 1);
            kill(rival, SIGCONT);
            isFailureWanted = true;
            TestGame::TopDialog().buttonCenter->OnForceClick();
        }
        EXPECT_TRUE(choice.EndsFight());
        WritePicture();
    } else {
        isFailureWanted = true;
        if (GetParam() == Fate::Withdraws || GetParam() == Fate::StopsLoading)
            choice.Take(1);
        ASSERT_TRUE(choice.IsTold("FRB_0020"));
        WritePicture();
        EXPECT_TRUE(choice.GoesBack());
        if (hasWon)
            Tap(*Screen<DialogItemAcquisitionDialog>().buttons.back(), 2);
        const OnlineBattleTop& top = hasWon ? ReadOn<OnlineBattleTop>() : Screen<OnlineBattleTop>();
        EXPECT_TRUE(top.rateButton->GetGameObject().ActiveInHierarchy());
    }
    EXPECT_EQ(RivalEnds(), GetParam() == Fate::Dies ? -1 : 0);
    const auto lock = game.world.servers.world.Lock();
    StandIn::Player& player = game.world.servers.world.GetPlayer(StandInWorld::UID);
    EXPECT_EQ(player.Get<StandIn::Rating>().Stamina(player.Now()).currentStamina,
              StandIn::Rating::MAX_STAMINA - (DoesFight(GetParam()) || hasWon));
    const auto own = player.Get<StandIn::Rating>().history,
               other = game.world.servers.world.GetPlayer(RIVAL).Get<StandIn::Rating>().history;
    ASSERT_EQ(own.size(), DoesFight(GetParam()) || hasWon ? 1U : 0U);
    ASSERT_EQ(other.size(), GetParam() == Fate::Fights ? 1U : 0U);
    if (hasWon || GetParam() == Fate::Closes || GetParam() == Fate::Freezes)
        EXPECT_GT(own[0].rpDelta, 0) << "of the battle before, or since the other one has left";
    if (other.empty())
        return;
    EXPECT_EQ(own[0].rpDelta > 0, other[0].rpDelta < 0);
    EXPECT_EQ(own[0].sharedBattleId.Text(), other[0].sharedBattleId.Text());
    ASSERT_EQ(own[0].myCharacterList.size(), 6U);
    for (std::size_t i = 0; i < 6; i++)
        EXPECT_EQ(own[0].myCharacterList[i].charaSelect, i < 3 ? i + 1 : 0);
}

INSTANTIATE_TEST_SUITE_P(Fates, OnlineRivalTest,
                         testing::Values(Fate::Fights, Fate::Dies, Fate::Sleeps, Fate::LosesNetwork, Fate::Dawdles,
                                         Fate::GoesUnseen, Fate::Withdraws, Fate::StopsLoading, Fate::Closes,
                                         Fate::Freezes));

}
