#include "standin/data/DataServer.hpp"

#include "content/GameFiles.hpp"
#include "engine/files/SafeFile.hpp"
#include "engine/http/HttpClient.hpp"
#include "support/engine/TemporaryFolder.hpp"

#include <gtest/gtest.h>

#include <arpa/inet.h>
#include <future>
#include <sys/socket.h>

namespace {

TEST(DataServer, ASlowReplyHoldsUpNoOther) {
    StandIn::DataServer server;
    server.SetFile("slow", std::string(1000, 's'));
    server.SetFile("fast", "f");
    server.SetFault("slow", {.time = std::chrono::minutes(1)});
    HttpClient client;
    const auto slow = client.Get(server.Address() + "slow"), fast = client.Get(server.Address() + "fast");
    while (!fast->IsDone())
        std::this_thread::yield();
    EXPECT_EQ(fast->Body(), "f");
    EXPECT_FALSE(slow->IsDone());
}

/// Such as a phone that fell asleep.
TEST(DataServer, EndsAtOnceWhoeverDoesntReadOn) {
    std::optional<StandIn::DataServer> server(std::in_place);
    server->SetFile("large", std::string(50'000'000, 'l')); // more than the system takes for him
    std::optional<StandIn::Socket> sleeper(std::in_place, ::socket(AF_INET, SOCK_STREAM, 0));
    const sockaddr_in address{
        .sin_family = AF_INET, .sin_port = htons(server->Port()), .sin_addr = {htonl(INADDR_LOOPBACK)}};
    ASSERT_EQ(::connect(sleeper->Handle(), reinterpret_cast<const sockaddr*>(&address), sizeof address), 0);
    const std::string request = "GET /large HTTP/1.1\r\n\r\n";
    ::send(sleeper->Handle(), request.data(), request.size(), 0);
    std::string begin(1000, ' ');
    ASSERT_EQ(::recv(sleeper->Handle(), begin.data(), begin.size(), MSG_WAITALL), ssize_t(begin.size()));

    const auto ended = std::async(std::launch::async, [&server] { server.reset(); });
    EXPECT_EQ(ended.wait_for(std::chrono::seconds(10)), std::future_status::ready);
    sleeper.reset(); // else a server that waits for him would hold up the test
}

TEST(HttpClient, AServerCannotSendItInCircles) {
    StandIn::DataServer server;
    server.SetPage("circle",
                   [](const std::string&) { return StandIn::DataServer::Page{.body = "", .location = "circle"}; });
    HttpClient client;
    const auto file = client.Get(server.Address() + "circle");
    while (!file->IsDone())
        std::this_thread::yield();
    EXPECT_NE(file->Error(), "");
    EXPECT_LT(server.Requests("circle"), 20);
}

TEST(HttpClient, AFileCannotTakeAllMemory) {
    StandIn::DataServer server;
    server.SetFile("whole", std::string(100'000, 'w'));
    server.SetFile("large", std::string(100'001, 'l'));
    HttpClient client;
    for (const std::string name : {"whole", "large"}) {
        const auto file = client.Get(server.Address() + name, 100'000);
        while (!file->IsDone())
            std::this_thread::yield();
        EXPECT_EQ(file->Error().empty(), name == "whole") << file->Error();
        EXPECT_LE(file->Body().size(), 100'000U);
    }
}

TEST(GameFiles, AreReadOfTheNewestTwoVersions) {
    const TemporaryFolder folder;
    const auto write = [&folder](std::int32_t version, const std::string& name) {
        GameFiles game{version, {{GameFiles::INDEX, std::string(8, '0')}}};
        for (const char kind : {'a', 'm'})
            game.files[std::string(39, name[0]) + kind + "/file"] = name;
        game.Write(folder.Path());
    };
    write(1, "1");
    write(2, "2");
    write(3, "3");
    SafeFile(folder.Path() / "index.new").Replace("4"); // somebody packs just now
    std::string versions;
    for (const auto& [path, bytes] : GameFiles::Read(folder.Path()).files)
        versions += path == GameFiles::INDEX ? "" : bytes;
    EXPECT_EQ(versions, "2233");
}

TEST(GameFiles, PackedAnewKeepTheOldestAppThatMayPlay) {
    const TemporaryFolder folder;
    const auto pack = [&folder](const std::string& index) {
        GameFiles{1, {{GameFiles::INDEX, index}}}.Write(folder.Path());
        return Content(folder.Path()).Read(GameFiles::INDEX);
    };
    EXPECT_EQ(pack("010000000100000001080000\n"), "010000000100000001080000\n"); // 1.2, as the operators wrote it
    EXPECT_EQ(pack("020000000200000001040000"), "020000000200000001080000");
    EXPECT_EQ(GameFiles::Read(folder.Path()).OldestApp(), std::pair(1, 2)) << "those who play are sent away, too";
    EXPECT_EQ(pack("030000000300000002000000"), "030000000300000002000000") << "this content needs 2.0";
}

}
