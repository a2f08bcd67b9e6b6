#include "figures/figure/FigureSheet.hpp"

#include "engine/drawing/Texture.hpp"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace {

constexpr int WIDTH = 2048, GAP = 2;
constexpr float LARGE = 1.24f; // the scale of a figure that fills the screen

/// Of a large figure. Small where a pose bends much in little space.
float CellSize(FigurePart part) {
    switch (part) {
    case FigurePart::Lash:
        return 6;
    case FigurePart::Lid:
    case FigurePart::MouthOpen:
    case FigurePart::MouthLine:
    case FigurePart::Teeth:
    case FigurePart::LowerLash:
        return 11;
    case FigurePart::Face:
    case FigurePart::White:
    case FigurePart::Iris:
    case FigurePart::Brow:
    case FigurePart::BrowThrough:
        return 22;
    case FigurePart::NearArm:
        return 70;
    default:
        return 40;
    }
}

/// Cells of a grid, each as two triangles. They share their corners.
class Grid {
public:
    Grid(FigureSheet::Piece& piece, int columns, int rows)
        : piece(piece), columns(columns), rows(rows),
          numbers(static_cast<std::size_t>(columns + 1) * static_cast<std::size_t>(rows + 1), NONE) {}

    void Add(int column, int row) {
        const std::uint32_t left = Corner(column, row), right = Corner(column + 1, row);
        const std::uint32_t lowerLeft = Corner(column, row + 1), lowerRight = Corner(column + 1, row + 1);
        piece.triangles.insert(piece.triangles.end(), {lowerLeft, left, right, right, lowerRight, lowerLeft});
    }

private:
    static constexpr std::uint32_t NONE = UINT32_MAX;

    std::uint32_t Corner(int column, int row) {
        std::uint32_t& number = numbers[static_cast<std::size_t>(row * (columns + 1) + column)];
        if (number == NONE) {
            number = static_cast<std::uint32_t>(piece.corners.size());
            piece.corners.push_back({static_cast<float>(column) / static_cast<float>(columns),
                                     static_cast<float>(row) / static_cast<float>(rows)});
        }
        return number;
    }

    FigureSheet::Piece& piece;
    const int columns, rows;
    std::vector<std::uint32_t> numbers; // of the corners that are there
};

struct PaintedPiece {
    FigureSheet::Piece piece;
    Picture picture;
};

PaintedPiece Paint(const FigurePiece& piece, float scale) {
    const Rect bounds = piece.sketch.Bounds();
    const Vector2 corner{std::floor(bounds.min.x * scale) - 1, std::floor(bounds.min.y * scale) - 1};
    const int width = static_cast<int>(std::ceil(bounds.Max().x * scale) - corner.x) + 1;
    const int height = static_cast<int>(std::ceil(bounds.Max().y * scale) - corner.y) + 1;
    Picture picture(width, height);
    picture.Paint(piece.sketch, [&](Vector2 point) { return point * scale - corner; });
    const Vector2 size = Vector2{static_cast<float>(width), static_cast<float>(height)} / scale;
    const float cell = CellSize(piece.part) * std::max(1.0f, LARGE / scale); // small figures need fewer
    const auto cells = [&](float length) { return std::max(1, static_cast<int>(std::lround(length / cell))); };
    FigureSheet::Piece made{piece.part, piece.side, {corner / scale, size}, {}, {}, {}};
    const int columns = cells(size.x), rows = cells(size.y);
    Grid grid(made, columns, rows);
    for (int row = 0; row < rows; row++)
        for (int column = 0; column < columns; column++)
            if (picture.HasPaint(column * width / columns - 1, row * height / rows - 1,
                                 (column + 1) * width / columns + 1, (row + 1) * height / rows + 1))
                grid.Add(column, row);
    return {std::move(made), std::move(picture)};
}

}

FigureSheet::FigureSheet(const Look& look, float scale) : build(look) {
    std::vector<PaintedPiece> painted;
    for (const FigurePiece& piece : DrawFigure(look))
        painted.push_back(Paint(piece, scale));

    // In rows, the highest first
    std::vector<std::size_t> order(painted.size());
    std::iota(order.begin(), order.end(), 0);
    std::ranges::stable_sort(order, std::greater(), [&](std::size_t index) { return painted[index].picture.Height(); });
    struct Place {
        int x, y;
    };
    std::vector<Place> places(painted.size());
    int x = 0, y = 0, rowHeight = 0;
    for (const std::size_t index : order) {
        const Picture& picture = painted[index].picture;
        if (x + picture.Width() > WIDTH)
            x = 0, y += rowHeight + GAP, rowHeight = 0;
        places[index] = {x, y};
        x += picture.Width() + GAP, rowHeight = std::max(rowHeight, picture.Height());
    }
    const int height = y + rowHeight;
    std::vector<std::uint8_t> bytes(static_cast<std::size_t>(WIDTH) * static_cast<std::size_t>(height) * 4);
    const Vector2 whole{static_cast<float>(WIDTH), static_cast<float>(height)};
    for (std::size_t i = 0; i < painted.size(); i++) {
        const Picture& picture = painted[i].picture;
        const Place place = places[i];
        picture.CopyTo(bytes, WIDTH, place.x, place.y);
        const Vector2 corner{static_cast<float>(place.x), static_cast<float>(place.y)};
        const Vector2 size{static_cast<float>(picture.Width()), static_cast<float>(picture.Height())};
        Piece& piece = painted[i].piece;
        piece.uv = {{corner.x / whole.x, corner.y / whole.y}, {size.x / whole.x, size.y / whole.y}};
        pieces.push_back(std::move(piece));
    }
    texture = std::make_shared<const Texture>(WIDTH, height, std::move(bytes));
}
