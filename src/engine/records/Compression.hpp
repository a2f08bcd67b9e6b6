#pragma once

#include <cstddef>
#include <optional>
#include <string>

/// In bytes, of anything that is unpacked. A small file can swell to thousand times its size, and take all memory.
constexpr std::size_t MOST_UNPACKED = std::size_t(64) << 20;

/// As a zlib stream.
std::string Deflate(const std::string& bytes);

/// Nothing when the bytes are no whole zlib stream, or hold too much.
std::optional<std::string> Inflate(const std::string& bytes, std::size_t most = MOST_UNPACKED);
