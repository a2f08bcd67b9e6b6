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

constexpr std::uint8_t FULL = 255;
constexpr std::array<std::uint8_t, 4> UNSEEN{FULL, FULL, FULL, 0}; // white, or the edges of glyphs would darken

int InFinest(float pixels) {
    return static_cast<int>(std::lround(pixels * FINEST));
}

}

/// A glyph as it is to lie in the atlas, its lowest row first.
struct GlyphAtlas::Drawing {
    int width = 0, height = 0;
    std::vector<Pixel> pixels;
    Rect place;
    bool hasColors = false;
};

/// Draws glyphs of all fonts.
struct GlyphAtlas::Fonts {
    FT_Library library = nullptr;
    std::map<const Font*, FT_Face> faces;

    Fonts() {
        if (FT_Init_FreeType(&library) != 0)
            throw std::runtime_error("FreeType doesn't start");
    }
    Fonts(const Fonts&) = delete;
    Fonts& operator=(const Fonts&) = delete;
    ~Fonts() { FT_Done_FreeType(library); }

    Drawing Draw(unsigned glyph, const Look& look) {
        const FT_Face face = Get(*look.font);
        return FT_IS_SCALABLE(face) ? DrawOutline(face, glyph, look) : ShrinkPicture(face, glyph, look.pixels);
    }

private:
    FT_Face Get(const Font& font) {
        FT_Face& face = faces[&font];
        if (!face && FT_New_Face(library, font.File().c_str(), font.Face(), &face) != 0)
            throw std::runtime_error("can't draw with the font " + font.File());
        return face;
    }

    static Drawing DrawOutline(FT_Face face, unsigned glyph, const Look& look) {
        constexpr FT_Pos BOLD_PARTS = 24; // of the size: as much wider as the text is laid out
        constexpr FT_Fixed SLANT = 0x3600, ONE = 0x10000;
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
        Drawing drawing = MakeRoom(face->glyph, 1);
        for (int row = drawing.height - 1; row >= 0; row--)
            for (int column = 0; column < drawing.width; column++)
                drawing.pixels.push_back({FULL, FULL, FULL, bitmap.buffer[row * bitmap.pitch + column]});
        return drawing;
    }

    /// Emoji are pictures of one size.
    static Drawing ShrinkPicture(FT_Face face, unsigned glyph, float size) {
        if (FT_Select_Size(face, 0) != 0 || FT_Load_Glyph(face, glyph, FT_LOAD_COLOR) != 0 ||
            face->glyph->bitmap.pixel_mode != FT_PIXEL_MODE_BGRA)
            return {};
        const FT_Bitmap& bitmap = face->glyph->bitmap;
        Drawing drawing = MakeRoom(face->glyph, size / face->size->metrics.y_ppem);
        drawing.hasColors = true;
        const int width = static_cast<int>(bitmap.width), height = static_cast<int>(bitmap.rows);
        for (int row = drawing.height - 1; row >= 0; row--)
            for (int column = 0; column < drawing.width; column++) {
                const int left = column * width / drawing.width, top = row * height / drawing.height;
                const int right = std::max((column + 1) * width / drawing.width, left + 1);
                const int bottom = std::max((row + 1) * height / drawing.height, top + 1);
                drawing.pixels.push_back(Average(bitmap, left, top, right, bottom));
            }
        return drawing;
    }

    static Pixel Average(const FT_Bitmap& bitmap, int left, int top, int right, int bottom) {
        int blue = 0, green = 0, red = 0, alpha = 0;
        for (int row = top; row < bottom; row++)
            for (int column = left; column < right; column++) {
                const unsigned char* const pixel = bitmap.buffer + row * bitmap.pitch + column * 4;
                blue += pixel[0];
                green += pixel[1];
                red += pixel[2];
                alpha += pixel[3];
            }
        if (alpha == 0)
            return UNSEEN;
        const auto part = [alpha](int sum) {
            return static_cast<std::uint8_t>(std::min<int>(sum * FULL / alpha, FULL));
        };
        const int count = (right - left) * (bottom - top);
        return {part(red), part(green), part(blue), static_cast<std::uint8_t>(alpha / count)};
    }

