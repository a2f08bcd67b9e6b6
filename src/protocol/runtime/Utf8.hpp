#pragma once

#include <cstddef>
#include <string>
#include <string_view>

namespace Quillet::Runtime {

/// The first UTF-16 units of a text. Where the cut splits a pair, the half that is left becomes U+FFFD.
std::string CutToUtf16Units(std::string_view text, std::size_t limit);

/// U+FFFD in place of what is not valid UTF-8.
std::string ReplaceInvalidUtf8(std::string_view bytes);

}
