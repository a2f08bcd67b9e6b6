/*
 * Builds small pictures in the plane z = 0 from two basic pieces, a filled outline and a stroke
 * along a way, and hands one back as a mesh by its name. MakeSign finds the name in a table and
 * lets the function beside it append to a fresh MeshBuilder. What is added later lies over what
 * came before, so ink has to come first, then colour, then lights. The chain and the signs that go
 * round a body are drawn flat as well, and afterwards their newest corners are moved onto a circle
 * of radius 1.
 */
#include "figures/model/SignMaker.hpp"

#include "figures/Numbers.hpp"
#include "figures/model/MeshBuilder.hpp"

#include <algorithm>
#include <array>
#include <cmath>
#include <functional>

namespace {

constexpr Color INK = Rgb(0x2b2138), PAPER = Rgb(0xfff8ea);
constexpr float LINE = 0.035f; // how wide the ink is around a sign

using Way = std::vector<Vector3>;

/// A surface that is seen whole from its middle.
void Fill(MeshBuilder& mesh, Vector3 middle, const Way& rim, Color color, float wider = 0) {
    // The middle and the rim must be added without a break, for the triangles below count their
    // corners on from this index.
    const std::size_t center = mesh.AddCorner(middle, color, {}, {0, 1, 0}), count = rim.size();
    for (std::size_t i = 0; i < count; i++) {
        // The line between both neighbours stands for the direction of the rim here, and its
        // perpendicular is turned away from the middle. So a rim may run either way round, but the
        // middle has to lie inside it.
        const Vector3 along = (rim[(i + 1) % count] - rim[(i + count - 1) % count]).Normalized();
        Vector3 outwards = Vector3{along.y, -along.x, 0};
        if (Dot(outwards, rim[i] - middle) < 0)
            outwards = outwards * -1;
        mesh.AddCorner(rim[i] + outwards * wider, color, {}, {0, 1, 0});
    }
    // The last corner joins the first by the remainder, so a rim must not repeat its first place
    // at its end.
    for (std::size_t i = 0; i < count; i++)
        mesh.Triangle(center, center + 1 + i, center + 1 + (i + 1) % count);
}

/// With the line around it.
void Draw(MeshBuilder& mesh, Vector3 middle, const Way& rim, Color color) {
    Fill(mesh, middle, rim, INK, LINE);
    Fill(mesh, middle, rim, color);
}

/// A line as wide at each place as it is told.
void Stroke(MeshBuilder& mesh, const Way& way, Color color, const auto& halfWidth) {
    for (std::size_t i = 0; i < way.size(); i++) {
        // At either end the missing neighbour is the place itself, so one of the two directions
        // has no length there and the other has to decide alone. A way needs at least two places,
        // as its share below is divided by their number less one.
        const Vector3 before = way[i > 0 ? i - 1 : 0], after = way[std::min(i + 1, way.size() - 1)];
        const Vector3 in = (way[i] - before).Normalized(), out = (after - way[i]).Normalized();
        const Vector3 along = (in + out).Normalized();
        // This is the cosine of half the turn. At a right angle it is 0.71, so the corner becomes
        // 1.41 times as wide and the sides keep their width. The floor of 0.5 stops a sharp turn
        // at twice the width.
        const float bend = std::max(Dot(along, i > 0 ? in : out), 0.5f); // a corner is as thick as its sides
        const Vector3 aside = Vector3{-along.y, along.x, 0} *
                              (halfWidth(static_cast<float>(i) / static_cast<float>(way.size() - 1)) / bend);
        const std::size_t first = mesh.AddCorner(way[i] + aside, color, {}, {0, 1, 0});
        mesh.AddCorner(way[i] - aside, color, {}, {0, 1, 0});
        // Joins this pair of corners to the pair before it, which works only while each place adds
        // exactly two.
        if (i > 0)
            mesh.Quad(first - 2, first, first + 1, first - 1);
    }
}

// Angles start at the top and grow towards positive x: 0 gives {0, radius}, and a quarter turn
// gives {radius, 0}.
Vector3 At(float angle, float radius) {
    return {std::sin(angle) * radius, std::cos(angle) * radius, 0};
}

Way Circle(float radius) {
    Way way;
    for (int i = 0; i < 32; i++)
        way.push_back(At(2 * PI * static_cast<float>(i) / 32, radius));
    return way;
}

void AddSun(MeshBuilder& mesh) {
    constexpr int RAYS = 12;
    Way rays;
    // Odd corners are the valleys at 0.7. Of the even ones every second is shorter, so rays of
    // 1.05 and 0.92 take turns. The ink of the disc above reaches 0.64 + 0.035 = 0.675, just short
    // of the valleys.
    for (int i = 0; i < RAYS * 2; i++)
        rays.push_back(At(PI * static_cast<float>(i) / RAYS, i % 2 ? 0.7f : i % 4 ? 0.92f : 1.05f));
    Draw(mesh, {}, rays, Rgb(0xf2952b));
    Draw(mesh, {}, Circle(0.64f), Rgb(0xffc43d));
    Fill(mesh, {}, Circle(0.52f), Rgb(0xffe9a0));
}

/// Pointed, one half lighter than the other.
void AddLeaf(MeshBuilder& mesh, Vector3 root, float angle, float length) {
    // The second vector is the first turned by a quarter and cut to 0.3, so a leaf is 0.6 of its
    // length wide at most, and its shape stays the same at any length.
    const Vector3 along = At(angle, length), aside{along.y * 0.3f, -along.x * 0.3f, 0};
    const auto at = [&](float part, float side) { return root + along * part + aside * side; };
    const Way rim{at(0, 0), at(0.2f, 0.72f),   at(0.45f, 1),  at(0.75f, 0.62f),
                  at(1, 0), at(0.75f, -0.62f), at(0.45f, -1), at(0.2f, -0.72f)};
    Draw(mesh, at(0.45f, 0), rim, Rgb(0x9fe0a6));
    // The first five places of the rim are one side from root to tip. The middle is moved to that
    // side, so that the fan stays within the half.
    Fill(mesh, at(0.45f, 0.3f), {rim[0], rim[1], rim[2], rim[3], rim[4]}, Rgb(0x4fb05c));
}

void AddLeaves(MeshBuilder& mesh) {
    constexpr int PAIRS = 6;
    constexpr float RADIUS = 0.82f, OPEN = 0.5f; // how far from the top it ends
    for (const float side : {-1.0f, 1.0f}) {
        // Goes from the bottom, at half a turn, up to 0.5 radians from the top. The side only
        // mirrors it, so both stems begin at the same place.
        const auto angleOf = [&](float part) { return side * (PI - (PI - OPEN) * part); };
        Way stem;
        for (int i = 0; i <= 16; i++)
            stem.push_back(At(angleOf(static_cast<float>(i) / 16), RADIUS));
        Stroke(mesh, stem, INK, [](float) { return 0.03f; });
        for (int i = 0; i < PAIRS; i++) {
            const float part = (static_cast<float>(i) + 0.6f) / PAIRS, angle = angleOf(part);
            // A quarter turn back from the place's own angle is the direction of the stem there.
            // On the right at half height, where the angle is a quarter turn, it gives 0, which is
            // straight up.
            const float onwards = angle - side * PI / 2; // towards the top
            for (const float turn : {-0.7f, 0.7f})
                AddLeaf(mesh, At(angle, RADIUS), onwards + turn, 0.34f);
        }
        AddLeaf(mesh, At(angleOf(1), RADIUS), angleOf(1) - side * PI / 2, 0.32f);
    }
}

void AddShield(MeshBuilder& mesh) {
    Way rim{{0, 1, 0}, {0.42f, 0.86f, 0}, {0.84f, 0.86f, 0}};
    for (int i = 0; i <= 8; i++) { // its side bends in to the point below
        const float part = static_cast<float>(i) / 8;
        rim.push_back({0.84f * std::cos(part * PI / 2), 0.25f - 1.3f * std::pow(part, 1.15f), 0});
    }
    // Mirrors the right side from below upwards. The top, at index 0, and the point, which is
    // last, lie on the axis and are left out, or they would be there twice.
    for (std::size_t i = rim.size() - 2; i > 0; i--)
        rim.push_back({-rim[i].x, rim[i].y, 0});
    // Shrinks the rim towards the origin. For a half, all that lies left of the axis is pushed
    // onto it, which leaves the right half with a straight edge.
    const auto smaller = [&](float scale, bool isHalf) {
        Way way;
        for (const Vector3 place : rim)
            way.push_back({isHalf ? std::max(place.x, 0.0f) * scale : place.x * scale, place.y * scale, 0});
        return way;
    };
    Draw(mesh, {}, rim, PAPER);
    Fill(mesh, {}, smaller(0.86f, false), INK);
    Fill(mesh, {}, smaller(0.83f, false), Rgb(0x3f8be0));
    Fill(mesh, {0.2f, 0, 0}, smaller(0.83f, true), Rgb(0x2a5eb4));
}

void AddArrows(MeshBuilder& mesh) {
    for (const float side : {-1.0f, 1.0f})
        for (int i = 0; i < 2; i++) {
            const float high = 0.34f * static_cast<float>(i), wide = 0.13f;
            const Vector3 top{side * 0.68f, high + 0.2f, 0};
            const Way way{top + Vector3{-wide, -wide, 0}, top, top + Vector3{wide, -wide, 0}};
            // The ink is 0.085 - 0.05 = 0.035 wider on each side, the same as LINE. A stroke has
            // no cap, so the ink's ends are also drawn out a little, or the paper would end bare.
            Stroke(mesh, {way[0] + Vector3{-0.02f, -0.02f, 0}, way[1], way[2] + Vector3{0.02f, -0.02f, 0}}, INK,
                   [](float) { return 0.085f; });
            Stroke(mesh, way, PAPER, [](float) { return 0.05f; });
        }
}

void AddSpiral(MeshBuilder& mesh) {
    constexpr int STEPS = 72;
    constexpr float TURNS = 2.4f;
    Way way;
    for (int i = 0; i <= STEPS; i++) {
        const float part = static_cast<float>(i) / STEPS;
        // The radius grows from 0.06 to 0.92. With a power below 1 it grows faster near the
        // middle, where the turns would otherwise crowd.
        way.push_back(At(2 * PI * TURNS * part, 0.06f + 0.86f * std::pow(part, 0.85f)));
    }
    Fill(mesh, {}, Circle(0.98f), {INK.r, INK.g, INK.b, 0.5f});
    // Half the width is 0.04 at both ends and 0.11 at its greatest, about 0.42 of the way along.
    // The light line takes 0.035 off that and so almost vanishes at the ends.
    const auto thick = [](float part) { return 0.04f + 0.07f * std::sin(PI * std::pow(part, 0.8f)); };
    Stroke(mesh, way, INK, [&](float part) { return thick(part) + LINE; });
    Stroke(mesh, way, Rgb(0x7a55b4), thick);
    Stroke(mesh, way, Rgb(0xc9a9f2), [&](float part) { return (thick(part) - 0.035f) * 0.55f; });
}

/// Every second link is seen along its edge.
void AddChain(MeshBuilder& mesh) {
    constexpr int LINKS = 14;
    std::array<float, LINKS> angles{};
    for (std::size_t i = 0; i < LINKS; i++)
        angles[i] = 2 * PI * static_cast<float>(i) / LINKS;
    // Those behind come first, for none hides another by itself.
    std::ranges::stable_sort(angles, {}, [](float angle) { return std::cos(angle); });
    for (const float angle : angles) {
        // Sorting has lost the number of the link, so it is won back from the angle. Half is added
        // because the division may fall just short of a whole number.
        const bool isEdge = static_cast<int>(angle / (2 * PI) * LINKS + 0.5f) % 2 != 0;
        // Half a link's length, which becomes an angle on the circle. Links are 2 * PI / 14 =
        // 0.449 apart, less than 0.27 + 0.243 for a flat one and its neighbour on edge, so they
        // reach into each other.
        const float length = 0.27f, high = isEdge ? 0.0f : 0.085f;
        Way ring;
        // The seventeenth place repeats the first, since a stroke doesn't close by itself.
        for (int i = 0; i <= 16; i++) {
            const float turn = 2 * PI * static_cast<float>(i) / 16;
            ring.push_back({std::cos(turn) * length, std::sin(turn) * high, 0});
        }
        if (isEdge)
            ring = {{-length * 0.9f, 0, 0}, {length * 0.9f, 0, 0}};
        // Reads x as an angle, so it may run once only over any corner. That is why it starts at
        // the first corner of this link, after both strokes are there.
        const auto onCircle = [&](std::size_t from) { // the flat link bends around the body
            for (std::size_t i = from; i < mesh.Vertices().size(); i++) {
                auto& place = mesh.Vertices()[i].position;
                const float there = angle + place.x;
                place = {std::sin(there), place.y, std::cos(there)};
            }
        };
        const std::size_t first = mesh.Vertices().size();
        const float half = isEdge ? 0.05f : 0.036f;
        Stroke(mesh, ring, INK, [=](float) { return half + LINE; });
        Stroke(mesh, ring, isEdge ? Rgb(0x7a55b4) : Rgb(0xc9a9f2), [=](float) { return half; });
        onCircle(first);
    }
}

Way Star() {
    Way way;
    for (int i = 0; i < 10; i++)
        way.push_back(At(PI * static_cast<float>(i) / 5, i % 2 ? 0.1f : 0.22f));
    return way;
}

/// Round below, with a point above.
Way Drop(float radius, float high) {
    // The arc leaves out 63 degrees on each side of the top, and the single place above closes the
    // gap with two straight sides.
    Way way;
    for (int i = 0; i <= 12; i++)
        way.push_back(At(PI * (0.35f + 1.3f * static_cast<float>(i) / 12), radius));
    way.push_back({0, high, 0});
    return way;
}

Way Shard(float wide, float high) {
    return {{0, high, 0},
            {wide, high * 0.55f, 0},
            {wide * 0.7f, -0.1f, 0},
            {-wide * 0.7f, -0.1f, 0},
            {-wide, high * 0.7f, 0}};
}

/// What goes round somebody as long as something ails him. Each looks outwards.
void AddRound(MeshBuilder& mesh, int count, const std::function<void(int)>& add) {
    for (int i = 0; i < count; i++) {
        const std::size_t first = mesh.Vertices().size();
        add(i);
        const float angle = 2 * PI * static_cast<float>(i) / static_cast<float>(count);
        // Only corners that this call of add has appended are moved. x runs along the tangent, y
        // stays and z is dropped, so each picture must be drawn flat around x = 0 and remains
        // flat, unlike the links of the chain.
        for (std::size_t at = first; at < mesh.Vertices().size(); at++) {
            const Vector3 place = mesh.Vertices()[at].position;
            mesh.Vertices()[at].position = {std::sin(angle) + std::cos(angle) * place.x, place.y,
                                            std::cos(angle) - std::sin(angle) * place.x};
        }
    }
}

void AddStars(MeshBuilder& mesh) {
    AddRound(mesh, 5, [&](int) { Draw(mesh, {}, Star(), Rgb(0xffc43d)); });
}

void AddBubbles(MeshBuilder& mesh) {
    AddRound(mesh, 7, [&](int i) {
        const float radius = 0.12f + 0.09f * Hash(i, 0), high = 1.3f * Hash(i, 1) - 0.3f;
        Way rim = Circle(radius), light = Circle(radius * 0.3f);
        // The rim is raised together with the middle given to Draw, for the ink finds its outer
        // side from that middle.
        for (Vector3& place : rim)
            place.y += high;
        for (Vector3& place : light)
            place = place + Vector3{-radius * 0.3f, high + radius * 0.35f, 0};
        Draw(mesh, {0, high, 0}, rim, i % 3 == 0 ? Rgb(0x9fe0a6) : Rgb(0x7a55b4));
        Fill(mesh, {-radius * 0.3f, high + radius * 0.35f, 0}, light, PAPER);
    });
}

void AddFlames(MeshBuilder& mesh) {
    AddRound(mesh, 7, [&](int i) {
        const float high = 0.5f + 0.35f * Hash(i, 2);
        Draw(mesh, {}, Drop(0.2f, high), Rgb(0xd0352f));
        Fill(mesh, {}, Drop(0.14f, high * 0.62f), Rgb(0xffc43d));
    });
}

void AddShards(MeshBuilder& mesh) {
    AddRound(mesh, 9, [&](int i) {
        const float high = 0.4f + 0.6f * Hash(i, 3);
        Draw(mesh, {0, high * 0.4f, 0}, Shard(0.17f, high), Rgb(0xd5f0ff));
        // Repeats the right half of the shard by its numbers: 0.17 is its width and 0.12 is about
        // 0.7 of that. A change to Shard or its width has to be made here too.
        Fill(mesh, {0.04f, high * 0.35f, 0}, {{0, high, 0}, {0.17f, high * 0.55f, 0}, {0.12f, -0.1f, 0}, {0, -0.1f, 0}},
             Rgb(0x6db4ee));
    });
}

void AddDrops(MeshBuilder& mesh) {
    AddRound(mesh, 6, [&](int i) {
        const float high = 0.9f * Hash(i, 4);
        Way rim = Drop(0.12f, 0.3f);
        for (Vector3& place : rim)
            place.y += high;
        Draw(mesh, {0, high, 0}, rim, Rgb(0xd0352f));
    });
}

}

std::shared_ptr<const SpaceMesh> MakeSign(const std::string& name) {
    struct Sign {
        const char* name;
        void (*add)(MeshBuilder&);
    };
    constexpr Sign SIGNS[] = {{"sun", AddSun},       {"leaves", AddLeaves},   {"shield", AddShield},
                              {"arrows", AddArrows}, {"spiral", AddSpiral},   {"chain", AddChain},
                              {"stars", AddStars},   {"bubbles", AddBubbles}, {"flames", AddFlames},
                              {"shards", AddShards}, {"drops", AddDrops}};
    // The name is a std::string, so this compares the letters and not the pointers.
    const auto* const found = std::ranges::find(SIGNS, name, &Sign::name);
    if (found == std::end(SIGNS))
        return nullptr;
    MeshBuilder mesh;
    found->add(mesh);
    return mesh.Finish();
}
