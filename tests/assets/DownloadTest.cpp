/*
 * Checks the callbacks of DownloadData for a file that the server has and for one that it lacks:
 * updates come until the download is done, then the end is told once.
 */
#include "assets/bundles/AssetBundleManager.hpp"
#include "standin/data/DataServer.hpp"
#include "support/engine/TestEngine.hpp"

#include <gtest/gtest.h>

namespace {

TEST(DownloadData, TellsOfEachFrameAndOnceOfTheEnd) {
    StandIn::DataServer server;
    server.SetFile("news", "text");
    TestEngine engine;
    AssetBundleManager& manager = engine.AddObject("downloads").Add<AssetBundleManager>();
    for (const std::string path : {"news", "lost"}) {
        int ends = 0;
        bool wasDoneAtLastUpdate = false;
        const auto update = Free([&](const AssetBundleManager::Download& download) {
            // An update after the one that saw the download done, or after the end, fails here.
            EXPECT_FALSE(wasDoneAtLastUpdate || ends);
            wasDoneAtLastUpdate = download->IsDone();
        });
        const auto download = manager.DownloadData(server.Address() + path, update, Free([&](const auto&) { ends++; }));
        ASSERT_TRUE(engine.RunUntil([&] { return ends > 0; })) << path;
        // Three more frames give a surplus callback the chance to show itself.
        engine.Run(3);
        EXPECT_TRUE(wasDoneAtLastUpdate);
        EXPECT_EQ(ends, 1);
        // The missing file ends with an error and an empty body.
        EXPECT_EQ(download->Body(), path == "news" ? "text" : "");
        EXPECT_EQ(download->Error().empty(), path == "news");
    }
}

}
