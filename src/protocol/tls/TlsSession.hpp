#pragma once

#include "protocol/runtime/ByteString.hpp"
#include "protocol/tls/CertificateValidator.hpp"

#include <functional>
#include <span>

namespace Quillet::Runtime::IO {

/// The client's side of one TLS 1.2 session, without a socket: bytes go in, and bytes to send come out. Failures throw,
/// and end the session.
class TlsSession {
public:
    using Validate = std::function<bool(const std::vector<Certificate>& chain)>;

    explicit TlsSession(Validate validate);
    TlsSession(const TlsSession&) = delete;

    bool IsHandshakeComplete() const;
    /// The server has said that it sends nothing more.
    bool IsOver() const;

    /// Takes what the server sent, and returns what it says to the client.
    Bytes Receive(std::span<const std::uint8_t> records);
    /// Only once the handshake is complete.
    void Send(std::span<const std::uint8_t> plain);
    /// What is to be sent to the server now.
    Bytes TakeOutput();

private:
    static int Authenticate(X509_STORE_CTX* context, void* session);
    void Shake();

    Validate validate;
    std::unique_ptr<SSL_CTX, void (*)(SSL_CTX*)> context;
    std::unique_ptr<SSL, void (*)(SSL*)> ssl;
    BIO* input; // both belong to ssl
    BIO* output;
    bool isFirstOutput = true;
};

}
