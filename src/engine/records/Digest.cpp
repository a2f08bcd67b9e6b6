#include "engine/records/Digest.hpp"

#include "engine/records/Cipher.hpp"
#include "engine/text/Ascii.hpp"

#include <openssl/evp.h>

#include <array>
#include <stdexcept>

namespace {

std::string DigestText(std::string_view text, const EVP_MD* kind) {
    std::array<unsigned char, EVP_MAX_MD_SIZE> digest{};
    unsigned size = 0;
    if (!EVP_Digest(text.data(), text.size(), digest.data(), &size, kind, nullptr))
        throw std::runtime_error("the digest is not to be had");
    return ToLower(ToHex({reinterpret_cast<const char*>(digest.data()), size}));
}

}

std::string Md5Text(std::string_view text) {
    return DigestText(text, EVP_md5());
}

std::string Sha1Text(std::string_view text) {
    return DigestText(text, EVP_sha1());
}
