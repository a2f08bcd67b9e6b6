#include "protocol/tls/CertificateValidator.hpp"

#include "protocol/actors/Logger.hpp"
#include "protocol/tls/CertStore.hpp"
#include "protocol/tls/FreeWith.hpp"

#include <openssl/err.h>
#include <openssl/x509v3.h>

#include <algorithm>
#include <stdexcept>

namespace Quillet::Runtime::IO {

namespace {

void FreeStack(STACK_OF(X509) * stack) {
    sk_X509_free(stack); // the certificates in it belong to others
}

using StackPtr = std::unique_ptr<STACK_OF(X509), FreeWith<FreeStack>>;
using StorePtr = std::unique_ptr<X509_STORE, FreeWith<X509_STORE_free>>;
using ContextPtr = std::unique_ptr<X509_STORE_CTX, FreeWith<X509_STORE_CTX_free>>;

bool IsInForce(const X509* certificate) {
    return X509_cmp_current_time(X509_get0_notBefore(certificate)) < 0 &&
           X509_cmp_current_time(X509_get0_notAfter(certificate)) > 0;
}

void CheckOrder(const std::vector<Certificate>& chain) {
    for (std::size_t i = 0; i + 1 < chain.size(); i++)
        if (X509_verify(chain[i].get(), X509_get0_pubkey(chain[i + 1].get())) != 1)
            throw std::runtime_error("certificate " + std::to_string(i) + " is not signed by the next one");
}

/// The name is an address when it reads as one.
bool IsMadeOutTo(const std::string& serverName, const Certificate& certificate) {
    constexpr int NO_ADDRESS = -2;
    const int isAddress = X509_check_ip_asc(certificate.get(), serverName.c_str(), 0);
    if (isAddress != NO_ADDRESS)
        return isAddress == 1;
    return !serverName.empty() &&
           X509_check_host(certificate.get(), serverName.c_str(), 0, X509_CHECK_FLAG_NEVER_CHECK_SUBJECT, nullptr) == 1;
}

/// What speaks against the chain when the last certificate must be signed by the anchor; X509_V_OK when nothing does.
int Verify(const std::vector<Certificate>& chain, const Certificate& anchor) {
    const StorePtr trusted(X509_STORE_new());
    X509_STORE_add_cert(trusted.get(), anchor.get());
    const StackPtr sent(sk_X509_new_null());
    for (const Certificate& certificate : chain)
        sk_X509_push(sent.get(), certificate.get());

    const ContextPtr context(X509_STORE_CTX_new());
    if (X509_STORE_CTX_init(context.get(), trusted.get(), chain.front().get(), sent.get()) != 1)
        throw std::runtime_error("no memory to verify with");
    X509_STORE_CTX_set_default(context.get(), "ssl_server");
    X509_STORE_CTX_set_flags(context.get(), X509_V_FLAG_PARTIAL_CHAIN); // the anchor need not be a root
    return X509_verify_cert(context.get()) == 1 ? X509_V_OK : X509_STORE_CTX_get_error(context.get());
}

/// Several certificates of the store may have the issuer's name, with different keys.
void FindRoot(const std::vector<Certificate>& chain) {
    int error = X509_V_ERR_UNABLE_TO_GET_ISSUER_CERT_LOCALLY;
    for (const Certificate& anchor : CertStore::Certificates()) {
        const bool isIssuer =
            X509_NAME_cmp(X509_get_subject_name(anchor.get()), X509_get_issuer_name(chain.back().get())) == 0;
        if (!isIssuer || !IsInForce(anchor.get()))
            continue;
        error = Verify(chain, anchor);
        if (error == X509_V_OK)
            return;
    }
    throw std::runtime_error(X509_verify_cert_error_string(error));
}

}

bool BCCertificateValidator::Validate(const std::vector<Certificate>& chain,
                                      const std::vector<std::string>& serverNames) {
    try {
        if (chain.empty())
            throw std::runtime_error("no certificate");
        if (std::ranges::none_of(serverNames, [&](const auto& name) { return IsMadeOutTo(name, chain.front()); }))
            throw std::runtime_error("it is made out to another server");
        CheckOrder(chain);
        Logger::Info("last :{0}", {static_cast<std::int64_t>(chain.size() - 1)});
        FindRoot(chain);
        Logger::Info("BCCertificateValidator:found root");
        return true;
    } catch (const std::exception& error) {
        ERR_clear_error();
        Logger::Error("{0}", {error.what()});
        return false;
    }
}

}
