#pragma once

#include "protocol/net/IPEndPoint.hpp"

#include <chrono>
#include <memory>

namespace Quillet::Runtime::IO {

/// Asks for a host's addresses on a thread that nobody has to wait for: the platform's resolver can't be interrupted.
class HostLookup {
public:
    using Deadline = std::chrono::steady_clock::time_point;

    HostLookup();

    /// For a socket of the family. Throws SocketException when there is none, or when the time is over. Nothing once
    /// the lookup is abandoned.
    std::vector<IPEndPoint> Await(const std::string& host, int port, int family, Deadline deadline);

    /// Lets go whoever waits.
    void Abandon();

private:
    struct State;
    std::shared_ptr<State> state;
};

}
