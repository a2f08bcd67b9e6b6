#pragma once

#include <filesystem>
#include <string>
#include <string_view>

/// Seals short secrets for files, with a key that stays on this device in a file that only its owner reads. A second
/// copy takes its place when it is damaged. When both are, nothing opens any more what they have sealed, and the next
/// secret gets a new key.
class KeyStore {
public:
    explicit KeyStore(std::filesystem::path file) : file(std::move(file)) {}

    /// "1:" and the Base64 of nonce, ciphertext and tag. Makes the key when there is none. Throws when it can't.
    std::string Seal(std::string_view secret) const;
    /// Throws when the text was changed, or sealed on another device.
    std::string Open(std::string_view sealed) const;

    static bool IsSealed(std::string_view text) { return text.starts_with("1:"); }

private:
    std::string Key(bool mayBeNew) const;
    bool HasKey() const;
    std::filesystem::path SecondFile() const { return file.string() + ".2"; }

    std::filesystem::path file;
};
