#include "protocol/tls/CertStore.hpp"

#include "protocol/actors/Logger.hpp"
#include "protocol/tls/FreeWith.hpp"

#include <openssl/err.h>
#include <openssl/pem.h>
#include <openssl/x509.h>

#include <algorithm>
#include <mutex>

namespace Quillet::Runtime::IO {

namespace {

struct Store {
    std::mutex mutex;
    std::vector<Certificate> certificates;
};

/// Never destroyed: connections may look into it until the process ends.
Store& TheStore() {
    static Store* const store = new Store;
    return *store;
}

}

std::vector<Certificate> CertStore::Certificates() {
    Store& store = TheStore();
    const std::lock_guard lock(store.mutex);
    return store.certificates;
}

void CertStore::Add(Certificate certificate) {
    Store& store = TheStore();
    const std::lock_guard lock(store.mutex);
    const auto isSame = [&](const Certificate& other) { return X509_cmp(other.get(), certificate.get()) == 0; };
    if (std::ranges::none_of(store.certificates, isSame))
        store.certificates.push_back(std::move(certificate));
}

void CertStore::AddAll(const std::string& pem) {
    constexpr std::string_view BEGIN = "-----BEGIN ";
    std::size_t next = 0;
    for (std::size_t begin = pem.find(BEGIN); begin != pem.npos; begin = next) { // each alone: one may be damaged
        next = pem.find(BEGIN, begin + BEGIN.size());
        const std::string_view text = std::string_view(pem).substr(begin, next - begin);
        const std::unique_ptr<BIO, FreeWith<BIO_free>> source(
            BIO_new_mem_buf(text.data(), static_cast<int>(text.size())));
        if (X509* const certificate = PEM_read_bio_X509(source.get(), nullptr, nullptr, nullptr))
            Add({certificate, &X509_free});
        else if (ERR_GET_REASON(ERR_peek_last_error()) != PEM_R_NO_START_LINE) // which is how another thing reads
            Logger::Error("Certification adding error:{0}", {ERR_reason_error_string(ERR_peek_last_error())});
        ERR_clear_error();
    }
}

}

void CALoader::load(const Content& content) {
    Quillet::Runtime::IO::CertStore::AddAll(content.Read("trusted-roots.pem"));
}
