#pragma once

#include <array>
#include <string>

class Content;

/// The cipher of bundles that lie enciphered on the device too. The content's file "bundle-key.json", which the
/// bundles' packer reads as well, holds the pass phrase and the salt.
class AssetBundleCrypto {
public:
    explicit AssetBundleCrypto(const Content& content);

    static bool IsCrypto(const std::string& assetBundleName);

    std::string Encrypt(const std::string& bytes) const { return Run(bytes, true); }
    /// Throws when the bytes weren't enciphered with this key.
    std::string Decrypt(const std::string& bytes) const { return Run(bytes, false); }

private:
    std::string Run(const std::string& bytes, bool isEncrypting) const;

    std::array<unsigned char, 32> keyAndStart{};
};
