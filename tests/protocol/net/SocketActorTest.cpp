#include "protocol/actors/ActorSystem.hpp"
#include "protocol/net/Tcp.hpp"
#include "protocol/net/Udp.hpp"
#include "support/protocol/Waiting.hpp"

#include <gtest/gtest.h>

namespace Quillet::Runtime::IO {

namespace {

using Actors::ContextActorRef;
using Reports = std::vector<SocketMessage>;

/// Everything up to `Closed`.
Reports AwaitEnd(ContextActorRef& handler) {
    Reports reports;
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

    std::make_shared<Tcp>(threads, handler)->Start(unreachable);
    EXPECT_EQ(AwaitEnd(*handler), (Reports{Error, Disconnected, Closed}));

    std::make_shared<Tcp>(threads, handler)->Start("no.such.host.invalid", 1);
    EXPECT_EQ(AwaitEnd(*handler), (Reports{Error, Disconnected, Closed}));

    const auto stopped = std::make_shared<Tcp>(threads, handler);
    stopped->Stop();
    stopped->Stop();
    EXPECT_EQ(AwaitEnd(*handler), (Reports{Disconnected, Closed}));
    stopped->Start(unreachable);
    EXPECT_FALSE(handler->Peek());
}

TEST(Udp, TakesTheNextFreePortAndExchangesDatagrams) {
    Actors::ThreadGroup threads;
    const auto handler = std::make_shared<ContextActorRef>();
    const auto first = std::make_shared<Udp>(threads, handler), second = std::make_shared<Udp>(threads, handler),
               third = std::make_shared<Udp>(threads, handler);
    const auto wanted = IPEndPoint::Parse("127.0.0.1", 34567).value();
    first->Start(wanted);
    second->Start(wanted);
    EXPECT_GT(second->EndPoint()->Port(), first->EndPoint()->Port());

    first->Tell(Datagram{*second->EndPoint(), {}});
    first->Tell(Datagram{*second->EndPoint(), Bytes{1, 2, 3}});
    std::optional<Actors::InnerMessage> received;
    while (!received)
        received = handler->Peek();
    const auto datagram = std::any_cast<Datagram>(received->Message);
    EXPECT_EQ(datagram.Bytes, Bytes({1, 2, 3}));
    EXPECT_EQ(datagram.EndPoint.ToString(), first->EndPoint()->ToString());
    EXPECT_EQ(received->Sender, second);
    second->Tell(datagram.EndPoint);
    second->Tell(ByteString(Bytes{4}));
    for (received.reset(); !received;)
        received = handler->Peek();
    EXPECT_EQ(std::any_cast<Datagram>(received->Message).Bytes, Bytes{4});

    third->BindTryingRange = 1;
    third->Start(*first->EndPoint());
    EXPECT_EQ(AwaitEnd(*handler), Reports{SocketMessage::Closed});
    for (const auto& socket : {first, second}) {
        socket->Stop();
        EXPECT_EQ(AwaitEnd(*handler), Reports{SocketMessage::Closed});
    }
}

TEST(Udp, TellsWhetherAHostHasAnIPv6Address) {
    EXPECT_EQ(Udp::GetHostAddressV6("::1", 5).GetRight().Get().ToString(), "[::1]:5");
    EXPECT_TRUE(Udp::GetHostAddressV6("no.such.host.invalid", 5).IsLeft());
}

}
}
