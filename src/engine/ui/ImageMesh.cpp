#include "engine/core/GameObject.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Mesh.hpp"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

/// A rectangle of the screen with the part of the texture that it shows.
struct Area {
    Rect place, uv;

    Area Part(const Rect& part) const {
        return {{place.min + place.size * part.min, place.size * part.size},
                {uv.min + uv.size * part.min, uv.size * part.size}};
    }
    Vertex At(Vector2 point, const Color& color) const {
        return {place.min + place.size * point, uv.min + uv.size * point, color};
    }
};

/// A stretch of one side of an area.
struct Span {
    float start, end;
    float uvStart, uvEnd;
    bool isBorder;
};

/// The borders at both ends, and what lies between them once or repeated.
std::vector<Span> SpansAlong(Axis axis, const Area& area, const Sprite& sprite, bool isTiled) {
    constexpr float MOST_TILES = 128; // along a side; beyond that they grow
    constexpr float ROUNDING = 0.001f;
    const float start = Along(area.place.min, axis), length = Along(area.place.size, axis);
    const float uvStart = Along(area.uv.min, axis), uvEnd = uvStart + Along(area.uv.size, axis);
    const float lowPixels = axis == Axis::Horizontal ? sprite.border.left : sprite.border.bottom;
    const float highPixels = sprite.border.Along(axis) - lowPixels;
    const float uvPerPixel = (uvEnd - uvStart) / Along(sprite.size, axis);
    const float uvLow = uvStart + lowPixels * uvPerPixel, uvHigh = uvEnd - highPixels * uvPerPixel;

    // A side that is shorter than its borders squeezes them.
    const float borders = (lowPixels + highPixels) / sprite.pixelsPerUnit;
    const float unitsPerPixel = (borders > length ? length / borders : 1) / sprite.pixelsPerUnit;
    const float low = start + lowPixels * unitsPerPixel, high = start + length - highPixels * unitsPerPixel;

    std::vector<Span> spans;
    spans.reserve(3); // enough unless it is tiled
    spans.push_back({start, low, uvStart, uvLow, true});
    const float pattern = (Along(sprite.size, axis) - lowPixels - highPixels) / sprite.pixelsPerUnit;
    const float tile = isTiled && pattern > 0 ? std::max(pattern, (high - low) / MOST_TILES) : high - low;
    for (float at = low; at < high - ROUNDING; at += tile) {
        const float end = std::min(at + tile, high);
        spans.push_back({at, end, uvLow, uvLow + (uvHigh - uvLow) * (end - at) / tile, false});
    }
    spans.push_back({high, start + length, uvHigh, uvEnd, true});
    std::erase_if(spans, [](const Span& span) { return span.end <= span.start; });
    return spans;
}

void AddCells(Mesh& mesh, const Area& area, const Sprite& sprite, const Image& image) {
    const bool isTiled = image.type == ImageType::Tiled;
    const std::vector<Span> columns = SpansAlong(Axis::Horizontal, area, sprite, isTiled);
    for (const Span& row : SpansAlong(Axis::Vertical, area, sprite, isTiled))
        for (const Span& column : columns)
            if (image.fillCenter || row.isBorder || column.isBorder)
                mesh.AddQuad({{column.start, row.start}, {column.end - column.start, row.end - row.start}},
                             {{column.uvStart, row.uvStart}, {column.uvEnd - column.uvStart, row.uvEnd - row.uvStart}},
                             image.color);
}

/// What a clock's hand has passed. A quarter of its way is a quarter of the area, whatever the shape of that.
void AddWedge(Mesh& mesh, const Area& area, const Image& image, float amount) {
    constexpr float EIGHTH = std::numbers::pi_v<float> / 4; // from the middle of a side to a corner
    const Vector2 middle{0.5f, 0.5f};
    const Vector2 origin{AlignmentAlong(image.fillOrigin, Axis::Horizontal),
                         1 - AlignmentAlong(image.fillOrigin, Axis::Vertical)};
    const bool isWhole = image.fillMethod == FillMethod::Radial360;
    const float eighths = isWhole ? 8 : image.fillMethod == FillMethod::Radial180 ? 4 : 2;
    const Vector2 pivot = isWhole ? middle : origin;
    const Vector2 direction = isWhole ? origin - middle : middle - origin;
    const Vector2 reach{std::max(pivot.x, 1 - pivot.x), std::max(pivot.y, 1 - pivot.y)};
    const float turn = image.fillClockwise ? -EIGHTH : EIGHTH;
    const float first = std::atan2(direction.y, direction.x) - (isWhole ? 0 : turn * eighths / 2);

    const float last = eighths * amount;
    const auto pointAt = [&](float eighth) {
        const float angle = first + turn * std::min(eighth, last);
        const Vector2 hand{std::cos(angle), std::sin(angle)};
        return area.At(pivot + hand / std::max(std::abs(hand.x), std::abs(hand.y)) * reach, image.color);
    };
    for (float eighth = 0; eighth < last; eighth += 2) {
        const Vertex center = area.At(pivot, image.color), far = pointAt(eighth + 1);
        mesh.vertices.insert(mesh.vertices.end(), {center, pointAt(eighth), far, far, pointAt(eighth + 2), center});
    }
}

void AddPart(Mesh& mesh, const Area& area, const Image& image) {
    const float amount = std::clamp(image.fillAmount, 0.0f, 1.0f);
    if (amount == 0)
        return;
    const bool isRadial = image.fillMethod != FillMethod::Horizontal && image.fillMethod != FillMethod::Vertical;
    if (isRadial && amount < 1)
        return AddWedge(mesh, area, image, amount);
    Rect part{{0, 0}, {1, 1}};
    if (image.fillMethod == FillMethod::Horizontal)
        part = {{(1 - amount) * AlignmentAlong(image.fillOrigin, Axis::Horizontal), 0}, {amount, 1}};
    else if (image.fillMethod == FillMethod::Vertical)
        part = {{0, (1 - amount) * (1 - AlignmentAlong(image.fillOrigin, Axis::Vertical))}, {1, amount}};
    const Area shown = area.Part(part);
    mesh.AddQuad(shown.place, shown.uv, image.color);
}

/// The largest rectangle of the sprite's shape, at the pivot.
Rect KeepShape(const Transform& transform, const Sprite& sprite) {
    const Vector2 room = transform.Size();
    const float scale = std::min(room.x / sprite.size.x, room.y / sprite.size.y);
    const Vector2 size = sprite.size * scale;
    return {-(transform.pivot * size), size};
}

}

void Image::FillMesh(Mesh& mesh) const {
    const bool isUnpacking = IsUnpacking();
    const auto shown = isUnpacking ? picture.Get() : Picture();
    if (isUnpacking && !shown)
        return;
    Area area{GetTransform().LocalRect(), {{0, 0}, {1, 1}}};
    if (shown) {
        mesh.texture = shown->texture;
        area.uv = shown->uv;
        if (preserveAspect && type == ImageType::Simple)
            area.place = KeepShape(GetTransform(), *shown);
    }
    if (shown && type != ImageType::Simple)
        AddCells(mesh, area, *shown, *this);
    else
        AddPart(mesh, area, *this);
}
