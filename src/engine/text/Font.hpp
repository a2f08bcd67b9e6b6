#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

/// Which forms the characters take that Chinese and Japanese share.
enum class FontScript { Japanese, TraditionalChinese };

/// A glyph of a shaped text. Lengths are in parts of the font size, so that a text has the same shape at every size.
struct ShapedGlyph {
    unsigned glyph = 0;
    std::size_t textOffset = 0; // of the character that it shows
    float advance = 0;
    float offsetX = 0, offsetY = 0;
};

/// Measures text without hinting. It lives as long as the program, and can be used from several threads.
class Font {
public:
    static const Font& Of(FontScript script);

    std::vector<ShapedGlyph> Shape(std::string_view text) const;
    float Ascent() const { return ascent; }
    float Descent() const { return descent; } // below the line, positive
    const std::string& File() const { return file; }
    unsigned Face() const { return face; }

private:
    struct Shaper;

    Font(std::string file, unsigned face);

    std::string file;
    unsigned face;
    std::shared_ptr<const Shaper> shaper;
    float ascent = 0, descent = 0;
};
