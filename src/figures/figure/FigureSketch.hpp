#pragma once

#include "figures/Look.hpp"
#include "figures/drawing/Sketch.hpp"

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
    Teeth,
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
    float body = 1;                                   // its size, measured by that of the head
    float facing = 1;                                 // the side to which it looks while it rests
    bool isArmDown = true;                            // else the free hand rests on the hip
    bool usesBothHands = false, isOnShoulder = false; // how it holds it

    /// Gives what lies around the eyes their form.
    Vector2 EyeForm(Vector2 point) const;
};

/// Where a lock of the fringe ends and how far the next gap reaches up, from the right to the left of the picture, and
/// seen from the middle.
struct FringeTip {
    float x, y, gapX, gapY;
};
std::vector<FringeTip> FringeOf(const Look& look);

/// The right half of the face, from the top to the chin, seen from the middle.
std::vector<Knot> FaceOutline(const Look& look);

/// The face spread out on its skin, without what lies behind or over it: for a head that is round already.
std::vector<FigurePiece> DrawFlatFace(const Look& look);

/// On a picture of 1080 x 1920.
std::vector<FigurePiece> DrawFigure(const Look& look);
