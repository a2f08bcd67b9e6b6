#include "standin/server/Connection.hpp"

#include <openssl/err.h>

#include <algorithm>
#include <array>
#include <stdexcept>

using namespace Quillet::Runtime;

namespace StandIn {

Connection::Connection(int socket, const TlsContext& tls, World& world)
    : session{world}, socket(socket), stream(BIO_new_socket(socket, BIO_CLOSE)) {
    if (tls)
        stream.reset(BIO_push(BIO_new_ssl(tls.get(), 0), stream.release()));
}

std::vector<ByteString> Connection::Receive() {
    std::vector<ByteString> requests;
    std::array<std::uint8_t, 4096> buffer;
    while (!isClosed) {
        ERR_clear_error();
        const int length = BIO_read(stream.get(), buffer.data(), buffer.size());
        if (length <= 0) {
            isClosed = !BIO_should_retry(stream.get());
            break;
        }
        for (const Packet& packet : reader.Pickup(Bytes(buffer.begin(), buffer.begin() + length))) {
            const std::optional<Packet> inner = packet.Decode(DummyPacketCipher());
            if (!inner)
                throw std::runtime_error("a damaged packet in a sound one");
            requests.push_back(inner->Body());
        }
    }
    return requests;
}

void Connection::Flush(Clock::time_point now) {
    while (!isClosed && !outbox.empty() && outbox.front().due <= now) {
        Outgoing& next = outbox.front();
        if (!next.bytes.empty()) {
            ERR_clear_error();
            const int written = BIO_write(stream.get(), next.bytes.data(), static_cast<int>(next.bytes.size()));
            if (written <= 0) {
                isClosed = !BIO_should_retry(stream.get());
                return;
            }
            next.bytes.erase(next.bytes.begin(), next.bytes.begin() + written);
        }
        if (next.bytes.empty()) {
            isClosed = next.closes;
            outbox.pop_front();
        }
    }
}

std::optional<Clock::time_point> Connection::NextDue() const {
    return outbox.empty() ? std::nullopt : std::optional(outbox.front().due);
}

}
