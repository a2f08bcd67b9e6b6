#include "protocol/api/API.hpp"
#include "protocol/login/LoginAPI.hpp"
#include "protocol/tls/CertStore.hpp"
#include "standin/StandInServers.hpp"
#include "support/standin/LiveConnection.hpp"

#include <gtest/gtest.h>
#include <openssl/pem.h>

using namespace StandIn;
using namespace Quillet::Runtime::ServerCommon;
using Zephyk::Api::API;
using Zephyk::Login::Api::LoginAPI;

namespace {

void Trust(const TestAuthority& authority) {
    const std::string pem = authority.RootPem();
    const std::unique_ptr<BIO, FreeWith<BIO_free_all>> memory(
        BIO_new_mem_buf(pem.data(), static_cast<int>(pem.size())));
    Quillet::Runtime::IO::CertStore::Add({PEM_read_bio_X509(memory.get(), nullptr, nullptr, nullptr), X509_free});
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
    Trust(authority);
    WalkTheLoginRoad({.tls = authority.Issue()});
}

}
