#include "support/protocol/TestServer.hpp"

#include <netinet/in.h>
#include <openssl/ssl.h>
#include <sys/socket.h>
#include <unistd.h>

#include <array>
#include <csignal>
#include <stdexcept>

using namespace Quillet::Runtime;

TestClient::TestClient(int descriptor, ssl_st* session, const MessageTable& messages)
    : descriptor(descriptor), session(session), decoder(messages) {}

Bytes TestClient::ReadBytes() {
    std::array<std::uint8_t, 4096> buffer{};
    const auto size = session ? SSL_read(session, buffer.data(), buffer.size())
                              : static_cast<int>(recv(descriptor, buffer.data(), buffer.size(), 0));
    return size > 0 ? Bytes(buffer.begin(), buffer.begin() + size) : Bytes();
}

std::optional<AnyMessage> TestClient::Read() {
    while (packets.empty()) {
        const Bytes bytes = ReadBytes();
        if (bytes.empty())
            return std::nullopt;
        for (Packet& packet : reader.Pickup(bytes))
            packets.push_back(std::move(packet));
    }
    const Packet packet = packets.front().Decode(DummyPacketCipher()).value();
    packets.pop_front();
    ByteStringReader body(packet.Body());
    return decoder.DecodeRequest(body);
}

void TestClient::Send(const AnyMessage& response) {
    SendBytes(Packet(response.ToByteString(), false).Encode(DummyPacketCipher()).ToByteString().ToArray());
}

void TestClient::SendBytes(const Bytes& bytes) {
    if (session)
        SSL_write(session, bytes.data(), static_cast<int>(bytes.size()));
    else
        send(descriptor, bytes.data(), bytes.size(), MSG_NOSIGNAL);
}

void TestClient::EndSession() {
    SSL_shutdown(session);
}

TestServer::TestServer(const MessageTable& messages, Serve serve, std::shared_ptr<ssl_ctx_st> tls)
    : messages(messages), serve(std::move(serve)), tls(std::move(tls)),
      listener(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
    std::signal(SIGPIPE, SIG_IGN); // OpenSSL writes to clients that have gone
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t length = sizeof address;
    auto* const any = reinterpret_cast<sockaddr*>(&address);
    if (bind(listener, any, length) != 0 || listen(listener, SOMAXCONN) != 0 ||
        getsockname(listener, any, &length) != 0)
        throw std::runtime_error("no port to listen on");
    port = ntohs(address.sin_port);
    threads.Start([this] { Listen(); });
}

TestServer::~TestServer() {
    const std::lock_guard lock(mutex);
    isClosing = true;
    shutdown(listener, SHUT_RDWR);
    for (const int client : clients)
        shutdown(client, SHUT_RDWR);
}

void TestServer::Listen() {
    while (true) {
        const int client = accept4(listener, nullptr, nullptr, SOCK_CLOEXEC);
        const std::lock_guard lock(mutex);
        if (client < 0 || isClosing) {
            close(client);
            close(listener);
            return;
        }
        clients.insert(client);
        threads.Start([this, client] { ServeOne(client); });
    }
}

void TestServer::ServeOne(int descriptor) {
    const std::unique_ptr<ssl_st, decltype(&SSL_free)> session(tls ? SSL_new(tls.get()) : nullptr, &SSL_free);
    if (session)
        SSL_set_fd(session.get(), descriptor);
    if (!session || SSL_accept(session.get()) == 1) {
        TestClient client(descriptor, session.get(), messages);
        serve(client);
    }
    const std::lock_guard lock(mutex);
    clients.erase(descriptor);
    close(descriptor);
}
