/*
 * Lays what is flat on the ground: the disc of earth, patches, bands, boards, cobbles, puddles,
 * glitter and shade. Corners go into site.mesh with a normal of UP, and their order makes the
 * faces look upwards. AddPatch is the base for puddles and glitter, and AddFan closes both patches
 * and leaf shade. Colours come from site.ground, site.light or site.ShadeAt at the spot itself, so
 * a place should set site.ground before it adds what asks for it. Small differences in height
 * decide which layer covers which.
 */
#include "figures/places/Ground.hpp"

#include "figures/places/Forms.hpp"

#include <algorithm>
#include <cmath>

namespace {

// Above the highest layer of a puddle, which is 0.013, so that shade falls on top of it.
constexpr float SHADE_HEIGHT = 0.0145f;

/// A fan around its first corner.
void AddFan(MeshBuilder& mesh, std::size_t first, std::size_t sides) {
    // Expects the middle at first and exactly `sides` rim corners right after it. The remainder
    // closes the round: with 8 sides the last triangle is first, first + 8, first + 1.
    for (std::size_t i = 0; i < sides; i++)
        mesh.Triangle(first, first + 1 + i, first + 1 + (i + 1) % sides);
}

}

// Builds rings of 56 corners and joins neighbours with quads. The last ring lies short of reach,
// and with fewer than two rings no face is made.
void AddGround(Site& site, const Ground& ground) {
    constexpr std::size_t SIDES = 56;
    std::vector<float> radii;
    // Rings are 0.8 apart up to 12 and then grow by a fifth, 12.05 being followed by 14.46, which
    // saves corners far out. The minimum of 0.05 keeps the first ring from shrinking to a point.
    for (float radius = std::max(ground.from, 0.05f); radius < ground.reach;
         radius += radius < 12 ? 0.8f : radius * 0.2f)
        radii.push_back(radius);
    const std::size_t first = site.mesh.Vertices().size();
    for (const float radius : radii)
        for (std::size_t i = 0; i < SIDES; i++) {
            // Level up to a radius of 10, then falling with the square: a fall of 0.01 puts the
            // ground 1 lower at radius 20.
            const float height = ground.height - ground.fall * std::pow(std::max(radius - 10, 0.0f), 2.0f);
            const Vector3 at = Around(2 * PI * static_cast<float>(i) / SIDES, radius, height);
            site.mesh.AddCorner(at, site.ground({at.x, 0, at.z}), {}, UP);
        }
    for (std::size_t ring = 0; ring + 1 < radii.size(); ring++)
        for (std::size_t i = 0; i < SIDES; i++) {
            const std::size_t inner = first + ring * SIDES, outer = inner + SIDES, next = (i + 1) % SIDES;
            site.mesh.Quad(inner + i, inner + next, outer + next, outer + i);
        }
}

void AddPatch(Site& site, const Patch& patch) {
    const std::size_t first = site.mesh.AddCorner(patch.at, patch.color, {}, UP);
    // One draw is taken even when wobble is 0, so adding a patch shifts the numbers for whatever
    // draws after it.
    const float phase = site.dice(0, 6), x = std::cos(patch.turn), z = std::sin(patch.turn);
    for (int i = 0; i < patch.sides; i++) {
        // The angle runs backwards so that the fan faces up.
        const float angle = -2 * PI * static_cast<float>(i) / static_cast<float>(patch.sides);
        // Whole multiples of the angle, 3 and 5, make the outline meet itself after a full round.
        // A wobble of 0.1 keeps the radius within 0.83 and 1.17 of its size.
        const float out =
            1 + patch.wobble * std::sin(angle * 3 + phase) + patch.wobble * 0.7f * std::sin(angle * 5 + phase * 2);
        const float aside = std::cos(angle) * patch.wide * out, ahead = std::sin(angle) * patch.deep * out;
        site.mesh.AddCorner(patch.at + Vector3{aside * x - ahead * z, 0, aside * z + ahead * x}, patch.color, {}, UP);
    }
    AddFan(site.mesh, first, static_cast<std::size_t>(patch.sides));
}

