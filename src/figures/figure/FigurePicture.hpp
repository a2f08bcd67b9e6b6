#pragma once

#include "figures/figure/FigurePose.hpp"

/// Lays pieces over the picture, as a pose bends them.
void PaintPieces(Picture& picture, const std::vector<FigurePiece>& pieces, const Look& look, const FigurePose& pose,
                 const std::function<Vector2(Vector2)>& place);

/// Paints a character into a picture. `place` leads from a figure's points to pixels.
void PaintFigure(Picture& picture, const Look& look, const FigurePose& pose,
                 const std::function<Vector2(Vector2)>& place);
