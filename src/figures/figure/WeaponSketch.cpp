#include "figures/figure/WeaponSketch.hpp"

#include <cmath>

Path WeaponSketch::Shape(const std::vector<Knot>& knots) const {
    std::vector<Knot> placed;
    for (const Knot& knot : knots)
        placed.push_back({At(knot.x, knot.y).x, At(knot.x, knot.y).y, knot.isCorner});
    return Through(placed);
}

void WeaponSketch::Rod(float from, float to, float half, Color color) const {
    sketch.Form(Shape({{-half, from, true}, {-half, to, true}, {half, to, true}, {half, from, true}}), color, 5,
                {half * 0.8f, 0});
}

void DrawGem(Sketch& sketch, Color color, Vector2 at, float size) {
    constexpr Color WHITE{1, 1, 1, 1};
    sketch.Form(Ellipse(at, {size, size * 1.12f}), color, 4, {4, 4});
    sketch.Within(Ellipse(at + Vector2{-size * 0.3f, -size * 0.4f}, {size * 0.3f, size * 0.22f}, -0.5f), WHITE);
}

void DrawSword(const WeaponSketch& in) {
    in.Rod(-64, 60, 12, in.look.dark);
    in.sketch.Form(Ellipse(in.At(0, -76), {18, 18}), in.look.metal, 5, {5, 5});
    in.sketch.Form(in.Shape({{-30, 66, true}, {-30, 520, true}, {0, 610, true}, {30, 520, true}, {30, 66, true}}),
                   in.look.steel, Sketch::LINE, {0, 0});
    in.sketch.Within(in.Shape({{0, 60, true}, {0, 620, true}, {60, 620, true}, {60, 60, true}}),
                     Tone(in.look.steel).shade);
    in.sketch.Form(in.Shape({{-84, 92, true}, {-76, 60, true}, {0, 48}, {76, 60, true}, {84, 92, true}, {0, 84}}),
                   in.look.metal, Sketch::LINE, {6, 8});
    DrawGem(in.sketch, in.look.eyes, in.At(0, 68), 13);
}

void DrawSpear(const WeaponSketch& in) {
    in.Rod(-900, 420, 11, in.look.wood);
    in.sketch.Form(Blade(Curve(in.At(0, 390), in.At(-70, 330), in.At(-10, 300), in.At(-66, 220)), 20), in.look.cloth, 5,
                   {4, 4});
    in.sketch.Form(in.Shape({{-16, 400, true}, {-50, 480, true}, {0, 670, true}, {50, 480, true}, {16, 400, true}}),
                   in.look.steel, Sketch::LINE, {0, 0});
    in.sketch.Within(in.Shape({{0, 390, true}, {0, 680, true}, {80, 680, true}, {80, 390, true}}),
                     Tone(in.look.steel).shade);
    in.sketch.Form(in.Shape({{-26, 382, true}, {-26, 418, true}, {26, 418, true}, {26, 382, true}}), in.look.metal, 5,
                   {6, 4});
}

void DrawStaff(const WeaponSketch& in) {
    in.Rod(-760, 340, 12, in.look.wood);
    const Vector2 head = in.At(0, 410);
    in.sketch.Form(
        {Blade(Curve(in.At(0, 320), head + Vector2{-150, 70}, head + Vector2{-110, -130}, head + Vector2{24, -104}),
               18),
         Blade(Curve(in.At(0, 320), head + Vector2{130, 70}, head + Vector2{110, -20}, head + Vector2{84, -60}), 16)},
        in.look.metal, Sketch::LINE, {4, 5});
    DrawGem(in.sketch, in.look.eyes, head, 38);
}

void DrawHammer(const WeaponSketch& in) {
    in.Rod(-560, 330, 15, in.look.wood);
    in.sketch.Form(in.Shape({{-122, 300, true},
                             {-122, 440, true},
                             {-96, 462, true},
                             {96, 462, true},
                             {122, 440, true},
                             {122, 300, true},
                             {96, 278, true},
                             {-96, 278, true}}),
                   in.look.steel, Sketch::LINE, {22, 22});
    in.sketch.Form(in.Shape({{-36, 270, true}, {-36, 470, true}, {36, 470, true}, {36, 270, true}}), in.look.metal, 5,
                   {10, 10});
    DrawGem(in.sketch, in.look.eyes, in.At(0, 370), 20);
}

void DrawFan(const WeaponSketch& in) {
    for (int i = -4; i <= 4; i++) {
        const float angle = static_cast<float>(i) * 0.235f - 0.1f;
        const Vector2 out{std::sin(angle), -std::cos(angle)}, aside = Across(out);
        in.sketch.Form({in.fist + out * 20 - aside * 3, in.fist + out * 286 - aside * 37, in.fist + out * 298,
                        in.fist + out * 286 + aside * 37, in.fist + out * 20 + aside * 3},
                       i % 2 ? Color(in.look.second) : Mix(in.look.second, in.look.cloth, 0.25f), 4, {6, 0});
        in.sketch.Within({in.fist + out * 222 - aside * 60, in.fist + out * 262 - aside * 60,
                          in.fist + out * 262 + aside * 60, in.fist + out * 222 + aside * 60},
                         in.look.cloth);
    }
}

void DrawClaws(const WeaponSketch& in) {
    for (const float claw : {-1.0f, 0.0f, 1.0f}) {
        const Vector2 root = in.fist + Vector2{claw * 22, -26};
        const auto along = [&](float x, float y) { return root + Vector2{claw * x - in.side * y * 0.14f, -y}; };
        in.sketch.Form(Blade(Curve(root, along(10, 90), along(26, 170), along(34, 250)), 14), in.look.steel, 5, {4, 0});
    }
}
