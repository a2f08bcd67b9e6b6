#pragma once

#include <openssl/types.h>

#include <memory>
#include <string>
#include <vector>

namespace Quillet::Runtime::IO {

using Certificate = std::shared_ptr<X509>;

/// Decides whether a server is the one that the client wants to talk to.
class CertificateValidator {
public:
    virtual ~CertificateValidator() = default;

    /// Takes the certificates in the order in which the server sent them, its own first, and the name or address that
    /// it must have. Never throws.
    virtual bool Validate(const std::vector<Certificate>& chain, const std::string& serverName) = 0;
};

/// Trusts a chain in which each certificate is signed by the next, and the last by one of the store's. All of them must
/// be in force, and the first must be made out to the server's name.
class BCCertificateValidator : public CertificateValidator {
public:
    bool Validate(const std::vector<Certificate>& chain, const std::string& serverName) override;
};

}
