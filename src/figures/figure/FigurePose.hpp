#pragma once

#include "figures/figure/FigureSketch.hpp"

#include <cmath>

/// How a figure holds itself at a moment. All values rest at 0.
struct FigurePose {
    float breath = 0;                  // 1 is full
    float sway = 0;                    // the weight, from one leg to the other
    float turn = 0, nod = 0, tilt = 0; // of the head; turn and tilt towards the side that it faces
    float lids = 0;                    // 1 is shut
    float gazeX = 0, gazeY = 0, mouth = 0, arm = 0, brows = 0;
    float joy = 0;                      // smiles up to 0.6, then shuts the eyes for joy
    float frown = 0;                    // 1 turns the corners of the mouth down
    float slant = 0;                    // of the brows: 1 pleads, -1 is angry
    float wince = 0;                    // 1 squeezes the eyes shut and clenches the teeth
    Vector2 look;                       // where it looks on the picture, from -1 to 1
    float time = 0;                     // for what never rests
    float waves = 0;                    // of what the wind moves
    float gust = 0;                     // how hard it blows, up to 1
    Vector2 hairLag, tailLag, skirtLag; // how far what hangs stays behind
};

/// Where a figure's points lie in a pose.
class FigureBend {
public:
    FigureBend(const FigureBuild& build, const FigurePose& pose);

    Vector2 Place(FigurePart part, int side, Vector2 point) const;
    /// How much of a piece is seen.
    float Visible(FigurePart part) const;

private:
    struct Angle {
        float cosine = 1, sine = 0;
        static Angle Of(float radians) { return {std::cos(radians), std::sin(radians)}; }
    };

    Vector2 PlaceOnBody(Vector2 point) const;
    /// The head turns as if round. `depth` lies above its surface, which counts by `round`.
    Vector2 PlaceOnHead(Vector2 point, float round = 1, float depth = 0) const;
    Vector2 PlaceOnFace(FigurePart part, int side, Vector2 point) const;
    float Turn() const { return pose.turn * build.facing; }
    float ShoulderTilt() const { return 0.035f + 0.02f * pose.sway; }
    float Bliss() const { return Ramp(0.6f, 1, pose.joy); }
    float Shut() const;
    float MouthOpen() const;
    FigurePart Mouth() const;
    /// Of an eye, at a part of its width from the nose outwards.
    float FormAt(float y, float out) const;
    float UpperLid(float out) const;
    float ShutLid(float out) const;

    const FigureBuild& build;
    const FigurePose& pose;
    Angle yaw, pitch, roll; // of the head
    Vector2 neck;
};
