#pragma once

#include "engine/drawing/Texture.hpp"
#include "engine/math/Vector.hpp"
#include "engine/text/Font.hpp"

#include <array>
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <tuple>
#include <vector>

/// A glyph drawn at one size.
struct GlyphPicture {
    Rect place; // in pixels, from the glyph's place on the base line
    Rect uv;
    bool hasColors = false; // its own, as emoji have
};

/// One texture with all glyphs that were shown lately, each drawn at the size that it has on the screen. It also has a
/// white spot, so that plain colours and texts can be drawn together.
class GlyphAtlas {
public:
    struct Look {
        const Font* font = nullptr;
        float pixels = 0; // the font's size
        bool isBold = false, isItalic = false;
    };

    GlyphAtlas();
    ~GlyphAtlas();

    /// Nothing for a glyph without a picture, such as a space.
    const GlyphPicture* Find(unsigned glyph, const Look& look);

    Vector2 WhiteSpot() const;

    /// Changes when the atlas was full and has begun anew: what was found before holds no longer.
    unsigned Generation() const { return generation; }

    /// With all that was found so far.
    const Texture& Picture();

private:
    struct Fonts;
    struct Drawing;
    using Key = std::tuple<unsigned, const Font*, int, bool, bool>;
    using Pixel = std::array<std::uint8_t, 4>;

    struct Room {
        int x = 0, y = 0;
    };

    void Clear();
    void Fill(Room room, int width, int height, const std::vector<Pixel>& drawn);
    std::optional<GlyphPicture> Add(const Drawing& drawing);
    Room FindRoom(int width, int height);

    std::unique_ptr<Fonts> fonts;
    std::map<Key, std::optional<GlyphPicture>> glyphs;
    std::vector<Pixel> pixels; // the rows that are in use; none before the first glyph
    std::unique_ptr<Texture> texture;
    Room next;
    int rowHeight = 0;
    int changedFrom = 0, changedTo = 0; // rows that the texture lacks
    unsigned generation = 0;
};
