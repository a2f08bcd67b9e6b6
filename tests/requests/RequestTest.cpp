#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/device/Device.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "protocol/login/LoginMessages.hpp"
#include "protocol/messages/account/AccountMessages.hpp"
#include "protocol/messages/account/LoginBonusMessages.hpp"
#include "protocol/messages/account/PossessionMessages.hpp"
#include "protocol/messages/account/SettingMessages.hpp"
#include "protocol/messages/growth/CharacterMessages.hpp"
#include "protocol/messages/growth/EquipmentMessages.hpp"
#include "protocol/messages/growth/MissionMessages.hpp"
#include "protocol/messages/online/MatchMessages.hpp"
#include "protocol/messages/online/PeerMessages.hpp"
#include "protocol/tls/CertStore.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/MissionManager.hpp"
#include "requests/NetworkConfig.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UILoading.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "standin/Presence.hpp"
#include "standin/agent/Equipment.hpp"
#include "standin/agent/Items.hpp"
#include "standin/agent/Match.hpp"
#include "support/client/SmallGame.hpp"
#include "support/engine/Finger.hpp"

#include <gtest/gtest.h>

namespace {

using namespace Zephyk::Api;
using Zephyk::Login::Api::RequestLoginRequest;
using Trouble = StandIn::Order::Reply;

class RequestTest : public testing::Test {
protected:
    RequestTest() {
        {
            const auto lock = game.world.servers.world.Lock();
            auto& items = game.world.servers.world.GetPlayer(StandInWorld::UID).Get<StandIn::Items>();
            items.zeny = 100'000;
            for (std::int32_t material = 1; material <= 4; material++) // equipment is made of them
                items.counts[{master::ItemCategory::GENERIC_MATERIAL, material}] = 50;
        }
        game.GoTo("Home");
    }

    static ClientRequest& client() { return *ClientRequest::Instance(); }
    static UserData& player() { return Player(); }
    StandIn::Server& agent() { return game.world.servers.agent; }
    StandIn::Server& login() { return game.world.servers.login; }

    bool Finishes(const ICommand& command) {
        return game.RunUntil([&] { return !command->KeepWaiting(); });
    }

    /// The server owes a reply: the client gives up after 15 seconds.
    void OutwaitServer(std::uint16_t command, int received) {
        ASSERT_TRUE(game.RunUntil([&] { return agent().Received(command) == received; }));
        game.RunSeconds(15.1);
    }

    void Press(const Ref<ButtonExpansion>& button) {
        Finger(game).Tap(button->GetGameObject());
        game.RunSeconds(1);
    }
    static bool IsThere(const Ref<ButtonExpansion>& button) { return button->GetGameObject().ActiveInHierarchy(); }

