#include "protocol/tls/TlsSession.hpp"

#include <openssl/err.h>
#include <openssl/ssl.h>

#include <stdexcept>

namespace Quillet::Runtime::IO {

namespace {

constexpr const char* SUITES = "ECDHE-ECDSA-AES128-GCM-SHA256:ECDHE-ECDSA-AES128-SHA256:ECDHE-ECDSA-AES128-SHA:"
                               "ECDHE-RSA-AES128-GCM-SHA256:ECDHE-RSA-AES128-SHA256:ECDHE-RSA-AES128-SHA:"
                               "DHE-DSS-AES128-GCM-SHA256:DHE-DSS-AES128-SHA256:DHE-DSS-AES128-SHA:"
                               "DHE-RSA-AES128-GCM-SHA256:DHE-RSA-AES128-SHA256:DHE-RSA-AES128-SHA:"
                               "AES128-GCM-SHA256:AES128-SHA256:AES128-SHA";

constexpr const char* SIGNATURES =
    "RSA+SHA1:RSA+SHA224:RSA+SHA256:RSA+SHA384:RSA+SHA512:DSA+SHA1:DSA+SHA224:DSA+SHA256:DSA+SHA384:DSA+SHA512:"
    "ECDSA+SHA1:ECDSA+SHA224:ECDSA+SHA256:ECDSA+SHA384:ECDSA+SHA512";

[[noreturn]] void Fail(const std::string& what) {
    const char* const reason = ERR_reason_error_string(ERR_peek_error());
    ERR_clear_error();
    throw std::runtime_error(reason ? what + ": " + reason : what);
}

void Check(long result) {
    if (result != 1)
        Fail("TLS is not available");
}

}

TlsSession::TlsSession(Validate validate)
    : validate(std::move(validate)), context(SSL_CTX_new(TLS_client_method()), &SSL_CTX_free), ssl(nullptr, &SSL_free) {
    ERR_clear_error();
    SSL_CTX_set_security_level(context.get(), 0); // else the older of the suites would be missing from the offer
    Check(SSL_CTX_set_min_proto_version(context.get(), TLS1_2_VERSION));
    Check(SSL_CTX_set_max_proto_version(context.get(), TLS1_2_VERSION));
    Check(SSL_CTX_set_cipher_list(context.get(), SUITES));
    Check(SSL_CTX_set1_sigalgs_list(context.get(), SIGNATURES));
    Check(SSL_CTX_set1_groups_list(context.get(), "P-256:P-384"));
    SSL_CTX_set_options(context.get(), SSL_OP_NO_TICKET | SSL_OP_NO_RENEGOTIATION);
    SSL_CTX_set_verify(context.get(), SSL_VERIFY_PEER, nullptr);
    SSL_CTX_set_cert_verify_callback(context.get(), &Authenticate, this);

    ssl.reset(SSL_new(context.get()));
    input = BIO_new(BIO_s_mem());
    output = BIO_new(BIO_s_mem());
    SSL_set_bio(ssl.get(), input, output);
    SSL_set_connect_state(ssl.get());
    Shake();
}

int TlsSession::Authenticate(X509_STORE_CTX* context, void* session) {
    const STACK_OF(X509)* const sent = X509_STORE_CTX_get0_untrusted(context);
    std::vector<Certificate> chain;
    for (int i = 0; i < sk_X509_num(sent); i++) {
        X509* const certificate = sk_X509_value(sent, i);
        X509_up_ref(certificate);
        chain.emplace_back(certificate, &X509_free);
    }
    if (static_cast<TlsSession*>(session)->validate(chain))
        return 1;
    X509_STORE_CTX_set_error(context, X509_V_ERR_APPLICATION_VERIFICATION);
    return 0;
}

void TlsSession::Shake() {
    const int result = SSL_do_handshake(ssl.get());
    if (result != 1 && SSL_get_error(ssl.get(), result) != SSL_ERROR_WANT_READ)
        Fail(SSL_get_verify_result(ssl.get()) == X509_V_OK ? "no TLS session" : "Unknown cert");
}

bool TlsSession::IsHandshakeComplete() const {
    return SSL_is_init_finished(ssl.get()) == 1;
}

bool TlsSession::IsOver() const {
    return (SSL_get_shutdown(ssl.get()) & SSL_RECEIVED_SHUTDOWN) != 0;
}

Bytes TlsSession::Receive(std::span<const std::uint8_t> records) {
    ERR_clear_error();
    BIO_write(input, records.data(), static_cast<int>(records.size()));
    if (!IsHandshakeComplete())
        Shake();
    Bytes plain;
    while (IsHandshakeComplete()) {
        constexpr std::size_t STEP = SSL3_RT_MAX_PLAIN_LENGTH;
        const std::size_t length = plain.size();
        plain.resize(length + STEP);
        const int read = SSL_read(ssl.get(), plain.data() + length, STEP);
        plain.resize(length + static_cast<std::size_t>(std::max(read, 0)));
        if (read > 0)
            continue;
        const int error = SSL_get_error(ssl.get(), read);
        if (error != SSL_ERROR_WANT_READ && error != SSL_ERROR_ZERO_RETURN)
            Fail("the TLS session has failed");
        break;
    }
    return plain;
}

void TlsSession::Send(std::span<const std::uint8_t> plain) {
    ERR_clear_error();
    if (!plain.empty() && SSL_write(ssl.get(), plain.data(), static_cast<int>(plain.size())) <= 0)
        Fail("the TLS session takes no data");
}

Bytes TlsSession::TakeOutput() {
    Bytes bytes(BIO_ctrl_pending(output));
    if (bytes.empty())
        return bytes;
    BIO_read(output, bytes.data(), static_cast<int>(bytes.size()));
    if (isFirstOutput)
        bytes[2] = 3; // OpenSSL gives the record of its greeting an older version than the greeting itself
    isFirstOutput = false;
    return bytes;
}

}