// Draws a Catmull-Rom curve that passes through each given point, with 7 steps to a gap: 4 points
// become 22. The list must not be empty, since its last point is appended at the end; a single
// point comes back alone.
std::vector<Vector3> Through(const std::vector<Vector3>& points) {
    constexpr int STEPS = 7;
    std::vector<Vector3> line;
    // The curve needs a neighbour on both sides, so the end points stand in for the missing ones.
    // The index is signed because the first gap asks for -1.
    const auto at = [&](std::ptrdiff_t i) {
        return points[static_cast<std::size_t>(std::clamp<std::ptrdiff_t>(i, 0, std::ssize(points) - 1))];
    };
    for (std::ptrdiff_t i = 0; i + 1 < std::ssize(points); i++)
        for (int step = 0; step < STEPS; step++) {
            const float t = static_cast<float>(step) / STEPS;
            const Vector3 a = at(i - 1), b = at(i), c = at(i + 1), d = at(i + 2);
            line.push_back(
                (b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * (t * t) + (b * 3 - a - c * 3 + d) * (t * t * t)) *
                0.5f);
        }
    line.push_back(points.back());
    return line;
}

// Here width is the distance from the line to either edge. With ragged at 0 the edges stay even;
// otherwise Noise shifts them by index and side, without using site.dice.
void AddBand(Site& site, const std::vector<Vector3>& points, float width, Color color, float ragged) {
    const std::size_t first = site.mesh.Vertices().size();
    for (std::size_t i = 0; i < points.size(); i++) {
        // The direction runs from the point before to the point after, which mitres the bends; at
        // the ends the point itself replaces the missing neighbour.
        const Vector3 way = (points[std::min(i + 1, points.size() - 1)] - points[i == 0 ? 0 : i - 1]).Normalized();
        for (const float side : {-1.0f, 1.0f}) {
            const float edge = Noise(static_cast<float>(i) * 0.55f, side * 7 + width * 31) - 0.5f;
            site.mesh.AddCorner(points[i] + Vector3{way.z, 0, -way.x} * (side * width * (1 + ragged * 2 * edge)), color,
                                {}, UP);
        }
    }
    // Corners lie in pairs, one per side, so a step of 2 moves on by one point. Two points give
    // four corners and one quad.
    for (std::size_t a = first; a + 3 < site.mesh.Vertices().size(); a += 2)
        site.mesh.Quad(a, a + 2, a + 3, a + 1);
}

// Rows run along x at height 0, whatever the y of low and high. The width must be above 0 or the
// rows would not advance, and the last row keeps its full width even if it passes high.z.
void AddBoards(Site& site, Vector3 low, Vector3 high, float width, Color color) {
    constexpr float GAP = 0.018f;
    for (float row = low.z; row < high.z; row += width)
        for (float next = low.x + site.dice(-3, 0); next < high.x;) {
            const float from = std::max(next, low.x) + 0.012f;
            next += site.dice(2.6f, 4.6f);
            const float to = std::min(next, high.x) - 0.012f;
            // Drops a board that ends before the floor begins: a start of -2.9 and a length of 2.7
            // end at -0.2, left of a low.x of 0.
            if (to <= from)
                continue;
            const Color own = Darker(Mix(color, site.look.second, 0.35f * site.dice()), site.dice(0.9f, 1.06f));
            const int pieces = std::max(1, static_cast<int>((to - from) / 2)); // so that light can change along it
            for (int i = 0; i < pieces; i++) {
                const float a = std::lerp(from, to, static_cast<float>(i) / static_cast<float>(pieces)),
                            b = std::lerp(from, to, static_cast<float>(i + 1) / static_cast<float>(pieces));
                const std::size_t first = site.mesh.Vertices().size();
                for (const Vector3 at : {Vector3{a, 0, row + GAP},
                                         {a, 0, row + width - GAP},
                                         {b, 0, row + width - GAP},
                                         {b, 0, row + GAP}})
                    site.mesh.AddCorner(at, site.light.Framing(own, at), {}, UP);
                site.mesh.Quad(first, first + 1, first + 2, first + 3);
            }
        }
}

