#include "shell/downloads/MasterDataLoader.hpp"
#include "data/DataBaseRoot.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/BoostGroup.hpp"
#include "data/master/DemoGroup.hpp"
#include "data/master/SettingGroup.hpp"
#include "data/player/UserData.hpp"
#include "engine/device/Device.hpp"
#include "engine/loading/SceneFiller.hpp"
#include "protocol/messages/online/PeerMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/NetworkConfig.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "standin/data/DataServer.hpp"
#include "support/client/StandInWorld.hpp"
#include "support/client/TestGame.hpp"
#include "support/engine/ContentFolder.hpp"
#include "support/engine/Finger.hpp"
#include "support/engine/TemporaryFolder.hpp"

#include <gtest/gtest.h>

namespace {

using Fault = StandIn::DataServer::Fault;
constexpr const char* NEWS = "news/ja/information_ja.json";

class MasterDataLoaderTest : public testing::Test {
protected:
    static Content Files() {
        Content content(CONTENT_FOLDER);
        for (const char* tag : {"Menu", "InitialLoad"})
            content.Add(std::string("scenes/") + tag + ".json", R"({"component": "EmptyScene"})");
        return content;
    }

    MasterDataLoaderTest() {
        engine.GetApplication().GetDevice().dataFolder = folder.Path();
        engine.GoTo("Menu");
        NetworkConfig::Instance()->masterDataURL = server.Address();
        Player().version.masterDataRequireVersion = server.Serve(GameFiles::Tables(content));
        loader().Initialize();
    }

    static MasterDataLoader& loader() { return *DataBaseRoot::Instance()->MasterData->loader; }
    /// What the start of the game does.
    bool LoadAll(bool isDLOnly = false) {
        Answer versions, all;
        loader().LoadVersion(versions.Hand());
        if (!engine.RunUntil([&] { return !versions.KeepWaiting(); }))
            return false;
        loader().LoadAllMasterData({}, all.Hand(), isDLOnly);
        return engine.RunUntil([&] { return !all.KeepWaiting(); }) && all.HasCome();
    }

