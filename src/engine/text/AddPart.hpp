#pragma once

#include <string>
#include <string_view>

/// Puts `between` before the part, unless it is the first.
inline void AddPart(std::string& text, std::string_view between, std::string_view part) {
    if (!text.empty())
        text += between;
    text += part;
}
