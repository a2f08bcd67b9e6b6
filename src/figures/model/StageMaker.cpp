#include "figures/model/StageMaker.hpp"

#include "figures/model/MeshBuilder.hpp"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <random>

namespace {

constexpr float PI = std::numbers::pi_v<float>;

/// Half way between the two sides that fight.
const Vector3 MIDDLE{0, 0, 4};
constexpr float GROUND = -0.5f, SEA = -1.6f; // below the floor

class StageMaker {
public:
    explicit StageMaker(const StageLook& look) : look(look), numbers(look.seed) {}

    std::shared_ptr<const SpaceMesh> Make() {
        AddFloor();
        AddRock();
        for (int i = 0; i < look.pillars; i++) {
            const float angle = 2 * PI * (static_cast<float>(i) + 0.5f) / static_cast<float>(look.pillars);
            if (Around(angle, 9.6f).z < MIDDLE.z - 6) // there the camera stands
                continue;
            if (look.place == "summit")
                AddCrystals(angle);
            else
                AddPillar(angle);
        }
        if (look.place == "arena")
            AddStands();
        if (look.place == "meadow" || look.place == "ruins")
            for (int i = 0; i < 14; i++)
                AddTree(PI * (static_cast<float>(i) + Random()) / 14, 14 + 12 * Random());
        return mesh.Finish();
    }

    std::shared_ptr<const SpaceMesh> MakeDistance() {
        if (look.place == "harbour")
            AddHarbour();
        else if (look.place == "meadow" || look.place == "ruins")
            AddLand();
        else
            AddIslands();
        AddClouds();
        AddSky();
        return mesh.Finish();
    }

private:
    /// From 0 to 1. Not by a distribution of the library, which may differ elsewhere.
    float Random() { return static_cast<float>(numbers() % 65536) / 65536; }

    static Vector3 Around(float angle, float radius, float height = 0) {
        return MIDDLE + Vector3{std::cos(angle) * radius, height, std::sin(angle) * radius};
    }

    /// Rings of slabs, each a little different.
    void AddFloor() {
        struct Belt {
            float inner, outer;
            Color color;
            int slabs;
            float gap;
        };
        const Color stone = look.stone, inlay = look.inlay;
        for (const Belt& belt : {Belt{0, 1.3f, Darker(inlay, 1.1f), 12, 0.012f},
                                 {1.3f, 1.6f, inlay, 48, 0},
                                 {1.6f, 3.4f, stone, 20, 0.012f},
                                 {3.4f, 5.4f, stone, 24, 0.012f},
                                 {5.4f, 5.75f, inlay, 48, 0},
                                 {5.75f, 7.6f, stone, 32, 0.012f},
                                 {7.6f, 9.4f, stone, 36, 0.012f},
                                 {9.4f, 10, look.rim, 48, 0}})
            for (int slab = 0; slab < belt.slabs; slab++) {
                constexpr int STEPS = 3;
                const Color color = Darker(belt.color, 0.9f + 0.12f * Random());
                const float whole = static_cast<float>(belt.slabs);
                const float joint = belt.gap / std::max(belt.outer, 1.0f) * whole / 2 / PI;
                const std::size_t first = mesh.Vertices().size();
                for (int step = 0; step <= STEPS; step++) {
                    const float part =
                        static_cast<float>(slab) + joint + (1 - 2 * joint) * static_cast<float>(step) / STEPS;
                    for (const float radius : {belt.inner + belt.gap, belt.outer - belt.gap})
                        mesh.AddCorner(Around(2 * PI * part / whole, radius), color, {}, {0, 1, 0});
                }
                for (std::size_t step = 0; step < STEPS; step++) {
                    const std::size_t a = first + step * 2;
                    mesh.Quad(a, a + 2, a + 3, a + 1);
                }
            }
    }

    /// It carries the floor and shows through its joints.
    void AddRock() {
        const Color stone = look.stone;
        const auto ring = [&](float height, float radius, Color color) {
            return Ring{MIDDLE + Vector3{0, height, 0}, radius, radius, color};
        };
        mesh.Loft({ring(-7, 0.5f, Darker(look.far, 0.7f)), ring(-3, 5.5f, Darker(stone, 0.55f)),
                   ring(-0.9f, 10.2f, Darker(stone, 0.65f)), ring(-0.5f, 10.7f, Darker(stone, 0.8f)),
                   ring(-0.02f, 10.7f, Darker(stone, 0.6f))},
                  48);
    }

