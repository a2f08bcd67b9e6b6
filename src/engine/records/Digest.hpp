#pragma once

#include <string>
#include <string_view>

// The digest of a text in small hexadecimal digits.

/// Files are named by it, here and on the data server.
std::string Md5Text(std::string_view text);

std::string Sha1Text(std::string_view text);
