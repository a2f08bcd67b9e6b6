#include "engine/Application.hpp"
#include "engine/core/GameObject.hpp"
#include "engine/drawing/Renderer.hpp"
#include "engine/ui/Mesh.hpp"
#include "engine/ui/Text.hpp"

#include <algorithm>
#include <cmath>

namespace {

/// How many pixels of the picture a unit of the object takes. A scale is rounded up to steps, or a growing text would
/// fill the atlas with a glyph for every frame.
float PixelsPerUnit(const Transform& transform) {
    constexpr float STEPS = 8, LARGEST = 4;
    const float scale = std::clamp(transform.LocalToWorld().Direction({0, 1, 0}).Length(), 1 / STEPS, LARGEST);
    return std::ceil(scale * STEPS - 0.01f) / STEPS * Application::Current().GetRenderer().PixelsPerUnit();
}

/// The rows of pixels that an upright object lies on. Text between two of them is blurred.
class PixelRows {
public:
    explicit PixelRows(const Transform& transform) {
        const Matrix toScreen = transform.LocalToWorld();
        const float pixelsPerUnit = Application::Current().GetRenderer().PixelsPerUnit();
        first = toScreen.origin.y * pixelsPerUnit;
        const Vector3 up = toScreen.axes[1];
        perUnit = std::abs(up.x) < up.y / 100 ? up.y * pixelsPerUnit : 0;
    }

    float Nearest(float y) const { return perUnit > 0 ? (std::round(first + y * perUnit) - first) / perUnit : y; }

private:
    float first, perUnit;
};

}

Rect Text::PlaceOf(const TextLayout& layout) const {
    const Rect room = GetTransform().LocalRect();
    const Vector2 free = room.size - layout.Size();
    return {room.min + free * Vector2{AlignmentAlong(alignment, Axis::Horizontal),
                                      1 - AlignmentAlong(alignment, Axis::Vertical)},
            layout.Size()};
}

std::optional<Rect> Text::OwnReach() const {
    const TextLayout& layout = Layout();
    float largest = 0; // strokes leave the room that a glyph takes, though never by as much as its size
    for (const TextRun& run : layout.Runs())
        largest = std::max(largest, run.size);
    const Rect place = PlaceOf(layout);
    return Rect{place.min - Vector2{largest, largest}, place.size + Vector2{largest, largest} * 2};
}

void Text::FillMesh(Mesh& mesh) const {
    mesh.showsGlyphs = true;
    const TextLayout& layout = Layout();
    const Rect place = PlaceOf(layout);
    const Vector2 topLeft{place.min.x, place.Max().y};
    const float pixelsPerUnit = PixelsPerUnit(GetTransform());
    const PixelRows rows(GetTransform());
    GlyphAtlas& glyphs = Application::Current().GetRenderer().Glyphs();
    for (const PlacedGlyph& placed : layout.Glyphs()) {
        const TextRun& run = layout.Runs()[placed.run];
        const GlyphPicture* const picture =
            glyphs.Find(placed.glyph, {placed.font, run.size * pixelsPerUnit, run.isBold, run.isItalic});
        if (!picture)
            continue;
        Color shown = run.color.value_or(color);
        if (run.color)
            shown.a *= color.a; // fades with the rest
        if (picture->hasColors)
            shown = {1, 1, 1, shown.a};
        const Vector2 origin{topLeft.x + placed.position.x, rows.Nearest(topLeft.y + placed.position.y)};
        mesh.AddQuad({origin + picture->place.min / pixelsPerUnit, picture->place.size / pixelsPerUnit}, picture->uv,
                     shown);
    }
}
