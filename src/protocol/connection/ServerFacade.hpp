#pragma once

#include "protocol/connection/ServerConnection.hpp"

namespace Quillet::Runtime::ServerCommon {

/// The process's one connection to a server, for whoever has no other at hand. The facade names the server's messages.
template <class Facade>
class ServerFacade {
public:
    using SocketState = ServerCommon::SocketState;

    static ServerConnection& Connection() {
        static ServerConnection connection(Facade::Messages());
        return connection;
    }

    static std::int64_t Timestamp() { return Connection().Timestamp(); }
    static SocketState State() { return Connection().State(); }
    static ServerConnection::Settings Settings() { return Connection().GetSettings(); }
    static void SetSettings(const ServerConnection::Settings& settings) { Connection().SetSettings(settings); }

    static void Connect(const std::string& host, int port, Notice onConnected, Notice onDisconnected) {
        Connection().Connect(host, port, std::move(onConnected), std::move(onDisconnected));
    }
    static void Disconnect() { Connection().Disconnect(); }
    static void Polling() { Connection().Polling(); }

protected:
    /// A command that is called like a function, on the process's connection. See ServerConnection::Call.
    template <RequestType Request, ResponseType... Replies>
    struct Operation : Command<Request, Replies...> {
        template <class... Arguments>
        void operator()(Arguments&&... arguments) const {
            Connection().Call(*this, std::forward<Arguments>(arguments)...);
        }
    };
};

}
