#include "engine/text/TextLayout.hpp"

#include "engine/text/Utf8.hpp"

#include <algorithm>

namespace {

/// Characters that may not stand at the start of a line: closing brackets, small kana, marks of sound and punctuation.
constexpr std::u32string_view NOT_FIRST =
    U"、。，．・：；？！゛゜ヽヾゝゞ々ー）］｝〕〉》」』】〟’”…‥ぁぃぅぇぉっゃゅょゎ"
    U"ァィゥェォッャュョヮヵヶ!?,.:;)]}%";
/// Nor at its end: opening brackets.
constexpr std::u32string_view NOT_LAST = U"（［｛〔〈《「『【〝‘“([{";

/// Scripts that break between any two characters.
bool BreaksAnywhere(char32_t character) {
    return (character >= 0x2E80 && character <= 0x9FFF) || (character >= 0xF900 && character <= 0xFAFF) ||
           (character >= 0xFF00 && character <= 0xFFEF) || (character >= 0x20000 && character <= 0x3FFFF);
}

bool MayBreakBetween(char32_t before, char32_t after) {
    if (after == U' ' || after == 0)
        return false; // the space belongs to the line that it ends
    if (NOT_FIRST.find(after) != NOT_FIRST.npos || NOT_LAST.find(before) != NOT_LAST.npos)
        return false;
    return before == U' ' || before == U'-' || BreaksAnywhere(before) || BreaksAnywhere(after);
}

}

/// A glyph before it has a line.
struct TextLayout::Piece {
    ShapedGlyph glyph;
    std::size_t run;
    char32_t character; // 0 for the further glyphs of one character
    float advance;      // in pixels
};

TextLayout::TextLayout(const Font& font, std::vector<TextRun> runsToSet, float width, float lineSpacing,
                       float alignment)
    : runs(std::move(runsToSet)) {
    constexpr float ROUNDING = 0.01f; // a text that was given just the width it asked for must not break
    const std::vector<Piece> pieces = ShapeRuns(font);
    std::size_t lineStart = 0, lastBreak = 0;
    float lineWidth = 0, widthAtBreak = 0;
    for (std::size_t i = 0; i < pieces.size(); i++) {
        const Piece& piece = pieces[i];
        if (piece.character == U'\n') {
            AddLine(font, pieces, lineStart, i, lineSpacing);
            lineStart = lastBreak = i + 1;
            lineWidth = 0;
            continue;
        }
        if (i > lineStart && MayBreakBetween(pieces[i - 1].character, piece.character)) {
            lastBreak = i;
            widthAtBreak = lineWidth;
        }
        const bool isTooLong = lineWidth + piece.advance > width + ROUNDING && piece.character != U' ' && i > lineStart;
        if (isTooLong) {
            const bool isOneWord = lastBreak == lineStart; // broken where it must be
            const std::size_t end = isOneWord ? i : lastBreak;
            AddLine(font, pieces, lineStart, end, lineSpacing);
            lineWidth = isOneWord ? 0 : lineWidth - widthAtBreak;
            lineStart = lastBreak = end;
        }
        lineWidth += piece.advance;
    }
    AddLine(font, pieces, lineStart, pieces.size(), lineSpacing);
    Align(alignment);
}

std::vector<TextLayout::Piece> TextLayout::ShapeRuns(const Font& font) const {
    constexpr float BOLD_WIDTH = 1.0f / 24; // bold is drawn wider, not with a font of its own
    std::vector<Piece> pieces;
    for (std::size_t run = 0; run < runs.size(); run++) {
        const std::string_view text = runs[run].text;
        std::size_t lastOffset = text.npos;
        for (const ShapedGlyph& glyph : font.Shape(text)) {
            const bool isFurther = glyph.textOffset == lastOffset;
            lastOffset = glyph.textOffset;
            const char32_t character = isFurther ? 0 : FirstCharacter(text.substr(glyph.textOffset)).codePoint;
            const bool isSeen = character != U'\n';
            const float advance = (glyph.advance + (runs[run].isBold ? BOLD_WIDTH : 0)) * runs[run].size;
            pieces.push_back({glyph, run, character, isSeen ? advance : 0});
        }
    }
    return pieces;
}

void TextLayout::AddLine(const Font& font, const std::vector<Piece>& pieces, std::size_t first, std::size_t end,
                         float lineSpacing) {
    // An empty line is as high as the text around it.
    const std::size_t nearestRun = pieces.empty() ? 0 : pieces[std::min(first, pieces.size() - 1)].run;
    float largest = runs.empty() ? 0 : runs[nearestRun].size;
    for (std::size_t i = first; i < end; i++)
        largest = std::max(largest, runs[pieces[i].run].size);

    const float height = (font.Ascent() + font.Descent()) * largest;
    TextLine line{glyphs.size(), end - first, 0, size.y, height};
    float x = 0;
    for (std::size_t i = first; i < end; i++) {
        const Piece& piece = pieces[i];
        const float textSize = runs[piece.run].size;
        const float baseLine = -(line.top + font.Ascent() * largest);
        glyphs.push_back({piece.glyph.glyph,
                          {x + piece.glyph.offsetX * textSize, baseLine + piece.glyph.offsetY * textSize},
                          piece.run});
        x += piece.advance;
        if (piece.character != U' ') // spaces at the end take no room
            line.width = x;
    }
    lines.push_back(line);
    size.x = std::max(size.x, line.width);
    size.y += height * lineSpacing;
}

void TextLayout::Align(float alignment) {
    for (const TextLine& line : lines)
        for (std::size_t i = 0; i < line.glyphCount; i++)
            glyphs[line.firstGlyph + i].position.x += (size.x - line.width) * alignment;
}
