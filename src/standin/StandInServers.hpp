#pragma once

#include "content/GameFiles.hpp"
#include "standin/agent/AgentReplies.hpp"
#include "standin/login/LoginReplies.hpp"
#include "standin/server/Server.hpp"

namespace StandIn {

class DataServer;

/// The login and the agent server, with the players that they share. All of it ends with the object.
struct StandInServers {
    StandInServers() : StandInServers(Server::Options()) {}
    /// The port is the login server's: the agent server chooses its own. So is the door: there is no other way in.
    explicit StandInServers(const Server::Options& options);

    /// The data server has everything that a client fetches of this game, and they know its version.
    void Serve(DataServer& data, GameFiles files);
    void Serve(DataServer& data, const Content& content) { Serve(data, GameFiles::All(content)); }
    /// The settings with which a client plays on them and on the data server, as JSON. The authority has signed their
    /// certificates; without TLS there is none.
    std::string SettingsWith(const DataServer& data, const TestAuthority* authority = nullptr) const;

    World world;
    Server agent, login; // which still wakes the other one
};

}
