#pragma once

#include "protocol/net/HostLookup.hpp"
#include "protocol/net/SocketActor.hpp"

#include <chrono>

namespace Quillet::Runtime::IO {

/// A connection to a server. Told a byte string, it sends it, through the delegate when there is one; what it receives
/// it tells as byte strings of any length.
class Tcp : public SocketActor {
public:
    using SocketActor::SocketActor;

    // To be set before the start.
    bool NoDelay = true;
    /// For the connection, and for the session that a delegate sets up on it. The delegate tells `Connected` when it
    /// has, and `Disconnected` when the session is over.
    std::chrono::milliseconds ConnectionTimeout{10000};

    /// At the first address that answers.
    void Start(const std::vector<IPEndPoint>& endPoints);
    void Start(std::string hostName, int portNumber);

    /// The other side has closed the connection, or refused it: so there is a network.
    bool WasEndedByOther() const { return wasEndedByOther; }
    /// Whether that was an IPv4 address, which an IPv6 socket reaches, too.
    bool HasReachedV4() const { return hasReachedV4; }

    using SocketActor::Tell;
    void Tell(ActorPtr sender, std::any message) override;

protected:
    void Prepare(Socket& opened) override;
    void Run(std::shared_ptr<Socket> opened) override;
    void Interrupt() override { lookup.Abandon(); }
    void Stopped() override { TellNext(SocketMessage::Disconnected); }
    int Type() const override { return SOCK_STREAM; }

private:
    void FindHost(Socket::Deadline deadline);
    std::shared_ptr<Socket> ConnectToAny(std::shared_ptr<Socket> opened, Socket::Deadline deadline);
    void ReceiveAll(Socket& opened, Socket::Deadline deadline);
    void Send(const ByteString& bytes);

    std::string host;
    int port = 0;
    std::vector<IPEndPoint> remotes;
    HostLookup lookup;
    std::atomic<bool> isReady = false, wasEndedByOther = false, hasReachedV4 = false;
};

}
