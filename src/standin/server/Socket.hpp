#pragma once

#include <cstdint>

namespace StandIn {

/// A socket that closes itself.
class Socket {
public:
    explicit Socket(int handle);
    ~Socket();
    Socket(const Socket&) = delete;
    Socket& operator=(const Socket&) = delete;

    /// Waits for clients on this device. With port 0 the system chooses one.
    static int Listen(std::uint16_t port);

    /// A free one that stays so: the system gives higher ones to whoever connects somewhere.
    static std::uint16_t FindLastingPort();

    int Handle() const { return handle; }
    std::uint16_t Port() const;

private:
    int handle;
};

}
