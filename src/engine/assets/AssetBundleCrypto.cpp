/*
 * Derives a key and a vector from the content's key file once, then uses the same pair for every
 * call of Encrypt and Decrypt.
 */
#include "engine/assets/AssetBundleCrypto.hpp"

#include "engine/files/Content.hpp"
#include "engine/records/Cipher.hpp"
#include "engine/records/Records.hpp"
#include "engine/text/Ascii.hpp"

namespace {

struct KeyFile {
    std::string passPhrase, salt; // the salt in hexadecimal digits
    FIELDS(passPhrase, salt)
};

}

AssetBundleCrypto::AssetBundleCrypto(const Content& content) {
    constexpr std::size_t SIZE = 16;
    constexpr int ROUNDS = 128;
    const auto file = FromJsonText<KeyFile>(content.Read("bundle-key.json"));
    // One derivation gives 32 bytes: the first 16 are the key, the other 16 the vector. value()
    // throws when the salt can't be read as hexadecimal.
    const std::string bytes = DeriveBytes(file.passPhrase, FromHex(file.salt).value(), ROUNDS, 2 * SIZE);
    key = bytes.substr(0, SIZE);
    vector = bytes.substr(SIZE);
}

bool AssetBundleCrypto::IsCrypto(const std::string& assetBundleName) {
    // The word may stand anywhere in the name, in upper or lower case.
    return ToLower(assetBundleName).find("crypto") != std::string::npos;
}

std::string AssetBundleCrypto::Encrypt(const std::string& bytes) const {
    return Encipher(bytes, key, vector);
}

std::string AssetBundleCrypto::Decrypt(const std::string& bytes) const {
    return Decipher(bytes, key, vector);
}
