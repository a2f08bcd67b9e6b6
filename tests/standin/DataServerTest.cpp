#include "standin/data/DataServer.hpp"

#include "engine/http/HttpClient.hpp"

#include <gtest/gtest.h>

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

}
