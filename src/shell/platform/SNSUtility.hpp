#pragma once

#include <string>

/// Hides the identifiers of outside services in the app's files. The phrase and the salt for it are settings of the
/// build.
struct SNSUtility {
    static std::string Encrypto(const std::string& text);
    /// What isn't enciphered is returned as it is.
    static std::string Decrypto(const std::string& text);
};
