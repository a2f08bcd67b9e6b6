#include "engine/text/TextLayout.hpp"

#include "engine/text/Utf8.hpp"

#include <algorithm>

namespace {

/// Characters that may not stand at the start of a line: closing brackets, small kana, marks of sound and punctuation.
constexpr std::u32string_view NOT_FIRST =
    U"、。，．・：；？！゛゜ヽヾゝゞ々〻ー〜～）］｝〕〉》」』】〗〙〟’”»›…‥％ぁぃぅぇぉっゃゅょゎゕゖ"
    U"ァィゥェォッャュョヮヵヶ｡｣､･ｧｨｩｪｫｬｭｮｯｰﾞﾟ!?,.:;)]}%";
/// Nor at its end: opening brackets and signs of money.
constexpr std::u32string_view NOT_LAST = U"（［｛〔〈《「『【〖〘〝‘“«‹｢([{$¥￥";

bool IsOneOf(std::u32string_view characters, char32_t character) {
    return characters.find(character) != characters.npos;
}

/// Spaces stay at the end of their line, however long it gets.
bool IsSpace(char32_t character) {
    return character == U' ' || character == U'\t' || character == U'\u3000';
}

/// Scripts that break between any two characters, and emoji.
bool BreaksAnywhere(char32_t character) {
    return (character >= 0x2E80 && character <= 0x9FFF) || (character >= 0xF900 && character <= 0xFAFF) ||
           (character >= 0xFF00 && character <= 0xFFEF) || (character >= 0x1F000 && character <= 0x3FFFF);
}

/// `word` is the last character before that is no space: French writes spaces within its quotation marks.
bool MayBreakBetween(char32_t word, char32_t before, char32_t after) {
    const bool isIndent = word == 0;
    if (isIndent || after == 0 || IsSpace(after) || IsOneOf(NOT_FIRST, after) || IsOneOf(NOT_LAST, word))
        return false;
    const bool isNumber = after >= U'0' && after <= U'9'; // behind a minus
    return IsSpace(before) || (before == U'-' && !isNumber) || BreaksAnywhere(before) || BreaksAnywhere(after);
}

/// Where a script breaks between any two signs, none stands alone on the last line: the one before gives some of its
/// own.
std::size_t LeaveCompany(const auto& pieces, std::size_t start, std::size_t end) {
    constexpr std::size_t FEWEST = 3, LONG_LINE = 8; // with the full stop
    std::size_t left = 0;
    while (left < FEWEST && end + left < pieces.size() && pieces[end + left].character != U'\n')
        left++;
    if (left == FEWEST || end - start < LONG_LINE || !BreaksAnywhere(pieces[end].character))
        return end;
    for (std::size_t i = end - (FEWEST - left); i > start; i--)
        if (MayBreakBetween(pieces[i - 1].character, pieces[i - 1].character, pieces[i].character))
            return i;
    return end;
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
    const std::vector<Piece> pieces = ShapeRuns(font);
    if (pieces.empty())
        return; // an empty text takes no room
    std::size_t start = 0, end = FindLineEnd(pieces, start, width);
    AddLine(font, pieces, start, end, lineSpacing);
    while (end < pieces.size()) {
        start = pieces[end].character == U'\n' ? end + 1 : end;
        end = FindLineEnd(pieces, start, width);
        AddLine(font, pieces, start, end, lineSpacing);
    }
    Align(alignment);
}

std::size_t TextLayout::FindLineEnd(const std::vector<Piece>& pieces, std::size_t start, float width) {
    std::size_t lastBreak = start;
    float lineWidth = 0;
    char32_t word = 0;
    for (std::size_t i = start; i < pieces.size(); i++) {
        const char32_t character = pieces[i].character;
        if (character == U'\n')
            return i;
        if (i > start && MayBreakBetween(word, pieces[i - 1].character, character))
            lastBreak = i;
        const bool canEnd = i > start && character != 0 && !IsSpace(character);
        if (canEnd && lineWidth + pieces[i].advance > width + ROUNDING) {
            const bool isOneWord = lastBreak == start;
            breaksWords |= isOneWord;
            return isOneWord ? i : LeaveCompany(pieces, start, lastBreak);
        }
        lineWidth += pieces[i].advance;
        if (character != 0 && !IsSpace(character))
            word = character;
    }
    return pieces.size();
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
            const float boldWidth = runs[run].isBold && glyph.advance > 0 ? BOLD_WIDTH : 0;
            pieces.push_back({glyph, run, character, (glyph.advance + boldWidth) * runs[run].size});
        }
    }
    return pieces;
}

void TextLayout::AddLine(const Font& font, const std::vector<Piece>& pieces, std::size_t first, std::size_t end,
                         float lineSpacing) {
    // An empty line is as high as the text around it.
    float largest = runs[pieces[std::min(first, pieces.size() - 1)].run].size;
    for (std::size_t i = first; i < end; i++)
        largest = std::max(largest, runs[pieces[i].run].size);

    const float height = (font.Ascent() + font.Descent()) * largest;
    const float top = lines.empty() ? 0 : lines.back().top + lines.back().height * lineSpacing;
    TextLine line{glyphs.size(), end - first, 0, top, height};
    float x = 0;
    for (std::size_t i = first; i < end; i++) {
        const Piece& piece = pieces[i];
        const float textSize = runs[piece.run].size;
        const float baseLine = -(line.top + font.Ascent() * largest);
        glyphs.push_back({piece.glyph.font,
                          piece.glyph.glyph,
                          {x + piece.glyph.offsetX * textSize, baseLine + piece.glyph.offsetY * textSize},
                          piece.run});
        x += piece.advance;
        if (!IsSpace(piece.character)) // spaces at the end take no room
            line.width = x;
    }
    lines.push_back(line);
    size.x = std::max(size.x, line.width);
    size.y = std::max(size.y, top + height);
}

void TextLayout::CutTo(float height) {
    const auto bottomOf = [](const TextLine& line) { return line.top + line.height; };
    while (lines.size() > 1 && bottomOf(lines.back()) > height + ROUNDING) {
        glyphs.resize(lines.back().firstGlyph);
        lines.pop_back();
    }
    if (!lines.empty())
        size.y = bottomOf(*std::ranges::max_element(lines, {}, bottomOf));
}

void TextLayout::Align(float alignment) {
    for (const TextLine& line : lines)
        for (std::size_t i = 0; i < line.glyphCount; i++)
            glyphs[line.firstGlyph + i].position.x += (size.x - line.width) * alignment;
}
