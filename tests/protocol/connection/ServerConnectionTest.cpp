/*
 * Drives ServerConnection, and the API functions beside it, against a real TestServer on this
 * device. In most tests the server runs Serve, which answers each Hello as the first byte of its
 * token orders, while Client tallies the callbacks on the other side. Callbacks come on other
 * threads unless polling is on, so a test first waits for a Tally or a state and only then looks
 * at what a callback wrote. Objects that callbacks or server handlers refer to must outlive the
 * connection or server that uses them, which fixes the order of many declarations here.
 */
#include "engine/core/Pending.hpp"
#include "protocol/api/API.hpp"
#include "protocol/tls/CertStore.hpp"
#include "standin/server/TestAuthority.hpp"
#include "support/protocol/LogLines.hpp"
#include "support/protocol/TestServer.hpp"
#include "support/protocol/Waiting.hpp"

#include <gtest/gtest.h>

#include <atomic>
#include <filesystem>
#include <random>
#include <thread>

namespace Zephyk::Api {

using namespace Quillet::Runtime;
using namespace Quillet::Runtime::ServerCommon;
using StandIn::TestAuthority;

namespace {

/// The first byte of the token of a Hello says what the server does with it.
enum Order : std::uint8_t { Refuse, Welcome, WelcomeFramedOnce, Drop, SendHalf, SendNonsense, KeepSilent, ORDERS };

// Runs until the client is gone or an order ends it. Returning is what closes the connection from
// the server's side, so Drop and SendHalf return while the others go on reading. Each request is
// taken for a Hello without a check, so tests may send nothing else to this handler.
void Serve(TestClient& client) {
    while (const auto request = client.Read()) {
        const HelloRequest& hello = *request->As<HelloRequest>();
        const Bytes welcome = ToByteString(HelloResponse{{hello.timestamp}, 77}).ToArray();
        // The same welcome as Send would carry, but packed by hand, so that it can also be sent in
        // part.
        const Bytes packet = Packet(welcome, false).ToByteString().ToArray();
        switch (hello.guid.value[0]) {
        case Refuse:
            client.Send(HelloErrorResponse{{hello.timestamp, 503}});
            break;
        case Welcome:
            client.Send(HelloResponse{{hello.timestamp}, 77});
            break;
        case WelcomeFramedOnce:
            client.SendBytes(packet);
            break;
        case Drop:
            return;
        case SendHalf:
            // Five bytes begin a packet that never gets its rest, because the handler returns at
            // once.
            client.SendBytes({packet.begin(), packet.begin() + 5});
            return;
        case SendNonsense:
            // The round brackets matter: braces would make two bytes, 100 and 0x7E, instead of a
            // hundred equal ones. The server reads on afterwards, so it is up to the client to end
            // this connection.
            client.SendBytes(Bytes(100, 0x7E));
            break;
        // KeepSilent lands here: the request stays open and so does the connection.
        default:
            break;
        }
    }
}

// The other fifteen bytes become zero, so Token(Drop) is a 3 followed by zeros.
std::array<std::uint8_t, 16> Token(int order) {
    return {static_cast<std::uint8_t>(order)};
}

/// A client that counts what it is told.
struct Client {
    Tally connected, disconnected, welcomed, refused;
    ServerConnection connection{AgentMessages()}; // the last, so that it ends before what its callbacks use

