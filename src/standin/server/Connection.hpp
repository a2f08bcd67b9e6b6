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
    /// Whoever closes after a request still wants it done.
    bool IsDone() const { return isClosed && requests.empty(); }
    bool IsClosed() const { return isClosed; }

    /// Takes what has come. Throws when the bytes are no packets.
    void Receive();
    bool HasRequest() const { return !requests.empty(); }
    /// The oldest that waits, without its frames.
    Quillet::Runtime::ByteString TakeRequest() {
        Quillet::Runtime::ByteString oldest = std::move(requests.front());
        requests.pop_front();
        return oldest;
    }

    /// In the order of the calls: what is delayed holds up the rest.
    void Send(Quillet::Runtime::Bytes bytes, Clock::time_point due = {}) { outbox.push_back({due, std::move(bytes)}); }
    void Close(Clock::time_point due = {}) {
        if (outbox.empty() || !outbox.back().closes)
            outbox.push_back({due, {}, true});
    }

    /// Once its replies are out. What it still asks isn't heard.
    void Dismiss() {
        requests.clear();
        Close();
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
    std::deque<Quillet::Runtime::ByteString> requests;
    std::deque<Outgoing> outbox;
    bool isClosed = false;
};

}