    Content content{CONTENT_FOLDER};
    StandIn::DataServer server;
    TemporaryFolder folder;
    TestGame engine{GameTypes(), Files()};
};

TEST_F(MasterDataLoaderTest, OnlyWhatChangedIsDownloadedAgain) {
    ASSERT_TRUE(LoadAll());
    EXPECT_EQ(loader().DlProgress(), 1);
    EXPECT_EQ(server.Requests(), 1 + 18 + 3) << "the index, the groups, and the boards of the boost group";
    EXPECT_EQ(demo::GetData(5)->related_id_type, 2);
    EXPECT_FALSE(boost_param_master::GetData(3)->table.empty());

    loader().Initialize();
    ASSERT_TRUE(LoadAll());
    EXPECT_EQ(server.Requests(), 22) << "after a return to the title all comes from the device";

    content.Add("master/DemoGroup/demo.json", R"([{"demo_id": 77}])");
    Player().version.masterDataRequireVersion = server.Serve(GameFiles::Tables(content));
    ASSERT_TRUE(LoadAll(true));
    EXPECT_EQ(server.Requests(), 24);
    EXPECT_FALSE(demo::GetData(77)) << "so far it is only on the device";
    ASSERT_TRUE(LoadAll());
    EXPECT_TRUE(demo::GetData(77));
    EXPECT_EQ(server.Requests(), 24);
}

TEST_F(MasterDataLoaderTest, FileThatIsNoGroupReplacesNothingAndIsAskedForAgain) {
    const std::string path = Md5Text("SettingGroup");
    int asked = 0;
    for (const Fault& fault :
         {Fault{.status = 500, .times = 3}, Fault{.isCut = true, .times = 3},
          Fault{.body = "<html>Log in to this network</html>", .times = 3}, Fault{.isEmpty = true, .times = 3}}) {
        loader().Delete();
        server.SetFault(path, fault);
        ASSERT_TRUE(LoadAll());
        EXPECT_EQ(server.Requests(path), asked += 4);
        EXPECT_EQ(MasterDataManager::CommonSetting("display_date_limit"), "30");
        EXPECT_FALSE(SceneRoot::Instance()->IsOpenErrorDialog());
    }
}

TEST_F(MasterDataLoaderTest, BoostBoardIsOnlyTakenFromItsOwnFile) {
    server.SetFault(Md5Text("boost_param_master_table_3"), {.body = R"({"error": "busy"})"});
    ASSERT_TRUE(LoadAll());
    EXPECT_FALSE(boost_param_master::GetData(3)->table.empty());
}

TEST_F(MasterDataLoaderTest, PlayerIsAskedAfterFourFailures) {
    const std::string path = Md5Text("SettingGroup");
    const auto isAsked = [] { return SceneRoot::Instance()->IsOpenErrorDialog(); };
    server.SetFault(path, {.status = 503, .times = 8});
    Answer loaded;
    loader().LoadVersion({});
    engine.RunUntil([this] { return server.Requests() == 1 && loader().GetDLSize() > 0; });
    loader().LoadMasterData("SettingGroup", loaded.Hand());
    ASSERT_TRUE(engine.RunUntil(isAsked));
    engine.RunSeconds(1);
    EXPECT_EQ(server.Requests(path), 4);
    Finger(engine).Tap(TestGame::TopDialog().buttonRight->GetGameObject());
    ASSERT_TRUE(engine.RunUntil([&] { return server.Requests(path) == 8; }));
    ASSERT_TRUE(engine.RunUntil(isAsked));
    engine.RunSeconds(1);
    Finger(engine).Tap(TestGame::TopDialog().buttonLeft->GetGameObject());
    ASSERT_TRUE(engine.RunUntil([] { return CurrentSceneTag() == "InitialLoad"; }));
    engine.RunSeconds(1);
    EXPECT_FALSE(loaded.HasCome());
    EXPECT_EQ(server.Requests(path), 8) << "nothing goes on behind the title";
}

TEST_F(MasterDataLoaderTest, LostAndDamagedFilesAreDownloadedAgain) {
    ASSERT_TRUE(LoadAll());
    const int before = server.Requests();
    std::filesystem::remove(folder.Path() / Md5Text("DemoGroup"));
    std::filesystem::resize_file(folder.Path() / Md5Text("SettingGroup"), 100);
    loader().Initialize();
    ASSERT_TRUE(LoadAll());
    EXPECT_EQ(server.Requests(), before + 2);
    EXPECT_TRUE(demo::GetData(5));
}

TEST_F(MasterDataLoaderTest, GroupThatTheIndexLacksIsDownloadedAllTheSame) {
    OriginalMasterVersion index;
    index.masterversion().version_ = Player().version.masterDataRequireVersion;
    server.SetFile(Md5Text(index.TYPE_NAME), LocalSave::EncryptTextToMemory(index.ToText()));
    ASSERT_TRUE(LoadAll());
    EXPECT_TRUE(demo::GetData(5));
}

TEST_F(MasterDataLoaderTest, TablesThatTheServerNoLongerPlaysWithAreOld) {
    std::int32_t& required = Player().version.masterDataRequireVersion;
    EXPECT_FALSE(Player().version.IsDataUpdateRequired()) << "before anything was loaded";
    ASSERT_TRUE(LoadAll());
    EXPECT_FALSE(Player().version.IsDataUpdateRequired());
    required++;
    EXPECT_TRUE(Player().version.IsDataUpdateRequired());
    required = 0;
    EXPECT_FALSE(Player().version.IsDataUpdateRequired()) << "unknown";
}

TEST_F(MasterDataLoaderTest, MaintenanceNoticeMustBeReadable) {
    NetworkConfig::Instance()->product.maintenanceServer = server.Address() + "maintenance";
    server.SetFile("maintenance", R"({"andJp": true, "endDate": -1, "infomationPath": "7"})");
    server.SetFault("maintenance", {.body = "<html>Log in to this network</html>"});
    RoutineHandle loading = loader().StartCoroutine(loader().LoadMaintenanceJsonProc());
    Finger(engine).Tap(engine.ErrorDialog().buttonRight->GetGameObject());
    ASSERT_TRUE(engine.RunUntil([&] { return !loading->KeepWaiting(); }));
    EXPECT_TRUE(Player().maintenance.andJp);
    EXPECT_EQ(Player().maintenance.endDate, -1);
    EXPECT_FALSE(Player().maintenance.iosJp);

    server.SetFile("maintenance", "");
    loading = loader().StartCoroutine(loader().LoadMaintenanceJsonProc());
    ASSERT_TRUE(engine.RunUntil([&] { return !loading->KeepWaiting(); }));
    EXPECT_FALSE(Player().maintenance.andJp) << "it is over";
}

TEST_F(MasterDataLoaderTest, EmptyNewsAreNotAskedForWithoutEnd) {
    NetworkConfig::Instance()->product.infomationAddress = server.Address() + "news";
    server.SetFile(NEWS, "[1]");
    const RoutineHandle filled = loader().StartCoroutine(loader().LoadInfomationJsonProc(""));
    ASSERT_TRUE(engine.RunUntil([&] { return !filled->KeepWaiting(); }));
    EXPECT_EQ(loader().InfomationJson(), "[1]");
    server.SetFile(NEWS, "");
    const RoutineHandle empty = loader().StartCoroutine(loader().LoadInfomationJsonProc(""));
    ASSERT_TRUE(engine.RunUntil([&] { return !empty->KeepWaiting(); }));
    EXPECT_EQ(server.Requests(NEWS), 1 + 4);
    EXPECT_EQ(loader().InfomationJson(), "");
}

TEST_F(MasterDataLoaderTest, OnlyWhoWaitsForNewsThatCannotBeFetchedConnectsAnew) {
    StandInWorld world;
    const ICommand first = ClientRequest::Instance()->Hello();
    ASSERT_TRUE(engine.RunUntil([&] { return !first->KeepWaiting(); }));
    NetworkConfig::Instance()->product.infomationAddress = server.Address() + "news";
    for (const bool isAwaited : {false, true}) {
        const RoutineHandle missing = loader().StartCoroutine(loader().LoadInfomationJsonProc("", isAwaited));
        ASSERT_TRUE(engine.RunUntil([&] { return !missing->KeepWaiting(); }));
        EXPECT_EQ(world.servers.agent.Received(Zephyk::Api::HelloRequest::CmdId), isAwaited ? 2 : 1);
    }
    EXPECT_EQ(server.Requests(NEWS), 2 * 4);
}

}
