#include "protocol/peer/IceLink.hpp"
#include "standin/server/Relay.hpp"

#include <gtest/gtest.h>

#include <array>
#include <chrono>
#include <functional>
#include <netinet/in.h>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

namespace {

using namespace Zephyk::Api;
using State = IceLink::State;

/// Each of two players takes one of its sockets for the other player.
class Line {
public:
    Line() {
        for (End& end : ends) {
            sockaddr_in address{};
            socklen_t size = sizeof address;
            address.sin_family = AF_INET;
            address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
            end.socket = socket(AF_INET, SOCK_DGRAM | SOCK_NONBLOCK, 0);
            if (bind(end.socket, reinterpret_cast<sockaddr*>(&address), size) != 0 ||
                getsockname(end.socket, reinterpret_cast<sockaddr*>(&address), &size) != 0)
                throw std::runtime_error("no socket");
            end.port = ntohs(address.sin_port);
        }
    }
    ~Line() {
        for (const End& end : ends)
            close(end.socket);
    }
    Line(const Line&) = delete;
    Line& operator=(const Line&) = delete;

    /// What the player at the other end is told of this one.
    PeerInfo Through(std::size_t end, PeerInfo player) {
        player.candidates.resize(1);
        ends.at(end).player = std::exchange(player.candidates.front().connectionAddress.port, ends.at(end).port);
        return player;
    }
    void Carry() {
        std::array<char, 10'000> bytes{};
        for (std::size_t from : {0, 1})
            for (ssize_t size = 0; (size = recv(ends[1 - from].socket, bytes.data(), bytes.size(), 0)) > 0;)
                if (!isCut)
                    Send(from, {bytes.data(), std::size_t(size)});
    }
    /// In one datagram.
    void Send(std::size_t from, std::string_view bytes) const {
        sockaddr_in to{.sin_family = AF_INET, .sin_port = htons(std::uint16_t(ends.at(1 - from).player))};
        to.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        (void)sendto(ends.at(from).socket, bytes.data(), bytes.size(), 0, reinterpret_cast<sockaddr*>(&to), sizeof to);
    }

    bool isCut = false;

private:
    /// Whoever writes to it reaches the player.
    struct End {
        int socket = -1;
        std::int32_t port = 0, player = 0;
    };
    std::array<End, 2> ends;
};

/// Two players, each with what the agent server tells him of the relay.
struct TwoLinks {
    TwoLinks(const StandIn::Relay& relay, IceLink::Ways ways, const std::string& address)
        : one(relay.LoginFor(1), true, ways, address), other(relay.LoginFor(2), false, ways) {}

    bool Reach(const std::function<bool()>& isReached) {
        for (int i = 0; i < 15'000 && !isReached(); i++) {
            line.Carry();
            one.Poll();
            other.Poll();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return isReached();
    }
    bool BothAre(State state) {
        return Reach([&] { return one.GetState() == state && other.GetState() == state; });
    }
    void Connect(bool isOverLine = false) {
        ASSERT_TRUE(BothAre(State::Gathered));
        one.Connect(isOverLine ? line.Through(1, other.LocalInfo()) : other.LocalInfo());
        other.Connect(isOverLine ? line.Through(0, one.LocalInfo()) : one.LocalInfo());
        ASSERT_TRUE(BothAre(State::Connected));
    }
    void Wait(std::chrono::seconds time) {
        const auto end = std::chrono::steady_clock::now() + time;
        Reach([&] { return std::chrono::steady_clock::now() >= end; });
    }
    void Talk() {
        for (const std::size_t size : {2, 1200, 5000}) {
            const std::string said(size, '\x04');
            one.Send(said);
            std::optional<std::string> heard;
            ASSERT_TRUE(Reach([&] { return heard || (heard = other.Receive()); }));
            EXPECT_EQ(heard, said);
        }
    }

    IceLink one, other;
    Line line;
};

TEST(IceLinkTest, PlayersReachEachOtherDirectlyOrOverTheRelay) {
    StandIn::Relay relay;
    const auto meet = [&](IceLink::Ways ways, CandidateType kind, const std::string& address = "") {
        TwoLinks links(relay, ways, address);
        links.Connect();
        links.Talk();
        EXPECT_EQ(links.one.ConnectedType(), kind);
    };
    meet({}, CandidateType::Host);
    meet({.direct = false}, CandidateType::Relay);
    meet({.direct = false}, CandidateType::Relay, "::1"); // one of them has only IPv6
    relay.Kill();
    meet({}, CandidateType::Host);
}

TEST(IceLinkTest, ALargeDatagramMayComeWhole) {
    StandIn::Relay relay;
    TwoLinks links(relay, {.relay = false}, "");
    links.Connect(true);
    const std::string said(5000, '\x04');
    links.line.Send(0, said);
    std::optional<std::string> heard;
    ASSERT_TRUE(links.Reach([&] { return heard || (heard = links.other.Receive()); }));
    EXPECT_EQ(heard, said);
}

/// Such as that of a phone on a train.
TEST(IceLinkTest, ALineThatWasCutForAMomentGoesOn) {
    StandIn::Relay relay;
    TwoLinks links(relay, {.relay = false}, "");
    links.Connect(true);
    links.line.isCut = true;
    links.Wait(std::chrono::seconds(7));
    links.line.isCut = false;
    links.Wait(std::chrono::seconds(4));
    EXPECT_EQ(links.one.GetState(), State::Connected);
    EXPECT_EQ(links.other.GetState(), State::Connected);
    links.Talk();
}

}
