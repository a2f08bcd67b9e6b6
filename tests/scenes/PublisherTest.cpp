#include "content/GameFiles.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/device/Program.hpp"
#include "engine/files/SafeFile.hpp"
#include "scenes/home/Home.hpp"
#include "scenes/items/ItemBox.hpp"
#include "scenes/tutorial/OpeningMovieScene.hpp"
#include "standin/DesignTables.hpp"
#include "support/client/PlayedDevice.hpp"
#include "support/engine/TemporaryFolder.hpp"

#include <gtest/gtest.h>

#include <csignal>

namespace {

/// Servers in a process of their own, to which nothing but a file leads.
class PublisherTest : public testing::Test {
protected:
    PublisherTest() {
        Pack(GameContent(CONTENT_FOLDER));
        StartServers();
    }
    ~PublisherTest() override { servers->End(SIGTERM); }

    void Pack(const Content& content) const { GameFiles::All(content).Write(folder.Path() / "packed"); }
    void StartServers() {
        servers.emplace(std::vector<std::string>{STANDIN_SERVERS, folder.Path() / "packed", kept});
        const auto limit = std::chrono::steady_clock::now() + std::chrono::minutes(1);
        while (servers->IsRunning() && !SafeFile(kept / "servers.json").Exists() &&
               std::chrono::steady_clock::now() < limit)
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    std::string Settings() const { return SafeFile(kept / "servers.json").Read().value(); }

    const TemporaryFolder folder;
    const std::filesystem::path kept = folder.Path() / "kept";
    std::optional<Program> servers;
};

TEST_F(PublisherTest, ANewPlayerDownloadsTheGameAndWins) {
    ASSERT_TRUE(SafeFile(kept / "servers.json").Exists()) << "the servers ended, or hang";
    PlayedDevice device(ServerSettings(Settings()), folder.Path());
    device.Begin();
    ASSERT_TRUE(device.PlayTo(OpeningMovieScene::TAG)) << testing::PrintToString(device.game.ShownTexts());
    EXPECT_TRUE(Saves().userData.IsCreateUser());
    EXPECT_EQ(device.game.Log(), std::vector<std::string>{});

    ASSERT_TRUE(device.PlayTo(Home::TAG));
    Content changed = GameContent(CONTENT_FOLDER);
    changed.Add("data/ability/new.json", "{}");
    Pack(changed);
    const std::string thereIsNew = LanguageMasterData::GetLocalizeText("GEN_1103");
    constexpr int MANY = 200; // the servers look once a second
    for (int screens = 0; screens < MANY && !device.game.ShowsPart(thereIsNew); screens++) {
        TapTo(screens % 2 == 0 ? ItemBox::TAG : Home::TAG);
        device.game.RunSeconds(1);
    }
    EXPECT_TRUE(device.game.ShowsPart(thereIsNew));
}

TEST_F(PublisherTest, TheServersAreFoundAgainWhenTheyWereStartedAnew) {
    const std::string before = Settings();
    servers->End(SIGTERM);
    StartServers();
    EXPECT_EQ(Settings(), before);
}

/// Also of the boost boards, which lie in files of their own.
TEST_F(PublisherTest, TheServersGoByTheTablesThatWerePacked) {
    const Finally restored([] { StandIn::SetDesignContent(Content(CONTENT_FOLDER)); });
    const auto boards = [] {
        std::string all;
        for (const StandIn::DesignRow& board : StandIn::DesignTable("BoostGroup", "boost_param_master"))
            all += board.ToJson().ToString();
        return all;
    };
    const std::string written = boards();
    Content changed = GameContent(CONTENT_FOLDER);
    changed.Add("master/ShopGroup/trading_item.json", R"([{"trading_item_id": 7, "price": 99}])");
    Pack(changed);
    StandIn::SetDesignContent(StandIn::ReadDesignContent(GameFiles::Read(folder.Path() / "packed")));
    EXPECT_TRUE(boards() == written);
    EXPECT_EQ(StandIn::FindDesign("ShopGroup", "trading_item", "trading_item_id", 7)["price"], 99);
}

}