    void AddPillar(float angle) {
        const Vector3 foot = Around(angle, 9.6f), up{0, 1, 0};
        const bool isBroken = look.place == "ruins" && Random() < 0.7f;
        const float height = isBroken ? 0.6f + 2.4f * Random() : 3.2f + 1.6f * Random();
        const Color stone = Darker(look.stone, 1.04f);
        mesh.Box(foot + up * 0.15f, {0.55f, 0.15f, 0.55f}, Darker(stone, 0.9f));
        std::vector<Ring> shaft;
        for (int i = 0; i <= 6; i++) {
            const float part = static_cast<float>(i) / 6, radius = 0.36f - 0.07f * part;
            shaft.push_back({foot + up * (0.3f + part * height), radius, radius, i % 3 == 2 ? Color(look.rim) : stone});
        }
        mesh.Loft(shaft, 12);
        if (isBroken)
            return;
        mesh.Box(foot + up * (0.42f + height), {0.46f, 0.13f, 0.46f}, Darker(stone, 0.95f));
        mesh.Ball(foot + up * (0.95f + height), {0.2f, 0.34f, 0.2f}, Glowing(look.glow), {}, 6, 2);
    }

    /// Ice, or whatever else is cold and clear.
    void AddCrystals(float angle) {
        for (int i = 0; i < 4; i++) {
            const float height = (i == 0 ? 3.4f : 1.2f) + 1.6f * Random(), width = 0.17f * height;
            const Vector3 foot = Around(angle + 0.09f * (Random() - 0.5f) * static_cast<float>(i), 9.9f + Random());
            const Vector3 tip = foot + Vector3{Random() - 0.5f, height, Random() - 0.5f};
            mesh.Loft({{foot, width, width, Darker(look.far, 0.9f)},
                       {Mix(foot, tip, 0.35f), width * 0.8f, width * 0.8f, look.rim},
                       {tip, 0.02f, 0.02f, Glowing(look.glow)}},
                      5);
        }
    }

    /// Rows of seats all round, with a wall before the lowest. From above downwards, so that they are seen from inside.
    void AddStands() {
        std::vector<Ring> rings;
        for (int row = 5; row >= 0; row--)
            for (const bool isEdge : {false, true}) {
                const float radius = 15 + 1.6f * static_cast<float>(isEdge ? row : row + 1),
                            height = 0.9f * static_cast<float>(row) + 0.6f;
                rings.push_back(
                    {MIDDLE + Vector3{0, height, 0}, radius, radius,
                     Darker(isEdge && row == 0 ? Color(look.inlay) : Color(look.stone), row % 2 ? 0.8f : 0.95f)});
            }
        rings.push_back({MIDDLE + Vector3{0, -3, 0}, 15, 15, Darker(look.inlay, 0.7f)});
        mesh.Loft(rings, 40, false);
    }

    void AddTree(float angle, float far) {
        const Vector3 foot = Around(angle, far, GROUND), up{0, 1, 0};
        const float height = 2.2f + 2 * Random();
        mesh.Loft(
            {{foot, 0.22f, 0.22f, Darker(look.rim, 0.45f)}, {foot + up * height, 0.13f, 0.13f, Darker(look.rim, 0.5f)}},
            6, false);
        const Color leaves = Darker(look.inlay, 0.85f + 0.35f * Random());
        mesh.Ball(foot + up * height, {1.3f, 0.95f, 1.3f}, leaves, {}, 8, 5);
        mesh.Ball(foot + Vector3{0.3f - 0.6f * Random(), height + 0.85f, 0}, {0.85f, 0.75f, 0.85f},
                  Darker(leaves, 1.12f), {}, 8, 5);
    }

    /// Out to the horizon.
    void AddPlain(Color color, float height) {
        constexpr std::size_t SIDES = 24;
        const std::size_t first = mesh.Vertices().size();
        constexpr std::array RADII{10.0f, 18.0f, 32.0f, 60.0f, 120.0f};
        for (const float radius : RADII)
            for (std::size_t i = 0; i < SIDES; i++)
                mesh.AddCorner(Around(2 * PI * static_cast<float>(i) / SIDES, radius, height), color, {}, {0, 1, 0});
        for (std::size_t ring = 0; ring + 1 < RADII.size(); ring++)
            for (std::size_t i = 0; i < SIDES; i++) {
                const std::size_t inner = first + ring * SIDES, outer = inner + SIDES, next = (i + 1) % SIDES;
                mesh.Quad(inner + i, inner + next, outer + next, outer + i);
            }
    }

