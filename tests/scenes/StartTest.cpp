#include "WonBattle.hpp"
#include "assets/AssetHolderRoot.hpp"
#include "assets/bundles/AssetBundleManager.hpp"
#include "assets/sound/CueSheetWrapper.hpp"
#include "assets/sound/SoundPlayer.hpp"
#include "battle/BattleManager.hpp"
#include "battle/team/TeamManager.hpp"
#include "data/ItemParameter.hpp"
#include "data/Nonce.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/StoryGroup.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/device/Device.hpp"
#include "engine/files/SafeFile.hpp"
#include "hud/HudParameter.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "protocol/messages/account/AccountMessages.hpp"
#include "protocol/messages/online/RatingMessages.hpp"
#include "protocol/messages/shop/HomeMessages.hpp"
#include "protocol/messages/story/StoryBattleMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/NetworkConfig.hpp"
#include "requests/OnlineFunction.hpp"
#include "requests/TutorialFunction.hpp"
#include "rules/story/PlayerTeam.hpp"
#include "rules/story/StoryFunction.hpp"
#include "scenes/account/RefundDialog.hpp"
#include "scenes/battle/BeforeBattleLoad.hpp"
#include "scenes/battle/Select6_3.hpp"
#include "scenes/characters/CharacterSelect.hpp"
#include "scenes/demo/NovirStoryDemo.hpp"
#include "scenes/home/Home.hpp"
#include "scenes/home/LoginBonusBoard.hpp"
#include "scenes/items/ItemBox.hpp"
#include "scenes/news/InformationDetail.hpp"
#include "scenes/news/MaintenanceInformation.hpp"
#include "scenes/rewards/DialogItemAcquisitionDialog.hpp"
#include "scenes/startup/Attention.hpp"
#include "scenes/startup/Title.hpp"
#include "scenes/story/StoryList.hpp"
#include "shell/chrome/Footer.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIBackButton.hpp"
#include "shell/chrome/UISceneTitle.hpp"
#include "shell/dialogs/ChoiceDialogs.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "standin/agent/GrownPlayer.hpp"
#include "standin/agent/Items.hpp"
#include "standin/agent/Logins.hpp"
#include "standin/agent/Missions.hpp"
#include "standin/agent/Profile.hpp"
#include "standin/agent/Rating.hpp"
#include "standin/agent/Story.hpp"
#include "support/client/DataBase.hpp"
#include "support/client/PlayedDevice.hpp"
#include "support/engine/TemporaryFolder.hpp"

#include <gtest/gtest.h>

#include <fstream>

namespace {

/// A fresh device, whose player has come far.
class StartTest : public testing::Test {
protected:
    StartTest() {
        device.SignIn(servers, UID);
        const auto lock = servers.game.world.Lock();
        Player().Get<StandIn::Story>().battles[DOOR] = {.storyMasterId = DOOR,
                                                        .currentStoryProgressStatus = 2,
                                                        .currentChallengeDetailIdList = "0000111",
                                                        .beforeChallengeDetailIdList = "0000111"};
    }

    StandIn::Player& Player() { return servers.game.world.GetPlayer(UID); }

