/*
 * Opens listening TCP sockets on the loopback address, reads back their ports and turns failures
 * into exceptions that carry errno. Listen returns a bare handle, which its caller has to put into
 * a Socket to get it closed; FindLastingPort does so to try out random ports.
 */
#include "standin/server/Socket.hpp"

#include <arpa/inet.h>
#include <random>
#include <string>
#include <sys/socket.h>
#include <system_error>
#include <unistd.h>

namespace StandIn {

namespace {

[[noreturn]] void Fail(const std::string& what) {
    throw std::system_error(errno, std::generic_category(), what);
}

}

Socket::Socket(int handle) : handle(handle) {
    if (handle < 0)
        Fail("no socket");
}

Socket::~Socket() {
    ::close(handle);
}

int Socket::Listen(std::uint16_t port) {
    const int handle = ::socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    const int yes = 1;
    ::setsockopt(handle, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    sockaddr_in address{.sin_family = AF_INET, .sin_port = htons(port), .sin_addr = {htonl(INADDR_LOOPBACK)}};
    if (::bind(handle, reinterpret_cast<sockaddr*>(&address), sizeof address) != 0 || ::listen(handle, SOMAXCONN) != 0)
        Fail("the stand-in server can't listen on port " + std::to_string(port));
    return handle;
}

std::uint16_t Socket::FindLastingPort() {
    std::random_device random;
    std::uniform_int_distribution<std::uint16_t> ports(10'000, 32'000);
    // With left going from 100 down to 0 there are up to 101 tries, and the failure at 0 is passed
    // on.
    for (int left = 100;; left--)
        try {
            // The temporary Socket lives until Port has answered and then closes, which frees the
            // port for the caller.
            return Socket(Listen(ports(random))).Port();
        } catch (const std::system_error&) {
            if (left == 0)
                throw;
        }
}

std::uint16_t Socket::Port() const {
    sockaddr_in address{};
    socklen_t length = sizeof address;
    if (::getsockname(handle, reinterpret_cast<sockaddr*>(&address), &length) != 0)
        Fail("the stand-in server has no port");
    return ntohs(address.sin_port);
}

}
