#include "protocol/api/API.hpp"
#include "protocol/tls/CertStore.hpp"
#include "standin/server/TestAuthority.hpp"
#include "support/protocol/LogLines.hpp"
#include "support/protocol/TestServer.hpp"
#include "support/protocol/Waiting.hpp"

#include <benchmark/benchmark.h>

#include <sys/socket.h>

// Requests on loopback, one after the other, beside a bare socket that sends the same bytes back and forth.

namespace {

using namespace Zephyk::Api;
using namespace Quillet::Runtime;
using namespace Quillet::Runtime::ServerCommon;

void Welcome(TestClient& client) {
    while (const auto request = client.Read())
        client.Send(HelloResponse{{request->As<HelloRequest>()->timestamp}, 1});
}

/// A server and a client of it.
struct Pair {
    explicit Pair(bool usesTls) {
        LogLines::Listen();
        if (usesTls) {
            const StandIn::TestAuthority authority;
            IO::CertStore::Add(authority.Root());
            tls = authority.Equip();
        }
        server = std::make_unique<TestServer>(AgentMessages(), Welcome, tls);
        connection.SetSettings({.UseSSL = usesTls});
    }

    void Connect() {
        connection.Connect("127.0.0.1", server->Port(), [this] { connected.Add(); }, [this] { disconnected.Add(); });
        connected.Reaches(++connections);
    }
    void Hello() {
        connection.Call(
            API::Hello, std::array<std::uint8_t, 16>{}, [this](const HelloResponse&) { answered.Add(); }, nullptr);
        answered.Reaches(++requests);
    }
    void Disconnect() {
        connection.Disconnect();
        disconnected.Reaches(connections);
    }

    std::shared_ptr<SSL_CTX> tls;
    std::unique_ptr<TestServer> server;
    Tally connected, disconnected, answered;
    int connections = 0, requests = 0;
    ServerConnection connection{AgentMessages()};
};

void Requests(benchmark::State& state) {
    Pair pair(state.range(0) != 0);
    pair.Connect();
    for (auto _ : state)
        pair.Hello();
    state.SetItemsProcessed(state.iterations());
}
BENCHMARK(Requests)->ArgName("tls")->Arg(0)->Arg(1)->UseRealTime();

void FromConnectToHello(benchmark::State& state) {
    Pair pair(state.range(0) != 0);
    for (auto _ : state) {
        pair.Connect();
        pair.Hello();
        state.PauseTiming();
        pair.Disconnect();
        state.ResumeTiming();
    }
}
BENCHMARK(FromConnectToHello)->ArgName("tls")->Arg(0)->Arg(1)->UseRealTime();

void BareSocket(benchmark::State& state) {
    TestServer server(AgentMessages(), [](TestClient& client) {
        for (Bytes bytes = client.ReadBytes(); !bytes.empty(); bytes = client.ReadBytes())
            client.SendBytes(bytes);
    });
    const Packet packet(ToByteString(HelloRequest()), false);
    const Bytes request = packet.Encode(DummyPacketCipher()).ToByteString().ToArray();
    IO::Socket socket(AF_INET, SOCK_STREAM);
    socket.Connect(IO::IPEndPoint::Parse("127.0.0.1", server.Port()).value(), IO::Socket::NEVER);
    Bytes reply(request.size());
    for (auto _ : state) {
        socket.Send(request);
        for (std::size_t length = 0; length < request.size();)
            length += socket.Receive(std::span(reply).subspan(length), IO::Socket::NEVER);
    }
    state.SetItemsProcessed(state.iterations());
}
BENCHMARK(BareSocket)->UseRealTime();

}

BENCHMARK_MAIN();
