#pragma once

#include "requests/NetworkConfig.hpp"

/// The enciphered file that sends one version of the app to servers of its own. Nothing when it is meant for another
/// version, or when it lacks a server. Throws when it can't be read.
std::optional<NetworkConfig::Servers> ReadReviewFile(const std::string& bytes, const std::string& base64Key,
                                                     const std::string& appVersion);
