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

    /// Takes the certificates in the order in which the server sent them, its own first, and the names and addresses of
    /// which it must have one. Never throws.
    virtual bool Validate(const std::vector<Certificate>& chain, const std::vector<std::string>& serverNames) = 0;
};

/// Trusts a chain in which each certificate is signed by the next, and the last by one of the store's. All of them must
/// be in force, and the first must be made out to a name of the server.
class BCCertificateValidator : public CertificateValidator {
public:
    bool Validate(const std::vector<Certificate>& chain, const std::vector<std::string>& serverNames) override;
};

}
