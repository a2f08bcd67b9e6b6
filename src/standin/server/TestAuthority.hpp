#pragma once

#include "protocol/tls/CertificateValidator.hpp"

#include <memory>
#include <string>

namespace StandIn {

using TlsContext = std::shared_ptr<SSL_CTX>;

/// Signs the certificates of stand-in servers. It is made up at run time, and only those trust it who are told to.
class TestAuthority {
public:
    using Certificate = Quillet::Runtime::IO::Certificate;

    /// What a certificate says about its owner.
    struct Owner {
        std::string name = "Stand-in server";
        std::string alternativeNames; // "DNS:game.test,IP:127.0.0.1"
        bool isAuthority = false;
        // Whatever the clock says: it may be set right later.
        const char *begins = "19700101000000Z", *ends = "21000101000000Z";
    };

    TestAuthority() : TestAuthority(Owner{.name = "Test authority", .isAuthority = true}) {}
    explicit TestAuthority(const Owner& owner) : self(Make(owner, nullptr)) {}
    /// Signed by another one.
    TestAuthority(const TestAuthority& above, const Owner& owner) : self(Make(owner, &above.self)) {}
    /// One that was written down, with its key.
    explicit TestAuthority(const std::string& pem);
    std::string Pem() const;

    /// What clients have to trust.
    const Certificate& Root() const { return self.certificate; }
    std::string RootPem() const;

    Certificate Issue(const Owner& owner) const { return Make(owner, &self).certificate; }

    /// For a server that shows a new certificate.
    TlsContext Equip(const Owner& owner) const;
    /// For one on this device.
    TlsContext Equip() const { return Equip({.alternativeNames = "DNS:localhost,IP:127.0.0.1"}); }

private:
    struct Identity {
        std::shared_ptr<EVP_PKEY> key;
        Certificate certificate;
    };
    static Identity Make(const Owner& owner, const Identity* issuer);

    Identity self;
};

}
