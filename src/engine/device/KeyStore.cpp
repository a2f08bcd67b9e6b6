#include "engine/device/KeyStore.hpp"

#include "engine/core/Log.hpp"
#include "engine/files/SafeFile.hpp"
#include "engine/records/Cipher.hpp"
#include "engine/records/Digest.hpp"

#include <algorithm>
#include <array>
#include <stdexcept>

namespace {

constexpr std::size_t KEY_SIZE = 32;
const std::string FORM = "1:"; // before each secret

/// The key and its digest. Older versions wrote the key alone.
bool IsKeyText(const std::string& text) {
    const std::string key = text.substr(0, KEY_SIZE);
    return text.size() == KEY_SIZE || text == key + Sha1Text(key);
}

}

std::string KeyStore::Seal(std::string_view secret) const {
    return FORM + ToBase64(::Seal(secret, Key(true)));
}

std::string KeyStore::Open(std::string_view sealed) const {
    if (!HasKey())
        throw std::runtime_error("this device has no key that could open a secret");
    return Unseal(FromBase64(sealed.substr(FORM.size())), Key(false));
}

/// It lies near what it seals: whoever copies the whole folder can open that, too.
std::string KeyStore::Key(bool mayBeNew) const {
    const std::array files{SafeFile(file), SafeFile(SecondFile())};
    std::array<std::optional<std::string>, files.size()> texts;
    bool areRead = true;
    for (std::size_t i = 0; i < files.size(); i++)
        areRead &= Guard("the key store", [&] { texts[i] = files[i].Read(); });
    const auto good = std::ranges::find_if(texts, [](const auto& text) { return text && IsKeyText(*text); });
    std::string key;
    if (good != texts.end()) {
        key = (*good)->substr(0, KEY_SIZE);
    } else if (HasKey() && !(mayBeNew && areRead)) { // one that can't be read now may be whole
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
