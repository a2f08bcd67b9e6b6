#pragma once

#include "protocol/runtime/PacketReader.hpp"
#include "protocol/tls/FreeWith.hpp"
#include "standin/Replies.hpp"
#include "standin/server/TestAuthority.hpp"

#include <openssl/ssl.h>

#include <deque>

namespace StandIn {

using Clock = std::chrono::steady_clock;

/// One client, with or without TLS. Nothing here waits.
class Connection {
public:
    /// Takes over the socket.
    Connection(int socket, const TlsContext& tls, World& world);

    Session session;

    int Socket() const { return socket; }
    bool IsClosed() const { return isClosed; }

    /// The requests that have come, without their frames. Throws when the bytes are no packets.
    std::vector<Quillet::Runtime::ByteString> Receive();

    /// In the order of the calls: what is delayed holds up the rest.
    void Send(Quillet::Runtime::Bytes bytes, Clock::time_point due = {}) { outbox.push_back({due, std::move(bytes)}); }
    void Close(Clock::time_point due = {}) {
        if (outbox.empty() || !outbox.back().closes)
            outbox.push_back({due, {}, true});
    }

    /// Sends what is due, as far as the socket takes it.
    void Flush(Clock::time_point now);

    /// When there is something to send; nothing when there isn't.
    std::optional<Clock::time_point> NextDue() const;

private:
    struct Outgoing {
        Clock::time_point due;
        Quillet::Runtime::Bytes bytes;
        bool closes = false;
    };

    int socket;
    std::unique_ptr<BIO, Quillet::Runtime::IO::FreeWith<BIO_free_all>> stream;
    Quillet::Runtime::PacketReader reader;
    std::deque<Outgoing> outbox;
    bool isClosed = false;
};

}
