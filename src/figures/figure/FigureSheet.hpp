#pragma once

#include "figures/figure/FigureSketch.hpp"

#include <memory>

class Texture;

/// A figure's pieces side by side on one texture. Any thread can paint it.
struct FigureSheet {
    /// Lies as a grid of cells, whose corners a pose moves.
    struct Piece {
        FigurePart part;
        int side;
        Rect place; // in the figure
        Rect uv;
        int columns, rows;
        std::vector<bool> isShown; // for each cell, row by row
    };

    /// `scale` in pixels for each of the figure's points.
    FigureSheet(const Look& look, float scale);

    const FigureBuild build;
    std::vector<Piece> pieces; // from the back to the front
    std::shared_ptr<const Texture> texture;
};
