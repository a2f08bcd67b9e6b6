#pragma once

#include "graphics/Look.hpp"
#include "graphics/drawing/Sketch.hpp"

#include <vector>

/// The pieces of a character's picture, from the back to the front. Each moves in its own way.
enum class FigurePart {
    BackHair,
    Cape,
    FarArm,
    Legs,
    Body,
    Collar,
    Ear,
    White,
    Iris,
    Lid,
    Face,
    LowerLash,
    MouthOpen,
    MouthLine,
    Blush,
    Beard,
    Lash,
    Brow,
    SideHair,
    Fringe,
    BrowThrough,
    Extra,
    NearArm
};

struct FigurePiece {
    FigurePart part;
    int side = 0; // -1 left, 1 right on the picture
    Sketch sketch;
};

/// What drawing and movement must know alike of a character's build.
struct FigureBuild {
    static constexpr float MIDDLE = 540, EYE = 606, EYE_ASIDE = 70, NECK = 800;

    explicit FigureBuild(const Look& look);

    float eyeTall = 1, eyeSlant = 0;
    float body = 1;        // its size, measured by that of the head
    float facing = 1;      // the side to which it looks while it rests
    bool isArmDown = true; // else the hand rests on the hip

    /// Gives what lies around the eyes their form.
    Vector2 EyeForm(Vector2 point) const;
};

/// On a picture of 1080 x 1920.
std::vector<FigurePiece> DrawFigure(const Look& look);
