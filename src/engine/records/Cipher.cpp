#include "engine/records/Cipher.hpp"

#include <charconv>
#include <cstdint>
#include <memory>
#include <openssl/evp.h>
#include <openssl/rand.h>
#include <stdexcept>

namespace {

void Check(bool isOk, const char* fault) {
    if (!isOk)
        throw std::runtime_error(fault);
}

unsigned char* Bytes(std::string& text) {
    return reinterpret_cast<unsigned char*>(text.data());
}

const unsigned char* Bytes(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}

const EVP_CIPHER* Kind(std::size_t keySize, bool isChained) {
    if (keySize == 16)
        return isChained ? EVP_aes_128_cbc() : EVP_aes_128_ecb();
    Check(keySize == 32, "no key of this size");
    return isChained ? EVP_aes_256_cbc() : EVP_aes_256_ecb();
}

class Context : public std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> {
public:
    Context() : unique_ptr(EVP_CIPHER_CTX_new(), &EVP_CIPHER_CTX_free) {}
};

constexpr std::size_t KEY_SIZE = 32, NONCE_SIZE = 12, TAG_SIZE = 16; // of what is sealed

/// The tag is what shows changes: written when it seals, else compared.
std::string RunSealed(std::string_view bytes, const std::string& key, std::string_view nonce, std::string& tag,
                      bool isSealing) {
    Check(key.size() == KEY_SIZE, "no key of this size");
    const Context cipher;
    std::string output(bytes.size() + TAG_SIZE, '\0');
    int length = 0, rest = 0;
    const auto exchangeTag = [&](int direction) {
        return EVP_CIPHER_CTX_ctrl(cipher.get(), direction, int(TAG_SIZE), tag.data()) == 1;
    };
    const bool isOk =
        EVP_CipherInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, Bytes(std::string_view(key)), Bytes(nonce),
                          isSealing) == 1 &&
        EVP_CipherUpdate(cipher.get(), Bytes(output), &length, Bytes(bytes), static_cast<int>(bytes.size())) == 1 &&
        (isSealing || exchangeTag(EVP_CTRL_GCM_SET_TAG)) &&
        EVP_CipherFinal_ex(cipher.get(), Bytes(output) + length, &rest) == 1 &&
        (!isSealing || exchangeTag(EVP_CTRL_GCM_GET_TAG));
    Check(isOk, "not sealed with this key, or changed since");
    output.resize(bytes.size());
    return output;
}

std::string Run(std::string_view bytes, const std::string& key, const std::string& vector, bool isEnciphering) {
    constexpr std::size_t BLOCK = 16;
    Check(vector.empty() || vector.size() == BLOCK, "no vector of this size");
    const Context cipher;
    std::string output(bytes.size() + BLOCK, '\0');
    int length = 0, rest = 0;
    const bool isOk =
        EVP_CipherInit_ex(cipher.get(), Kind(key.size(), !vector.empty()), nullptr, Bytes(std::string_view(key)),
                          vector.empty() ? nullptr : Bytes(std::string_view(vector)), isEnciphering) == 1 &&
        EVP_CipherUpdate(cipher.get(), Bytes(output), &length, Bytes(bytes), static_cast<int>(bytes.size())) == 1 &&
        EVP_CipherFinal_ex(cipher.get(), Bytes(output) + length, &rest) == 1;
    Check(isOk, "not enciphered with this key");
    output.resize(static_cast<std::size_t>(length + rest));
    return output;
}

}

std::string ToBase64(std::string_view bytes) {
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0'); // the encoder ends it with a zero
    text.resize(static_cast<std::size_t>(EVP_EncodeBlock(Bytes(text), Bytes(bytes), static_cast<int>(bytes.size()))));
    return text;
}

std::string FromBase64(std::string_view text) {
    std::string bytes(text.size() / 4 * 3, '\0');
    Check(text.size() % 4 == 0 && EVP_DecodeBlock(Bytes(bytes), Bytes(text), static_cast<int>(text.size())) >= 0,
          "no Base64");
    for (int padding = 0; padding < 2 && text.ends_with('='); padding++) { // the decoder counts it as zeros
        text.remove_suffix(1);
        bytes.pop_back();
    }
    return bytes;
}

std::string ToHex(std::string_view bytes) {
    constexpr std::string_view DIGITS = "0123456789ABCDEF";
    std::string text;
    for (const char byte : bytes)
        text += {DIGITS[static_cast<unsigned char>(byte) >> 4], DIGITS[static_cast<unsigned char>(byte) & 15]};
    return text;
}

std::optional<std::string> FromHex(std::string_view digits) {
    std::string bytes(digits.size() / 2, '\0');
    for (std::size_t i = 0; i < bytes.size(); i++) {
        const char* const pair = &digits[2 * i];
        std::uint8_t byte = 0;
        if (std::from_chars(pair, pair + 2, byte, 16).ptr != pair + 2)
            return std::nullopt;
        bytes[i] = static_cast<char>(byte);
    }
    return digits.size() % 2 == 0 ? std::optional(std::move(bytes)) : std::nullopt;
}

std::string RandomBytes(std::size_t size) {
    std::string bytes(size, '\0');
    Check(RAND_bytes(Bytes(bytes), static_cast<int>(size)) == 1, "no random bytes are to be had");
    return bytes;
}

std::string DeriveBytes(std::string_view phrase, std::string_view salt, int rounds, std::size_t size) {
    std::string bytes(size, '\0');
    Check(PKCS5_PBKDF2_HMAC_SHA1(phrase.data(), static_cast<int>(phrase.size()), Bytes(salt),
                                 static_cast<int>(salt.size()), rounds, static_cast<int>(size), Bytes(bytes)) == 1,
          "no key can be derived");
    return bytes;
}

std::string Encipher(std::string_view bytes, const std::string& key, const std::string& vector) {
    return Run(bytes, key, vector, true);
}

std::string Decipher(std::string_view bytes, const std::string& key, const std::string& vector) {
    return Run(bytes, key, vector, false);
}

std::string Seal(std::string_view secret, const std::string& key) {
    const std::string nonce = RandomBytes(NONCE_SIZE);
    std::string tag(TAG_SIZE, '\0');
    const std::string hidden = RunSealed(secret, key, nonce, tag, true);
    return nonce + hidden + tag;
}

std::string Unseal(std::string_view sealed, const std::string& key) {
    Check(sealed.size() >= NONCE_SIZE + TAG_SIZE, "a sealed secret is too short");
    std::string tag(sealed.substr(sealed.size() - TAG_SIZE));
    return RunSealed(sealed.substr(NONCE_SIZE, sealed.size() - NONCE_SIZE - TAG_SIZE), key,
                     sealed.substr(0, NONCE_SIZE), tag, false);
}
