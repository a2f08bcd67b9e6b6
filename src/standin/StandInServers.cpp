#include "standin/StandInServers.hpp"

#include "standin/data/DataServer.hpp"
#include "standin/data/WebPages.hpp"

namespace StandIn {

StandInServers::StandInServers(const Server::Options& options)
    : login(world, LoginReplies(), options),
      agent(world, AgentReplies(), {.tls = options.tls, .framing = options.framing}) {
    const auto lock = world.Lock();
    world.agentEndPoint = {{127, 0, 0, 1}, agent.Port()};
}

void StandInServers::Serve(DataServer& data, const Content& content) {
    const std::int32_t version = data.ServeAll(content);
    ServeWebPages(data, world);
    const auto lock = world.Lock();
    world.versions.tables = world.versions.assets = version;
}

}
