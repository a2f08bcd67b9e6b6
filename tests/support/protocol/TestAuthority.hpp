#pragma once

#include "protocol/tls/CertificateValidator.hpp"

#include <openssl/types.h>

#include <memory>
#include <string>

/// Makes certificates, with keys of its own.
class TestAuthority {
public:
    struct Identity {
        std::shared_ptr<EVP_PKEY> key;
        Quillet::Runtime::IO::Certificate certificate;
    };

    struct Wish {
        std::string name = "test";
        std::string alternativeNames; // "DNS:game.test,IP:127.0.0.1"
        bool isAuthority = false;
        int firstDay = -1, lastDay = 1; // from today
    };

    TestAuthority() : TestAuthority(Wish{.name = "authority", .isAuthority = true}) {}
    explicit TestAuthority(const Wish& wish) : self(Make(wish, nullptr)) {}
    /// An authority below another one.
    TestAuthority(const TestAuthority& above, const Wish& wish) : self(Make(wish, &above.self)) {}

    const Quillet::Runtime::IO::Certificate& Certificate() const { return self.certificate; }
    Identity Issue(const Wish& wish) const { return Make(wish, &self); }

    /// What a server with this identity accepts connections with.
    static std::shared_ptr<SSL_CTX> ServerContext(const Identity& identity);

private:
    static Identity Make(const Wish& wish, const Identity* issuer);

    Identity self;
};
