/*
 * Makes P-256 keys and X.509 certificates with OpenSSL, for servers that show them in TLS. Make
 * does the work for Issue, Equip and the constructors that take an Owner: without an issuer the
 * new certificate signs itself, with one the issuer's key signs it. Pem writes an authority down
 * as text, and the constructor that takes text reads it back. Null or 0 from a call wrapped in
 * Check becomes an exception.
 */
#include "standin/server/TestAuthority.hpp"

#include "protocol/tls/FreeWith.hpp"

#include <openssl/ec.h>
#include <openssl/err.h>
#include <openssl/pem.h>
#include <openssl/ssl.h>
#include <openssl/x509v3.h>

#include <atomic>
#include <ctime>
#include <stdexcept>

using Quillet::Runtime::IO::FreeWith;

namespace StandIn {

namespace {

/// OpenSSL reports failures by 0 or null.
template <class Result>
Result Check(Result result) {
    if (!result)
        throw std::runtime_error(std::string("TLS: ") + ERR_reason_error_string(ERR_get_error()));
    return result;
}

void AddExtension(X509* certificate, int kind, const std::string& value) {
    const std::unique_ptr<X509_EXTENSION, FreeWith<X509_EXTENSION_free>> extension(
        Check(X509V3_EXT_conf_nid(nullptr, nullptr, kind, value.c_str())));
    // The certificate gets a copy, so the extension made here still has to be freed here.
    Check(X509_add_ext(certificate, extension.get(), -1));
}

using Memory = std::unique_ptr<BIO, FreeWith<BIO_free_all>>;

std::string TextIn(const Memory& memory) {
    char* text = nullptr;
    const long length = BIO_get_mem_data(memory.get(), &text);
    // The bytes belong to the memory object, so they are copied before it goes.
    return std::string(text, static_cast<std::size_t>(length));
}

}

TestAuthority::Identity TestAuthority::Make(const Owner& owner, const Identity* issuer) {
    // All authorities of the process share this atomic counter, so threads that call Make at once
    // get different serial numbers.
    static std::atomic<std::int64_t> number = std::time(nullptr); // an authority can live longer than a process
    const Identity made{{Check(EVP_EC_gen("P-256")), EVP_PKEY_free}, {Check(X509_new()), X509_free}};
    X509* const certificate = made.certificate.get();
    X509_set_version(certificate, X509_VERSION_3);
    ASN1_INTEGER_set_int64(X509_get_serialNumber(certificate), number++);
    Check(ASN1_TIME_set_string_X509(X509_getm_notBefore(certificate), owner.begins));
    Check(ASN1_TIME_set_string_X509(X509_getm_notAfter(certificate), owner.ends));
    Check(X509_NAME_add_entry_by_txt(X509_get_subject_name(certificate), "CN", MBSTRING_UTF8,
                                     reinterpret_cast<const unsigned char*>(owner.name.c_str()), -1, -1, 0));
    // Without an issuer the signer is the new certificate itself, so its subject has to be filled
    // in before it is copied as the issuer's name.
    const Identity& signer = issuer ? *issuer : made;
    Check(X509_set_issuer_name(certificate, X509_get_subject_name(signer.certificate.get())));
    Check(X509_set_pubkey(certificate, made.key.get()));
    AddExtension(certificate, NID_basic_constraints, owner.isAuthority ? "critical,CA:TRUE" : "critical,CA:FALSE");
    if (!owner.alternativeNames.empty())
        AddExtension(certificate, NID_subject_alt_name, owner.alternativeNames);
    Check(X509_sign(certificate, signer.key.get(), EVP_sha256()));
    return made;
}

std::string TestAuthority::RootPem() const {
    const Memory memory(Check(BIO_new(BIO_s_mem())));
    Check(PEM_write_bio_X509(memory.get(), Root().get()));
    return TextIn(memory);
}

TestAuthority::TestAuthority(const std::string& pem) {
    const Memory memory(Check(BIO_new_mem_buf(pem.data(), static_cast<int>(pem.size()))));
    // Both reads move forward through the same memory and skip blocks of other kinds, so the
    // certificate has to stand before the key, as Pem writes them.
    self.certificate = {Check(PEM_read_bio_X509(memory.get(), nullptr, nullptr, nullptr)), X509_free};
    self.key = {Check(PEM_read_bio_PrivateKey(memory.get(), nullptr, nullptr, nullptr)), EVP_PKEY_free};
}

std::string TestAuthority::Pem() const {
    const Memory memory(Check(BIO_new(BIO_s_mem())));
    Check(PEM_write_bio_PrivateKey(memory.get(), self.key.get(), nullptr, nullptr, 0, nullptr, nullptr));
    return RootPem() + TextIn(memory);
}

TlsContext TestAuthority::Equip(const Owner& owner) const {
    const Identity server = Make(owner, &self);
    TlsContext context(Check(SSL_CTX_new(TLS_server_method())), SSL_CTX_free);
    // SSL_write may now return after a part of the data, and the call that goes on may pass the
    // same bytes at another address.
    SSL_CTX_set_mode(context.get(), SSL_MODE_ENABLE_PARTIAL_WRITE | SSL_MODE_ACCEPT_MOVING_WRITE_BUFFER);
    // The context takes its own references to certificate and key, so they outlive the local
    // server.
    Check(SSL_CTX_use_certificate(context.get(), server.certificate.get()));
    Check(SSL_CTX_use_PrivateKey(context.get(), server.key.get()));
    return context;
}

}
