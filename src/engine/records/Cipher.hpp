#pragma once

#include <optional>
#include <string>
#include <string_view>

// Keys and secrets as bytes in strings. What can't be done throws.

std::string ToBase64(std::string_view bytes);
std::string FromBase64(std::string_view text);
/// In capital digits.
std::string ToHex(std::string_view bytes);
/// Of large or small digits. Nothing when the text has others, or an odd number of them.
std::optional<std::string> FromHex(std::string_view digits);

/// From the source for keys.
std::string RandomBytes(std::size_t size);
/// PBKDF2 with HMAC-SHA1.
std::string DeriveBytes(std::string_view phrase, std::string_view salt, int rounds, std::size_t size);

// AES with a key of 16 or 32 bytes, in blocks that each depend on the one before. Without a vector each stands alone.
std::string Encipher(std::string_view bytes, const std::string& key, const std::string& vector);
std::string Decipher(std::string_view bytes, const std::string& key, const std::string& vector);

/// AES-256-GCM with a key of 32 bytes: it shows when anything in it was changed.
std::string Seal(std::string_view secret, const std::string& key);
std::string Unseal(std::string_view sealed, const std::string& key);
