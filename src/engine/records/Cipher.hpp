#pragma once

#include <string>
#include <string_view>

// Keys and secrets as bytes in strings. All of them throw when something can't be done.

std::string ToBase64(std::string_view bytes);
std::string FromBase64(std::string_view text);
/// In capital digits.
std::string ToHex(std::string_view bytes);

/// From the source for keys.
std::string RandomBytes(std::size_t size);
/// PBKDF2 with HMAC-SHA1.
std::string DeriveBytes(std::string_view phrase, std::string_view salt, int rounds, std::size_t size);

// AES with a key of 16 or 32 bytes, in blocks that each depend on the one before. Without a vector each stands alone.
std::string Encipher(std::string_view bytes, const std::string& key, const std::string& vector);
std::string Decipher(std::string_view bytes, const std::string& key, const std::string& vector);
