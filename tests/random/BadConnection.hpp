#pragma once

#include "protocol/messages/online/PeerMessages.hpp"
#include "support/client/SmallGame.hpp"

#include <random>
#include <set>

/// Servers that don't answer as they should, and a player who answers what the game tells of it.
class BadConnection {
public:
    BadConnection(SmallGame& game, std::mt19937& random) : game(game), random(random) {}

    /// The next reply to this command, or the next login, doesn't come as it should.
    void Disturb(std::uint16_t command);
    /// From now on all comes as it should.
    void Mend();
    /// A frame. While the server owes a reply, time flies.
    void Step();
    /// The player has returned to the title once since the last call: the server may have done something that the
    /// client didn't hear of.
    bool HasGivenUp() { return std::exchange(hasGivenUp, false); }

private:
    int Below(int limit) { return static_cast<int>(random() % static_cast<unsigned>(limit)); }
    StandIn::Order Trouble();
    void AnswerDialog();

    SmallGame& game;
    std::mt19937& random;
    std::set<std::uint16_t> disturbed{Zephyk::Api::HelloRequest::CmdId};
    bool hasGivenUp = false;
};
