#include "protocol/peer/IceLink.hpp"
#include "standin/server/Relay.hpp"

#include <gtest/gtest.h>

#include <chrono>
#include <functional>
#include <thread>

namespace {

using namespace Zephyk::Api;
using State = IceLink::State;

/// Two players, each with what the agent server tells him of the relay.
struct TwoLinks {
    TwoLinks(const StandIn::Relay& relay, IceLink::Ways ways, const std::string& address)
        : one(relay.LoginFor(1), true, ways, address), other(relay.LoginFor(2), false, ways) {}

    bool Reach(const std::function<bool()>& isReached) {
        for (int i = 0; i < 15'000 && !isReached(); i++) {
            one.Poll();
            other.Poll();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return isReached();
    }
    bool BothAre(State state) {
        return Reach([&] { return one.GetState() == state && other.GetState() == state; });
    }
    void Connect() {
        ASSERT_TRUE(BothAre(State::Gathered));
        one.Connect(other.LocalInfo());
        other.Connect(one.LocalInfo());
        ASSERT_TRUE(BothAre(State::Connected));
    }
    void Talk() {
        one.Send(std::string(20'000, '\x04')); // longer than anything that is meant well
        for (const std::size_t size : {2, 1200, 5000}) {
            const std::string said(size, '\x04');
            one.Send(said);
            std::optional<std::string> heard;
            ASSERT_TRUE(Reach([&] { return heard || (heard = other.Receive()); }));
            EXPECT_EQ(heard, said);
        }
    }

    IceLink one, other;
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

}
