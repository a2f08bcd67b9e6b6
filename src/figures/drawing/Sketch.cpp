#include "figures/drawing/Sketch.hpp"

#include <algorithm>
#include <cmath>
#include <optional>

namespace {

float SignedArea(const Path& path) {
    float area = 0;
    for (std::size_t i = 0; i < path.size(); i++) {
        const Vector2 a = path[i], b = path[(i + 1) % path.size()];
        area += a.x * b.y - a.y * b.x;
    }
    return area;
}

/// What a round pen covers that goes around a shape.
std::vector<Path> LineAround(Path path, float halfWidth) {
    path.erase(std::unique(path.begin(), path.end()), path.end());
    while (path.size() > 1 && path.front() == path.back())
        path.pop_back();
    const std::size_t count = path.size();
    std::vector<Path> covered;
    const auto direction = [&](std::size_t index) { return Unit(path[(index + 1) % count] - path[index % count]); };
    /// Where the line bends a little, neighbours share their edge; round a corner goes the pen's own shape.
    const auto edge = [&](std::size_t side, std::size_t point) {
        const Vector2 own = direction(side), other = direction(side == point ? point + count - 1 : point);
        const bool isCorner = own.x * other.x + own.y * other.y < 0.9f;
        return Across(isCorner ? own : Unit(own + other)) * halfWidth;
    };
    for (std::size_t i = 0; i < count; i++) {
        const std::size_t next = (i + 1) % count;
        const Vector2 a = path[i], b = path[next], start = edge(i, i), end = edge(i, i + 1);
        covered.push_back({a + start, b + end, b - end, a - start});
        const Vector2 own = direction(i), after = direction(next);
        if (own.x * after.x + own.y * after.y < 0.9f)
            covered.push_back(Ellipse(b, {halfWidth, halfWidth}));
    }
    return covered;
}

}

Tone::Tone(Color color) : color(color) {
    // Shade is cooler and a little towards the ink; dark colours have less room below them
    const Color cool = color * Color{0.74f, 0.66f, 0.82f, 1};
    shade = Mix(cool, INK, 0.10f);
    shade.a = color.a;
}

void Sketch::Form(std::vector<Path> paths, const Tone& tone, float line, Vector2 shade) {
    if (line > 0) {
        std::vector<Path> around;
        for (const Path& path : paths)
            std::ranges::move(LineAround(path, line), std::back_inserter(around));
        shapes.push_back({std::move(around), INK});
    }
    std::vector<Path> lit;
    for (const Path& path : paths)
        lit.push_back(Shifted(path, -shade));
    form = static_cast<int>(shapes.size());
    shapes.push_back({std::move(paths), tone.shade});
    shapes.push_back({std::move(lit), tone.color, form});
}

void Sketch::Line(const Path& way, float width, Color color) {
    Fill(Ribbon(way, [=](float part) { return width * std::sqrt(std::max(0.0f, part * (1 - part))) + 0.1f; }), color);
}

void Sketch::LineWithin(const Path& way, float width, Color color) {
    Line(way, width, color);
    shapes.back().within = form;
}

void Sketch::Cord(const Path& way, float width, Color color) {
    const float half = width / 2;
    shapes.push_back({{Ribbon(way, [=](float) { return half; }), Ellipse(way.front(), {half, half}),
                       Ellipse(way.back(), {half, half})},
                      color});
}

Rect Sketch::Bounds() const {
    Vector2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
    for (const Shape& shape : shapes)
        if (shape.within < 0 && !shape.isErased)
            for (const Path& path : shape.paths)
                for (const Vector2 point : path) {
                    low = {std::min(low.x, point.x), std::min(low.y, point.y)};
                    high = {std::max(high.x, point.x), std::max(high.y, point.y)};
                }
    return {low, high - low};
}

/// How much of each pixel a shape covers, in the rectangle where it lies.
struct Picture::Coverage {
    int left = 0, top = 0, width = 0, height = 0;
    std::vector<float> parts; // one more in each row

    float* Row(int y) { return &parts[static_cast<std::size_t>(y * (width + 1))]; }
    float At(int x, int y) const {
        x -= left, y -= top;
        return x >= 0 && y >= 0 && x < width && y < height ? parts[static_cast<std::size_t>(y * (width + 1) + x)] : 0;
    }

    /// Notes by how much each pixel's covered part differs from that of its left neighbour.
    void AddEdge(Vector2 from, Vector2 to) {
        if (from.y == to.y)
            return;
        const float sign = from.y < to.y ? 1.0f : -1.0f;
        if (sign < 0)
            std::swap(from, to);
        const float slope = (to.x - from.x) / (to.y - from.y);
        const int first = std::max(0, static_cast<int>(from.y)),
                  last = std::min(height, static_cast<int>(std::ceil(to.y)));
        for (int y = first; y < last; y++) {
            const float upper = std::max(from.y, static_cast<float>(y)),
                        lower = std::min(to.y, static_cast<float>(y + 1));
            const float a = from.x + slope * (upper - from.y), b = from.x + slope * (lower - from.y);
            const float most = static_cast<float>(width) - 0.001f;
            AddToRow(Row(y), std::clamp(std::min(a, b), 0.0f, most), std::clamp(std::max(a, b), 0.0f, most),
                     sign * (lower - upper));
        }
    }

