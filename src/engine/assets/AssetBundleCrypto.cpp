#include "engine/assets/AssetBundleCrypto.hpp"

#include "engine/core/Content.hpp"
#include "engine/records/Records.hpp"
#include "engine/text/Ascii.hpp"

#include <openssl/evp.h>

#include <memory>
#include <stdexcept>

namespace {

constexpr std::size_t KEY_SIZE = 16;
constexpr int ITERATIONS = 128;

struct KeyFile {
    std::string passPhrase, salt; // the salt in hexadecimal digits
    FIELDS(passPhrase, salt)
};

std::string BytesOf(const std::string& digits) {
    std::string bytes;
    for (std::size_t i = 0; i + 1 < digits.size(); i += 2)
        bytes += char(std::stoi(digits.substr(i, 2), nullptr, 16));
    return bytes;
}

const unsigned char* Data(const std::string& bytes) {
    return reinterpret_cast<const unsigned char*>(bytes.data());
}

}

AssetBundleCrypto::AssetBundleCrypto(const Content& content) {
    const auto file = FromJsonText<KeyFile>(content.Read("bundle-key.json"));
    const std::string salt = BytesOf(file.salt);
    if (PKCS5_PBKDF2_HMAC_SHA1(file.passPhrase.data(), int(file.passPhrase.size()), Data(salt), int(salt.size()),
                               ITERATIONS, int(keyAndStart.size()), keyAndStart.data()) != 1)
        throw std::runtime_error("no key for bundles");
}

bool AssetBundleCrypto::IsCrypto(const std::string& assetBundleName) {
    return ToLower(assetBundleName).find("crypto") != std::string::npos;
}

std::string AssetBundleCrypto::Run(const std::string& bytes, bool isEncrypting) const {
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> cipher(EVP_CIPHER_CTX_new(),
                                                                                 EVP_CIPHER_CTX_free);
    std::string result(bytes.size() + EVP_MAX_BLOCK_LENGTH, '\0');
    auto* const output = reinterpret_cast<unsigned char*>(result.data());
    int length = 0, rest = 0;
    if (EVP_CipherInit_ex(cipher.get(), EVP_aes_128_cbc(), nullptr, keyAndStart.data(), keyAndStart.data() + KEY_SIZE,
                          isEncrypting) != 1 ||
        EVP_CipherUpdate(cipher.get(), output, &length, Data(bytes), int(bytes.size())) != 1 ||
        EVP_CipherFinal_ex(cipher.get(), output + length, &rest) != 1)
        throw std::runtime_error("a bundle isn't enciphered with this key");
    result.resize(std::size_t(length + rest));
    return result;
}
