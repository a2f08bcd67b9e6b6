#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

/// Which forms the characters take that Chinese and Japanese share.
enum class FontScript { Japanese, TraditionalChinese };

class Font;

/// A glyph of a shaped text. Lengths are in parts of the font size, so that a text has the same shape at every size.
struct ShapedGlyph {
    const Font* font = nullptr; // which has it
    unsigned glyph = 0;
    std::size_t textOffset = 0; // of the character that it shows
    float advance = 0;
    float offsetX = 0, offsetY = 0;
};

/// Measures text without hinting. It lives as long as the program, and can be used from several threads.
class Font {
public:
    static const Font& Of(FontScript script);

    /// What the font lacks comes from others: players' names hold emoji and all kinds of scripts.
    std::vector<ShapedGlyph> Shape(std::string_view text) const;
    float Ascent() const { return ascent; }
    float Descent() const { return descent; } // below the line, positive
    const std::string& File() const { return file; }
    unsigned Face() const { return face; }

private:
    struct Shaper;
    struct Part {
        const Font* font;
        std::size_t start, end;
    };

    Font(std::string file, unsigned face);

    /// Those that are installed, in the order in which they are asked.
    static const std::vector<Font>& Others();
    bool Has(char32_t character) const;
    const Font& Choose(char32_t character, char32_t next) const;
    std::vector<Part> SplitByFont(std::string_view text) const;
    void ShapePart(std::string_view text, const Part& part, std::vector<ShapedGlyph>& glyphs) const;

    std::string file;
    unsigned face;
    std::shared_ptr<const Shaper> shaper;
    float ascent = 0, descent = 0;
};
