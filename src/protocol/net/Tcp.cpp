#include "protocol/net/Tcp.hpp"

#include "protocol/actors/Logger.hpp"
#include "protocol/net/SocketException.hpp"
#include "protocol/runtime/Matcher.hpp"

#include <netinet/in.h>
#include <netinet/tcp.h>

namespace Quillet::Runtime::IO {

namespace {

constexpr std::chrono::seconds SENDING_TIMEOUT{1};

}

void Tcp::Start(const std::vector<IPEndPoint>& endPoints) {
    for (const IPEndPoint& endPoint : endPoints)
        remotes.push_back(endPoint.For(Family()));
    StartSocket();
}

void Tcp::Start(std::string hostName, int portNumber) {
    host = std::move(hostName);
    port = portNumber;
    StartSocket();
}

/// Whoever only waits, such as for a friend, hears within a minute that the other side has gone without a word.
void Tcp::Prepare(Socket& opened) {
    constexpr int SILENCE = 30, INTERVAL = 5, PROBES = 3; // seconds
    opened.SetOption(IPPROTO_TCP, TCP_NODELAY, NoDelay);
    opened.SetOption(SOL_SOCKET, SO_KEEPALIVE, true);
    opened.SetOption(IPPROTO_TCP, TCP_KEEPIDLE, SILENCE);
    opened.SetOption(IPPROTO_TCP, TCP_KEEPINTVL, INTERVAL);
    opened.SetOption(IPPROTO_TCP, TCP_KEEPCNT, PROBES);
}

void Tcp::Run(std::shared_ptr<Socket> opened) {
    const Socket::Deadline deadline = std::chrono::steady_clock::now() + ConnectionTimeout;
    try {
        FindHost(deadline);
        opened = ConnectToAny(std::move(opened), deadline);
        if (!opened)
            return;
        isReady = !delegate;
        TellNext(SocketMessage::Connected);
        ReceiveAll(*opened, deadline);
    } catch (const SocketException& error) {
        Logger::Warn("SocketException on start [{0}]: {1}", {error.Code(), error.what()});
        wasEndedByOther =
            error.Code() == SocketException::CONNECTION_RESET || error.Code() == SocketException::CONNECTION_REFUSED;
        TellNext(SocketMessage::Error);
    } catch (const std::exception& error) {
        Logger::Error("System.IO.IOException: {0}", {error.what()});
        TellNext(SocketMessage::Error);
    }
}

void Tcp::FindHost(Socket::Deadline deadline) {
    if (remotes.empty())
        remotes = lookup.Await(host, port, Family(), deadline);
}

/// Each address gets its share of the time, and a socket of its own: one that has failed may still be trying. Nothing
/// once the actor is stopped.
std::shared_ptr<Socket> Tcp::ConnectToAny(std::shared_ptr<Socket> opened, Socket::Deadline deadline) {
    std::optional<SocketException> failure;
    for (auto left = static_cast<std::ptrdiff_t>(remotes.size()); left > 0 && opened; left--) {
        const IPEndPoint& endPoint = remotes.end()[-left];
        const auto now = std::chrono::steady_clock::now();
        try {
            opened->Connect(endPoint, now + (deadline - now) / left);
            if (opened->IsShutDown())
                return nullptr;
            hasReachedV4 = endPoint.IsV4();
            Logger::Info("TCP connection to {0} success", {endPoint.ToString()});
            return opened;
        } catch (const SocketException& error) {
            failure = error;
        }
        opened = Open();
    }
    if (opened && !opened->IsShutDown())
        throw failure.value_or(SocketException(SocketException::HOST_UNREACHABLE, "no address to connect to"));
    return nullptr;
}

void Tcp::ReceiveAll(Socket& opened, Socket::Deadline deadline) {
    Bytes buffer(BUFFER_SIZE);
    while (const std::size_t length = opened.Receive(buffer, isReady ? Socket::NEVER : deadline))
        TellNext(ByteString(Bytes(buffer.begin(), buffer.begin() + static_cast<std::ptrdiff_t>(length))));
    if (opened.IsShutDown())
        return;
    wasEndedByOther = true;
    Logger::Info("Socket was closed...");
}

void Tcp::Tell(ActorPtr sender, std::any message) {
    const bool isFromDelegate = delegate && sender == delegate;
    Match(message)
        .Case<ByteString>([&](const ByteString& bytes) {
            if (IsTerminated())
                return; // the handler is about to hear of it
            if (delegate && sender && !isFromDelegate)
                delegate->Tell(shared_from_this(), ForwardedBytes{bytes});
            else
                Send(bytes);
        })
        .Case<SocketMessage>([&](SocketMessage told) {
            if (told == SocketMessage::IsConnected && sender)
                sender->Tell(shared_from_this(), SocketMessage::Connected);
            else if (told == SocketMessage::Connected && isFromDelegate)
                isReady = true;
            else if (told == SocketMessage::Disconnected && isFromDelegate) {
                wasEndedByOther = true;
                Stop();
            }
        });
}

/// The teller waits only for a peer that has long stopped taking anything.
void Tcp::Send(const ByteString& bytes) {
    if (const std::shared_ptr<Socket> current = Current())
        current->Send(bytes.ToArray(), std::chrono::steady_clock::now() + SENDING_TIMEOUT);
}

}
