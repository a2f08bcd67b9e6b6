#include "protocol/net/IPEndPoint.hpp"

#include "protocol/net/SocketException.hpp"

#include <netdb.h>
#include <netinet/in.h>

#include <algorithm>
#include <array>
#include <cstring>
#include <memory>

namespace Quillet::Runtime::IO {

namespace {

/// The error goes to whoever wants to know it.
std::vector<IPEndPoint> Ask(const std::string& host, int port, int family, int flags, int& error) {
    addrinfo hints{};
    hints.ai_family = family;
    hints.ai_socktype = SOCK_STREAM;
    hints.ai_flags = flags | AI_NUMERICSERV;
    addrinfo* first = nullptr;
    error = getaddrinfo(host.c_str(), std::to_string(port).c_str(), &hints, &first);
    std::vector<IPEndPoint> found;
    if (error != 0)
        return found;
    const std::unique_ptr<addrinfo, decltype(&freeaddrinfo)> list(first, &freeaddrinfo);
    for (const addrinfo* each = first; each; each = each->ai_next)
        found.emplace_back(each->ai_addr, each->ai_addrlen);
    return found;
}

std::uint16_t& PortField(sockaddr_storage& address) {
    return address.ss_family == AF_INET6 ? reinterpret_cast<sockaddr_in6&>(address).sin6_port
                                         : reinterpret_cast<sockaddr_in&>(address).sin_port;
}

}

IPEndPoint::IPEndPoint(const sockaddr* address, socklen_t length)
    : length(std::min<socklen_t>(length, sizeof this->address)) {
    std::memcpy(&this->address, address, this->length);
}

std::optional<IPEndPoint> IPEndPoint::Parse(const std::string& address, int port) {
    int error = 0;
    const std::vector<IPEndPoint> found = Ask(address, port, AF_UNSPEC, AI_NUMERICHOST, error);
    return found.empty() ? std::nullopt : std::optional(found.front());
}

IPEndPoint IPEndPoint::Any(int family) {
    return Parse(family == AF_INET6 ? "::" : "0.0.0.0", 0).value();
}

/// Some name servers know the host, and fail all the same when they are asked for its IPv6 addresses. Others answer
/// only one question at a time, so that both at once would take 10 s.
std::vector<IPEndPoint> IPEndPoint::Resolve(const std::string& host, int port, int family, bool mapsV4) {
    int error = 0, otherError = 0;
    std::vector<IPEndPoint> found = Ask(host, port, family, mapsV4 ? AI_V4MAPPED | AI_ALL : 0, error);
    const bool isOfOtherFamily = error == EAI_NODATA || error == EAI_ADDRFAMILY;
    const int otherFamily = family == AF_INET6 ? AF_INET : AF_INET6;
    if (error == 0 || isOfOtherFamily || !Ask(host, port, otherFamily, 0, otherError).empty())
        return found;
    throw SocketException::FromNameService(error);
}

bool IPEndPoint::IsV4() const {
    return Family() == AF_INET || IN6_IS_ADDR_V4MAPPED(&reinterpret_cast<const sockaddr_in6&>(address).sin6_addr);
}

int IPEndPoint::Port() const {
    sockaddr_storage copy = address;
    return ntohs(PortField(copy));
}

void IPEndPoint::SetPort(int port) {
    PortField(address) = htons(static_cast<std::uint16_t>(port));
}

std::string IPEndPoint::ToString() const {
    std::array<char, NI_MAXHOST> host{};
    getnameinfo(Address(), length, host.data(), host.size(), nullptr, 0, NI_NUMERICHOST);
    const std::string text = host.data();
    return (Family() == AF_INET6 ? "[" + text + "]" : text) + ":" + std::to_string(Port());
}

IPEndPoint IPEndPoint::For(int family) const {
    if (family != AF_INET6 || Family() != AF_INET)
        return *this;
    const auto& from = reinterpret_cast<const sockaddr_in&>(address);
    sockaddr_in6 mapped{};
    mapped.sin6_family = AF_INET6;
    mapped.sin6_port = from.sin_port;
    mapped.sin6_addr.s6_addr[10] = mapped.sin6_addr.s6_addr[11] = 0xFF;
    std::memcpy(&mapped.sin6_addr.s6_addr[12], &from.sin_addr, sizeof from.sin_addr);
    return {reinterpret_cast<const sockaddr*>(&mapped), sizeof mapped};
}

}
