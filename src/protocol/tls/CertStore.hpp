#pragma once

#include "engine/files/Content.hpp"
#include "protocol/tls/CertificateValidator.hpp"

namespace Quillet::Runtime::IO {

/// The certificates that the process trusts.
class CertStore {
public:
    static std::vector<Certificate> Certificates();
    /// Unless it is there already.
    static void Add(Certificate certificate);
    /// Those of a text in PEM form.
    static void AddAll(const std::string& pem);
};

}

/// The public authorities that the servers' certificates come from.
class CALoader {
public:
    /// Before the first connection.
    static void load(const Content& content);
};