    static void AddToRow(float* row, float from, float to, float height) {
        const float whole = to - from;
        for (int x = static_cast<int>(from);; x++) {
            const float end = std::min(to, static_cast<float>(x + 1));
            const float share = whole > 0 ? height * (end - from) / whole : height;
            const float here = share * (1 - ((from + end) / 2 - static_cast<float>(x)));
            row[x] += here, row[x + 1] += share - here;
            if (end >= to)
                return;
            from = end;
        }
    }
};

Picture::Coverage Picture::Cover(const std::vector<Path>& paths, const std::function<Vector2(Vector2)>& place) const {
    std::vector<Path> placed = paths;
    Vector2 low{static_cast<float>(width), static_cast<float>(height)}, high;
    for (Path& path : placed)
        for (Vector2& point : path) {
            point = place(point);
            low = {std::min(low.x, point.x), std::min(low.y, point.y)};
            high = {std::max(high.x, point.x), std::max(high.y, point.y)};
        }
    Coverage coverage;
    coverage.left = std::max(0, static_cast<int>(std::floor(low.x))),
    coverage.top = std::max(0, static_cast<int>(std::floor(low.y)));
    coverage.width = std::min(width, static_cast<int>(std::ceil(high.x))) - coverage.left;
    coverage.height = std::min(height, static_cast<int>(std::ceil(high.y))) - coverage.top;
    if (coverage.width <= 0 || coverage.height <= 0)
        return {};
    coverage.parts.assign(static_cast<std::size_t>((coverage.width + 1) * coverage.height), 0);
    const Vector2 corner{static_cast<float>(coverage.left), static_cast<float>(coverage.top)};
    for (const Path& path : placed) {
        const bool isTurned = SignedArea(path) < 0; // all go round the same way, so that they add up
        for (std::size_t i = 0; i < path.size(); i++) {
            const Vector2 a = path[i] - corner, b = path[(i + 1) % path.size()] - corner;
            isTurned ? coverage.AddEdge(b, a) : coverage.AddEdge(a, b);
        }
    }
    for (int y = 0; y < coverage.height; y++) {
        float sum = 0;
        float* const row = coverage.Row(y);
        for (int x = 0; x < coverage.width; x++)
            sum += row[x], row[x] = std::min(std::abs(sum), 1.0f);
    }
    return coverage;
}

void Picture::Blend(const Coverage& coverage, const Coverage* within, const Sketch::Shape& shape) {
    for (int y = 0; y < coverage.height; y++)
        for (int x = 0; x < coverage.width; x++) {
            float part = coverage.parts[static_cast<std::size_t>(y * (coverage.width + 1) + x)];
            const int column = coverage.left + x, row = coverage.top + y;
            if (within)
                part *= within->At(column, row);
            if (part < 0.002f)
                continue;
            Color& pixel = pixels[static_cast<std::size_t>(row * width + column)];
            const float alpha = shape.isErased ? part : part * shape.color.a, rest = 1 - alpha;
            const float added = shape.isErased ? 0 : alpha;
            pixel = {shape.color.r * added + pixel.r * rest, shape.color.g * added + pixel.g * rest,
                     shape.color.b * added + pixel.b * rest, added + pixel.a * rest};
        }
}

void Picture::Paint(const Sketch& sketch, const std::function<Vector2(Vector2)>& place) {
    int within = -1;
    std::optional<Coverage> form;
    for (const Sketch::Shape& shape : sketch.Shapes()) {
        if (shape.within >= 0 && shape.within != within) {
            within = shape.within;
            form = Cover(sketch.Shapes()[static_cast<std::size_t>(within)].paths, place);
        }
        Blend(Cover(shape.paths, place), shape.within >= 0 ? &*form : nullptr, shape);
    }
}

bool Picture::HasPaint(int left, int top, int right, int bottom) const {
    for (int y = std::max(0, top); y < std::min(height, bottom); y++)
        for (int x = std::max(0, left); x < std::min(width, right); x++)
            if (pixels[static_cast<std::size_t>(y * width + x)].a > 0.004f)
                return true;
    return false;
}

void Picture::Add(const Picture& upper, float alpha) {
    for (std::size_t i = 0; i < pixels.size(); i++) {
        const Color added = upper.pixels[i];
        Color& pixel = pixels[i];
        const float rest = 1 - added.a * alpha;
        pixel = {added.r * alpha + pixel.r * rest, added.g * alpha + pixel.g * rest, added.b * alpha + pixel.b * rest,
                 added.a * alpha + pixel.a * rest};
    }
}

void Picture::CopyTo(std::vector<std::uint8_t>& bytes, int bytesWidth, int x, int y) const {
    const auto pixel = [&](int column, int row) {
        return column < 0 || row < 0 || column >= width || row >= height
                   ? Color{0, 0, 0, 0}
                   : pixels[static_cast<std::size_t>(row * width + column)];
    };
    const auto byte = [](float part) { return static_cast<std::uint8_t>(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f); };
    for (int row = 0; row < height; row++)
        for (int column = 0; column < width; column++) {
            const Color own = pixel(column, row);
            Color seen = own;
            if (own.a <= 0)
                for (int side = 0; side < 9; side++) {
                    const Color next = pixel(column + side % 3 - 1, row + side / 3 - 1);
                    seen = {seen.r + next.r, seen.g + next.g, seen.b + next.b, seen.a + next.a};
                }
            std::uint8_t* const target = &bytes[static_cast<std::size_t>(((y + row) * bytesWidth + x + column) * 4)];
            if (seen.a > 0)
                target[0] = byte(seen.r / seen.a), target[1] = byte(seen.g / seen.a), target[2] = byte(seen.b / seen.a);
            target[3] = byte(own.a);
        }
}
