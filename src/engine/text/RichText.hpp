#pragma once

#include "engine/math/Vector.hpp"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// A piece of text that looks the same from its start to its end.
struct TextRun {
    std::string text;
    float size = 0;             // in pixels
    std::optional<Color> color; // that of the whole text when not given
    bool isBold = false, isItalic = false;

    friend bool operator==(const TextRun&, const TextRun&) = default;
};

/// Reads the tags <color=#RRGGBB>, <color=red>, <size=30>, <b> and <i>, which can stand in each other. What is not a
/// tag, or is never closed, is shown as it stands.
std::vector<TextRun> ParseRichText(std::string_view text, const TextRun& base);

/// "#RRGGBB", "#RRGGBBAA" or one of a few names.
std::optional<Color> ParseColor(std::string_view text);
