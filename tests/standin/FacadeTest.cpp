#include "protocol/api/API.hpp"
#include "protocol/login/LoginAPI.hpp"
#include "protocol/tls/CertStore.hpp"
#include "standin/StandInServers.hpp"
#include "support/standin/LiveConnection.hpp"

#include <gtest/gtest.h>

using namespace StandIn;
using namespace Quillet::Runtime::ServerCommon;
using Zephyk::Api::API;
using Zephyk::Login::Api::LoginAPI;

namespace {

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
