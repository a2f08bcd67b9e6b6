#pragma once

#include "figures/drawing/Path.hpp"

#include <cstdint>
#include <functional>
#include <vector>

/// A flat colour and its one shade, which lies at the lower right.
struct Tone {
    Color color, shade;

    Tone(Color color); // with the usual shade
    Tone(Color color, Color shade) : color(color), shade(shade) {}
};

/// The colour of lines, and the one that lies nearest to a colour.
constexpr Color INK{0x2b / 255.0f, 0x21 / 255.0f, 0x38 / 255.0f, 1};

/// Shapes that are drawn one over the other, by the hand of the interface: an ink line, flat colour, one shade. They
/// are kept as points, so that a sketch can be painted at any size, and bent before.
class Sketch {
public:
    static constexpr float LINE = 6;

    struct Shape {
        std::vector<Path> paths; // together one shape
        Color color;
        int within = -1; // the shape that it stays in
        bool isErased = false;
    };

    /// A body with its line around it.
    void Form(std::vector<Path> paths, const Tone& tone, float line = LINE, Vector2 shade = {11, 9});
    void Form(const Path& path, const Tone& tone, float line = LINE, Vector2 shade = {11, 9}) {
        Form(std::vector<Path>{path}, tone, line, shade);
    }
    /// Stays in the form drawn last.
    void Within(const Path& path, Color color) { shapes.push_back({{path}, color, form}); }
    void LineWithin(const Path& way, float width, Color color = INK);

    void Fill(const Path& path, Color color) { shapes.push_back({{path}, color}); }
    /// Grows from a point and ends in one.
    void Line(const Path& way, float width, Color color = INK);
    /// The same width all along.
    void Cord(const Path& way, float width, Color color = INK);
    void Erase(const Path& path) { shapes.push_back({{path}, {}, -1, true}); }

    const std::vector<Shape>& Shapes() const { return shapes; }
    bool IsEmpty() const { return shapes.empty(); }
    Rect Bounds() const;

private:
    std::vector<Shape> shapes;
    int form = -1; // the last one
};

/// Pixels that sketches are painted on.
class Picture {
public:
    Picture(int width, int height)
        : width(width), height(height), pixels(static_cast<std::size_t>(width * height), Color{0, 0, 0, 0}) {}

    int Width() const { return width; }
    int Height() const { return height; }
    /// Anywhere in a rectangle, which may reach over the edges.
    bool HasPaint(int left, int top, int right, int bottom) const;

    /// `place` leads from the sketch's points to pixels.
    void Paint(const Sketch& sketch, const std::function<Vector2(Vector2)>& place);

    /// Lays another picture of the same size over it.
    void Add(const Picture& upper, float alpha = 1);

    /// Puts its pixels into a larger picture, four bytes each. Clear ones get their neighbours' colour, which keeps
    /// edges clean when the picture is drawn larger or smaller.
    void CopyTo(std::vector<std::uint8_t>& bytes, int bytesWidth, int x, int y) const;

private:
    struct Coverage;
    Coverage Cover(const std::vector<Path>& paths, const std::function<Vector2(Vector2)>& place) const;
    void Blend(const Coverage& coverage, const Coverage* within, const Sketch::Shape& shape);

    int width, height;
    std::vector<Color> pixels; // premultiplied
};
