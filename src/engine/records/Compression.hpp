#pragma once

#include <optional>
#include <string>

/// As a zlib stream.
std::string Deflate(const std::string& bytes);

/// Nothing when the bytes are no whole zlib stream.
std::optional<std::string> Inflate(const std::string& bytes);
