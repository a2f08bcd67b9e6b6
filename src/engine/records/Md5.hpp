#pragma once

#include <string>
#include <string_view>

/// The MD5 of a text in 32 small hexadecimal digits: files are named by it, here and on the data server.
std::string Md5Text(std::string_view text);
