/*
 * Shapes loose things such as crates, boats, pennants and gulls, and appends them to site.mesh.
 * The functions do not depend on each other and keep nothing between calls; most build around the
 * origin and leave placing to the caller, while AddLine and AddGulls work out positions
 * themselves. Where finished vertices must be bent or made to sway, a function notes the vertex
 * count first and then changes only what was added after it, so earlier figures stay untouched.
 */
#include "figures/places/Things.hpp"

#include "figures/places/Forms.hpp"

#include <cmath>

namespace {

constexpr Color IRON = Rgb(0x5a5468), PAPER = Rgb(0xfff4dc);

}

// half is half the edge, so the box stands on the ground and is 2 * half high. Bands reach out to
// 1.06 of half and corner posts to 1.08, which keeps their outer faces in separate planes.
void AddCrate(Site& site, Color wood, float half) {
    MeshBuilder& mesh = site.mesh;
    mesh.Box({0, half, 0}, {half, half, half}, wood);
    for (const float y : {0.12f, 1.88f})
        mesh.Box({0, half * y, 0}, {half * 1.06f, half * 0.13f, half * 1.06f}, Darker(wood, 1.2f));
    for (const float x : {-1.0f, 1.0f})
        for (const float z : {-1.0f, 1.0f})
            mesh.Box({x * half * 0.95f, half, z * half * 0.95f}, {half * 0.13f, half, half * 0.13f},
                     Darker(wood, 1.12f));
}

void AddBarrel(Site& site, Color wood) {
    // The last two rings go from height 1 down to 0.97 and inwards, which sinks the lid below the
    // rim.
    site.mesh.Loft({Round(0, 0.3f, wood), Round(0.2f, 0.36f, wood), Round(0.25f, 0.37f, IRON), Round(0.5f, 0.39f, wood),
                    Round(0.75f, 0.37f, wood), Round(0.8f, 0.36f, IRON), Round(1, 0.3f, wood),
                    Round(0.97f, 0.26f, Darker(wood, 0.6f))},
                   10);
}

void AddSack(Site& site, Color cloth) {
    site.mesh.Loft({{{0, 0, 0}, 0.3f, 0.24f, cloth},
                    {{0, 0.2f, 0}, 0.38f, 0.3f, cloth},
                    {{0, 0.5f, 0}, 0.33f, 0.26f, cloth},
                    {{0.02f, 0.68f, 0}, 0.12f, 0.1f, cloth},
                    {{0.02f, 0.72f, 0}, 0.11f, 0.1f, site.look.accent},
                    {{0.04f, 0.84f, 0}, 0.2f, 0.16f, cloth}},
                   9);
}

void AddHaystack(Site& site, Color straw) {
    Dice& dice = site.dice;
    site.mesh.Loft({Round(0, 1.5f, Darker(straw, 0.86f)), Round(1.1f, 1.7f, straw), Round(2.1f, 1.2f, straw),
                    Round(2.8f, 0.3f, Darker(straw, 1.06f)), Round(3.3f, 0.03f, site.look.wood)},
                   12);
    for (int i = 0; i < 70; i++) {
        const float angle = dice(0, 2 * PI), height = dice(0.1f, 2.3f);
        // Follows the outline of the rings above, so the blades start at the surface: at height
        // 1.1 it gives 1.7, like the ring there, and at 2.1 it gives 1.28 against the ring's 1.2.
        // Change the two together.
        const float radius = height < 1.1f ? 1.5f + 0.18f * height : 1.7f - 0.42f * (height - 1.1f);
        const Vector3 out{std::cos(angle), 0, std::sin(angle)}, foot = out * radius + UP * height;
        AddBlade(site.mesh, foot, foot + out * 0.12f + UP * dice(-0.4f, -0.15f), 0.03f, Darker(straw, 0.9f),
                 Mix(straw, WHITE, 0.3f));
    }
}

void AddRock(Site& site, float size, Color color) {
    const std::size_t start = site.mesh.Vertices().size();
    site.mesh.Ball({0, size * 0.3f, 0}, {size, size * 0.62f, size * 0.8f}, color, {}, 7, 4);
    for (std::size_t i = start; i < site.mesh.Vertices().size(); i++) {
        Vector3& at = site.mesh.Vertices()[i].position;
        // Pushes each corner in or out from the origin, so the rock must not have been moved yet.
        // Corners at the same position get the same factor and no seam opens; a Noise of 0.5 gives
        // 1.01. Rocks of equal size get equal shapes, and only turn and scale tell them apart.
        at = at * (0.86f + 0.3f * Noise(at.x * 3 + size * 9, at.y * 3 + at.z * 2));
    }
}

