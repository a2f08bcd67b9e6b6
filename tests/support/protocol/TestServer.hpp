#pragma once

#include "protocol/actors/ThreadGroup.hpp"
#include "protocol/runtime/MessageTable.hpp"
#include "protocol/runtime/PacketReader.hpp"

#include <openssl/types.h>

#include <deque>
#include <functional>
#include <memory>
#include <mutex>
#include <set>

/// One client, as its server sees it.
class TestClient {
public:
    TestClient(int descriptor, ssl_st* session, const Quillet::Runtime::MessageTable& messages);

    /// The next request. Nothing once the client has gone.
    std::optional<Quillet::Runtime::AnyMessage> Read();
    void Send(const Quillet::Runtime::AnyMessage& response);
    void SendBytes(const Quillet::Runtime::Bytes& bytes);
    /// Says that no more enciphered bytes will come. The connection stays open.
    void EndSession();

    /// The next bytes as they come; none once the client has gone.
    Quillet::Runtime::Bytes ReadBytes();

private:
    int descriptor;
    ssl_st* session; // only when the bytes are enciphered
    Quillet::Runtime::ProtocolDecoder decoder;
    Quillet::Runtime::PacketReader reader;
    std::deque<Quillet::Runtime::Packet> packets;
};

/// Listens on loopback and serves each client on a thread of its own. The connection ends when `serve` returns.
class TestServer {
public:
    using Serve = std::function<void(TestClient& client)>;

    TestServer(const Quillet::Runtime::MessageTable& messages, Serve serve, std::shared_ptr<ssl_ctx_st> tls = nullptr);
    TestServer(const TestServer&) = delete;
    ~TestServer();

    int Port() const { return port; }

private:
    void Listen();
    void ServeOne(int descriptor);

    const Quillet::Runtime::MessageTable& messages;
    Serve serve;
    std::shared_ptr<ssl_ctx_st> tls;
    int listener;
    int port = 0;
    std::mutex mutex;
    std::set<int> clients;
    bool isClosing = false;
    Quillet::Runtime::Actors::ThreadGroup threads;
};
