#include "engine/drawing/GlyphAtlas.hpp"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace {

constexpr int SIZE = 2048; // of each side
constexpr int WHITE_SIZE = 4;
constexpr int GAP = 1;       // between glyphs, which would else shine into each other
constexpr float FINEST = 64; // FreeType counts in parts of a pixel

int InFinest(float pixels) {
    return static_cast<int>(std::lround(pixels * FINEST));
}

}

struct GlyphAtlas::Fonts {
    FT_Library library = nullptr;
    std::map<FontScript, FT_Face> faces;

    Fonts() {
        if (FT_Init_FreeType(&library) != 0)
            throw std::runtime_error("FreeType doesn't start");
    }
    Fonts(const Fonts&) = delete;
    Fonts& operator=(const Fonts&) = delete;
    ~Fonts() { FT_Done_FreeType(library); }

    FT_Face Get(FontScript script) {
        FT_Face& face = faces[script];
        const Font& font = Font::Of(script);
        if (!face && FT_New_Face(library, font.File().c_str(), font.Face(), &face) != 0)
            throw std::runtime_error("can't draw with the font " + font.File());
        return face;
    }
};

GlyphAtlas::GlyphAtlas() {
    Clear();
}

GlyphAtlas::~GlyphAtlas() = default;

void GlyphAtlas::Clear() {
    glyphs.clear();
    pixels.assign(std::size_t{SIZE} * SIZE, 0);
    for (int row = 0; row < WHITE_SIZE; row++)
        std::fill_n(pixels.begin() + row * SIZE, WHITE_SIZE, std::uint8_t{255});
    next = {WHITE_SIZE + GAP, 0};
    rowHeight = WHITE_SIZE;
    changedFrom = 0;
    changedTo = SIZE;
    generation++;
}

Vector2 GlyphAtlas::WhiteSpot() const {
    constexpr float MIDDLE = WHITE_SIZE / 2.0f / SIZE;
    return {MIDDLE, MIDDLE};
}

const GlyphPicture* GlyphAtlas::Find(unsigned glyph, const Look& look) {
    const Key key{glyph, look.script, InFinest(look.pixels), look.isBold, look.isItalic};
    auto found = glyphs.find(key);
    if (found == glyphs.end()) {
        const std::optional<GlyphPicture> drawn = Draw(glyph, look); // may clear them all
        found = glyphs.emplace(key, drawn).first;
    }
    return found->second ? &*found->second : nullptr;
}

std::optional<GlyphPicture> GlyphAtlas::Draw(unsigned glyph, const Look& look) {
    constexpr FT_Pos BOLD_PARTS = 24; // of the size: as much wider as the text is laid out
    constexpr FT_Fixed SLANT = 0x3600, ONE = 0x10000;
    if (!fonts)
        fonts = std::make_unique<Fonts>();
    const FT_Face face = fonts->Get(look.script);
    FT_Set_Char_Size(face, 0, InFinest(look.pixels), 0, 0);
    if (FT_Load_Glyph(face, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0)
        return {};
    FT_Outline& outline = face->glyph->outline;
    if (look.isBold)
        FT_Outline_Embolden(&outline, InFinest(look.pixels) / BOLD_PARTS);
    if (look.isItalic) {
        const FT_Matrix slanted{ONE, SLANT, 0, ONE};
        FT_Outline_Transform(&outline, &slanted);
    }
    if (FT_Render_Glyph(face->glyph, FT_RENDER_MODE_NORMAL) != 0)
        return {};
    const FT_Bitmap& bitmap = face->glyph->bitmap;
    const int width = static_cast<int>(bitmap.width), height = static_cast<int>(bitmap.rows);
    if (width == 0 || height == 0 || width > SIZE - WHITE_SIZE - GAP || height > SIZE)
        return {};

    const Room room = FindRoom(width, height);
    for (int row = 0; row < height; row++) // textures begin with their lowest row
        std::copy_n(bitmap.buffer + (height - 1 - row) * bitmap.pitch, width,
                    pixels.begin() + (room.y + row) * SIZE + room.x);
    changedFrom = std::min(changedFrom, room.y);
    changedTo = std::max(changedTo, room.y + height);

    const Vector2 size{static_cast<float>(width), static_cast<float>(height)};
    const Vector2 corner{static_cast<float>(face->glyph->bitmap_left),
                         static_cast<float>(face->glyph->bitmap_top - height)};
    const Vector2 place{static_cast<float>(room.x), static_cast<float>(room.y)};
    return GlyphPicture{{corner, size}, {place / SIZE, size / SIZE}};
}

GlyphAtlas::Room GlyphAtlas::FindRoom(int width, int height) {
    if (next.x + width > SIZE) {
        next = {0, next.y + rowHeight + GAP};
        rowHeight = 0;
    }
    if (next.y + height > SIZE)
        Clear();
    const Room room = next;
    next.x += width + GAP;
    rowHeight = std::max(rowHeight, height);
    return room;
}

const Texture& GlyphAtlas::Picture() {
    if (!texture)
        texture = std::make_unique<Texture>(SIZE, SIZE, Texture::Format::Alpha);
    if (changedFrom < changedTo)
        texture->Change(0, changedFrom, SIZE, changedTo - changedFrom, pixels.data() + changedFrom * SIZE);
    changedFrom = SIZE;
    changedTo = 0;
    return *texture;
}
