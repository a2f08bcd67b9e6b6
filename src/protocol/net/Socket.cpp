#include "protocol/net/Socket.hpp"

#include "protocol/actors/Logger.hpp"
#include "protocol/net/SocketException.hpp"

#include <netinet/in.h>
#include <poll.h>
#include <unistd.h>

#include <cerrno>

namespace Quillet::Runtime::IO {

namespace {

template <class Result>
Result Check(Result result) {
    if (result < 0)
        throw SocketException::FromErrno(errno);
    return result;
}

bool MustWait() {
    return errno == EAGAIN || errno == EWOULDBLOCK || errno == EINTR;
}

}

Socket::Socket(int family, int type)
    : family(family), descriptor(Check(socket(family, type | SOCK_NONBLOCK | SOCK_CLOEXEC, 0))) {
    const int onlyV6 = 0;
    if (family == AF_INET6 && setsockopt(descriptor, IPPROTO_IPV6, IPV6_V6ONLY, &onlyV6, sizeof onlyV6) != 0)
        Logger::Info("Could not create dual mode socket");
}

Socket::~Socket() {
    close(descriptor);
}

void Socket::SetOption(int level, int option, int value) {
    Check(setsockopt(descriptor, level, option, &value, sizeof value));
}

bool Socket::Bind(const IPEndPoint& endPoint) {
    return bind(descriptor, endPoint.Address(), endPoint.Length()) == 0;
}

void Socket::ShutDown() {
    isShutDown = true; // first: whoever is about to wait looks at this after his call, and then can't miss the other
    shutdown(descriptor, SHUT_RDWR);
}

bool Socket::HasRoute() const {
    sockaddr_storage other{};
    socklen_t length = sizeof other;
    if (getpeername(descriptor, reinterpret_cast<sockaddr*>(&other), &length) != 0)
        return true; // it isn't connected
    try {
        const Socket probe(family, SOCK_DGRAM);
        return connect(probe.descriptor, reinterpret_cast<const sockaddr*>(&other), length) == 0;
    } catch (const SocketException&) {
        return true; // no more can be opened, which says nothing of the network
    }
}

void Socket::Await(short events, Deadline deadline) const {
    pollfd waiting{descriptor, events, 0};
    while (!isShutDown) {
        int milliseconds = -1;
        if (deadline != NEVER) {
            const auto left = deadline - std::chrono::steady_clock::now();
            milliseconds = static_cast<int>(std::chrono::ceil<std::chrono::milliseconds>(left).count());
            if (milliseconds <= 0)
                throw SocketException::FromErrno(ETIMEDOUT);
        }
        const int ready = poll(&waiting, 1, milliseconds);
        if (ready > 0)
            return;
        if (ready < 0 && errno != EINTR)
            throw SocketException::FromErrno(errno);
    }
}

void Socket::Connect(const IPEndPoint& endPoint, Deadline deadline) {
    if (connect(descriptor, endPoint.Address(), endPoint.Length()) == 0)
        return;
    if (errno != EINPROGRESS)
        throw SocketException::FromErrno(errno);
    Await(POLLOUT, deadline);
    int error = 0;
    socklen_t length = sizeof error;
    Check(getsockopt(descriptor, SOL_SOCKET, SO_ERROR, &error, &length));
    if (error != 0 && !isShutDown)
        throw SocketException::FromErrno(error);
}

void Socket::Send(std::span<const std::uint8_t> bytes, Deadline deadline) {
    while (!bytes.empty() && !isShutDown) {
        const ssize_t sent = send(descriptor, bytes.data(), bytes.size(), MSG_NOSIGNAL);
        if (sent >= 0)
            bytes = bytes.subspan(static_cast<std::size_t>(sent));
        else if (MustWait())
            Await(POLLOUT, deadline);
        else if (!isShutDown)
            throw SocketException::FromErrno(errno);
    }
}

std::size_t Socket::Receive(std::span<std::uint8_t> buffer, Deadline deadline) {
    while (true) {
        Await(POLLIN, deadline);
        const ssize_t received = recv(descriptor, buffer.data(), buffer.size(), 0);
        if (isShutDown)
            return 0;
        if (received >= 0)
            return static_cast<std::size_t>(received);
        if (!MustWait())
            throw SocketException::FromErrno(errno);
    }
}

void Socket::SendTo(std::span<const std::uint8_t> bytes, const IPEndPoint& endPoint) {
    while (!isShutDown &&
           sendto(descriptor, bytes.data(), bytes.size(), MSG_NOSIGNAL, endPoint.Address(), endPoint.Length()) < 0) {
        if (!MustWait())
            throw SocketException::FromErrno(errno);
        Await(POLLOUT, NEVER);
    }
}

std::size_t Socket::ReceiveFrom(std::span<std::uint8_t> buffer, std::optional<IPEndPoint>& source) {
    while (true) {
        Await(POLLIN, NEVER);
        sockaddr_storage address{};
        socklen_t length = sizeof address;
        const ssize_t received =
            recvfrom(descriptor, buffer.data(), buffer.size(), 0, reinterpret_cast<sockaddr*>(&address), &length);
        if (isShutDown)
            return 0;
        if (received >= 0) {
            source.emplace(reinterpret_cast<const sockaddr*>(&address), length);
            return static_cast<std::size_t>(received);
        }
        if (!MustWait())
            throw SocketException::FromErrno(errno);
    }
}

}