    // May be called again after an end. The tallies are not reset, so after the third connection a
    // test waits for a count of 3. The callbacks hold this pointer, so a Client must stay where it
    // is.
    void Connect(const TestServer& server) {
        connection.Connect("127.0.0.1", server.Port(), [this] { connected.Add(); }, [this] { disconnected.Add(); });
    }
    void Hello(int order) {
        connection.Call(
            API::Hello, Token(order), [this](const HelloResponse&) { welcomed.Add(); },
            [this](const HelloErrorResponse&) { refused.Add(); });
    }
    // Lets a caller wait for whichever of the two callbacks an order leads to.
    int Answers() const { return welcomed.Count() + refused.Count(); }
};

// Walking a folder opens a descriptor, which shows up when the folder is /proc/self/fd. Counts
// taken before and after both include it, so they can still be compared.
int Entries(const char* folder) {
    const std::filesystem::directory_iterator all(folder);
    return static_cast<int>(std::distance(begin(all), end(all)));
}

TEST(ServerConnection, RepliesComeBackToTheirCallbacks) {
    TestServer server(AgentMessages(), Serve);
    Tally connected, disconnected, replies;
    API::Connect("127.0.0.1", server.Port(), [&] { connected.Add(); }, [&] { disconnected.Add(); });
    ASSERT_TRUE(connected.Reaches(1));
    EXPECT_EQ(API::State(), SocketState::Connected);

    HelloResponse welcome;
    HelloErrorResponse refusal;
    const auto onSuccess = [&](const HelloResponse& reply) {
        welcome = reply;
        replies.Add();
    };
    const auto onError = [&](const HelloErrorResponse& reply) {
        refusal = reply;
        replies.Add();
    };
    // Both callbacks add to the same tally, so each wait below names the total of replies so far
    // and not those of one kind.
    API::Hello(Token(Welcome), onSuccess, onError);
    ASSERT_TRUE(replies.Reaches(1));
    EXPECT_EQ(welcome.uid, 77);
    API::Hello(Token(Refuse), onSuccess, onError);
    ASSERT_TRUE(replies.Reaches(2));
    EXPECT_EQ(refusal.resultStatus, 503);
    API::Hello(Token(WelcomeFramedOnce), onSuccess, onError);
    ASSERT_TRUE(replies.Reaches(3));

    // The callbacks refer to locals of this test and no local object ends the connection, so it
    // must be over before the test returns.
    API::Disconnect();
    ASSERT_TRUE(disconnected.Reaches(1));
    EXPECT_EQ(API::State(), SocketState::Disconnected);
    API::Hello(Token(Welcome), onSuccess, onError);
    // The three answered requests took 1, 2 and 3, and the one after the disconnect left the next
    // number at 4.
    EXPECT_EQ(API::Timestamp(), 4) << "numbers begin at 1, and a request without a connection takes none";
}

/// The decoder counts what comes, and puts that into replies in place of the request's number.
TEST(ServerConnection, RepliesToTheSameCommandKeepTheirOrder) {
    TestServer server(AgentMessages(), [](TestClient& client) {
        // Both requests are read before anything is answered, so two calls of the same command are
        // open at once.
        const auto first = client.Read(), second = client.Read();
        // Unasked messages shift the decoder's count: with requests 1 and 2, two of them go first.
        // The numbers put into the replies then no longer fit the requests, and only the order can
        // tell which reply belongs to which call.
        for (std::int64_t i = 0; i < second->Timestamp(); i++)
            client.Send(RecvMessageResponse{});
        for (const std::int64_t uid : {1, 2})
            client.Send(HelloResponse{{}, uid});
        // Holds the connection open until the client leaves, since returning would close it while
        // replies may still be under way.
        client.Read();
    });
    // Declared before the client, so that they outlive the callbacks that write to them.
    std::array<std::int64_t, 2> uids{};
    Client client;
    client.Connect(server);
    ASSERT_TRUE(client.connected.Reaches(1));
    for (std::int64_t& uid : uids)
        client.connection.Call(
            API::Hello, Token(Welcome),
            [&](const HelloResponse& reply) {
                // Here uid is the array element of this call, not a copy. Swapped replies would
                // therefore give {2, 1}.
                uid = reply.uid;
                client.welcomed.Add();
            },
            [](const HelloErrorResponse&) {});
    ASSERT_TRUE(client.welcomed.Reaches(2));
    EXPECT_EQ(uids, (std::array<std::int64_t, 2>{1, 2}));
}

// The server leaves without a word, leaves in the middle of a packet, or sends bytes that are no
// packet. Each must lead to one more disconnected callback, and the same connection must then be
// able to connect again.
TEST(ServerConnection, EveryEndIsReported) {
    TestServer server(AgentMessages(), Serve);
    Client client;
    int connections = 0;
    for (const Order order : {Drop, SendHalf, SendNonsense}) {
        client.Connect(server);
        ASSERT_TRUE(client.connected.Reaches(++connections));
        client.Hello(order);
        ASSERT_TRUE(client.disconnected.Reaches(connections)) << "order " << order;
    }
    // A request that was open when its connection ended gets neither callback, not even the one
    // for errors.
    EXPECT_EQ(client.Answers(), 0);
}

TEST(ServerConnection, NobodyListening) {
    // The temporary server is gone at the end of this statement, which leaves a port that was just
    // in use and has no listener.
    const int port = TestServer(AgentMessages(), Serve).Port();
    Client client;
    client.connection.Connect("localhost", port, [&] { client.connected.Add(); }, [&] { client.disconnected.Add(); });
    ASSERT_TRUE(client.disconnected.Reaches(1));
    EXPECT_EQ(client.connected.Count(), 0);
}

TEST(ServerConnection, KnowsWhenOnlyIPv4HasLedToTheServer) {
    TestServer server(AgentMessages(), Serve);
    Client client;
    // The setting allows IPv6, but the address below is an IPv4 one. HasReachedV6 must go by the
    // connection that was made, not by the setting.
    client.connection.SetSettings({.UseV6 = true});
    client.connection.Connect("127.0.0.1", server.Port(), [&] { client.connected.Add(); }, {});
    ASSERT_TRUE(client.connected.Reaches(1));
    EXPECT_FALSE(client.connection.HasReachedV6());
}

TEST(ServerConnection, WithPollingCallbacksRunOnThePollingThread) {
    TestServer server(AgentMessages(), Serve);
    Client client;
    client.connection.SetSettings({.UsePolling = true});
    std::thread::id thread;
    client.connection.Connect(
        "127.0.0.1", server.Port(), [&] { thread = std::this_thread::get_id(); }, [&] { client.disconnected.Add(); });
    // Once the state has left Connecting, the callback must have run within one of these calls,
    // since its thread is compared right after the loop. An id that was never set equals that of
    // no running thread, so a missing callback fails too.
    while (client.connection.State() == SocketState::Connecting)
        client.connection.Polling();
    EXPECT_EQ(thread, std::this_thread::get_id());
    client.Hello(Welcome);
    while (client.welcomed.Count() == 0)
        client.connection.Polling();
    client.connection.Disconnect();
    // Even the end that the client itself asked for is reported only by polling.
    while (client.disconnected.Count() == 0)
        client.connection.Polling();
}

TEST(ServerConnection, WithPollingTheServerWaitsForABusyClient) {
    // Both are declared before the server, whose handler uses them until it ends.
    std::atomic<int> sent = 0;
    std::atomic<bool> isOver = false;
    TestServer server(AgentMessages(), [&](TestClient& client) {
        const Bytes push = Packet(ToByteString(HelloResponse{}), false).ToByteString().ToArray();
        Bytes pushes;
        // Large batches fill the buffers between both sides after a few sends. From then on
        // SendBytes blocks, and sent stands still.
        for (int i = 0; i < 2'000; i++)
            pushes.insert(pushes.end(), push.begin(), push.end());
        for (; !isOver; sent++)
            client.SendBytes(pushes);
    });
    // True as soon as sent has not moved for 200 ms. A client that went on reading without being
    // polled would keep it moving, and after 100 tries, about 20 seconds, the answer is false.
    const auto mustWait = [&sent] {
        for (int tries = 0; tries < 100; tries++) {
            const int before = sent;
            std::this_thread::sleep_for(std::chrono::milliseconds(200));
            if (sent == before)
                return true;
        }
        return false;
    };
    Client client;
    client.connection.SetSettings({.UsePolling = true});
    client.Connect(server);
    while (client.connection.State() == SocketState::Connecting)
        client.connection.Polling();
    EXPECT_TRUE(mustWait());
    // Polls until one more batch has gone through, which shows that polling makes room again. The
    // next check shows that the room is limited.
    for (const int before = sent; sent == before;)
        client.connection.Polling();
    EXPECT_TRUE(mustWait());
    // Must come before the disconnect: that frees the server from its blocked send, and the loop
    // then finds the flag set and ends.
    isOver = true;
    client.connection.Disconnect();
    while (client.disconnected.Count() == 0)
        client.connection.Polling();
}

TEST(ServerConnection, WithTlsAServerMustProveItsName) {
    const TestAuthority authority;
    IO::CertStore::Add(authority.Root());
    TestServer server(AgentMessages(), Serve, authority.Equip({.alternativeNames = "DNS:login.test"}));
    Client client;
    client.connection.SetSettings({.UseSSL = true, .ServerNames = {"login.test"}});
    client.Connect(server);
    ASSERT_TRUE(client.connected.Reaches(1));
    client.Hello(Welcome);
    ASSERT_TRUE(client.welcomed.Reaches(1));
    client.connection.Disconnect();
    ASSERT_TRUE(client.disconnected.Reaches(1));

    client.connection.SetSettings({.UseSSL = true}); // expects the address
    client.Connect(server);
    // A refused certificate is reported as an end without a beginning: a second disconnected,
    // while connected stays at 1.
    ASSERT_TRUE(client.disconnected.Reaches(2));
    EXPECT_EQ(client.connected.Count(), 1);
}

/// Some servers then wait for the client to close the connection.
TEST(ServerConnection, EndsWithItsTlsSession) {
    const TestAuthority authority;
    IO::CertStore::Add(authority.Root());
    TestServer server(
        AgentMessages(),
        [](TestClient& client) {
            client.Send(HelloResponse{{client.Read()->Timestamp()}, 77});
            client.EndSession();
            // Keeps the server's socket open after the end of the session, so the connection can
            // only end if the client closes it.
            client.ReadBytes();
        },
        authority.Equip());
    Client client;
    client.connection.SetSettings({.UseSSL = true});
    client.Connect(server);
    ASSERT_TRUE(client.connected.Reaches(1));
    client.Hello(Welcome);
    ASSERT_TRUE(client.disconnected.Reaches(1));
    // Read without waiting: a reply sent before the end of the session must be delivered before
    // the end is reported.
    EXPECT_EQ(client.welcomed.Count(), 1);
}

TEST(ServerConnection, ASilentServerIsGivenUp) {
    // This server has no TLS and only swallows what comes. The TCP connection succeeds but the
    // handshake never gets an answer, so the timeout has to cover the handshake as well. The loop
    // ends when the client hangs up.
    TestServer server(AgentMessages(), [](TestClient& client) {
        while (!client.ReadBytes().empty())
            continue;
    });
    Client client;
    client.connection.SetSettings({.UseSSL = true, .ConnectionTimeout = std::chrono::milliseconds(100)});
    client.Connect(server);
    ASSERT_TRUE(client.disconnected.Reaches(1));
    EXPECT_EQ(client.connected.Count(), 0);
    EXPECT_EQ(client.connection.State(), SocketState::Disconnected);
}

/// Tests that step frames wait for the tokens: then the answers must be there.
TEST(ServerConnection, WhoeverWaitsForTheTokensFindsTheAnswers) {
    const auto settle = [] { return Pending::WaitForAll(std::chrono::seconds(30)); };
    TestServer server(AgentMessages(), Serve);
    Client client;
    client.Connect(server);
    ASSERT_TRUE(settle());
    // Looked at without Reaches, since a token may be given back only after its callback has run.
    EXPECT_EQ(client.connected.Count(), 1);
    for (int i = 1; i <= 20; i++) {
        client.Hello(Welcome);
        ASSERT_TRUE(settle());
        ASSERT_EQ(client.welcomed.Count(), i);
    }
    client.Hello(KeepSilent);
    // The unanswered request still holds its token, so this wait must run out. The disconnect
    // below has to release it, or settle would fail after 30 seconds.
    EXPECT_FALSE(Pending::WaitForAll(std::chrono::milliseconds(20)));
    client.connection.Disconnect();
    ASSERT_TRUE(settle());
    EXPECT_EQ(client.disconnected.Count(), 1);
}

TEST(ServerConnection, IsSilentOnceItIsDestroyed) {
    TestServer server(AgentMessages(), Serve);
    // Outside the block, because the callbacks refer to them while the connection is being
    // destroyed.
    Tally connected, disconnected;
    {
        ServerConnection connection(AgentMessages());
        connection.Connect("127.0.0.1", server.Port(), [&] { connected.Add(); }, [&] { disconnected.Add(); });
        ASSERT_TRUE(connected.Reaches(1));
    }
    EXPECT_EQ(disconnected.Count(), 0);
}

// The parameter says whether TLS is used.
class Reconnecting : public testing::TestWithParam<bool> {};
INSTANTIATE_TEST_SUITE_P(WithAndWithoutTls, Reconnecting, testing::Bool());

/// Both sides end connections at any moment. With --gtest_repeat=50 --gtest_shuffle, each round goes another way.
TEST_P(Reconnecting, LosesNothingAndLeavesNothingBehind) {
    constexpr int CONNECTIONS = 100;
    LogLines::Listen();        // else there would be thousands of them
    std::thread([] {}).join(); // with the first one, the thread sanitizer starts one of its own
    // What the end is measured against. Server, client and authority live in the inner block, so
    // they are gone before the second count.
    const int descriptors = Entries("/proc/self/fd"), threads = Entries("/proc/self/task");
    {
        const TestAuthority authority;
        IO::CertStore::Add(authority.Root());
        TestServer server(AgentMessages(), Serve, GetParam() ? authority.Equip() : nullptr);
        Client client;
        client.connection.SetSettings({.UseSSL = GetParam()});
        // GoogleTest reports the seed 0 unless it shuffles, so plain runs all draw the same
        // numbers.
        std::minstd_rand random(1 + static_cast<unsigned>(testing::UnitTest::GetInstance()->random_seed()));
        const auto pause = [&random] { std::this_thread::sleep_for(std::chrono::microseconds(random() % 300)); };
        for (int i = 1; i <= CONNECTIONS; i++) {
            client.Connect(server);
            // Three rounds in four wait for the connection. The others send their request and
            // disconnect at whatever point connecting has reached.
            const bool isPatient = random() % 4 != 0;
            while (isPatient && client.connection.State() == SocketState::Connecting)
                std::this_thread::yield();
            const int order = static_cast<int>(random() % ORDERS);
            // Taken before the request goes out, or a quick answer would already be counted and
            // the loop below would wait for a second one.
            const int answered = client.Answers();
            client.Hello(order);
            // Orders 0 to 2 are those that get an answer. While it is awaited, the connection must
            // not end: in round 5 the count of ends has to stay at 4.
            if (isPatient && order <= WelcomeFramedOnce)
                while (client.Answers() == answered)
                    ASSERT_EQ(client.disconnected.Count(), i - 1) << "the request vanished";
            pause();
            // Disconnect may be called many times and also while the server is closing, yet each
            // round may add just one end. The total after the loop would reveal any surplus.
            while (client.disconnected.Count() < i) {
                client.connection.Disconnect();
                std::this_thread::yield();
            }
            ASSERT_EQ(client.connection.State(), SocketState::Disconnected);
        }
        EXPECT_EQ(client.disconnected.Count(), CONNECTIONS);
        // Fewer are fine, since an impatient round can end before it was ever connected.
        EXPECT_LE(client.connected.Count(), CONNECTIONS);
    }
    // A thread that has ended can stay listed for a moment, so the count gets up to a second, 100
    // times 10 ms, to fall back.
    for (int wait = 0; wait < 100 && Entries("/proc/self/task") > threads; wait++)
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    EXPECT_LE(Entries("/proc/self/task"), threads);
    EXPECT_EQ(Entries("/proc/self/fd"), descriptors);
}

}
}
