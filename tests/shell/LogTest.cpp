#include "engine/device/Device.hpp"
#include "shell/platform/QvLogManager.hpp"
#include "support/client/TestGame.hpp"

#include <gtest/gtest.h>

#include <fstream>
#include <sstream>

namespace {

TEST(Log, KeepsTheLastEntriesAndWritesThemOnceAsked) {
    const std::filesystem::path folder = std::filesystem::path(testing::TempDir()) / "log-test";
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder);
    TestGame game;
    game.GetApplication().GetDevice().dataFolder = folder;
    const auto written = [&folder] {
        std::ostringstream text;
        for (const auto& file : std::filesystem::directory_iterator(folder))
            text << std::ifstream(file.path()).rdbuf();
        return text.str();
    };
    QvLogManager& log = *QvLogManager::Instance();
    for (int i = 1; i <= 16; i++)
        log.AddLog(7, std::to_string(i));
    EXPECT_TRUE(log.GetLogText(7).starts_with("16\n15\n"));
    EXPECT_TRUE(log.GetLogText(7).ends_with("\n3\n2\n"));
    EXPECT_EQ(log.GetLogText(8), "");
    EXPECT_FALSE(log.WritingToOtherLog(8));

    EXPECT_TRUE(log.WritingToOtherLog(7));
    log.AddLog(7, "new");
    EXPECT_TRUE(written().starts_with("\xEF\xBB\xBF"
                                      "2\n\n3\n\n"));
    EXPECT_TRUE(written().ends_with("\n\n16\n\n\nnew\n"));
    EXPECT_EQ(log.GetLogText(7), "new\n");
    log.StopWritingToLog();
    log.AddLog(7, "unwritten");
    EXPECT_TRUE(written().ends_with("16\n\n\nnew\n"));

    log.AddLog("first");
    log.WriteToLogAll();
    log.WriteToLogAll();
    EXPECT_NE(written().find("first\n"), std::string::npos) << "the second time there is nothing to write";

    const std::vector<std::string> errors{
        "scene std::out_of_range: map::at", "scene an exception of unknown type",
        "net SocketException: refused",     "file simdjson::simdjson_error: no number",
        "Home NullReference: absent",       "scene JsonReader::WrongKind: no number"};
    for (const std::string& error : errors)
        log.AddLog(error);
    log.AddLog("scene unknown: Nowhere");
    const std::deque<std::string> kept = log.Errors();
    EXPECT_EQ(std::vector(kept.begin(), kept.end()), errors);
    std::filesystem::remove_all(folder);
}

}