void AddBoat(Site& site, Color hull, Color sail, float mast) {
    MeshBuilder& mesh = site.mesh;
    mesh.Loft({{{0, -0.35f, 0}, 1.3f, 0.5f, Darker(hull, 0.8f)},
               {{0, 0.2f, 0}, 2.05f, 0.85f, hull},
               {{0, 0.55f, 0}, 2.3f, 0.95f, hull},
               {{0, 0.57f, 0}, 2.36f, 1, PAPER},
               {{0, 0.72f, 0}, 2.4f, 1.02f, PAPER},
               {{0, 0.7f, 0}, 2.2f, 0.86f, site.look.wood}},
              14);
    if (mast <= 0)
        return;
    AddBeam(mesh, {0.2f, 0.5f, 0}, {0.2f, mast, 0}, 0.07f, site.look.wood);
    constexpr int STRIPES = 6;
    // The sail is 2 wide at the foot and narrows to nothing at the top, with the deepest belly
    // halfway. For mast 4, stripe 3 has part 0.5: the mast end is at height 2.45, the other end at
    // x -0.9, height 2.41 and z -0.41. The sail has a height only if mast is above 1.5.
    const auto edge = [&](int stripe) { // at the mast, and at the sail's end
        const float part = static_cast<float>(stripe) / STRIPES, height = (mast - 1.5f) * part;
        return std::pair(Vector3{0.1f, 1.2f + height, -0.06f},
                         Vector3{0.1f - 2 * (1 - part), 1.2f + height * 0.97f, -0.35f * std::sin(PI * part) - 0.06f});
    };
    for (int i = 0; i < STRIPES; i++) {
        const auto [a, b] = edge(i);
        const auto [c, d] = edge(i + 1);
        // The upper edge of one stripe is the lower edge of the next, so no gap opens. The same
        // corners are added twice, with another colour for the side that faces away.
        AddFace(mesh, {a, b, d, c}, i % 2 ? PAPER : sail, {0, 0.35f, -1});
        AddFace(mesh, {a, b, d, c}, i % 2 ? Rgb(0xe8dcc8) : Darker(sail, 0.8f), {0, 0.1f, 1});
    }
    AddFace(mesh, {Vector3{0.35f, 1.1f, 0}, {0.35f, mast * 0.86f, 0}, {1.9f, 1.0f, -0.1f}}, PAPER, {0, 0, -1},
            Vector3{0, 0.4f, -1}.Normalized());
}

// Hangs count pieces under a curve that starts and ends exactly at from and to. With count 0
// nothing is drawn. colors must not be empty, since the index is taken modulo its size; counting
// starts at 1, so the first piece takes the second colour if there is one.
void AddLine(Site& site, const Line& line) {
    MeshBuilder& mesh = site.mesh;
    Vector3 last = line.from;
    for (int i = 1; i <= line.count; i++) {
        const float part = static_cast<float>(i) / static_cast<float>(line.count);
        // 4 * part * (1 - part) is 0 at both ends and 1 in the middle, so sag is the greatest
        // depth. With sag 0.5, a quarter of the way along hangs 0.375 low.
        const Vector3 next = Mix(line.from, line.to, part) - UP * (line.sag * 4 * part * (1 - part));
        AddBeam(mesh, last, next, 0.013f, Rgb(0x4a4058), 3);
        const Vector3 middle = Mix(last, next, 0.5f), half = (next - last) * 0.42f;
        const Color color = line.colors[static_cast<std::size_t>(i) % line.colors.size()];
        // Must come before the lantern branch, which leaves by continue; otherwise the next
        // stretch of line would start at the wrong point.
        last = next;
        const std::size_t first = mesh.Vertices().size();
        if (line.hasLanterns) {
            AddBeam(mesh, middle, middle - UP * 0.08f, 0.08f, Rgb(0x3a2c48));
            mesh.Ball(middle - UP * 0.24f, {0.17f, 0.2f, 0.17f}, Glowing(color), {}, 8, 5);
            // The sway grows with the distance below the line: none at the line itself, about 0.09
            // at the lantern's bottom, 0.44 lower.
            for (std::size_t k = first; k < mesh.Vertices().size(); k++)
                SetSway(mesh.Vertices()[k], 0.2f * (middle.y - mesh.Vertices()[k].position.y));
            continue;
        }
        for (const Vector3 at : {middle - half, middle + half, middle - UP * 0.42f})
            mesh.AddCorner(at, color, {}, Vector3{-0.3f, 0.4f, -0.8f}.Normalized());
        // The tip is the corner added last, so only it moves while the upper edge stays on the
        // line.
        SetSway(mesh.Vertices().back(), 0.15f);
        // Both windings use the same three corners, so the pennant has a face on either side.
        mesh.Triangle(first, first + 1, first + 2);
        mesh.Triangle(first, first + 2, first + 1);
    }
}

void AddGulls(Site& site, float from, float to, int count) {
    Dice& dice = site.dice;
    const std::size_t first = site.mesh.Vertices().size();
    for (int i = 0; i < count; i++) {
        const float angle = dice(from, to), far = dice(24, 40);
        const Vector3 at = Around(angle, far, dice(4, 12));
        const float size = dice(0.5f, 0.9f);
        for (const float side : {-1.0f, 1.0f})
            AddFace(site.mesh,
                    {at, at + Vector3{side * 0.5f, 0.22f, 0} * size, at + Vector3{side * 1.1f, 0.02f, 0} * size,
                     at + Vector3{side * 0.5f, 0.08f, 0} * size},
                    Unlit(WHITE), {0, 0, -1});
    }
    // Every corner gets the same weight, wings and body alike.
    for (std::size_t i = first; i < site.mesh.Vertices().size(); i++)
        SetSway(site.mesh.Vertices()[i], 0.5f);
}
