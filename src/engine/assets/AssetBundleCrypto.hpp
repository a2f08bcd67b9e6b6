#pragma once

#include <string>

class Content;

/// The cipher of bundles that lie enciphered on the device too. The content's file "bundle-key.json", which the
/// bundles' packer reads as well, holds the pass phrase and the salt.
class AssetBundleCrypto {
public:
    explicit AssetBundleCrypto(const Content& content);

    static bool IsCrypto(const std::string& assetBundleName);

    std::string Encrypt(const std::string& bytes) const;
    /// Throws when the bytes weren't enciphered with this key.
    std::string Decrypt(const std::string& bytes) const;

private:
    std::string key, vector;
};
