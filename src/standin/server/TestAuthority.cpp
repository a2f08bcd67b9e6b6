#include "standin/server/TestAuthority.hpp"

#include <openssl/ec.h>
#include <openssl/err.h>
#include <openssl/pem.h>
#include <openssl/x509v3.h>

#include <stdexcept>

namespace StandIn {

namespace {

/// OpenSSL reports failures by 0 or null.
template <class Result>
Result Check(Result result) {
    if (!result)
        throw std::runtime_error(std::string("TLS: ") + ERR_reason_error_string(ERR_get_error()));
    return result;
}

Key MakeKey() {
    return Key(Check(EVP_EC_gen("P-256")));
}

void AddExtension(X509* certificate, int kind, const std::string& value) {
    const std::unique_ptr<X509_EXTENSION, FreeWith<X509_EXTENSION_free>> extension(
        Check(X509V3_EXT_conf_nid(nullptr, nullptr, kind, value.c_str())));
    Check(X509_add_ext(certificate, extension.get(), -1));
}

Certificate MakeCertificate(EVP_PKEY* key, const char* name, const TestAuthority::Owner& owner) {
    Certificate certificate(Check(X509_new()));
    X509* const x509 = certificate.get();
    X509_set_version(x509, X509_VERSION_3);
    ASN1_INTEGER_set_uint64(X509_get_serialNumber(x509), reinterpret_cast<std::uintptr_t>(x509));
    X509_gmtime_adj(X509_getm_notBefore(x509), owner.validFrom.count());
    X509_gmtime_adj(X509_getm_notAfter(x509), owner.validTo.count());
    Check(X509_set_pubkey(x509, key));
    Check(X509_NAME_add_entry_by_txt(X509_get_subject_name(x509), "CN", MBSTRING_UTF8,
                                     reinterpret_cast<const unsigned char*>(name), -1, -1, 0));
    return certificate;
}

}

TestAuthority::TestAuthority() : key(MakeKey()), root(MakeCertificate(key.get(), "Test authority", {})) {
    Check(X509_set_issuer_name(root.get(), X509_get_subject_name(root.get())));
    AddExtension(root.get(), NID_basic_constraints, "critical,CA:TRUE");
    AddExtension(root.get(), NID_key_usage, "critical,keyCertSign");
    Check(X509_sign(root.get(), key.get(), EVP_sha256()));
}

std::string TestAuthority::RootPem() const {
    const std::unique_ptr<BIO, FreeWith<BIO_free_all>> memory(Check(BIO_new(BIO_s_mem())));
    Check(PEM_write_bio_X509(memory.get(), root.get()));
    char* text = nullptr;
    const long length = BIO_get_mem_data(memory.get(), &text);
    return std::string(text, static_cast<std::size_t>(length));
}

TlsContext TestAuthority::Issue(const Owner& owner) const {
    const Key serverKey = MakeKey();
    const Certificate certificate = MakeCertificate(serverKey.get(), "Stand-in server", owner);
    Check(X509_set_issuer_name(certificate.get(), X509_get_subject_name(root.get())));
    AddExtension(certificate.get(), NID_basic_constraints, "critical,CA:FALSE");
    AddExtension(certificate.get(), NID_subject_alt_name, owner.names);
    Check(X509_sign(certificate.get(), key.get(), EVP_sha256()));

    TlsContext context(Check(SSL_CTX_new(TLS_server_method())), SSL_CTX_free);
    SSL_CTX_set_min_proto_version(context.get(), TLS1_2_VERSION);
    SSL_CTX_set_max_proto_version(context.get(), TLS1_2_VERSION);
    SSL_CTX_set_mode(context.get(), SSL_MODE_ENABLE_PARTIAL_WRITE | SSL_MODE_ACCEPT_MOVING_WRITE_BUFFER);
    Check(SSL_CTX_use_certificate(context.get(), certificate.get()));
    Check(SSL_CTX_use_PrivateKey(context.get(), serverKey.get()));
    return context;
}

}
