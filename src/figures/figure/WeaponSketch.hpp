#pragma once

#include "figures/Look.hpp"
#include "figures/drawing/Sketch.hpp"

/// A weapon on a character's picture. Places are seen from the fist that holds it: to the left of the way in which it
/// points, and along that.
struct WeaponSketch {
    Sketch& sketch;
    const Look& look;
    Vector2 fist, up;
    float side = -1; // of the picture, on which that hand is

    Vector2 At(float x, float y) const { return fist + up * y + Across(up) * x; }
    Path Shape(const std::vector<Knot>& knots) const;
    void Rod(float from, float to, float half, Color color) const;
};

void DrawSword(const WeaponSketch& in);
void DrawSpear(const WeaponSketch& in);
void DrawStaff(const WeaponSketch& in);
void DrawHammer(const WeaponSketch& in);
void DrawFan(const WeaponSketch& in);
/// On one of both hands.
void DrawClaws(const WeaponSketch& in);

void DrawGem(Sketch& sketch, Color color, Vector2 at, float size);
