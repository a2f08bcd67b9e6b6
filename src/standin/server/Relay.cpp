#include "standin/server/Relay.hpp"

#include "engine/records/Cipher.hpp"

#include <arpa/inet.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <sys/socket.h>
#include <unistd.h>

#include <ctime>
#include <stdexcept>

namespace StandIn {

namespace {

constexpr const char* REALM = "relay";

std::uint16_t FindFreePort() {
    const int probe = socket(AF_INET, SOCK_DGRAM, 0);
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof address;
    const bool isBound = bind(probe, reinterpret_cast<const sockaddr*>(&address), size) == 0 &&
                         getsockname(probe, reinterpret_cast<sockaddr*>(&address), &size) == 0;
    close(probe);
    if (!isBound)
        throw std::runtime_error("no port for the relay");
    return ntohs(address.sin_port);
}

}

/// It ends with this process, too, when that is killed.
Relay::Relay()
    : port(FindFreePort()), secret(ToBase64(RandomBytes(18))),
      server({"setpriv",
              "--pdeathsig",
              "TERM",
              "turnserver",
              "-n",
              "--listening-ip=127.0.0.1",
              "--listening-ip=::1",
              "--relay-ip=127.0.0.1",
              "--listening-port=" + std::to_string(port),
              "--allow-loopback-peers",
              "--use-auth-secret",
              "--static-auth-secret=" + secret,
              std::string("--realm=") + REALM,
              "--no-tcp",
              "--no-tls",
              "--no-dtls",
              "--no-cli",
              "--no-rfc5780",
              "--pidfile=",
              "--log-file=/dev/null",
              "--simple-log", // else it adds a date to the name
              "--no-stdout-log"}) {
    if (!server.IsRunning())
        throw std::runtime_error("the relay doesn't start");
}

/// The name says until when it is good; the password proves that it comes from whoever knows the secret.
Zephyk::Api::TurnSrvInfo Relay::LoginFor(std::int64_t uid) const {
    constexpr std::time_t A_DAY = 86'400;
    const std::string name = std::to_string(std::time(nullptr) + A_DAY) + ":" + std::to_string(uid);
    std::array<unsigned char, EVP_MAX_MD_SIZE> proof{};
    unsigned size = 0;
    HMAC(EVP_sha1(), secret.data(), int(secret.size()), reinterpret_cast<const unsigned char*>(name.data()),
         name.size(), proof.data(), &size);
    Zephyk::Api::TurnSrvInfo login{.turnEndpoint = {{127, 0, 0, 1}, port}};
    login.username = name;
    login.realm = REALM;
    login.password.value = ToBase64({reinterpret_cast<const char*>(proof.data()), size});
    return login;
}

}
