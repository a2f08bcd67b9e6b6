#pragma once

#include <openssl/ssl.h>

#include <chrono>
#include <memory>
#include <string>

namespace StandIn {

template <auto FREE>
struct FreeWith {
    void operator()(auto* object) const { FREE(object); }
};
using Certificate = std::unique_ptr<X509, FreeWith<X509_free>>;
using Key = std::unique_ptr<EVP_PKEY, FreeWith<EVP_PKEY_free>>;
using TlsContext = std::shared_ptr<SSL_CTX>;

/// Signs the certificates of stand-in servers. It is made up at run time, and only tests and local runs trust it.
class TestAuthority {
public:
    TestAuthority();

    /// What clients have to trust, in PEM form.
    std::string RootPem() const;

    /// What a certificate says about its owner.
    struct Owner {
        std::string names = "DNS:localhost,IP:127.0.0.1";
        std::chrono::seconds validFrom = -std::chrono::hours(24), validTo = std::chrono::hours(24); // from now on
    };

    /// For a server that shows a new certificate.
    TlsContext Issue(const Owner& owner) const;
    TlsContext Issue() const { return Issue(Owner()); }

private:
    Key key;
    Certificate root;
};

}
