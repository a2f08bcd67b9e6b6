#pragma once

#include "protocol/net/IPEndPoint.hpp"

#include <atomic>
#include <chrono>
#include <optional>
#include <span>

namespace Quillet::Runtime::IO {

/// An open socket that several threads use at once. It is closed once the last of them has let go of it, so that its
/// number can't come to stand for another one in between. Failures throw SocketException.
class Socket {
public:
    using Deadline = std::chrono::steady_clock::time_point;
    static constexpr Deadline NEVER = Deadline::max();

    /// An IPv6 socket also reaches IPv4 addresses, if the platform has that.
    Socket(int family, int type);
    Socket(const Socket&) = delete;
    ~Socket();

    int Family() const { return family; }
    void SetOption(int level, int option, int value);
    /// False when the address is taken.
    [[nodiscard]] bool Bind(const IPEndPoint& endPoint);

    /// Ends what the other threads wait for on this socket.
    void ShutDown();
    bool IsShutDown() const { return isShutDown; }

    /// Whether any network of this device leads to whom the socket is connected to. Nothing is sent.
    bool HasRoute() const;

    // These wait for the network, and return early when the socket is shut down.
    void Connect(const IPEndPoint& endPoint, Deadline deadline);
    void Send(std::span<const std::uint8_t> bytes, Deadline deadline = NEVER);
    /// None once the other side has closed the connection.
    std::size_t Receive(std::span<std::uint8_t> buffer, Deadline deadline);

    void SendTo(std::span<const std::uint8_t> bytes, const IPEndPoint& endPoint);
    std::size_t ReceiveFrom(std::span<std::uint8_t> buffer, std::optional<IPEndPoint>& source);

private:
    void Await(short events, Deadline deadline) const;

    int family;
    int descriptor;
    std::atomic<bool> isShutDown = false;
};

}
