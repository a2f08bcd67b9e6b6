#include "engine/device/KeyStore.hpp"

#include "engine/core/Log.hpp"
#include "engine/files/SafeFile.hpp"
#include "engine/records/Cipher.hpp"
#include "engine/records/Digest.hpp"

#include <algorithm>
#include <array>
#include <memory>
#include <openssl/evp.h>
#include <stdexcept>

namespace {

constexpr std::size_t KEY_SIZE = 32;
constexpr std::size_t NONCE_SIZE = 12;
constexpr std::size_t TAG_SIZE = 16;
constexpr std::size_t PREFIX_SIZE = 2;

/// The key and its digest. Older versions wrote the key alone.
bool IsKeyText(const std::string& text) {
    const std::string key = text.substr(0, KEY_SIZE);
    return text.size() == KEY_SIZE || text == key + Sha1Text(key);
}

void Check(int result) {
    if (result != 1)
        throw std::runtime_error("the key store can't seal or open a secret");
}

unsigned char* Bytes(std::string& text) {
    return reinterpret_cast<unsigned char*>(text.data());
}

const unsigned char* Bytes(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}

/// One run of AES-256-GCM.
class Cipher {
public:
    Cipher(const std::string& key, std::string_view nonce, bool isSealing) {
        Check(EVP_CipherInit_ex(context.get(), EVP_aes_256_gcm(), nullptr, Bytes(key), Bytes(nonce), isSealing));
    }

    std::string Run(std::string_view input) {
        std::string output(input.size(), '\0');
        int size = 0;
        Check(EVP_CipherUpdate(context.get(), Bytes(output), &size, Bytes(input), static_cast<int>(input.size())));
        return output;
    }
    std::string Tag() {
        Finish();
        std::string tag(TAG_SIZE, '\0');
        Check(EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_GET_TAG, TAG_SIZE, tag.data()));
        return tag;
    }
    void CheckTag(std::string tag) {
        Check(EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_SET_TAG, TAG_SIZE, tag.data()));
        Finish();
    }

private:
    void Finish() {
        unsigned char nothing[TAG_SIZE];
        int size = 0;
        Check(EVP_CipherFinal_ex(context.get(), nothing, &size));
    }

    std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> context{EVP_CIPHER_CTX_new(), &EVP_CIPHER_CTX_free};
};

}

std::string KeyStore::Seal(std::string_view secret) const {
    const std::string nonce = RandomBytes(NONCE_SIZE);
    Cipher cipher(Key(), nonce, true);
    const std::string hidden = cipher.Run(secret);
    return "1:" + ToBase64(nonce + hidden + cipher.Tag());
}

std::string KeyStore::Open(std::string_view sealed) const {
    if (!HasKey())
        throw std::runtime_error("this device has no key that could open a secret");
    const std::string bytes = FromBase64(sealed.substr(PREFIX_SIZE));
    if (bytes.size() < NONCE_SIZE + TAG_SIZE)
        throw std::runtime_error("a sealed secret is too short");
    const std::string_view all = bytes;
    Cipher cipher(Key(), all.substr(0, NONCE_SIZE), false);
    const std::string secret = cipher.Run(all.substr(NONCE_SIZE, all.size() - NONCE_SIZE - TAG_SIZE));
    cipher.CheckTag(bytes.substr(bytes.size() - TAG_SIZE));
    return secret;
}

/// It lies near what it seals: whoever copies the whole folder can open that, too.
std::string KeyStore::Key() const {
    const std::array files{SafeFile(file), SafeFile(SecondFile())};
    std::array<std::optional<std::string>, files.size()> texts;
    for (std::size_t i = 0; i < files.size(); i++)
        Guard("the key store", [&] { texts[i] = files[i].Read(); });
    const auto good = std::ranges::find_if(texts, [](const auto& text) { return text && IsKeyText(*text); });
    std::string key;
    if (good != texts.end()) {
        key = (*good)->substr(0, KEY_SIZE);
    } else if (HasKey()) {
        throw std::runtime_error("the key store's files are damaged");
    } else {
        key = RandomBytes(KEY_SIZE);
        files[0].Replace(key + Sha1Text(key), false); // a key that can't be kept must seal nothing
        texts[0] = key + Sha1Text(key);
    }
    for (std::size_t i = 0; i < files.size(); i++)
        if (texts[i] != key + Sha1Text(key))
            Guard("the key store", [&] { files[i].Replace(key + Sha1Text(key), false); });
    return key;
}

bool KeyStore::HasKey() const {
    return SafeFile(file).Exists() || SafeFile(SecondFile()).Exists();
}