    /// Hills, and a mill.
    void AddLand() {
        constexpr int HILLS = 14;
        AddPlain(look.far, GROUND);
        for (int i = 0; i < HILLS; i++) {
            const Vector3 at =
                Around(2 * PI * (static_cast<float>(i) + Random()) / HILLS, 40 + 30 * Random(), GROUND - 1);
            mesh.Ball(at, {10 + 8 * Random(), 4 + 6 * Random(), 8}, Darker(look.far, 0.85f + 0.25f * Random()), {}, 12,
                      6);
        }
        const Vector3 mill = Around(1.25f, 26, GROUND), up{0, 1, 0}, hub = mill + Vector3{0, 7.4f, -1.6f};
        mesh.Loft({{mill, 2, 2, look.stone},
                   {mill + up * 6.5f, 1.35f, 1.35f, look.stone},
                   {mill + up * 6.6f, 1.6f, 1.6f, look.inlay},
                   {mill + up * 8.8f, 0.05f, 0.05f, look.inlay}},
                  10);
        for (int blade = 0; blade < 4; blade++) {
            const float angle = PI * (0.18f + 0.5f * static_cast<float>(blade));
            const Vector3 way{std::cos(angle), std::sin(angle), 0};
            mesh.Loft({{hub, 0.1f, 0.05f, look.rim, {}, way},
                       {hub + way * 1.2f, 0.5f, 0.04f, look.rim, {}, way},
                       {hub + way * 5, 0.6f, 0.04f, look.rim, {}, way}},
                      4);
        }
    }

    /// The sea with ships on it, and a lighthouse.
    void AddHarbour() {
        constexpr int SHIPS = 7;
        constexpr Color WHITE{1, 1, 1, 1};
        const Vector3 up{0, 1, 0};
        AddPlain(look.far, SEA);
        for (int i = 0; i < SHIPS; i++) {
            const Vector3 foot =
                Around(PI * (static_cast<float>(i) + 0.2f + 0.6f * Random()) / SHIPS, 18 + 20 * Random(), SEA);
            const float height = 5 + 3 * Random();
            mesh.Loft({{foot - up * 0.3f, 1.7f, 0.6f, Darker(look.stone, 0.5f)},
                       {foot + up * 1.1f, 2.4f, 0.95f, Darker(look.stone, 0.7f)}},
                      10);
            mesh.Loft({{foot + up, 0.09f, 0.09f, Darker(look.stone, 0.5f)},
                       {foot + up * height, 0.05f, 0.05f, Darker(look.stone, 0.5f)}},
                      5);
            const Color sail = i % 3 == 0 ? Color(look.inlay) : Mix(look.rim, WHITE, 0.5f);
            for (const float side : {-1.0f, 1.0f})
                mesh.Loft({{foot + Vector3{side, 1.7f, 0}, 0.95f, 0.06f, sail},
                           {foot + Vector3{side * 0.12f, height * 0.95f, 0}, 0.04f, 0.04f, sail}},
                          4);
        }
        const Vector3 light = Around(1.9f, 34, SEA);
        mesh.Ball(light, {6, 2.2f, 4}, Darker(look.stone, 0.7f), {}, 10, 5);
        std::vector<Ring> tower;
        for (int i = 0; i <= 5; i++)
            tower.push_back({light + up * (1.5f + 1.8f * static_cast<float>(i)), 1.3f - 0.1f * static_cast<float>(i),
                             1.3f - 0.1f * static_cast<float>(i), i % 2 ? Color{0.85f, 0.33f, 0.27f, 1} : WHITE});
        mesh.Loft(tower, 10);
        mesh.Ball(light + up * 11.2f, {0.7f, 0.8f, 0.7f}, Glowing(look.glow), {}, 8, 5);
    }

    /// Peaks that stand in the air; around a summit they are larger.
    void AddIslands() {
        constexpr Color WHITE{1, 1, 1, 1};
        constexpr int ISLANDS = 16;
        const float size = look.place == "summit" ? 1.35f : 1;
        for (int i = 0; i < ISLANDS; i++) {
            const float angle = 2 * PI * (static_cast<float>(i) + Random()) / ISLANDS;
            const float far = 45 + 40 * Random(), height = (6 + 14 * Random()) * size;
            const Vector3 foot = Around(angle, far, -9 + 4 * Random());
            mesh.Loft({{foot, (8 + 6 * Random()) * size, 7 * size, Darker(look.far, 0.75f)},
                       {foot + Vector3{0, height * 0.4f, 0}, 5 * size, 4.5f * size, look.far},
                       {foot + Vector3{1, height * 0.75f, 0}, 2.3f * size, 2 * size, Mix(look.far, WHITE, 0.4f)},
                       {foot + Vector3{0.5f, height, 0}, 0.3f, 0.3f, WHITE}},
                      7);
        }
    }

    void AddClouds() {
        constexpr Color WHITE{1, 1, 1, 1};
        constexpr int CLOUDS = 26;
        const bool isBelow = look.place == "sky" || look.place == "summit";
        for (int i = 0; i < CLOUDS; i++) {
            const float angle = 2 * PI * Random(), far = 30 + 60 * Random();
            const Vector3 at =
                isBelow ? Around(angle, far, -10 + 5 * Random()) : Around(angle, 80 + far / 2, 20 + 22 * Random());
            const float width = 7 + 8 * Random(), height = (isBelow ? 2 : 3) + Random(), depth = 4 + 4 * Random();
            const std::size_t first = mesh.Vertices().size();
            const float drift = 0.002f + 0.003f * Random(); // radians a second, around the stage
            mesh.Ball(at, {width, height, depth}, Mix(look.skyLow, WHITE, 0.7f), {}, 10, 6);
            for (std::size_t corner = first; corner < mesh.Vertices().size(); corner++)
                mesh.Vertices()[corner].sway = drift;
        }
    }