    static constexpr std::int64_t UID = 7;
    static constexpr std::int32_t DOOR = 10100400; // a battle that he has won with all its challenges
    TemporaryFolder folder;
    AllServers servers;
    PlayedDevice device{servers, folder.Path()};
    TestGame& game = device.game;
};

TEST_F(StartTest, TwoTouchesLeadHomeWhereTheLeaderSpeaks) {
    device.Begin();
    ASSERT_TRUE(device.PlayTo(Home::TAG));
    EXPECT_EQ(TutorialFunction::GetState(), TutorialFunction::State::FinishedAll);
    EXPECT_EQ(GeneralRoot::Instance()->GetBgmState(), BgmState::Menu);
    for (const char* const music : {"bgm_mode_senki", "bgm_mode_senki_awb", "bgm_result_loop_awb"})
        EXPECT_TRUE(AssetHolderRoot::Instance()->loader->isCashAssetBundle(music, true)) << music;

    const SoundPlayer& player = *GeneralRoot::Instance()->SysSoundPlayer();
    const std::string voice = "vo_0001_aki";
    EXPECT_FALSE(player.IsPlaying(voice));
    device.Touch();
    game.Run(3);
    EXPECT_TRUE(player.IsPlaying(voice));
    game.GoTo(ItemBox::TAG);
    CueSheetWrapper::UnregisterCueSheet(voice); // as whoever had brought it does
    game.GoTo(Home::TAG);
    device.Touch();
    game.Run(3);
    EXPECT_TRUE(player.IsPlaying(voice));

    SceneRoot::Instance()->ForceTitleBack();
    ASSERT_TRUE(device.PlayTo(Title::TAG));
    EXPECT_FALSE(game.GetApplication().GetSound().HasCueSheet(voice)) << "there may be a newer one";
    EXPECT_EQ(game.Log(), std::vector<std::string>{});
}

TEST_F(StartTest, BackKeyQuitsAtTheTitle) {
    device.Begin();
    ASSERT_TRUE(device.Reaches(Attention::TAG));
    game.PressBackKey();
    ASSERT_TRUE(device.Reaches(CommonDialog::TAG));
    game.PressBackKey(); // which says no
    ASSERT_TRUE(device.PlayTo(Title::TAG));
    game.RunSeconds(1.5);
    game.PressBackKey();
    ASSERT_TRUE(device.Reaches(CommonDialog::TAG));
    device.PlayOn();
    game.RunSeconds(2);
    EXPECT_TRUE(game.GetApplication().GetDevice().wantsToQuit);
}

TEST_F(StartTest, WhoWantsNoDownloadIsAskedAgainAtTheNextTouch) {
    device.Begin();
    for (int i = 0; i < 2; i++) {
        ASSERT_TRUE(device.PlayTo(CommonDialog::TAG));
        device.finger.Tap(TestGame::TopDialog().buttonLeft->GetGameObject());
        device.game.RunSeconds(0.5);
        ASSERT_TRUE(device.Reaches(Title::TAG));
    }
    EXPECT_TRUE(device.PlayTo(Home::TAG));
}

TEST_F(StartTest, BundlesThatTheServerNoLongerPlaysWithAreOld) {
    device.Begin();
    ASSERT_TRUE(device.PlayTo(Home::TAG));
    {
        const auto lock = servers.game.world.Lock();
        servers.game.world.versions.assets++;
    }
    TapTo(ItemBox::TAG);
    ASSERT_TRUE(device.Reaches(CommonDialog::ERROR_TAG));
    EXPECT_TRUE(game.ShowsPart(LanguageMasterData::GetLocalizeText("GEN_1103")));
}

TEST_F(StartTest, NewDayBringsItsPresentsOnTheWayHome) {
    {
        const auto lock = servers.game.world.Lock();
        Player().Get<StandIn::Logins>() = {};
    }
    device.Begin();
    ASSERT_TRUE(device.PlayTo(LoginBonusGetDialog::TAG));
    for (int bonus = 0; bonus < 3; bonus++) {
        ASSERT_TRUE(device.Reaches(LoginBonusGetDialog::TAG));
        game.PressBackKey();
        game.PressBackKey(); // the board itself
    }
    EXPECT_TRUE(device.Reaches(Home::TAG)) << "and nothing else on somebody's first day";
    EXPECT_EQ(game.Log(), std::vector<std::string>{});
}

TEST_F(StartTest, NewDayBeginsWithTheNewsOnce) {
    {
        const auto lock = servers.game.world.Lock();
        auto& logins = Player().Get<StandIn::Logins>();
        logins.lastDay--;
        logins.total = 3;
    }
    device.Begin();
    ASSERT_TRUE(device.PlayTo(InformationList::TAG));
    game.PressBackKey();
    ASSERT_TRUE(device.Reaches(Home::TAG));
    EXPECT_TRUE(SceneRoot::Instance()->ChangeNewDayScene(true));
    game.RunSeconds(2);
    EXPECT_TRUE(device.Reaches(Home::TAG));
}

/// What a battle has brought needs him at home.
TEST_F(StartTest, WhoFollowsTheNewsHearsOfHisBattleAtHisNextArrival) {
    constexpr std::uint16_t RESULT = Zephyk::Api::GetResultRatingBattleRequest::CmdId;
    device.Begin();
    ASSERT_TRUE(device.PlayTo(Home::TAG));
    Saves().onlineData.SetSession({.sessionKey = {"rated"}});
    {
        const auto lock = servers.game.world.Lock();
        auto& logins = Player().Get<StandIn::Logins>();
        logins.lastDay--;
        logins.total = 3;
    }
    SceneRoot::Instance()->ForceTitleBack();
    game.RunSeconds(1);
    ASSERT_TRUE(device.PlayTo(InformationList::TAG));
    device.finger.Tap(game.TopDialog<InformationList>()
                          .GetGameObject()
                          .GetInChildren<InfomationListNode>()
                          .front()
                          ->button->GetGameObject());
    ASSERT_TRUE(device.Reaches(InformationDetail::TAG));
    game.TopDialog<InformationDetail>().LinkEvent("StoryEventList");
    ASSERT_TRUE(device.Reaches("StoryEventList"));
    EXPECT_EQ(servers.game.agent.Received(RESULT), 0);
    EXPECT_TRUE(SceneRoot::Instance()->ChangeNewDayScene(true));
    EXPECT_TRUE(game.RunUntil([&] { return servers.game.agent.Received(RESULT) == 1; }));
}

TEST_F(StartTest, MessagesAreShownOnceOneAfterTheOther) {
    {
        const auto lock = servers.game.world.Lock();
        Player().Get<StandIn::Profile>().unreadMessages = {{3, "Thank you"}, {8, "And good luck"}};
    }
    device.Begin();
    ASSERT_TRUE(device.PlayTo(NoticeMessageDialog::TAG));
    for (const char* const text : {"Thank you", "And good luck"}) {
        ASSERT_TRUE(device.Reaches(NoticeMessageDialog::TAG));
        EXPECT_TRUE(game.ShowsPart(text));
        game.PressBackKey();
    }
    ASSERT_TRUE(device.Reaches(Home::TAG));
    EXPECT_EQ(servers.game.agent.Received(Zephyk::Api::GetPersonalMessageRequest::CmdId), 3);
}

TEST_F(StartTest, ClosedGameSaysSoAndGoesOnOnceItIsServed) {
    servers.data.SetFile("status.php", R"({"status": 2})");
    device.Begin();
    ASSERT_TRUE(device.Reaches(CommonDialog::ERROR_TAG));
    EXPECT_TRUE(game.ShowsPart("SS009999"));
    servers.data.SetFile("status.php", R"({"status": 0})");
    servers.data.SetFile("maintenance.json",
                         R"({"andJp": true, "beginDate": 1797900000000, "endDate": -1, "infomationPath": "104"})");
    device.finger.Tap(TestGame::TopDialog().buttonCenter->GetGameObject());
    game.RunSeconds(1);
    ASSERT_TRUE(device.Reaches(MaintenanceInformation::TAG));
    EXPECT_EQ(servers.game.login.Received(0), 0) << "nobody logs in during maintenance";
    const auto& notice = dynamic_cast<MaintenanceInformation&>(*ActiveScene());
    EXPECT_TRUE(notice.infoButton->GetGameObject().Active());
    servers.data.SetFile("maintenance.json", "{}");
    device.finger.Tap(notice.retryButton->GetGameObject());
    EXPECT_TRUE(device.Reaches(Attention::TAG));
}

TEST_F(StartTest, EndOfTheGameLeadsOnlyToItsNotice) {
    servers.data.SetFile("status.php", R"({"status": 1})");
    device.Begin();
    ASSERT_TRUE(device.Reaches(RefundDialog::TAG));
    game.PressBackKey();
    EXPECT_TRUE(device.Reaches(RefundDialog::TAG));
    EXPECT_TRUE(game.ShowsPart("3月末まで払い戻し"));
    EXPECT_TRUE(game.ShowsPart("ありがとうございました。"));

    WebView& notice = *dynamic_cast<RefundDialog&>(*SceneRoot::Instance()->CurrentScene()).view;
    notice.LoadHTML("<p><a href='https://game.test/refund'>Form</a></p>");
    game.RunSeconds(0.5);
    device.FollowLink(notice, "Form");
    EXPECT_EQ(game.GetApplication().GetDevice().browserAddress, "https://game.test/refund");
    EXPECT_TRUE(game.ShowsPart("Form"));
}

TEST_F(StartTest, EndOfTheGameIsSaidWithoutServersToo) {
    servers.data.SetFile("status.php", R"({"status": 1})");
    NetworkConfig::Instance()->product.apiPort = 1;
    device.Begin();
    ASSERT_TRUE(device.Reaches(CommonDialog::ERROR_TAG));
    EXPECT_TRUE(game.ShowsPart("サービスは終了しました。"));
}

/// First those of the data, then those of the game.
TEST_F(StartTest, ServersThatAreOffAreToldOfAndWaitedFor) {
    NetworkConfig& config = *NetworkConfig::Instance();
    const auto [status, port] = std::pair(config.serviceStatusURL, config.product.apiPort);
    config.serviceStatusURL = "http://127.0.0.1:1/status.php";
    config.product.apiPort = 1;
    device.Begin();
    ASSERT_TRUE(device.Reaches(CommonDialog::ERROR_TAG));
    EXPECT_TRUE(game.ShowsPart("SS00"));
    config.serviceStatusURL = status;
    device.PlayOn();
    game.RunSeconds(1);
    ASSERT_TRUE(device.Reaches(CommonDialog::ERROR_TAG));
    EXPECT_FALSE(game.ShowsPartNow("SS00"));
    config.product.apiPort = port;
    device.PlayOn();
    EXPECT_TRUE(device.PlayTo(Home::TAG));
}

/// Battles against others can't go on without the player. Whether that is worth telling, the server knows.
TEST_F(StartTest, BrokenOffBattleAgainstAPlayerIsLost) {
    device.Begin();
    ASSERT_TRUE(device.PlayTo(Home::TAG));
    Saved::Online& record = Saves().onlineData;
    record.SetSession({.sessionKey = {"forgotten"}});
    constexpr std::int32_t LESSON = 1010; // which he can have again
    Saved::Story& story = Saves().storyData;
    story.SetResumeBattleInfo({.storyId = LESSON}, {}, false, -1);
    SceneRoot::Instance()->ForceTitleBack();
    game.RunSeconds(1);
    ASSERT_TRUE(device.PlayTo(Home::TAG));
    game.RunSeconds(2);
    EXPECT_TRUE(device.Reaches(Home::TAG)) << "nobody is told";
    EXPECT_FALSE(Saves().onlineData.ExistsSession());
    EXPECT_FALSE(Saves().storyData.GetResumeBattleInfo().exists);
    EXPECT_EQ(servers.game.agent.Received(Zephyk::Api::GetResultRatingBattleRequest::CmdId), 1);
}

/// The player is home meanwhile, and isn't bothered.
TEST_F(StartTest, WhatTheServerCantBookNowIsToldTheNextTime) {
    constexpr std::int16_t NOT_NOW = Zephyk::Api::StatusCode::ERROR_USER_BATTLE_DATA_NOT_FOUND;
    device.Begin();
    ASSERT_TRUE(device.PlayTo(Home::TAG));
    LocalSaveData& saved = Saves();
    saved.onlineData.SetSession({.sessionKey = {"rated"}});
    saved.friendData.SetSessionKey("friendly");
    for (const std::uint16_t report :
         {Zephyk::Api::GetResultRatingBattleRequest::CmdId, Zephyk::Api::GetResultFriendBattleRequest::CmdId})
        servers.game.agent.SetOrder(report, {.status = NOT_NOW});
    for (const bool isKept : {true, false}) { // then the server says that it has forgotten them
        SceneRoot::Instance()->ForceTitleBack();
        game.RunSeconds(1);
        ASSERT_TRUE(device.PlayTo(Home::TAG));
        game.RunSeconds(2);
        EXPECT_TRUE(device.Reaches(Home::TAG));
        EXPECT_EQ(saved.onlineData.ExistsSession(), isKept);
        EXPECT_EQ(!saved.friendData.SessionKey().empty(), isKept);
    }
}

/// The first reply to it was lost.
TEST_F(StartTest, AResultThatIsToldLateBringsBackNothingThatWasSpentSince) {
    constexpr std::uint16_t RESULT = Zephyk::Api::GetResultRatingBattleRequest::CmdId;
    device.Begin();
    ASSERT_TRUE(device.PlayTo(Home::TAG));
    ASSERT_TRUE(game.Finish(WinUntold()));
    servers.game.agent.SetOrder(RESULT, {.reply = StandIn::Order::Reply::None, .drop = true});
    const Saved::Online& record = Saves().onlineData;
    ClientRequest::GetResultRatingBattle(record.Missions(), record.Result());
    ASSERT_TRUE(game.RunUntil([&] { return servers.game.agent.Received(RESULT) == 1; }));
    std::int64_t coins = 0;
    {
        const auto lock = servers.game.world.Lock();
        coins = Player().Get<StandIn::Items>().zeny -= 1000;
    }
    SceneRoot::Instance()->ForceTitleBack();
    game.RunSeconds(1);
    ASSERT_TRUE(device.PlayTo(DialogItemAcquisitionDialog::TAG));
    EXPECT_TRUE(game.RunUntil([coins] { return ::Player().item.Zeny() == coins; })) << ::Player().item.Zeny() - coins;
}

/// They are opened one after the other, and the device may be slow.
TEST_F(StartTest, ConditionsHaveTheirPicturesHoweverLateTheyCome) {
    constexpr std::int32_t LESSON = 1050;
    device.Begin();
    ASSERT_TRUE(device.PlayTo(Home::TAG));
    AssetBundleManager& manager = *AssetBundleManager::Instance();
    manager.CleanCache();
    const std::string folderOfAll = NetworkConfig::Instance()->AssetBundleURL().substr(servers.data.Address().size());
    servers.data.SetFault(folderOfAll + manager.GetFileNameFromAssetBundleName("battle/data/statusicon"),
                          {.delay = std::chrono::seconds(2)});
    SceneRoot::Instance()->StartCoroutine(
        BeforeBattleLoad::Begin(MakeStorySetting(*story_master::GetData(LESSON), {})));
    game.RunSeconds(2); // which doesn't wait for the server
    ASSERT_TRUE(game.Lasts([] { return BattleManager::IsExist() && BattleManager::Instance()->isBattleStart; }));
    EXPECT_NE(HudParameter::Instance()->GetStatusIcon(0), "");
}

/// What is paid for brings what it brings, whatever happens on the way, and is paid for once.
TEST_F(StartTest, ABattleThatIsCutShortGoesOnWhereItWas) {
    constexpr std::uint16_t PLAY = Zephyk::Api::PlayStoryBattleRequest::CmdId;
    constexpr std::uint16_t RESULT = Zephyk::Api::GetResultStoryBattleRequest::CmdId;
    const StandIn::Order lost{.reply = StandIn::Order::Reply::None, .drop = true};
    const StandIn::Order closed{.status = Zephyk::Api::StatusCode::ERROR_MAINTENANCE_MAINSTORY},
        unwritten{.status = Zephyk::Api::StatusCode::ERROR_DATA_ACCESS};
    struct Case {
        std::uint16_t command;
        StandIn::Order order;
        const char* question; // whether he wants to go on
    };
    const auto tickets = [] { return ItemParameter::GetItemNum(master::ItemCategory::SKIP_TICKET, 0); };
    device.Begin();
    ASSERT_TRUE(device.PlayTo(Home::TAG));
    for (const Case& cut : {Case{PLAY, lost, "HOM_0301"}, Case{RESULT, lost, nullptr}, Case{RESULT, closed, "HOM_0302"},
                            Case{RESULT, unwritten, "HOM_0301"}}) {
        SCOPED_TRACE(testing::Message() << cut.command << " " << cut.order.status);
        const auto before = tickets();
        servers.game.agent.SetOrder(cut.command, cut.order);
        WinBattle(DOOR, false, true);
        ASSERT_TRUE(device.Reaches(CommonDialog::ERROR_TAG));
        const auto& told = TestGame::TopDialog();
        device.finger.Tap((cut.order.drop ? told.buttonLeft : told.buttonCenter)->GetGameObject()); // to the title
        game.RunSeconds(1);
        if (cut.question) {
            TestGame::TellErrorAfter(CommonDialog::TAG); // which only delays it
            ASSERT_TRUE(device.PlayTo(CommonDialog::TAG));
            EXPECT_TRUE(game.ShowsPart(LanguageMasterData::GetLocalizeText(cut.question)));
            device.finger.Tap(TestGame::TopDialog().buttonRight->GetGameObject());
        }
        ASSERT_TRUE(device.PlayTo(BattleResultStory::TAG));
        SceneRoot::Instance()->ForceHomeBack();
        game.RunSeconds(1);
        ASSERT_TRUE(device.PlayTo(Home::TAG));
        EXPECT_EQ(tickets(), before - 1);
        EXPECT_FALSE(StoryFunction::ShouldResumeBattle());
    }
}

TEST_F(StartTest, AResultWaitsUntilTheStoryOpens) {
    device.Begin();
    ASSERT_TRUE(device.PlayTo(Home::TAG));
    servers.game.agent.SetOrder(Zephyk::Api::GetResultStoryBattleRequest::CmdId,
                                {.status = Zephyk::Api::StatusCode::ERROR_MAINTENANCE_MAINSTORY});
    WinBattle(DOOR, false, true);
    ASSERT_TRUE(device.Reaches(CommonDialog::ERROR_TAG));
    device.finger.Tap(TestGame::TopDialog().buttonCenter->GetGameObject());
    ASSERT_TRUE(device.Reaches(CommonDialog::TAG));
    EXPECT_TRUE(game.ShowsPart(LanguageMasterData::GetLocalizeText("HOM_0302")));
    device.finger.Tap(TestGame::TopDialog().buttonLeft->GetGameObject()); // later
    EXPECT_TRUE(device.Reaches(Home::TAG));
    EXPECT_TRUE(StoryFunction::ShouldResumeBattle());
}

TEST_F(StartTest, ALessonThatWasWonNeedNotBeFoughtAgain) {
    constexpr std::int32_t LESSON = 1040;
    device.Begin();
    ASSERT_TRUE(device.PlayTo(Home::TAG));
    servers.game.agent.SetOrder(Zephyk::Api::GetResultStoryBattleRequest::CmdId,
                                {.reply = StandIn::Order::Reply::None, .drop = true});
    WinBattle(LESSON);
    ASSERT_TRUE(device.Reaches(CommonDialog::ERROR_TAG));
    device.finger.Tap(TestGame::TopDialog().buttonLeft->GetGameObject()); // to the title
    game.RunSeconds(1);
    EXPECT_TRUE(device.PlayTo(BattleResultStory::TAG));
}

/// The server would say so at every start.
TEST_F(StartTest, ASkipThatBringsNothingKeepsNobodyFromHome) {
    using Status = Zephyk::Api::StatusCode;
    device.Begin();
    ASSERT_TRUE(device.PlayTo(Home::TAG));
    servers.game.agent.SetOrder(Zephyk::Api::GetResultStoryBattleRequest::CmdId,
                                {.status = Status::ERROR_STORY_PERIOD_OUTSIDE, .times = 9});
    WinBattle(DOOR, false, true);
    ASSERT_TRUE(device.Reaches(CommonDialog::ERROR_TAG));
    device.PlayOn();
    game.RunSeconds(1);
    ASSERT_TRUE(device.PlayTo(Title::TAG));
    ASSERT_TRUE(device.PlayTo(Home::TAG));
    game.RunSeconds(2);
    EXPECT_TRUE(device.Reaches(Home::TAG));
    EXPECT_FALSE(StoryFunction::ShouldResumeBattle());
}

/// Nothing was paid.
TEST_F(StartTest, ARefusedBattleIsNotOfferedAgain) {
    device.Begin();
    ASSERT_TRUE(device.PlayTo(Home::TAG));
    using Status = Zephyk::Api::StatusCode;
    for (const std::int16_t status : {Status::ERROR_MAINTENANCE_MAINSTORY, Status::ERROR_STORY_PERIOD_OUTSIDE}) {
        servers.game.agent.SetOrder(Zephyk::Api::PlayStoryBattleRequest::CmdId, {.status = status});
        WinBattle(DOOR, false, true);
        ASSERT_TRUE(device.Reaches(CommonDialog::ERROR_TAG));
        EXPECT_FALSE(StoryFunction::ShouldResumeBattle()) << status;
        device.PlayOn();
        game.RunSeconds(1);
    }
}

TEST_F(StartTest, NoBattleIsPaidForThatTheDeviceCantRemember) {
    device.Begin();
    ASSERT_TRUE(device.PlayTo(Home::TAG));
    game.GetApplication().GetDevice().dataFolder = folder.Path() / "missing";
    WinBattle(DOOR, false, true);
    ASSERT_TRUE(device.Reaches(CommonDialog::TAG));
    EXPECT_TRUE(game.ShowsPart("ST000001"));
    EXPECT_EQ(servers.game.agent.Received(Zephyk::Api::PlayStoryBattleRequest::CmdId), 0);
    EXPECT_FALSE(StoryFunction::ShouldResumeBattle());
}

/// Who tried the game before it came out has its folder still.
TEST(TrialVersion, CountsForNothing) {
    AllServers servers;
    const TemporaryFolder folder;
    std::filesystem::create_directories(folder.Path() / "obt");
    std::ofstream(folder.Path() / "anything") << "old";
    PlayedDevice device(servers, folder.Path());
    device.Begin();
    ASSERT_TRUE(device.PlayTo(Attention::TAG));
    EXPECT_FALSE(std::filesystem::exists(folder.Path() / "anything"));
    EXPECT_FALSE(std::filesystem::exists(folder.Path() / "obt"));
}

bool IsFighting() {
    return BattleManager::IsExist() && BattleManager::Instance()->currentFlowRole() == FlowRole::CommandPhase;
}

void StrikeLastBlow(PlayedDevice& device) {
    const BattleManager& battle = *BattleManager::Instance();
    for (VariableCharacterStatus& enemy : battle.enemyTeam->status->variableCharaStatus)
        enemy.SetHealth(&enemy == &battle.enemyTeam->activeChara().variableStatus(),
                        VariableCharacterStatus::HealthUpdateReason::MaxHealthChanged);
    battle.playerTeam->status->variableTeamStatus.SetCosmo(CosmoType::A, VariableTeamStatus::cosmoMax);
    battle.playerTeam->command->ReserveCommand_ChargeSkill(CosmoType::A);
    ASSERT_TRUE(device.game.Lasts([&] { return battle.enemyTeam->activeChara().IsDeadCause(); }));
}

void ComeHome(PlayedDevice& device, AllServers& servers) {
    device.SignIn(servers, 7);
    device.Begin();
    ASSERT_TRUE(device.PlayTo(Home::TAG));
}

/// In the middle of a battle of the story, and once more as soon as it is won, while its end is still being told.
TEST(KilledGame, OffersItsBattleAgainAtTheNextStart) {
    constexpr std::int32_t BATTLE = 60010200, WITH_TURNS_TO_SPARE = 302;
    AllServers servers;
    const TemporaryFolder folder;
    {
        PlayedDevice device(servers, folder.Path());
        ComeHome(device, servers);
        TapTo<Select6_3>([](Select6_3& team) { team.Setup(BATTLE, 0, true); });
        ASSERT_TRUE(device.Reaches(Select6_3::TAG));
        const auto& team = dynamic_cast<const Select6_3&>(*ActiveScene());
        for (const std::size_t slot : {0, 1, 2})
            device.finger.Tap(team.party[slot]->mTapIcon->Button->GetGameObject());
        device.finger.Tap(team.nextButton->GetGameObject());
        ASSERT_TRUE(device.game.Lasts(IsFighting));
    }
    {
        PlayedDevice device(servers, folder.Path());
        device.Begin();
        ASSERT_TRUE(device.PlayTo(CommonDialog::TAG));
        EXPECT_TRUE(device.game.ShowsPart(LanguageMasterData::GetLocalizeText("HOM_0300")));
        ChangeRows<StoryGroup>(+[](story_master& battle) { battle.story_battle_end_demo_id = 1210; });
        device.finger.Tap(TestGame::TopDialog().buttonRight->GetGameObject());
        ASSERT_TRUE(device.game.Lasts(IsFighting));
        EXPECT_EQ(BattleManager::Instance()->battleSetting.spec.storyId, BATTLE);
        EXPECT_EQ(servers.game.agent.Received(Zephyk::Api::PlayStoryBattleRequest::CmdId), 1) << "it is paid for once";
        BattleManager::Instance()->Terminate(BattleManager::Result::Win);
        ASSERT_TRUE(device.game.Lasts([] { return dynamic_cast<const NovirStoryDemo*>(CurrentScene().Get()); }));
    }
    PlayedDevice device(servers, folder.Path());
    device.Begin();
    ASSERT_TRUE(device.PlayTo(BattleResultStory::TAG));
    ASSERT_TRUE(device.game.RunUntil([] { return !StoryFunction::ShouldResumeBattle(); }));
    EXPECT_TRUE(StoryFunction::IsClear(BATTLE));
    const auto lock = servers.game.world.Lock();
    EXPECT_GT(servers.game.world.GetPlayer(7).Get<StandIn::Missions>().progress[WITH_TURNS_TO_SPARE], 0);
}

/// Right after the last blow. It can't be fought again, and the other player knows how it ended.
class KilledDuel : public testing::TestWithParam<Zephyk::Api::OnlineBattleType> {};

TEST_P(KilledDuel, KeepsItsVictory) {
    constexpr std::int32_t GHOST = 3001;
    const bool isRated = GetParam() == Zephyk::Api::OnlineBattleType::Rating;
    AllServers servers;
    const TemporaryFolder folder;
    {
        PlayedDevice device(servers, folder.Path());
        ComeHome(device, servers);
        const auto wait = [&](const ICommand& request) {
            ASSERT_TRUE(device.game.RunUntil([&] { return !request->KeepWaiting(); }));
        };
        wait(ClientRequest::GetRatingBattleInfo({}));
        wait(isRated ? ClientRequest::PlayRatingBattle({.sessionInfo = UserDataRoot::Instance()->sessionInfo,
                                                        .enemyUid = -GHOST,
                                                        .myCharacterIdList = {1}})
                     : ClientRequest::PlayFriendBattle({.enemyUid = -GHOST, .myCharacterIdList = {1}}, {}));
        Player().onlineData.SetBattleInfoGhost({30011}, {30011}, GHOST);
        BattleSetting setting = OnlineFunction::GetBattleSettingGhost();
        setting.onlineBattleType = GetParam();
        SceneRoot::Instance()->StartCoroutine(BeforeBattleLoad::Begin(setting));
        ASSERT_TRUE(device.game.Lasts(IsFighting));
        StrikeLastBlow(device);
        device.game.Run(3);
    }
    PlayedDevice device(servers, folder.Path());
    device.Begin();
    ASSERT_TRUE(device.PlayTo(isRated ? DialogItemAcquisitionDialog::TAG : Home::TAG));
    const LocalSaveData& saved = Saves();
    EXPECT_TRUE(device.game.RunUntil(
        [&] { return !saved.onlineData.ExistsSession() && saved.friendData.SessionKey().empty(); }));
    const auto lock = servers.game.world.Lock();
    const auto& told = servers.game.world.GetPlayer(7).Get<StandIn::Rating>().history;
    ASSERT_EQ(told.size(), 1U);
    EXPECT_EQ(told[0].battleType, std::int16_t(GetParam()));
    EXPECT_EQ(BattleResultForZephykApi(told[0].battleResult), BattleResultForZephykApi::Win);
}

INSTANTIATE_TEST_SUITE_P(Types, KilledDuel,
                         testing::Values(Zephyk::Api::OnlineBattleType::Rating, Zephyk::Api::OnlineBattleType::Friend));

/// The servers have begun it, and their reply is lost. The player may try again before her game is killed.
class UnheardDuel : public testing::TestWithParam<bool> {};

TEST_P(UnheardDuel, CostsNothing) {
    constexpr std::int64_t UID = 7, OTHER = 8;
    constexpr std::uint16_t BEGIN = Zephyk::Api::PlayRatingBattleRequest::CmdId;
    AllServers servers;
    StandIn::World& world = servers.game.world;
    const TemporaryFolder folder;
    {
        PlayedDevice device(servers, folder.Path());
        ComeHome(device, servers);
        const ICommand offer = ClientRequest::GetRatingBattleInfo({});
        ASSERT_TRUE(device.game.RunUntil([&] { return !offer->KeepWaiting(); }));
        servers.game.agent.SetOrder(BEGIN, {.reply = StandIn::Order::Reply::None, .drop = true});
        const ICommand begin = ClientRequest::PlayRatingBattle({.sessionInfo = UserDataRoot::Instance()->sessionInfo,
                                                                .enemyUid = OTHER,
                                                                .myCharacterIdList = {1},
                                                                .nonce = NewNonce()});
        ASSERT_TRUE(device.Reaches(CommonDialog::ERROR_TAG));
        if (GetParam()) {
            device.finger.Tap(device.game.ErrorDialog().buttons.back()->GetGameObject());
            ASSERT_TRUE(device.game.RunUntil([&] { return !begin->KeepWaiting(); }));
            EXPECT_EQ(servers.game.agent.Received(BEGIN), 2);
        }
        const auto lock = world.Lock();
        world.GetPlayer(UID).Get<StandIn::Rating>().points = 399;
    }
    PlayedDevice device(servers, folder.Path());
    device.Begin();
    ASSERT_TRUE(device.PlayTo(Home::TAG));
    const ICommand standing = ClientRequest::RatingTopInfo(false);
    ASSERT_TRUE(device.game.RunUntil([&] { return !standing->KeepWaiting(); }));
    EXPECT_EQ(Player().onlineData.topInfo.rp, 399);
    EXPECT_EQ(Player().onlineData.GetCurrentStamina(), StandIn::Rating::MAX_STAMINA);
    EXPECT_EQ(servers.game.agent.Received(Zephyk::Api::GetResultRatingBattleRequest::CmdId), 0);
}

INSTANTIATE_TEST_SUITE_P(TriedAgain, UnheardDuel, testing::Bool());

TEST_F(StartTest, NewsAreUnreadUntilOpenedAndLeadOn) {
    device.Begin();
    ASSERT_TRUE(device.PlayTo(Home::TAG));
    const auto& home = dynamic_cast<const Home&>(*ActiveScene());
    ASSERT_TRUE(game.RunUntil([&] { return home.informationExclamation->Active(); }));
    OpenDialog(InformationList::TAG);
    ASSERT_TRUE(device.Reaches(InformationList::TAG));
    const auto notice = [&](std::size_t row) -> InfomationListNode& {
        return *game.TopDialog<InformationList>().GetGameObject().GetInChildren<InfomationListNode>().at(row);
    };
    EXPECT_TRUE(notice(0).header->NewText->Active());
    EXPECT_TRUE(game.RunUntil([&] { return notice(0).BannerImage->Enabled(); }));
    device.finger.Tap(notice(0).button->GetGameObject());
    ASSERT_TRUE(device.Reaches(InformationDetail::TAG));
    auto& detail = game.TopDialog<InformationDetail>();
    for (const std::string forbidden : {"file:///etc/passwd", "InitialLoad", "a|b|c"})
        detail.LinkEvent(forbidden);
    EXPECT_TRUE(device.Reaches(InformationDetail::TAG));
    detail.LinkEvent("103"); // another notice
    game.RunSeconds(1);
    ASSERT_TRUE(device.Reaches(InformationDetail::TAG));
    EXPECT_FALSE(InformationFunction::IsUnread(103));
    game.PressBackKey();
    ASSERT_TRUE(device.Reaches(InformationList::TAG));
    device.finger.Tap(game.TopDialog<InformationList>().TabButtonContent->tabButtons[1]->GetGameObject());
    EXPECT_EQ(GeneralRoot::Instance()->GetUISceneTitle()->TitleText(), Localized("GEN_0504"));
    device.finger.Tap(notice(0).button->GetGameObject());
    ASSERT_TRUE(device.Reaches(InformationDetail::TAG));
    device.finger.Tap(game.TopDialog<InformationDetail>().closeButton->GetGameObject());
    ASSERT_TRUE(device.Reaches(Home::TAG)) << "the list has gone with it";

    // By its number, from anywhere
    constexpr std::int32_t UNKNOWN = 1, EVENT = 102;
    SceneRoot::Instance()->StartCoroutine(InformationDetail::OpenProc(UNKNOWN));
    ASSERT_TRUE(device.Reaches(CommonDialog::TAG));
    game.PressBackKey();
    ASSERT_TRUE(device.Reaches(Home::TAG));
    SceneRoot::Instance()->StartCoroutine(InformationDetail::OpenProc(EVENT));
    ASSERT_TRUE(device.Reaches(InformationDetail::TAG));
    game.TopDialog<InformationDetail>().LinkEvent("StoryEventList");
    ASSERT_TRUE(device.Reaches("StoryEventList"));
    EXPECT_EQ(dynamic_cast<const StoryList&>(*ActiveScene()).GetStoryType(), StoryType::Event);
    EXPECT_TRUE(GeneralRoot::Instance()->GetUISceneTitle()->titleText->Enabled()) << "its name";

    ChangeRows<StoryGroup>(+[](story_event& event) { event.event_display_end_date = event.event_display_begin_date; });
    SceneRoot::Instance()->StartCoroutine(InformationDetail::OpenProc(EVENT));
    ASSERT_TRUE(device.Reaches(InformationDetail::TAG));
    game.TopDialog<InformationDetail>().LinkEvent("StoryEventList");
    ASSERT_TRUE(device.Reaches(CommonDialog::TAG)) << "else he would see an empty list";
    EXPECT_TRUE(game.ShowsPart(Localized("STR_0112")));
    game.PressBackKey();
    EXPECT_TRUE(device.Reaches(InformationDetail::TAG));
}

TEST_F(StartTest, NewsLeadFromHomeToAScreenWithItsOwnMenuButton) {
    device.Begin();
    ASSERT_TRUE(device.PlayTo(Home::TAG));
    OpenDialog(InformationList::TAG);
    ASSERT_TRUE(device.Reaches(InformationList::TAG));
    const auto& list = game.TopDialog<InformationList>();
    device.finger.Tap(list.GetGameObject().GetInChildren<InfomationListNode>().front()->button->GetGameObject());
    ASSERT_TRUE(device.Reaches(InformationDetail::TAG));
    game.TopDialog<InformationDetail>().LinkEvent("GachaTop");
    ASSERT_TRUE(device.Reaches("GachaTop"));
    game.RunSeconds(1);
    EXPECT_TRUE(GeneralRoot::Instance()->UIFooter()->defaultMenuButton.button->GetGameObject().Active());
}

/// A link in the news leads away from a party that isn't saved yet.
TEST_F(StartTest, WhoStaysWithHisChangesHasMenuAndBackButtonAgain) {
    const Footer& footer = *GeneralRoot::Instance()->UIFooter();
    const auto tap = [this](const Component& control) {
        device.finger.Tap(control.GetGameObject());
        game.RunSeconds(1);
    };
    const auto stay = [&] {
        ASSERT_TRUE(device.Reaches(CommonDialog::TAG));
        tap(*TestGame::TopDialog().buttonLeft);
    };
    device.Begin();
    ASSERT_TRUE(device.PlayTo(Home::TAG));
    TapTo(CharacterSelect::TAG);
    ASSERT_TRUE(device.Reaches(CharacterSelect::TAG));
    dynamic_cast<CharacterSelect&>(*ActiveScene()).SuccessAutoParty(TeamingType::Red);

    ::Player().information = {};
    tap(*footer.defaultMenuButton.button);
    const FooterWay& news = footer.SubView().GetWay(FooterButton::Information);
    EXPECT_TRUE(game.RunUntil([&] { return news.attention->Active(); })) << "the menu asks for them";
    tap(*news.button);
    ASSERT_TRUE(device.Reaches(InformationList::TAG));
    tap(*TestGame::TopDialog<InformationList>().GetGameObject().GetInChildren<InfomationListNode>().front()->button);
    ASSERT_TRUE(device.Reaches(InformationDetail::TAG));
    TestGame::TopDialog<InformationDetail>().LinkEvent("StoryEventList");
    stay();
    EXPECT_TRUE(footer.SubView().Display());
    game.PressBackKey();
    EXPECT_FALSE(footer.IsOpenSubView());
    EXPECT_EQ(CurrentSceneTag(), CharacterSelect::TAG);
    tap(*GeneralRoot::Instance()->GetUIBackButton()->button);
    stay();
}

/// Its size is as it was.
TEST(Start, FetchesAVoiceThatWasDamagedTheNextTime) {
    const TemporaryFolder folder;
    AllServers servers;
    std::string path, voice;
    const auto isWhole = [&] { return SafeFile(path).Read() == voice; };
    for (const bool isWholeAfterwards : {true, false, true}) {
        PlayedDevice device(servers, folder.Path());
        if (path.empty())
            device.SignIn(servers, 7);
        device.Begin();
        ASSERT_TRUE(device.PlayTo(Home::TAG));
        device.game.RunSeconds(1);
        if (path.empty()) {
            path = Saves().streamingPath.GetFullPath("vo_0001_aki");
            voice = SafeFile(path).Read().value();
        }
        EXPECT_EQ(isWhole(), isWholeAfterwards);
        if (isWhole())
            SafeFile(path).Replace(std::string(voice.size(), '\0'), false);
    }
}

}
