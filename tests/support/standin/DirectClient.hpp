#pragma once

#include "protocol/api/AgentMessages.hpp"
#include "standin/agent/AgentReplies.hpp"

#include <stdexcept>

/// Asks the agent server's rules in a player's name, without a connection.
struct DirectClient {
    StandIn::World world;
    StandIn::Player& player = world.GetPlayer(1);

    template <class Reply>
    Reply Ask(const auto& request) {
        const auto answer = StandIn::AgentReplies().Answer(session, Quillet::Runtime::ToByteString(request));
        if (!answer)
            throw std::runtime_error("no answer");
        Quillet::Runtime::ByteStringReader reader(*answer);
        return *decoder.DecodeResponse(reader)->template As<Reply>();
    }

private:
    StandIn::Session session{world, &player};
    Quillet::Runtime::ProtocolDecoder decoder{Zephyk::Api::AgentMessages()};
};
