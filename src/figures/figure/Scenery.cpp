#include "figures/figure/Scenery.hpp"

#include <array>
#include <cmath>

namespace {

constexpr float LEFT = -80, RIGHT = 1160, TOP = -140, BOTTOM = 2060;

Color Clear(Color color, float alpha) {
    color.a = alpha;
    return color;
}

}

Scenery::Scenery(const Look& look)
    : hour(BestFor(look)), seed(look.hair.r * 17 + look.cloth.g * 31 + look.eyes.b * 13) {}

const Scenery::Hour& Scenery::BestFor(const Look& look) {
    static const std::array<Hour, 4> HOURS{{
        {Rgb(0x4fb4c8), Rgb(0xdff0d4), Rgb(0xfffce8), Rgb(0xf6fdfa), Rgb(0x57a9a4)}, // morning
        {Rgb(0x3f8be0), Rgb(0xb9e4f2), Rgb(0xfff8d8), Rgb(0xffffff), Rgb(0x4fa07a)}, // noon
        {Rgb(0x8a4f9e), Rgb(0xffc08a), Rgb(0xffe9b0), Rgb(0xffd9c4), Rgb(0x8a5a9c)}, // evening
        {Rgb(0x1e2a5e), Rgb(0x4f7fb4), Rgb(0xe8f6ff), Rgb(0x7f9ccc), Rgb(0x2c4a80)}  // night
    }};
    const auto distance = [](Color a, Color b) {
        return std::min(1.0f, std::abs(a.r - b.r) + std::abs(a.g - b.g) + std::abs(a.b - b.b));
    };
    const Hour* best = &HOURS[0];
    float most = 0;
    for (const Hour& hour : HOURS) {
        const Color behind = Mix(hour.top, hour.low, 0.5f);
        const float score =
            distance(behind, look.hair) + 0.8f * distance(behind, look.cloth) + 0.25f * distance(behind, look.skin);
        if (score > most)
            most = score, best = &hour;
    }
    return *best;
}

void Scenery::DrawCloud(Sketch& sketch, Vector2 at, float size) const {
    const auto knot = [&](float x, float y, bool isCorner = false) {
        return Knot{at.x + x * size, at.y + y * size, isCorner};
    };
    sketch.Fill(
        Through({knot(-190, 0, true), knot(-150, -38), knot(-104, -40, true), knot(-70, -92), knot(-6, -78, true),
                 knot(40, -118), knot(104, -62, true), knot(150, -70), knot(190, 0, true)}),
        hour.cloud);
}

Sketch Scenery::Sky() const {
    Sketch sky;
    constexpr int BANDS = 128; // too fine to be seen
    constexpr float HEIGHT = (BOTTOM - TOP) / BANDS;
    for (int i = 0; i < BANDS; i++) {
        const auto band = static_cast<float>(i);
        const float from = TOP + HEIGHT * band, to = from + HEIGHT * 1.5f; // the next one covers its edge
        sky.Fill({{LEFT, from}, {RIGHT, from}, {RIGHT, to}, {LEFT, to}},
                 Mix(hour.top, hour.low, Ramp(0, 0.62f, band / BANDS)));
    }
    const Vector2 sun{640, 560};
    for (const auto& [size, alpha] : {std::array{620.0f, 0.16f}, {500.0f, 0.20f}, {372.0f, 0.92f}})
        sky.Fill(Ellipse(sun, {size, size}), Clear(hour.sun, alpha));
    for (int i = 0; i < 6; i++) {
        const float place = seed + static_cast<float>(i) * 2.4f;
        DrawCloud(sky, {540 + 520 * std::sin(place * 1.7f), 270 + 165 * static_cast<float>(i)},
                  0.9f + 0.5f * std::sin(place));
    }
    return sky;
}

void Scenery::DrawMill(Sketch& sketch, Vector2 foot, float size, Color color, float turn) const {
    const auto at = [&](float x, float y) { return foot + Vector2{x, y} * size; };
    const Color shade = Mix(color, INK, 0.18f), sail = Mix(color, hour.cloud, 0.45f);
    sketch.Fill({at(-46, 0), at(-30, -180), at(30, -180), at(46, 0)}, color);
    sketch.Fill({at(8, 0), at(8, -180), at(30, -180), at(46, 0)}, shade);
    sketch.Fill({at(-38, -178), at(0, -236), at(38, -178)}, shade);
    const Vector2 hub = at(0, -186);
    for (int i = 0; i < 4; i++) {
        const float angle = turn + PI / 2 * static_cast<float>(i);
        const Vector2 out{std::sin(angle), -std::cos(angle)}, aside = Across(out);
        const auto on = [&](float along, float across) { return hub + (out * along + aside * across) * size; };
        sketch.Cord({on(0, 0), on(150, 0)}, 7 * size, shade);
        sketch.Fill({on(36, 4), on(146, 4), on(146, 36), on(36, 30)}, sail);
    }
}

Sketch Scenery::Land() const {
    Sketch land;
    for (int layer = 0; layer < 3; layer++) {
        const auto depth = static_cast<float>(layer);
        const Color color = Mix(hour.hill, hour.low, 0.56f - 0.26f * depth);
        const auto ridge = [&](float x) {
            return 1080 + 190 * depth - 66 * std::sin(x * 0.0052f + seed + depth * 2.1f) -
                   30 * std::sin(x * 0.0117f + seed * 2 + depth);
        };
        if (layer < 2)
            for (int i = 0; i < 2 + layer; i++) {
                const float x =
                    130 + 620 * static_cast<float>(i) / (1 + depth * 0.4f) + 90 * std::sin(seed + depth * 3);
                DrawMill(land, {x, ridge(x) + 14}, 0.8f + 0.7f * depth, Mix(color, hour.cloud, 0.25f), seed + x);
            }
        Path hill{{RIGHT, BOTTOM}, {LEFT, BOTTOM}};
        for (float x = LEFT; x <= RIGHT; x += 20)
            hill.push_back({x, ridge(x)});
        land.Form(hill, Tone(color, Mix(color, hour.cloud, 0.35f)), 0, {0, -10}); // light along the ridge
    }
    return land;
}

Sketch Scenery::Dial() const {
    Sketch dial;
    const Vector2 middle{540, 640};
    const auto ring = [&](float size, float width) {
        Path path = Ellipse(middle, {size, size});
        path.push_back(path.front());
        dial.Cord(path, width, hour.cloud);
    };
    ring(470, 9), ring(436, 4), ring(330, 4);
    for (int i = 0; i < 32; i++) {
        const float angle = 2 * PI * static_cast<float>(i) / 32, length = i % 8 == 0   ? 74.0f
                                                                          : i % 4 == 0 ? 52.0f
                                                                                       : 22.0f;
        const Vector2 out{std::sin(angle), -std::cos(angle)}, aside = Across(out) * (i % 4 == 0 ? 13.0f : 4.0f);
        dial.Fill({middle + out * 432 + aside, middle + out * 432 - aside, middle + out * (432 - length)}, hour.cloud);
    }
    return dial;
}
