#pragma once

#include <sys/socket.h>

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace Quillet::Runtime::IO {

/// An IPv4 or IPv6 address with a port.
class IPEndPoint {
public:
    IPEndPoint(const sockaddr* address, socklen_t length);

    /// Nothing when the text is no address.
    static std::optional<IPEndPoint> Parse(const std::string& address, int port);
    static IPEndPoint Any(int family);

    /// Asks the platform's name service, which may take its time. Throws SocketException when it fails. For IPv6, hosts
    /// that have only IPv4 addresses are left out unless they are to be mapped.
    static std::vector<IPEndPoint> Resolve(const std::string& host, int port, int family, bool mapsV4 = false);

    const sockaddr* Address() const { return reinterpret_cast<const sockaddr*>(&address); }
    socklen_t Length() const { return length; }
    int Family() const { return address.ss_family; }
    /// Also when it is mapped.
    bool IsV4() const;

    int Port() const;
    void SetPort(int port);
    std::string ToString() const;

    /// The same address for a socket of the family: IPv4 ones are mapped for an IPv6 socket.
    IPEndPoint For(int family) const;

private:
    sockaddr_storage address{};
    socklen_t length;
};

}
