#pragma once

#include "protocol/net/SocketActor.hpp"
#include "protocol/net/SocketException.hpp"
#include "protocol/runtime/Option.hpp"

namespace Quillet::Runtime::IO {

/// What came from an address, or is to go there.
struct Datagram {
    IPEndPoint EndPoint;
    ByteString Bytes;
};

/// Exchanges datagrams. Told one, it sends it; told plain bytes, it sends them to the end point that it was told last.
class Udp : public SocketActor {
public:
    using SocketActor::SocketActor;

    // To be set before the start.
    /// So many ports are tried, from the wanted one on.
    int BindTryingRange = 1000;
    std::uint8_t Ttl = 32;

    /// At any free port.
    void Start() { StartSocket(); }
    void Start(const IPEndPoint& endPoint);

    /// The one that it has got.
    const std::optional<IPEndPoint>& EndPoint() const { return local; }

    using SocketActor::Tell;
    void Tell(ActorPtr sender, std::any message) override;

    using Lookup = Either<SocketException, Option<IPEndPoint>>;
    /// Tells whether a host has an IPv6 address. The caller waits for the name service.
    static Lookup GetHostAddressV6(const std::string& host, int port) {
        return GetHostAddressTypeOf(host, port, AF_INET6);
    }
    static Lookup GetHostAddressTypeOf(const std::string& host, int port, int family);

protected:
    void Prepare(Socket& opened) override;
    void Run(std::shared_ptr<Socket> opened) override;
    int Type() const override { return SOCK_DGRAM; }

private:
    void BindToFreePort(Socket& opened);
    void Send(const ByteString& bytes, const IPEndPoint& endPoint);

    std::optional<IPEndPoint> local;
    std::mutex mutex;
    std::optional<IPEndPoint> destination; // of plain bytes
};

}