    /// Seen from inside. Its colours run into each other.
    void AddSky() {
        constexpr int ROWS = 8;
        constexpr std::size_t SIDES = 24;
        constexpr float RADIUS = 180;
        const std::size_t first = mesh.Vertices().size();
        for (int row = 0; row <= ROWS; row++) {
            const float rise = PI * (0.5f - static_cast<float>(row) / ROWS * 0.72f);
            const float part = std::clamp(std::sin(rise) * 1.5f + 0.12f, 0.0f, 1.0f);
            for (std::size_t i = 0; i < SIDES; i++)
                mesh.AddCorner(Around(2 * PI * static_cast<float>(i) / SIDES, std::max(std::cos(rise), 0.01f) * RADIUS,
                                      std::sin(rise) * RADIUS),
                               Unlit(Mix(look.skyLow, look.skyHigh, std::sqrt(part))));
        }
        for (std::size_t row = 0; row < ROWS; row++)
            for (std::size_t i = 0; i < SIDES; i++) {
                const std::size_t upper = first + row * SIDES, lower = upper + SIDES, next = (i + 1) % SIDES;
                mesh.Quad(upper + i, lower + i, lower + next, upper + next);
            }
    }

    const StageLook& look;
    std::mt19937 numbers;
    MeshBuilder mesh;
};

}

std::shared_ptr<const SpaceMesh> MakeStage(const StageLook& look) {
    return StageMaker(look).Make();
}

std::shared_ptr<const SpaceMesh> MakeDistance(const StageLook& look) {
    return StageMaker(look).MakeDistance();
}

std::shared_ptr<const SpaceMesh> MakeShadow() {
    constexpr std::size_t SIDES = 20;
    constexpr Color DARK{0.14f, 0.10f, 0.23f, 0.62f};
    MeshBuilder mesh;
    const auto add = [&](float radius, float angle, float alpha) {
        mesh.AddCorner({std::cos(angle) * radius, 0, std::sin(angle) * radius}, {DARK.r, DARK.g, DARK.b, alpha}, {},
                       {0, 1, 0});
    };
    add(0, 0, DARK.a);
    for (const auto& [radius, alpha] : {std::pair(0.45f, 0.42f), {1.0f, 0.0f}})
        for (std::size_t i = 0; i < SIDES; i++)
            add(radius, 2 * PI * static_cast<float>(i) / SIDES, alpha);
    for (std::size_t i = 1; i <= SIDES; i++) {
        const std::size_t next = i % SIDES + 1;
        mesh.Triangle(0, next, i);
        mesh.Quad(i, next, next + SIDES, i + SIDES);
    }
    return mesh.Finish();
}

std::shared_ptr<const SpaceMesh> MakeMagicCircle() {
    constexpr std::size_t SIDES = 48, POINTS = 8;
    constexpr float HEIGHT = 0.03f; // above the ground
    MeshBuilder mesh;
    const auto at = [](float radius, float part) {
        return Vector3{std::cos(2 * PI * part) * radius, HEIGHT, std::sin(2 * PI * part) * radius};
    };
    const auto addLine = [&](Vector3 a, Vector3 b, Vector3 c, Vector3 d, float alpha) {
        const std::size_t first = mesh.Vertices().size();
        for (const Vector3 place : {a, b, c, d})
            mesh.AddCorner(place, {1, 1, 1, alpha}, {}, {0, 1, 0});
        mesh.Quad(first, first + 1, first + 2, first + 3);
    };
    for (const auto& [inner, outer, alpha] : {std::array{0.93f, 1.0f, 0.9f}, {0.84f, 0.87f, 0.7f}, {0.3f, 0.34f, 0.7f}})
        for (std::size_t i = 0; i < SIDES; i++) {
            const float from = static_cast<float>(i) / SIDES, to = static_cast<float>(i + 1) / SIDES;
            addLine(at(inner, from), at(inner, to), at(outer, to), at(outer, from), alpha);
        }
    // A star between the rings, each side of it a thin line
    for (std::size_t i = 0; i < POINTS; i++) {
        const float from = static_cast<float>(i) / POINTS, to = static_cast<float>(i + 3) / POINTS;
        addLine(at(0.80f, from), at(0.80f, to), at(0.84f, to), at(0.84f, from), 0.5f);
    }
    return mesh.Finish();
}