    SmallGame game;
};

TEST_F(RequestTest, AnErrorIsToldWithoutAServer) {
    GeneralRoot::Instance()->GetMissionManager()->isMissionCompleteCheckDirty = true; // he has just got something
    agent().SetOrder(GetCompletedMissionRequest::CmdId, {.reply = Trouble::None, .times = 100});
    const Question again = Question::Retry("Lost"); // as a download asks
    EXPECT_TRUE(again.KeepWaiting());
    Press(game.ErrorDialog().buttonRight);
    EXPECT_TRUE(again.IsYes());
}

TEST_F(RequestTest, RequestsOfOneFrameAreAnsweredInTheirOrder) {
    std::string story;
    client().CreateEquipment({.equipmentId = 2}, Free([&](const CreateEquipmentResponse& reply) {
                                 EXPECT_EQ(player().item.equipItems.back().id, reply.equipmentInfo.equipmentInsId);
                                 client().GetVersion(Free([&](const GetVersionResponse&) { story += "4"; }));
                                 story += "1";
                             }));
    client().GetUserItemAndPoint(Free([&](const GetUserItemAndPointResponse&) { story += "2"; }));
    const ICommand last = client().GetRankBonus(Free([&](const GetRankBonusResponse&) { story += "3"; }));
    EXPECT_TRUE(GeneralRoot::Instance()->GetUILoading()->Display());
    EXPECT_EQ(client().ServerConnection(), ClientRequest::ConnectionStatus::Connecting);
    ASSERT_TRUE(Finishes(last));
    EXPECT_TRUE(story.starts_with("123")) << story; // the fourth may be quick
    ASSERT_TRUE(game.RunUntil([&] { return client().IsIdle(); }));
    EXPECT_EQ(story, "1234");
    EXPECT_EQ(login().Received(RequestLoginRequest::CmdId), 1);
    EXPECT_EQ(client().UserId(), StandInWorld::UID);
    EXPECT_EQ(player().item.Zeny(), game.world.Get<StandIn::Items>().zeny);
    EXPECT_GT(player().login.LastResponseReceiveTime(), 0);
    EXPECT_TRUE(GeneralRoot::Instance()->GetMissionManager()->isMissionCompleteCheckDirty);

    bool isGreeted = false;
    client().Hello(Free([&](const HelloResponse& reply) { isGreeted = reply.uid == StandInWorld::UID; }));
    EXPECT_TRUE(isGreeted) << "within the call, since the player is logged in";
    EXPECT_EQ(agent().Received(HelloRequest::CmdId), 1);
}

TEST_F(RequestTest, AServerThatWasGoneCostsOneLogin) {
    ASSERT_TRUE(Finishes(client().Hello()));
    agent().DropAll();
    ASSERT_TRUE(game.RunUntil([&] { return !client().IsServerConnected(); }));
    ASSERT_TRUE(Finishes(client().GetRankBonus()));
    EXPECT_EQ(agent().Received(HelloRequest::CmdId), 2);
    EXPECT_FALSE(SceneRoot::Instance()->IsOpenErrorDialog());
}

TEST_F(RequestTest, WithoutAReplyThePlayerTriesAgainFiveTimes) {
    constexpr std::uint16_t COMMAND = SellEquipmentRequest::CmdId;
    const std::int64_t piece = game.world.Get<StandIn::Equipment>().owned.front().equipmentInsId;
    int answers = 0;
    agent().SetOrder(COMMAND, {.reply = Trouble::None, .times = 2});
    const ICommand sale = client().SellEquipment({.equipmentInsIds = {piece}, .nonce = 1},
                                                 Free([&](const SellEquipmentResponse&) { answers++; }));
    const ICommand next = client().GetRankBonus();
    for (int sent = 1; sent <= 2; sent++) {
        OutwaitServer(COMMAND, sent);
        CommonDialog& dialog = game.ErrorDialog();
        EXPECT_TRUE(game.ShowsPart(LanguageMasterData::GetLocalizeText("GEN_0301", {"CR190001-4872"})));
        Press(dialog.buttonRight);
    }
    ASSERT_TRUE(Finishes(next));
    EXPECT_EQ(answers, 1);
    EXPECT_EQ(game.world.Get<StandIn::Equipment>().owned.size(), 5u) << "the nonce keeps it from being sold twice";
    EXPECT_EQ(player().item.Zeny(), game.world.Get<StandIn::Items>().zeny);

    agent().SetOrder(COMMAND, {.reply = Trouble::None, .drop = true, .times = 6});
    const ICommand lost = client().SellEquipment({.nonce = 2});
    for (int retry = 0; retry < 5; retry++)
        Press(game.ErrorDialog().buttonRight);
    EXPECT_FALSE(IsThere(game.ErrorDialog().buttonRight));
    Press(TestGame::TopDialog().buttonCenter);
    EXPECT_TRUE(lost->IsAborted());
}

TEST_F(RequestTest, ASaleStandsWhenThePurseIsFull) {
    {
        const auto lock = game.world.servers.world.Lock();
        auto& items = game.world.servers.world.GetPlayer(StandInWorld::UID).Get<StandIn::Items>();
        items.zeny = 1'000'000'000'000; // more than anybody can hold
    }
    const std::int64_t piece = game.world.Get<StandIn::Equipment>().owned.front().equipmentInsId;
    std::int64_t money = 0;
    ASSERT_TRUE(
        Finishes(client().SellEquipment({.equipmentInsIds = {piece}, .nonce = 1},
                                        Free([&](const SellEquipmentResponse& reply) { money = reply.currentZeny; }))));
    EXPECT_EQ(money, game.world.Get<StandIn::Items>().zeny);
    EXPECT_EQ(player().item.Zeny(), money);
    EXPECT_GT(money, 0);
}

TEST_F(RequestTest, ARefusalIsTheCallersFirst) {
    client().CreateEquipment({.equipmentId = 1});
    bool isTold = false;
    const auto refused = [&](bool answer) {
        return Free([&isTold, answer](const SellEquipmentResponse& reply) {
            isTold = reply.resultStatus == 16006;
            return TellPlayerIf(answer);
        });
    };
    ASSERT_TRUE(Finishes(client().SellEquipment({.equipmentInsIds = {1}, .nonce = 1}, {}, refused(false))));
    EXPECT_TRUE(isTold);
    game.RunSeconds(1);
    EXPECT_FALSE(SceneRoot::Instance()->IsOpenErrorDialog());

    const ICommand sale = client().SellEquipment({.equipmentInsIds = {1}, .nonce = 2}, {}, refused(true));
    const ICommand behind = client().GetRankBonus();
    EXPECT_FALSE(IsThere(game.ErrorDialog().buttonLeft)) << "there is nothing to try again";
    EXPECT_TRUE(game.ShowsPart("CR016006-4872"));
    Press(TestGame::TopDialog().buttonCenter);
    EXPECT_TRUE(sale->IsAborted() && behind->IsAborted());
    EXPECT_TRUE(game.RunUntil([] { return client().IsIdle(); }));
    ASSERT_TRUE(game.RunUntil([] { return CurrentSceneTag() == "InitialLoad"; }));
    EXPECT_TRUE(Finishes(client().GetRankBonus())) << "the game begins anew";
}

TEST_F(RequestTest, WhatWasGivenUpIsNotTakenForTheNext) {
    ASSERT_TRUE(Finishes(client().Hello()));
    agent().SetOrder(CreateEquipmentRequest::CmdId, {.delay = std::chrono::milliseconds(50)});
    const auto never = Free([](const CreateEquipmentResponse&) { ADD_FAILURE(); });
    const ICommand first = client().CreateEquipment({.equipmentId = 1, .nonce = 1}, never);
    EXPECT_EQ(client().ServerConnection(), ClientRequest::ConnectionStatus::Requesting);
    EXPECT_FALSE(client().AbortRequest<GetRankBonusResponse>());
    EXPECT_TRUE(client().AbortRequest<CreateEquipmentResponse>());
    EXPECT_TRUE(first->isDone());
    EXPECT_TRUE(client().IsServerConnected());
    std::int32_t made = 0;
    const auto take = [&](const CreateEquipmentResponse& reply) { made = reply.equipmentInfo.equipmentId; };
    ASSERT_TRUE(Finishes(client().CreateEquipment({.equipmentId = 2, .nonce = 2}, Free(take))));
    EXPECT_EQ(made, 2);
}

/// The reply that told of the account was lost.
TEST_F(RequestTest, AnAccountThatIsThereAlreadyIsTheNewPlayers) {
    int created = 0;
    for (int i = 0; i < 2; i++)
        ASSERT_TRUE(Finishes(client().CreateUser(Free([&](const CreateUserResponse&) { created++; }))));
    EXPECT_EQ(created, 2);
}

/// The server never answers a search that was cancelled.
TEST_F(RequestTest, ACancelledSearchLeavesTheOpponentToTheNext) {
    ASSERT_TRUE(Finishes(client().Hello()));
    const auto never = Free([](const RequestRankMatchResponse&) { ADD_FAILURE(); });
    client().RequestRankMatch({.roomId = 1}, never, {}, {});
    ASSERT_TRUE(game.RunUntil([&] { return agent().Received(RequestRankMatchRequest::CmdId) == 1; }));
    bool isCancelled = false;
    client().CancelRankMatch(Free([&](const CancelRankMatchResponse&) { isCancelled = true; }));
    ASSERT_TRUE(game.RunUntil([&] { return isCancelled; }));

    constexpr std::int64_t OPPONENT = 2;
    StandIn::Session session{game.world.servers.world};
    {
        const auto lock = game.world.servers.world.Lock();
        StandIn::Player& opponent = game.world.servers.world.GetPlayer(OPPONENT);
        opponent.Get<StandIn::Match>().room = {RequestRankMatchResponse::CmdId, 1};
        opponent.Get<StandIn::Presence>() = {.session = &session, .postponed = StandIn::Presence::Postponed()};
    }
    std::int64_t found = 0;
    const auto take = Free([&](const RequestRankMatchResponse& reply) { found = reply.uid; });
    ASSERT_TRUE(Finishes(client().RequestRankMatch({.roomId = 1}, take, {}, {})));
    EXPECT_EQ(found, OPPONENT);
}

TEST_F(RequestTest, TheLoginRoadTellsWhereItEnds) {
    const auto code = [&](const std::string& expected) {
        client().Disconnect();
        game.RunUntil([&] { return !client().IsServerConnected(); });
        const ICommand hello = client().Hello();
        CommonDialog& dialog = game.ErrorDialog();
        EXPECT_TRUE(game.ShowsPart(expected)) << expected;
        EXPECT_FALSE(GeneralRoot::Instance()->GetUILoading()->Display());
        Press(dialog.buttonRight);
        EXPECT_TRUE(Finishes(hello));
    };
    login().SetOrder(RequestLoginRequest::CmdId, {.status = 401});
    code("CR900401");
    login().SetOrder(RequestLoginRequest::CmdId, {.status = 903, .drop = true});
    code(LanguageMasterData::GetLocalizeText("TIT_1300", {"CR900903"}));
    login().SetOrder(RequestLoginRequest::CmdId, {.reply = Trouble::None, .drop = true});
    code("CR990503");
    agent().SetOrder(HelloRequest::CmdId, {.status = 12});
    code("CR800012");
    agent().SetOrder(HelloRequest::CmdId, {.reply = Trouble::None, .drop = true});
    code("CR890001");
    agent().SetOrder(LoginUserRequest::CmdId, {.status = 1003});
    code(LanguageMasterData::GetLocalizeText("TIT_1301", {"CR701003"}));
    agent().SetOrder(LoginUserRequest::CmdId, {.reply = Trouble::None, .drop = true});
    code("CR790001");

    client().Disconnect();
    game.RunUntil([&] { return !client().IsServerConnected(); });
    Saves().userData.UpdateGuidAndKey("", "");
    client().Hello();
    game.ErrorDialog();
    EXPECT_TRUE(game.ShowsPart("CR990400"));
}

TEST_F(RequestTest, BothServersMustProveTheirNames) {
    const StandIn::TestAuthority authority;
    Quillet::Runtime::IO::CertStore::Add(authority.Root());
    const StandInWorld world({.tls = authority.Equip({.alternativeNames = "IP:127.0.0.1,DNS:127-0-0-1.agents.test"})});
    NetworkConfig::Instance()->product.v6ApiDomain = ".others.test";
    const ICommand hello = client().Hello();
    CommonDialog& dialog = game.ErrorDialog();
    EXPECT_TRUE(game.ShowsPart("CR980504"));
    NetworkConfig::Instance()->product.v6ApiDomain = ".agents.test";
    Press(dialog.buttonRight);
    EXPECT_TRUE(Finishes(hello));
    client().Disconnect();
    game.RunUntil([&] { return !client().IsServerConnected(); });
}

TEST_F(RequestTest, AnOldAppIsSentToTheStore) {
    NetworkConfig::Instance()->storeURL = "https://store.test/game";
    constexpr int TAPS = 8;
    login().SetOrder(RequestLoginRequest::CmdId, {.status = 501, .drop = true, .times = TAPS});
    const ICommand hello = client().Hello();
    game.ErrorDialog();
    EXPECT_TRUE(game.Shows("ストアへ"));
    game.PressBackKey();
    for (int tap = 0; tap < TAPS; tap++) {
        EXPECT_TRUE(hello->KeepWaiting());
        Press(game.ErrorDialog().buttonCenter);
    }
    EXPECT_EQ(game.GetApplication().GetDevice().browserAddress, "https://store.test/game");
    EXPECT_TRUE(Finishes(hello)) << "the player has come back with the new version";
}

TEST_F(RequestTest, ALongListComesPageByPage) {
    {
        const auto lock = game.world.servers.world.Lock();
        auto& equipment = game.world.servers.world.GetPlayer(StandInWorld::UID).Get<StandIn::Equipment>();
        while (equipment.owned.size() < 70)
            equipment.Add(1);
    }
    int pages = 0;
    const auto count = Free([&](const GetUserEquipmentResponse&) { pages++; });
    for (int round = 0; round < 2; round++)
        ASSERT_TRUE(Finishes(client().GetUserEquipment(count)));
    EXPECT_EQ(pages, 6);
    EXPECT_EQ(player().item.equipItems.size(), 70u);

    agent().SetOrder(GetUserEquipmentRequest::CmdId, {.status = 1004});
    const ICommand refused =
        client().GetUserEquipment(OnSucceeded<GetUserEquipmentResponse>(),
                                  Free([](const GetUserEquipmentResponse&) { return AfterRefusal::GoOn; }));
    ASSERT_TRUE(Finishes(refused));
    EXPECT_TRUE(refused->IsAborted());
}

TEST_F(RequestTest, AGreetingCanAskWhichVersionsTheServersWant) {
    {
        const auto lock = game.world.servers.world.Lock();
        game.world.servers.world.versions = {.tables = 12, .assets = 34, .appMajor = 5, .appMinor = 2};
    }
    const auto greet = [&] {
        ASSERT_TRUE(Finishes(client().Hello({}, {.RescanVersion = true})));
        EXPECT_TRUE(client().IsCheckingVersion());
        ASSERT_TRUE(game.RunUntil([] { return !client().IsCheckingVersion(); }));
    };
    greet();
    EXPECT_EQ(player().version.masterDataRequireVersion, 12);
    EXPECT_EQ(player().version.assetBundleRequireVersion, 34);
    EXPECT_EQ(player().version.romRequireMajorVersion, 5);
    EXPECT_EQ(player().version.romRequireMinorVersion, 2);
    agent().SetOrder(GetVersionRequest::CmdId, {.status = 9999});
    greet();
    EXPECT_FALSE(SceneRoot::Instance()->IsOpenErrorDialog()) << "nobody has asked for this";
}

TEST_F(RequestTest, ThePlayerCanLeaveForTheTitleWhateverIsGoingOn) {
    const auto leave = [&](StandIn::Server& server, std::uint16_t command) {
        SCOPED_TRACE(command);
        client().Disconnect();
        game.RunUntil([] { return !client().IsServerConnected(); });
        const int received = server.Received(command);
        server.SetOrder(command, {.delay = std::chrono::milliseconds(50)});
        client().StartCheckVersion();
        const ICommand last = client().GetRankBonus();
        const auto isLedOn = std::make_shared<bool>(false); // by the screen that has asked
        const auto leadOn = [](std::shared_ptr<bool> isDone) -> Routine {
            Answer told;
            client().GetRankBonus(Free([tell = told.Hand()](const auto&) { tell(); }));
            co_yield told;
            *isDone = true;
        };
        ActiveScene()->StartCoroutine(leadOn(isLedOn));
        ASSERT_TRUE(game.RunUntil([&] { return server.Received(command) > received; }));
        SceneRoot::Instance()->ForceTitleBack();
        EXPECT_TRUE(last->IsAborted());
        EXPECT_FALSE(client().IsCheckingVersion());
        EXPECT_NE(client().ServerConnection(), ClientRequest::ConnectionStatus::Connecting);
        game.RunSeconds(4);
        EXPECT_FALSE(*isLedOn);
        EXPECT_EQ(CurrentSceneTag(), "InitialLoad");
        EXPECT_TRUE(game.RunUntil([] { return !GeneralRoot::Instance()->GetUIRay()->IsBlocking(); }));
        EXPECT_FALSE(GeneralRoot::Instance()->GetUILoading()->Display());
    };
    leave(login(), RequestLoginRequest::CmdId);
    leave(agent(), HelloRequest::CmdId);
    leave(agent(), GetVersionRequest::CmdId);
    leave(agent(), GetRankBonusRequest::CmdId);
}

TEST_F(RequestTest, WhatIsGivenUpBeforeItsTurnIsNeverSent) {
    login().SetOrder(RequestLoginRequest::CmdId, {.delay = std::chrono::milliseconds(50)});
    const ICommand first = client().CreateEquipment({.equipmentId = 1});
    const ICommand second = client().GetRankBonus();
    const ICommand third = client().CheckNewDay({.nonce = 1});
    ASSERT_TRUE(game.RunUntil([&] { return login().Received(RequestLoginRequest::CmdId) == 1; }));
    EXPECT_TRUE(client().AbortRequest<GetRankBonusResponse>()) << "it still waits for the first";
    EXPECT_TRUE(client().AbortRequest<CreateEquipmentResponse>());
    EXPECT_FALSE(client().AbortRequest<CreateEquipmentResponse>());
    ASSERT_TRUE(Finishes(third));
    EXPECT_EQ(agent().Received(CreateEquipmentRequest::CmdId), 0);
    EXPECT_EQ(agent().Received(GetRankBonusRequest::CmdId), 0);
}

TEST_F(RequestTest, AnyReplyTellsThatANewGameDayHasBegun) {
    ASSERT_TRUE(Finishes(client().CheckNewDay({.nonce = 1})));
    EXPECT_TRUE(player().login.IsNewDay());
    {
        const auto lock = game.world.servers.world.Lock();
        game.world.servers.world.clockAhead = std::chrono::hours(24);
    }
    ASSERT_TRUE(Finishes(client().GetRankBonus()));
    TapTo("Slow");
    game.ErrorDialog();
    EXPECT_TRUE(game.ShowsPart(LanguageMasterData::GetLocalizeText("GEN_1100")));
}

}