    static Drawing MakeRoom(FT_GlyphSlot slot, float scale) {
        const Vector2 size = Vector2{static_cast<float>(slot->bitmap.width), static_cast<float>(slot->bitmap.rows)};
        const Vector2 corner{static_cast<float>(slot->bitmap_left), static_cast<float>(slot->bitmap_top) - size.y};
        Drawing drawing{.pixels = {}, .place = {corner * scale, size * scale}};
        drawing.width = static_cast<int>(std::ceil(drawing.place.size.x));
        drawing.height = static_cast<int>(std::ceil(drawing.place.size.y));
        return drawing;
    }
};

GlyphAtlas::GlyphAtlas() = default;
GlyphAtlas::~GlyphAtlas() = default;

void GlyphAtlas::Clear() {
    glyphs.clear();
    pixels.clear();
    pixels.reserve(std::size_t(SIZE) * SIZE);
    changedFrom = SIZE;
    changedTo = 0;
    Fill({0, 0}, WHITE_SIZE, WHITE_SIZE, std::vector<Pixel>(WHITE_SIZE * WHITE_SIZE, {FULL, FULL, FULL, FULL}));
    next = {WHITE_SIZE + GAP, 0};
    rowHeight = WHITE_SIZE;
}

void GlyphAtlas::Fill(Room room, int width, int height, const std::vector<Pixel>& drawn) {
    const int end = std::min(room.y + height + GAP, SIZE);
    pixels.resize(std::max(pixels.size(), static_cast<std::size_t>(end) * SIZE), UNSEEN);
    for (int row = 0; row < height; row++)
        std::copy_n(drawn.begin() + row * width, width, pixels.begin() + (room.y + row) * SIZE + room.x);
    changedFrom = std::min(changedFrom, room.y);
    changedTo = std::max(changedTo, end);
}

Vector2 GlyphAtlas::WhiteSpot() const {
    constexpr float MIDDLE = WHITE_SIZE / 2.0f / SIZE;
    return {MIDDLE, MIDDLE};
}

const GlyphPicture* GlyphAtlas::Find(unsigned glyph, const Look& look) {
    const Key key{glyph, look.font, InFinest(look.pixels), look.isBold, look.isItalic};
    auto found = glyphs.find(key);
    if (found == glyphs.end()) {
        if (!fonts)
            fonts = std::make_unique<Fonts>();
        std::optional<GlyphPicture> drawn;
        if (look.pixels <= SIZE)                   // a larger one has no room, and would take all memory first
            drawn = Add(fonts->Draw(glyph, look)); // may clear them all
        found = glyphs.emplace(key, drawn).first;
    }
    return found->second ? &*found->second : nullptr;
}

std::optional<GlyphPicture> GlyphAtlas::Add(const Drawing& drawing) {
    const auto& [width, height, drawn, place, hasColors] = drawing;
    if (width == 0 || height == 0 || width > SIZE - WHITE_SIZE - GAP || height > SIZE)
        return {};
    if (pixels.empty())
        Clear();
    const Room room = FindRoom(width, height);
    Fill(room, width, height, drawn);
    const Vector2 corner{static_cast<float>(room.x), static_cast<float>(room.y)};
    const Vector2 size{static_cast<float>(width), static_cast<float>(height)};
    return GlyphPicture{place, {corner / SIZE, size / SIZE}, hasColors};
}

GlyphAtlas::Room GlyphAtlas::FindRoom(int width, int height) {
    if (next.x + width > SIZE) {
        next = {0, next.y + rowHeight + GAP};
        rowHeight = 0;
    }
    if (next.y + height > SIZE) {
        Clear();
        generation++;
    }
    const Room room = next;
    next.x += width + GAP;
    rowHeight = std::max(rowHeight, height);
    return room;
}

const Texture& GlyphAtlas::Picture() {
    if (pixels.empty())
        Clear();
    if (!texture)
        texture = std::make_unique<Texture>(SIZE, SIZE);
    if (changedFrom < changedTo)
        texture->Change(0, changedFrom, SIZE, changedTo - changedFrom,
                        pixels[static_cast<std::size_t>(changedFrom) * SIZE].data());
    changedFrom = SIZE;
    changedTo = 0;
    return *texture;
}
