#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/device/Program.hpp"
#include "engine/files/SafeFile.hpp"
#include "scenes/tutorial/OpeningMovieScene.hpp"
#include "standin/data/GameFiles.hpp"
#include "support/client/PlayedDevice.hpp"
#include "support/engine/TemporaryFolder.hpp"

#include <gtest/gtest.h>

#include <csignal>

namespace {

/// Servers in a process of their own, to which nothing but a file leads.
class PublisherTest : public testing::Test {
protected:
    PublisherTest() {
        StandIn::GameFiles::All(GameContent(CONTENT_FOLDER)).Write(folder.Path() / "packed");
        servers.emplace(std::vector<std::string>{STANDIN_SERVERS, CONTENT_FOLDER, folder.Path() / "packed", kept});
        const auto limit = std::chrono::steady_clock::now() + std::chrono::minutes(1);
        while (servers->IsRunning() && !SafeFile(kept / "servers.json").Exists() &&
               std::chrono::steady_clock::now() < limit)
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    ~PublisherTest() override { servers->End(SIGTERM); }

    const TemporaryFolder folder;
    const std::filesystem::path kept = folder.Path() / "kept";
    std::optional<Program> servers;
};

TEST_F(PublisherTest, ANewPlayerDownloadsTheGameAndWins) {
    ASSERT_TRUE(SafeFile(kept / "servers.json").Exists()) << "the servers ended, or hang";
    PlayedDevice device(ServerSettings(SafeFile(kept / "servers.json").Read().value()), folder.Path());
    device.Begin();
    ASSERT_TRUE(device.PlayTo(OpeningMovieScene::TAG)) << testing::PrintToString(device.game.ShownTexts());
    EXPECT_TRUE(UserDataRoot::Instance()->localSaveData->userData.IsCreateUser());
    EXPECT_EQ(device.game.Log(), std::vector<std::string>{});
}

}
