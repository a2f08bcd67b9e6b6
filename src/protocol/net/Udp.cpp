#include "protocol/net/Udp.hpp"

#include "protocol/actors/Logger.hpp"
#include "protocol/runtime/Matcher.hpp"

#include <netinet/in.h>

#include <cerrno>

namespace Quillet::Runtime::IO {

void Udp::Start(const IPEndPoint& endPoint) {
    local = endPoint.For(Family());
    StartSocket();
}

void Udp::Prepare(Socket& opened) {
    if (!UseV6)
        opened.SetOption(IPPROTO_IP, IP_TTL, Ttl);
    if (local) {
        Logger::Info("Trying to bind Socket to specfied address:{0}", {local->ToString()});
        BindToFreePort(opened);
    } else {
        Logger::Info(UseV6 ? "Binding Socket as v6 Any" : "Binding Socket as v4 Any");
        if (!opened.Bind(IPEndPoint::Any(Family())))
            throw SocketException::FromErrno(errno);
    }
}

void Udp::BindToFreePort(Socket& opened) {
    for (int tries = 0; tries < BindTryingRange; tries++) {
        if (opened.Bind(*local))
            return;
        local->SetPort(local->Port() + 1);
    }
    throw SocketException::FromErrno(EADDRINUSE);
}

void Udp::Run(std::shared_ptr<Socket> opened) {
    Bytes buffer(BUFFER_SIZE);
    while (!opened->IsShutDown()) {
        try {
            std::optional<IPEndPoint> source;
            const std::size_t length = opened->ReceiveFrom(buffer, source);
            if (length > 0)
                TellNext(
                    Datagram{*source, Bytes(buffer.begin(), buffer.begin() + static_cast<std::ptrdiff_t>(length))});
        } catch (const SocketException& error) {
            if (error.Code() == SocketException::CONNECTION_RESET)
                continue; // one of those whom we sent to is gone; the others are not
            Logger::Warn("SocketException on receive [{0}]: {1}", {error.Code(), error.what()});
            TellNext(SocketMessage::Error);
            return;
        }
    }
}

void Udp::Tell(ActorPtr, std::any message) {
    Match(message)
        .Case<Datagram>([this](const Datagram& datagram) { Send(datagram.Bytes, datagram.EndPoint); })
        .Case<IPEndPoint>([this](const IPEndPoint& told) {
            const std::lock_guard lock(mutex);
            destination = told;
        })
        .Case<ByteString>([this](const ByteString& bytes) {
            std::unique_lock lock(mutex);
            const std::optional<IPEndPoint> current = destination;
            lock.unlock();
            if (current)
                Send(bytes, *current);
            else
                Logger::Error("NULL EndPoint to Send");
        });
}

void Udp::Send(const ByteString& bytes, const IPEndPoint& endPoint) {
    const std::shared_ptr<Socket> current = Current();
    if (!current || bytes.Length() == 0)
        return;
    try {
        current->SendTo(bytes.ToArray(), endPoint.For(Family()));
    } catch (const SocketException& error) {
        if (error.Code() != SocketException::HOST_UNREACHABLE)
            throw;
    }
}

Udp::Lookup Udp::GetHostAddressTypeOf(const std::string& host, int port, int family) {
    try {
        const std::vector<IPEndPoint> found = IPEndPoint::Resolve(host, port, family);
        return Lookup::Right(found.empty() ? Option<IPEndPoint>() : Option(found.front()));
    } catch (const SocketException& error) {
        Logger::Warn("{0}", {error.what()});
        return Lookup::Left(error);
    }
}

}
