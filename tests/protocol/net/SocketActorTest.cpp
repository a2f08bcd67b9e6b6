/*
 * Runs the Tcp and Udp actors on real sockets and checks which reports reach their handler, and in
 * which order. The handler is a ContextActorRef that the test empties itself with Peek, so nothing
 * is missed between two looks. An actor's last report is Closed, and tests wait for it before they
 * go on or return.
 */
#include "protocol/actors/ActorSystem.hpp"
#include "protocol/api/AgentMessages.hpp"
#include "protocol/net/Tcp.hpp"
#include "protocol/net/Udp.hpp"
#include "support/protocol/TestServer.hpp"

#include <gtest/gtest.h>

#include <netinet/in.h>
#include <unistd.h>

#include <thread>

namespace Quillet::Runtime::IO {

namespace {

using Actors::ContextActorRef;
using Reports = std::vector<SocketMessage>;

/// Everything up to `Closed`.
Reports AwaitEnd(ContextActorRef& handler) {
    Reports reports;
    // Looks again at once when there is nothing, and has no time limit. Any message other than a
    // SocketMessage makes the cast throw, so datagrams must be taken out beforehand.
    while (reports.empty() || reports.back() != SocketMessage::Closed)
        if (const auto next = handler.Peek())
            reports.push_back(std::any_cast<SocketMessage>(next->Message));
    return reports;
}

TEST(Tcp, ReportsEveryEndInTheSameOrder) {
    using enum SocketMessage;
    const auto unreachable = IPEndPoint::Parse("127.0.0.1", 1).value();
    Actors::ThreadGroup threads;
    const auto handler = std::make_shared<ContextActorRef>();

    // The test keeps no pointer to this actor, which must stay alive by itself until it has
    // reported Closed.
    std::make_shared<Tcp>(threads, handler)->Start({unreachable});
    EXPECT_EQ(AwaitEnd(*handler), (Reports{Error, Disconnected, Closed}));

    // Names under .invalid are reserved and never resolve, so this fails before there is any
    // address to try.
    std::make_shared<Tcp>(threads, handler)->Start("no.such.host.invalid", 1);
    EXPECT_EQ(AwaitEnd(*handler), (Reports{Error, Disconnected, Closed}));

    // Stopped before it was started: there is no Error, the second Stop adds no report, and a
    // later Start does nothing.
    const auto stopped = std::make_shared<Tcp>(threads, handler);
    stopped->Stop();
    stopped->Stop();
    EXPECT_EQ(AwaitEnd(*handler), (Reports{Disconnected, Closed}));
    stopped->Start({unreachable});
    EXPECT_FALSE(handler->Peek());
}

/// An address on this device that answers nobody, since its queue is full.
class DeadAddress {
public:
    DeadAddress() {
        sockaddr_in address{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
        socklen_t length = sizeof address;
        auto* const any = reinterpret_cast<sockaddr*>(&address);
        bind(sockets[0], any, length);
        listen(sockets[0], 0);
        // Port 0 let the system choose, so the real port is known only after the bind.
        getsockname(sockets[0], any, &length);
        endPoint.emplace(any, length);
        // Nobody accepts, so these connections fill the queue. The sockets do not block, hence
        // each call returns at once, and the pause below gives the connections time to get there.
        for (std::size_t i = 1; i < sockets.size(); i++)
            connect(sockets[i], any, length);
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
    }
    // A copy would close the same descriptors a second time.
    DeadAddress(const DeadAddress&) = delete;
    ~DeadAddress() {
        for (const int each : sockets)
            close(each);
    }

    const IPEndPoint& EndPoint() const { return *endPoint; }

private:
    static int Open() { return socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK, 0); }

    std::array<int, 4> sockets{Open(), Open(), Open(), Open()};
    std::optional<IPEndPoint> endPoint;
};

TEST(Tcp, ReachesTheSecondAddressOfAHostWhoseFirstIsDead) {
    const DeadAddress dead;
    const TestServer server(Zephyk::Api::AgentMessages(), [](TestClient& client) { client.ReadBytes(); });
    Actors::ThreadGroup threads;
    const auto handler = std::make_shared<ContextActorRef>();
    const auto tcp = std::make_shared<Tcp>(threads, handler);
    tcp->ConnectionTimeout = std::chrono::milliseconds(400);
    tcp->Start({dead.EndPoint(), IPEndPoint::Parse("127.0.0.1", server.Port()).value()});
    std::optional<Actors::InnerMessage> report;
    while (!report)
        report = handler->Peek();
    // The first report must already be the success: the address that was given up may not show as
    // an Error.
    EXPECT_EQ(std::any_cast<SocketMessage>(report->Message), SocketMessage::Connected);
    tcp->Stop();
    AwaitEnd(*handler);
}

TEST(Udp, TakesTheNextFreePortAndExchangesDatagrams) {
    Actors::ThreadGroup threads;
    const auto handler = std::make_shared<ContextActorRef>();
    const auto first = std::make_shared<Udp>(threads, handler), second = std::make_shared<Udp>(threads, handler),
               third = std::make_shared<Udp>(threads, handler);
    const auto wanted = IPEndPoint::Parse("127.0.0.1", 34567).value();
    first->Start(wanted);
    second->Start(wanted);
    // Compared with each other and not with 34567, since that port may be taken by another program
    // and then the first one moves up as well.
    EXPECT_GT(second->EndPoint()->Port(), first->EndPoint()->Port());

    // The empty datagram never shows up: the first thing the handler gets is the one with three
    // bytes.
    first->Tell(Datagram{*second->EndPoint(), {}});
    first->Tell(Datagram{*second->EndPoint(), Bytes{1, 2, 3}});
    std::optional<Actors::InnerMessage> received;
    while (!received)
        received = handler->Peek();
    const auto datagram = std::any_cast<Datagram>(received->Message);
    EXPECT_EQ(datagram.Bytes, Bytes({1, 2, 3}));
    EXPECT_EQ(datagram.EndPoint.ToString(), first->EndPoint()->ToString());
    EXPECT_EQ(received->Sender, second);
    // Telling an end point sets where plain bytes go from then on, so the next line needs no
    // address.
    second->Tell(datagram.EndPoint);
    second->Tell(ByteString(Bytes{4}));
    // Without the reset the loop would stop at once with the old datagram.
    for (received.reset(); !received;)
        received = handler->Peek();
    EXPECT_EQ(std::any_cast<Datagram>(received->Message).Bytes, Bytes{4});

    // With a range of 1 only the wanted port is tried, and the first actor holds it. The failure
    // shows as Closed alone, without an Error.
    third->BindTryingRange = 1;
    third->Start(*first->EndPoint());
    EXPECT_EQ(AwaitEnd(*handler), Reports{SocketMessage::Closed});
    for (const auto& socket : {first, second}) {
        socket->Stop();
        EXPECT_EQ(AwaitEnd(*handler), Reports{SocketMessage::Closed});
    }
}

// Left stands for a name that could not be resolved. For localhost only the Right is checked,
// because whether an address is in it depends on the system.
TEST(Udp, TellsWhetherAHostHasAnIPv6Address) {
    EXPECT_EQ(Udp::GetHostAddressV6("::1", 5).GetRight().Get().ToString(), "[::1]:5");
    EXPECT_TRUE(Udp::GetHostAddressV6("no.such.host.invalid", 5).IsLeft());
    EXPECT_TRUE(Udp::GetHostAddressV6("localhost", 5).IsRight()) << "the system may have an IPv4 address only";
}

}
}
