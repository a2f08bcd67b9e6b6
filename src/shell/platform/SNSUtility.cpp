#include "shell/platform/SNSUtility.hpp"

#include "engine/records/Cipher.hpp"

#include <stdexcept>

namespace {

struct Key {
    static constexpr std::size_t SIZE = 16;
    static constexpr int ROUNDS = 128;

    std::string bytes = DeriveBytes(SERVICE_PHRASE, SERVICE_SALT, ROUNDS, 2 * SIZE);
    std::string key = bytes.substr(0, SIZE), vector = bytes.substr(SIZE);
};

}

std::string SNSUtility::Encrypto(const std::string& text) {
    const Key key;
    return ToBase64(Encipher(text, key.key, key.vector));
}

std::string SNSUtility::Decrypto(const std::string& text) {
    try {
        const Key key;
        return Decipher(FromBase64(text), key.key, key.vector);
    } catch (const std::runtime_error&) {
        return text;
    }
}
