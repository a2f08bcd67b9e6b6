#pragma once

#include "figures/figure/FigureSketch.hpp"

#include <memory>

class Texture;

/// A figure's pieces side by side on one texture. Any thread can paint it.
struct FigureSheet {
    /// Lies as a grid of cells, whose corners a pose moves. Only those with paint are there.
    struct Piece {
        FigurePart part;
        int side;
        Rect place; // in the figure
        Rect uv;
        std::vector<Vector2> corners;         // places in the piece, from 0 to 1
        std::vector<std::uint32_t> triangles; // three corners each
    };

    /// `scale` in pixels for each of the figure's points.
    FigureSheet(const Look& look, float scale);

    const FigureBuild build;
    std::vector<Piece> pieces; // from the back to the front
    std::shared_ptr<const Texture> texture;
};
