#pragma once

#include "graphics/figure/FigurePose.hpp"

/// Paints a character into a picture. `place` leads from a figure's points to pixels.
void PaintFigure(Picture& picture, const Look& look, const FigurePose& pose,
                 const std::function<Vector2(Vector2)>& place);
