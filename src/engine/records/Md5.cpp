#include "engine/records/Md5.hpp"

#include <openssl/evp.h>

#include <array>
#include <stdexcept>

std::string Md5Text(std::string_view text) {
    std::array<unsigned char, EVP_MAX_MD_SIZE> digest{};
    unsigned size = 0;
    if (!EVP_Digest(text.data(), text.size(), digest.data(), &size, EVP_md5(), nullptr))
        throw std::runtime_error("MD5 is not to be had");
    constexpr std::string_view DIGITS = "0123456789abcdef";
    std::string digits;
    for (unsigned i = 0; i < size; i++)
        digits += {DIGITS[digest[i] >> 4], DIGITS[digest[i] & 15]};
    return digits;
}
