#include "support/standin/BlockingClient.hpp"

#include "protocol/login/LoginMessages.hpp"
#include "protocol/messages/online/PeerMessages.hpp"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <system_error>

using namespace Quillet::Runtime;

namespace {

int Connect(std::uint16_t port) {
    const int socket = ::socket(AF_INET, SOCK_STREAM, 0);
    const sockaddr_in address{.sin_family = AF_INET, .sin_port = htons(port), .sin_addr = {htonl(INADDR_LOOPBACK)}};
    if (::connect(socket, reinterpret_cast<const sockaddr*>(&address), sizeof address) != 0)
        throw std::system_error(errno, std::generic_category(), "connect");
    return socket;
}

/// A TLS layer that accepts only certificates for this device by that authority.
BIO* MakeTls(const IO::Certificate& trustedRoot) {
    const StandIn::TlsContext context(SSL_CTX_new(TLS_client_method()), SSL_CTX_free);
    X509_STORE_add_cert(SSL_CTX_get_cert_store(context.get()), trustedRoot.get());
    SSL_CTX_set_verify(context.get(), SSL_VERIFY_PEER, nullptr);
    X509_VERIFY_PARAM_set1_ip_asc(SSL_CTX_get0_param(context.get()), "127.0.0.1");
    return BIO_new_ssl(context.get(), 1);
}

}

BlockingClient::BlockingClient(std::uint16_t port, const IO::Certificate& trustedRoot)
    : socket(Connect(port)), stream(BIO_new_socket(socket, BIO_CLOSE)) {
    SetPatience(std::chrono::seconds(30));
    if (!trustedRoot)
        return;
    stream.reset(BIO_push(MakeTls(trustedRoot), stream.release()));
    if (BIO_do_handshake(stream.get()) != 1)
        throw std::runtime_error("the TLS handshake failed");
}

void BlockingClient::SetPatience(std::chrono::milliseconds longest) {
    const timeval time{.tv_sec = longest.count() / 1000, .tv_usec = longest.count() % 1000 * 1000};
    ::setsockopt(socket, SOL_SOCKET, SO_RCVTIMEO, &time, sizeof time);
}

void BlockingClient::Send(const ByteString& message) {
    const Bytes frame = Packet(message, false).Encode(DummyPacketCipher()).ToByteString().ToArray();
    if (BIO_write(stream.get(), frame.data(), static_cast<int>(frame.size())) != static_cast<int>(frame.size()))
        throw std::runtime_error("the request can't be sent");
}

std::optional<ByteString> BlockingClient::Receive() {
    while (received.empty()) {
        Bytes bytes(5000);
        const int length = BIO_read(stream.get(), bytes.data(), static_cast<int>(bytes.size()));
        if (length <= 0 && BIO_should_retry(stream.get()))
            throw Silence();
        if (length <= 0)
            return std::nullopt;
        bytes.resize(static_cast<std::size_t>(length));
        for (const Packet& packet : reader.Pickup(std::move(bytes)))
            received.push_back(packet.Decode(DummyPacketCipher()).value().Body());
    }
    ByteString next = std::move(received.front());
    received.pop_front();
    return next;
}

BlockingClient Enter(StandIn::StandInServers& servers, std::uint8_t name) {
    using namespace Zephyk;
    Login::Api::RequestLoginRequest login;
    login.Guid = login.Key = Login::Api::Guid{name};
    const auto session = BlockingClient(servers.login.Port()).Ask<Login::Api::RequestLoginResponse>(login);

    BlockingClient client(static_cast<std::uint16_t>(session.AgentEndPoint.port));
    Api::HelloRequest hello;
    hello.guid = session.Token.value;
    client.Ask<Api::HelloResponse>(hello);
    return client;
}