// Scatters stones over a circle around MIDDLE.z, whose radius is reach; missing is the share left
// out. The size must be above 0, or the loops would not advance.
void AddCobbles(Site& site, float reach, float size, float missing) {
    constexpr float HEIGHT = 0.004f;
    for (float z = -reach; z < reach; z += size)
        for (float x = -reach + (static_cast<int>(z / size) % 2 ? size / 2 : 0); x < reach; x += size * 1.25f) {
            const float aside = site.dice(-0.03f, 0.03f), ahead = site.dice(-0.03f, 0.03f);
            const Vector3 at{x + aside, HEIGHT, MIDDLE.z + z + ahead};
            // The circle is tested on the unshifted grid, and first, so stones outside it take no
            // draw for missing.
            if (std::hypot(x, z) > reach || site.dice() < missing)
                continue;
            // These are half sizes. At most a stone fills 1.2 of its 1.25 sizes along x and 0.92
            // of 1 along z, which leaves the joints, before the small shift.
            const float wide = size * site.dice(0.54f, 0.6f), deep = size * site.dice(0.42f, 0.46f);
            const Color mixed = Mix(site.look.stone, site.look.second, 0.5f * site.dice());
            const Color own = site.light.Framing(Darker(mixed, site.dice(0.93f, 1.05f)), at);
            const std::size_t first = site.mesh.Vertices().size();
            const auto add = [&](float u, float v) {
                site.mesh.AddCorner(at + Vector3{u * wide, 0, v * deep}, own, {}, UP);
            };
            // Measured to the closer of two fixed points on the ground. For a size of 0.45, stones
            // more than 5.4 from both get two triangles instead of six.
            const float nearest = std::min((at - Vector3{-1, 0, -3}).Length(), (at - Vector3{1, 0, 11}).Length());
            if (nearest > 12 * size) { // nobody sees how round it is
                for (const auto& [u, v] : {std::pair(-0.95f, 0.9f), {0.95f, 0.9f}, {0.95f, -0.9f}, {-0.95f, -0.9f}})
                    add(u, v);
                site.mesh.Quad(first, first + 1, first + 2, first + 3);
                continue;
            }
            for (const auto& [u, v] : {std::pair(-1.0f, 0.55f),
                                       {-0.7f, 1.0f},
                                       {0.7f, 1.0f},
                                       {1.0f, 0.55f},
                                       {1.0f, -0.55f},
                                       {0.7f, -1.0f},
                                       {-0.7f, -1.0f},
                                       {-1.0f, -0.55f}})
                add(u, v);
            // Fans out from the first corner, so eight corners need six triangles and no middle.
            for (std::size_t i = 1; i < 7; i++)
                site.mesh.Triangle(first, first + i, first + i + 1);
        }
}

Color JointColor(Color dark, Color stone, Vector3 at) {
    // Far joints drift towards the stone colour, so that the pattern calms down with distance; 0.8
    // keeps a trace of the dark.
    return Mix(dark, stone, 0.8f * Ramp(6, 20, (at - CAMERA).Length()));
}

void AddGlitter(Site& site, float from, float to, float height, int count, Color color) {
    for (int i = 0; i < count; i++) {
        // Multiplying two draws crowds the glints towards `from`: two middling draws of 0.5 reach
        // only a quarter of the way.
        const float radius = from + (to - from) * site.dice() * site.dice();
        const Vector3 at = Around(site.dice(0, 2 * PI), radius, height + 0.03f);
        // Remembered so that the loop below can sway every corner of the patch, its middle
        // included.
        const std::size_t first = site.mesh.Vertices().size();
        AddPatch(site, {.at = at,
                        .wide = site.dice(0.5f, 1.6f) * (0.6f + radius * 0.035f),
                        .deep = site.dice(0.035f, 0.08f) * (0.6f + radius * 0.05f),
                        .color = Unlit(site.light.InHaze(color, at)),
                        .sides = 8,
                        .wobble = 0.05f});
        for (std::size_t k = first; k < site.mesh.Vertices().size(); k++)
            SetSway(site.mesh.Vertices()[k], 0.3f);
    }
}

