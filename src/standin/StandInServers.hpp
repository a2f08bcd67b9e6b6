#pragma once

#include "standin/agent/AgentReplies.hpp"
#include "standin/login/LoginReplies.hpp"
#include "standin/server/Server.hpp"

namespace StandIn {

/// The login and the agent server, with the players that they share. All of it ends with the object.
struct StandInServers {
    StandInServers() : StandInServers(Server::Options()) {}
    /// The agent server chooses its own port.
    explicit StandInServers(const Server::Options& options)
        : login(world, LoginReplies(), options),
          agent(world, AgentReplies(), {.tls = options.tls, .framing = options.framing}) {
        const auto lock = world.Lock();
        world.agentEndPoint = {{127, 0, 0, 1}, agent.Port()};
    }

    World world;
    Server login, agent;
};

}
