#pragma once

#include <algorithm>
#include <string>

/// Names of files, bundles and headers: letters beyond "z" stay as they are, whatever the culture.
inline std::string ToLower(std::string text) {
    std::ranges::transform(text, text.begin(), [](char letter) {
        return letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter - 'A' + 'a') : letter;
    });
    return text;
}

inline std::string ToUpper(std::string text) {
    std::ranges::transform(text, text.begin(), [](char letter) {
        return letter >= 'a' && letter <= 'z' ? static_cast<char>(letter - 'a' + 'A') : letter;
    });
    return text;
}

/// Without the white space around it.
inline std::string Trimmed(const std::string& text) {
    constexpr const char* SPACE = " \t\r\n";
    const std::size_t first = text.find_first_not_of(SPACE);
    return first == text.npos ? "" : text.substr(first, text.find_last_not_of(SPACE) + 1 - first);
}