void AddPuddle(Site& site, Vector3 at, float size) {
    const Color sky = Unlit(Mix(site.look.skyHigh, site.look.skyLow, 0.62f));
    const Color glint = Unlit(Mix(site.look.skyLow, WHITE, 0.65f));
    const auto add = [&](Vector3 shift, float wide, float deep, Color color, int sides, float wobble) {
        AddPatch(site, {at + shift, size * wide, size * deep, color, 0.1f, sides, wobble});
    };
    // Three layers from the bottom up: a wet rim darker than the ground, the sky in it, and two
    // glints. Each is a patch with its own phase, so the rim is not an even border.
    add({0, 0.008f, 0}, 1.12f, 0.56f, Darker(site.ground(at), 0.74f), 30, 0.07f);
    add({0, 0.011f, 0}, 1, 0.46f, sky, 30, 0.07f);
    for (const auto& [x, z, wide] : {std::array{-0.15f, 0.14f, 0.5f}, {0.3f, -0.12f, 0.22f}})
        add(Vector3{x * size, 0.013f, z * size}, wide, wide * 0.16f, glint, 14, 0.04f);
}

void AddLeafShade(Site& site, Vector3 at, Vector3 reach, int count) {
    constexpr int SIDES = 9;
    for (int i = 0; i < count; i++) {
        // Spots may fall a quarter beyond reach. They shrink on the way out, by a factor of 1.25
        // in the middle and 0.5 at the far edge, so the shade thins out.
        const float angle = site.dice(0, 2 * PI), out = site.dice(0, 1.25f);
        const Vector3 spot =
            at + Vector3{std::cos(angle) * reach.x * out, SHADE_HEIGHT, std::sin(angle) * reach.z * out};
        const float size = site.dice(0.07f, 0.17f) * (1.25f - 0.6f * out), phase = site.dice(0, 6);
        // Asks for the shade at each corner's own place, so a spot lying across two tones of
        // ground follows both.
        const auto add = [&](Vector3 on) { return site.mesh.AddCorner(on, Unlit(site.ShadeAt(on, 0.3f)), {}, UP); };
        const std::size_t first = add(spot);
        for (int side = 0; side < SIDES; side++) {
            const float a = -2 * PI * static_cast<float>(side) / SIDES,
                        radius = size * (1 + 0.2f * std::sin(a * 2 + phase));
            add(spot + Vector3{std::cos(a) * radius * 1.25f, 0, std::sin(a) * radius});
        }
        AddFan(site.mesh, first, SIDES);
    }
}

void AddPennantShade(Site& site) {
    const auto shade = [&](Vector3 at) { return Unlit(site.ShadeAt(at, 0.35f)); };
    for (int i = 0; i < 11; i++) {
        const auto along = static_cast<float>(i);
        // The square term makes the string sag: it adds 0.3 at both ends and nothing at the sixth
        // pennant, which hangs 0.3 off the straight line between them.
        const Vector3 at{-3.4f + 0.42f * along, SHADE_HEIGHT,
                         -3.3f + 0.2f * along + 0.012f * ((along - 5) * (along - 5))};
        const std::size_t first = site.mesh.Vertices().size();
        for (const Vector3 corner : {at, at + Vector3{0.3f, 0, 0.14f}, at + Vector3{0.3f, 0, -0.22f}})
            site.mesh.AddCorner(corner, shade(corner), {}, UP);
        site.mesh.Triangle(first, first + 1, first + 2);
        // Each piece of string is 0.44 long in x while pennants are 0.42 apart, so the pieces
        // overlap by 0.02 and the string looks unbroken.
        AddBand(site, {at - Vector3{0.06f, 0, 0.03f}, at + Vector3{0.38f, 0, 0.17f}}, 0.012f, shade(at), 0);
    }
}
