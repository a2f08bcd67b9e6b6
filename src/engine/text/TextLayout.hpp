#pragma once

#include "engine/text/Font.hpp"
#include "engine/text/RichText.hpp"

#include <limits>

/// A glyph at its place, from the top left corner of the text. The y axis grows upwards.
struct PlacedGlyph {
    const Font* font = nullptr;
    unsigned glyph = 0;
    Vector2 position; // on the base line
    std::size_t run = 0;
};

struct TextLine {
    std::size_t firstGlyph = 0, glyphCount = 0;
    float width = 0;
    float top = 0, height = 0; // from the top of the text, downwards
};

/// Text in lines.
class TextLayout {
public:
    /// A text that was given just the room it asked for must fit, whatever was added and taken off in between.
    static constexpr float ROUNDING = 0.01f;
    static constexpr float NO_LIMIT = std::numeric_limits<float>::infinity();

    /// Breaks lines that are longer than the width. The alignment is that of the lines among each other: 0 left, 1
    /// right.
    TextLayout(const Font& font, std::vector<TextRun> runs, float width = NO_LIMIT, float lineSpacing = 1,
               float alignment = 0);

    /// Leaves out the lines that lie below a height, but never the first.
    void CutTo(float height);

    Vector2 Size() const { return size; }
    bool BreaksWords() const { return breaksWords; } // where one is longer than the width
    const std::vector<TextRun>& Runs() const { return runs; }
    const std::vector<PlacedGlyph>& Glyphs() const { return glyphs; }
    const std::vector<TextLine>& Lines() const { return lines; }

private:
    struct Piece;

    std::vector<Piece> ShapeRuns(const Font& font) const;
    std::size_t FindLineEnd(const std::vector<Piece>& pieces, std::size_t start, float width);
    void AddLine(const Font& font, const std::vector<Piece>& pieces, std::size_t first, std::size_t end,
                 float lineSpacing);
    void Align(float alignment);

    std::vector<TextRun> runs;
    std::vector<PlacedGlyph> glyphs;
    std::vector<TextLine> lines;
    Vector2 size;
    bool breaksWords = false;
};
