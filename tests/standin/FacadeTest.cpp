#include "protocol/api/API.hpp"
#include "protocol/login/LoginAPI.hpp"
#include "protocol/tls/CertStore.hpp"
#include "standin/StandInServers.hpp"

#include <gtest/gtest.h>

#include <future>

using namespace StandIn;
using namespace Quillet::Runtime::ServerCommon;
using Zephyk::Api::API;
using Zephyk::Login::Api::LoginAPI;

namespace {

/// A value that comes on another thread.
template <class T>
class Arrival {
public:
    auto Hand() {
        return [this](const T& value) { promise.set_value(value); };
    }
    T Wait() {
        std::future<T> future = promise.get_future();
        if (future.wait_for(std::chrono::seconds(10)) != std::future_status::ready)
            throw std::runtime_error("nothing came");
        return future.get();
    }

private:
    std::promise<T> promise;
};

/// The first notice tells how it went; another one may come when the connection ends.
void Connect(ServerConnection& connection, int port) {
    struct Outcome {
        std::once_flag once;
        std::promise<bool> promise;
    };
    const auto outcome = std::make_shared<Outcome>();
    const auto report = [outcome](bool isConnected) {
        return [=] { std::call_once(outcome->once, [&] { outcome->promise.set_value(isConnected); }); };
    };
    connection.Connect("127.0.0.1", port, report(true), report(false));
    if (!outcome->promise.get_future().get())
        throw std::runtime_error("no connection");
}

void WalkTheLoginRoad(const Server::Options& options) {
    namespace Login = Zephyk::Login::Api;
    StandInServers servers(options);
    ServerConnection login(LoginAPI::Messages()), agent(API::Messages());
    login.SetSettings({.UseSSL = options.tls != nullptr});
    agent.SetSettings({.UseSSL = options.tls != nullptr});

    Connect(login, servers.login.Port());
    Arrival<Login::RequestLoginResponse> session;
    login.Call(LoginAPI::RequestLogin, Id{5}, Id{6}, std::int16_t(19), "JP", "en", session.Hand(),
               [](const Login::RequestLoginErrorResponse&) {});
    const Login::RequestLoginResponse reply = session.Wait();
    EXPECT_EQ(reply.Uid, 5);

    Connect(agent, reply.AgentEndPoint.port);
    Arrival<Zephyk::Api::HelloResponse> hello;
    agent.Call(API::Hello, reply.Token.value, hello.Hand(), [](const Zephyk::Api::HelloErrorResponse&) {});
    EXPECT_EQ(hello.Wait().uid, 5);
    Arrival<Zephyk::Api::GetPartyResponse> parties;
    agent.Call(API::GetParty, parties.Hand());
    EXPECT_EQ(parties.Wait().partyInfos.size(), 7u);
}

TEST(Facades, ReachThePlayerThroughBothServers) {
    WalkTheLoginRoad({});
    WalkTheLoginRoad({.framing = Server::Framing::Once});
}

TEST(Facades, SpeakTlsWithServersOfATrustedAuthority) {
    const TestAuthority authority;
    Quillet::Runtime::IO::CertStore::Add(authority.Root());
    WalkTheLoginRoad({.tls = authority.Equip()});
}

}
