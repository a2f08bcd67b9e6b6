#include "data/DataBaseRoot.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/SettingGroup.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/loading/SceneFiller.hpp"
#include "scenes/GameTypes.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "standin/data/DataServer.hpp"
#include "support/engine/TemporaryFolder.hpp"
#include "support/engine/TestEngine.hpp"

#include <gtest/gtest.h>

namespace {

/// A start of the game, up to its first screen.
class Start : public TestEngine {
public:
    Start(const TemporaryFolder& folder, const StandIn::DataServer& server, std::int32_t version)
        : TestEngine(GameTypes(), Content(CONTENT_FOLDER)) {
        GetApplication().GetDevice().dataFolder = folder.Path();
        for (const char* first : {"GeneralRoot", "SceneRoot"})
            GetApplication().GetScenes().Load(first);
        Run(1);
        DataBaseRoot::Instance()->MasterData->loader->masterDataURL = server.Address();
        UserDataRoot::Instance()->userData->version.masterDataRequireVersion = version;
        SceneRoot::Instance()->ChangeInstantScene("InitialLoad");
        EXPECT_TRUE(RunUntil([] { return SceneRoot::Instance()->CurrentSceneTag() == "Morning"; }));
    }

    static LocalSaveData& Saved() { return *UserDataRoot::Instance()->localSaveData; }
};

TEST(InitialLoad, BringsRecordsAndTablesBeforeTheFirstScreen) {
    const TemporaryFolder folder;
    StandIn::DataServer server;
    const std::int32_t version = server.ServeMasterFiles(Content(CONTENT_FOLDER));
    {
        Start first(folder, server, version);
        EXPECT_TRUE(common_setting::GetData("display_date_limit"));
        EXPECT_TRUE(Start::Saved().userData.MayCreateUser());
        Start::Saved().common.SetName("Ann");
        Start::Saved().Save({});
    }
    const int requests = server.Requests();
    const Start second(folder, server, version);
    EXPECT_TRUE(common_setting::GetData("display_date_limit"));
    EXPECT_EQ(Start::Saved().common.Name(), "Ann");
    EXPECT_EQ(server.Requests(), requests) << "nothing has changed";
}

}
