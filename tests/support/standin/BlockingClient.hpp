#pragma once

#include "protocol/runtime/PacketReader.hpp"
#include "standin/StandInServers.hpp"

#include <deque>
#include <stdexcept>

/// Talks to a stand-in server over TCP, one message after the other.
class BlockingClient {
public:
    /// With an authority's certificate it speaks TLS, and trusts only that.
    explicit BlockingClient(std::uint16_t port, const Quillet::Runtime::IO::Certificate& trustedRoot = nullptr);

    /// For tests of silence, which need not be long.
    void SetPatience(std::chrono::milliseconds longest);

    void Send(const Quillet::Runtime::ByteString& message);

    /// The next message; nothing when the connection has ended. Throws when none comes for long, or damaged ones.
    std::optional<Quillet::Runtime::ByteString> Receive();

    /// Sends a request, and takes the next message for its reply.
    template <class Response, class Request>
    Response Ask(Request request) {
        request.timestamp = ++lastTimestamp;
        Send(Quillet::Runtime::ToByteString(request));
        return Expect<Response>();
    }

    template <class Response>
    Response Expect() {
        const std::optional<Quillet::Runtime::ByteString> message = Receive();
        if (!message)
            throw std::runtime_error("the connection ended before the reply");
        Quillet::Runtime::ByteStringReader reader(*message);
        if (reader.ReadLE<std::uint16_t>() != Response::CmdId)
            throw std::runtime_error("another message than expected");
        Response response = Quillet::Runtime::ReadMessage<Response>(reader);
        if (reader.Length() > 0)
            throw std::runtime_error("a longer message than expected");
        return response;
    }

private:
    int socket;
    std::unique_ptr<BIO, Quillet::Runtime::IO::FreeWith<BIO_free_all>> stream;
    Quillet::Runtime::PacketReader reader;
    std::deque<Quillet::Runtime::ByteString> received;
    std::int64_t lastTimestamp = 0;
};

/// No bytes came in time.
struct Silence : std::runtime_error {
    Silence() : std::runtime_error("the server is silent") {}
};

/// Logs in as the player with that name, and greets the agent server.
BlockingClient Enter(StandIn::StandInServers& servers, std::uint8_t name = 1);
