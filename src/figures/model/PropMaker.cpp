#include "figures/model/PropMaker.hpp"

#include "figures/Numbers.hpp"
#include "figures/model/MeshBuilder.hpp"
#include "figures/model/Palette.hpp"

#include <cmath>
#include <map>

namespace {

constexpr Color CRUST{0.86f, 0.55f, 0.24f, 1}, CRUMB{0.98f, 0.84f, 0.58f, 1};
const Vector3 UP{0, 1, 0};

Ring Level(float height, float side, float front, Color color) {
    return {UP * height, side, front, color};
}

Ring Round(float height, float radius, Color color) {
    return Level(height, radius, radius, color);
}

/// A tower of planks under a cap, its sails before it.
void AddMill(MeshBuilder& mesh) {
    mesh.Loft({Round(0, 1.9f, Darker(STONE, 0.85f)), Round(0.9f, 1.75f, STONE), Round(0.91f, 1.62f, PAPER),
               Round(5.2f, 1.1f, PAPER), Round(5.21f, 1.32f, RED), Round(5.5f, 1.28f, RED),
               Round(6.9f, 0.06f, Darker(RED, 0.85f))},
              12);
    mesh.Box({0, 1.75f, 1.52f}, {0.42f, 0.85f, 0.08f}, WOOD);
    for (const float height : {2.9f, 4.2f})
        mesh.Box({0, height, 1.42f - 0.12f * (height - 2.9f)}, {0.2f, 0.28f, 0.08f}, Glowing({1, 0.85f, 0.45f, 1}));
    mesh.Loft(
        {{{0, 5.35f, 1}, 0.12f, 0.12f, IRON, {}, {0, 0, 1}}, {{0, 5.35f, 1.75f}, 0.12f, 0.12f, IRON, {}, {0, 0, 1}}},
        8);
}

/// Four of them, around their hub.
void AddSails(MeshBuilder& mesh) {
    mesh.Ball({}, {0.22f, 0.22f, 0.16f}, GOLD, {}, 10, 6);
    for (int blade = 0; blade < 4; blade++) {
        const float angle = PI / 2 * static_cast<float>(blade) + 0.3f;
        const Vector3 way{std::cos(angle), std::sin(angle), 0}, aside{-way.y, way.x, 0};
        mesh.Loft({{{}, 0.07f, 0.07f, WOOD, {}, way}, {way * 4, 0.05f, 0.05f, WOOD, {}, way}}, 6);
        const Vector3 cloth = aside * 0.42f;
        mesh.Loft({{way * 0.9f + cloth, 0.34f, 0.02f, PAPER, {}, way, 1},
                   {way * 3.5f + cloth, 0.4f, 0.02f, PAPER, {}, way, 1},
                   {way * 3.51f + cloth, 0.4f, 0.02f, RED, {}, way, 1},
                   {way * 3.95f + cloth, 0.4f, 0.02f, RED, {}, way, 1}},
                  4);
    }
}

/// Half a metre high at most, with a face that has just woken.
void AddBun(MeshBuilder& mesh) {
    mesh.Ball({0, 0.2f, 0}, {0.21f, 0.15f, 0.2f}, CRUMB, {}, 14, 8);
    mesh.Ball({0, 0.235f, -0.004f}, {0.214f, 0.14f, 0.2f}, CRUST, {}, 14, 8);
    for (const float side : {-1.0f, 1.0f}) {
        mesh.Ball({side * 0.08f, 0.035f, 0.03f}, {0.055f, 0.035f, 0.075f}, Darker(CRUST, 0.55f), {}, 8, 5);
        mesh.Ball({side * 0.07f, 0.215f, 0.186f}, {0.026f, 0.036f, 0.014f}, IRON, {}, 8, 6);
        mesh.Ball({side * 0.062f, 0.228f, 0.2f}, {0.009f, 0.011f, 0.005f}, PAPER, {}, 6, 4);
        mesh.Ball({side * 0.125f, 0.17f, 0.155f}, {0.028f, 0.016f, 0.012f}, {0.96f, 0.5f, 0.42f, 1}, {}, 8, 4);
    }
    for (int seed = 0; seed < 7; seed++) {
        const float angle = 2 * PI * static_cast<float>(seed) / 7, out = seed % 2 ? 0.06f : 0.115f;
        mesh.Ball({std::cos(angle) * out, 0.373f - 0.9f * out * out * (seed % 2 ? 1.0f : 2.2f), std::sin(angle) * out},
                  {0.016f, 0.009f, 0.011f}, PAPER, {}, 6, 4);
    }
}

/// Knitted for somebody larger.
void AddScarf(MeshBuilder& mesh) {
    constexpr int SIDES = 20;
    std::vector<Ring> wound;
    for (int i = 0; i <= SIDES; i++) {
        const float angle = 2 * PI * static_cast<float>(i) / SIDES;
        wound.push_back({{std::cos(angle) * 0.2f, 0.12f, std::sin(angle) * 0.19f},
                         0.045f,
                         0.045f,
                         i % 4 < 2 ? RED : PAPER,
                         {},
                         {-std::sin(angle), 0, std::cos(angle)}});
    }
    mesh.Loft(wound, 8, false);
    mesh.Loft({{{0.14f, 0.13f, 0.17f}, 0.05f, 0.02f, RED, {}, {0.3f, -1, 0.5f}},
               {{0.18f, 0.03f, 0.25f}, 0.055f, 0.02f, PAPER, {}, {0.3f, -1, 0.5f}}},
              6);
}

/// It has a knocker, a slot for letters and a step, and leads nowhere.
void AddDoor(MeshBuilder& mesh) {
    constexpr Color LEAF{0.30f, 0.50f, 0.62f, 1};
    mesh.Box({0, 0.06f, 0.12f}, {0.85f, 0.06f, 0.34f}, STONE);
    for (const float side : {-1.0f, 1.0f})
        mesh.Box({side * 0.66f, 1.3f, 0}, {0.1f, 1.2f, 0.12f}, PAPER);
    mesh.Box({0, 2.56f, 0}, {0.84f, 0.1f, 0.16f}, PAPER);
    mesh.Box({0, 1.28f, 0}, {0.56f, 1.17f, 0.05f}, LEAF);
    for (const float side : {-1.0f, 1.0f})
        for (const float height : {0.68f, 1.9f})
            mesh.Box({side * 0.27f, height, 0.05f}, {0.19f, 0.36f, 0.02f}, Darker(LEAF, 0.82f));
    mesh.Box({0, 1.26f, 0.06f}, {0.2f, 0.055f, 0.02f}, GOLD);
    mesh.Box({0, 1.26f, 0.075f}, {0.15f, 0.02f, 0.012f}, IRON);
    mesh.Ball({0.44f, 1.2f, 0.1f}, {0.055f, 0.055f, 0.055f}, GOLD, {}, 10, 6);
    mesh.Ball({0, 1.86f, 0.09f}, {0.07f, 0.09f, 0.03f}, GOLD, {}, 10, 6);
}

/// Soup for everybody, and a fire under it.
void AddPot(MeshBuilder& mesh) {
    for (int log = 0; log < 5; log++) {
        const float angle = 2 * PI * static_cast<float>(log) / 5;
        const Vector3 way{std::cos(angle), 0.25f, std::sin(angle)};
        mesh.Loft({{way * 0.5f - UP * 0.05f, 0.06f, 0.06f, WOOD, {}, way},
                   {way * 0.08f, 0.05f, 0.05f, Glowing({1, 0.55f, 0.2f, 1}), {}, way}},
                  6);
    }
    mesh.Loft({Round(0.22f, 0.25f, IRON), Round(0.4f, 0.46f, IRON), Round(0.66f, 0.5f, IRON), Round(0.84f, 0.42f, IRON),
               Round(0.88f, 0.47f, Darker(IRON, 1.3f)), Round(0.9f, 0.41f, Darker(IRON, 1.3f)),
               Round(0.86f, 0.38f, {0.95f, 0.6f, 0.25f, 1})},
              16);
    mesh.Loft({{{0.1f, 0.8f, 0.1f}, 0.025f, 0.025f, WOOD, {}, {0.5f, 1, 0.1f}},
               {{0.42f, 1.5f, 0.17f}, 0.03f, 0.03f, WOOD, {}, {0.5f, 1, 0.1f}}},
              6);
}

void AddChair(MeshBuilder& mesh) {
    for (const float side : {-1.0f, 1.0f}) {
        mesh.Box({side * 0.24f, 0.2f, 0.22f}, {0.035f, 0.2f, 0.035f}, WOOD);
        mesh.Box({side * 0.24f, 0.52f, -0.24f}, {0.035f, 0.52f, 0.035f}, WOOD);
    }
    mesh.Box({0, 0.42f, 0}, {0.3f, 0.035f, 0.28f}, Darker(WOOD, 1.25f));
    mesh.Box({0, 0.47f, 0}, {0.25f, 0.035f, 0.23f}, RED);
    for (const float height : {0.72f, 0.94f})
        mesh.Box({0, height, -0.25f}, {0.24f, 0.06f, 0.02f}, Darker(WOOD, 1.25f));
}

/// Somebody has built it while it was cold.
void AddSnowman(MeshBuilder& mesh) {
    constexpr Color SNOW{0.96f, 0.98f, 1, 1};
    mesh.Ball({0, 0.36f, 0}, {0.44f, 0.4f, 0.44f}, SNOW, {}, 14, 9);
    mesh.Ball({0, 0.92f, 0}, {0.31f, 0.29f, 0.31f}, SNOW, {}, 14, 9);
    mesh.Ball({0, 1.36f, 0}, {0.23f, 0.22f, 0.23f}, SNOW, {}, 14, 9);
    mesh.Loft({{{0, 1.36f, 0.2f}, 0.045f, 0.045f, {0.95f, 0.5f, 0.15f, 1}, {}, {0, 0, 1}},
               {{0, 1.33f, 0.46f}, 0.006f, 0.006f, {0.95f, 0.5f, 0.15f, 1}, {}, {0, 0, 1}}},
              7);
    for (const float side : {-1.0f, 1.0f}) {
        mesh.Ball({side * 0.085f, 1.43f, 0.2f}, {0.028f, 0.032f, 0.02f}, IRON, {}, 7, 5);
        mesh.Loft({{{side * 0.28f, 1, 0}, 0.022f, 0.022f, WOOD, {}, {side, 0.5f, 0.1f}},
                   {{side * 0.78f, 1.26f, 0.05f}, 0.012f, 0.012f, WOOD, {}, {side, 0.5f, 0.1f}}},
                  5);
    }
    for (const float height : {0.82f, 0.98f})
        mesh.Ball({0, height, 0.3f}, {0.03f, 0.03f, 0.02f}, IRON, {}, 7, 5);
}

/// Clouds that turn about their foot, wider above.
void AddStorm(MeshBuilder& mesh) {
    constexpr int LAYERS = 8;
    constexpr Color BELOW{0.27f, 0.29f, 0.47f, 1}, ABOVE{0.56f, 0.62f, 0.8f, 1};
    for (int layer = 0; layer < LAYERS; layer++) {
        const float part = static_cast<float>(layer) / (LAYERS - 1), radius = 0.22f + 2.3f * part * part;
        const int puffs = 4 + layer;
        for (int puff = 0; puff < puffs; puff++) {
            const float angle = 2 * PI * (static_cast<float>(puff) / static_cast<float>(puffs) + 0.37f * part);
            const float size = (0.3f + 0.75f * part) * (puff % 3 == 0 ? 1.2f : 1.0f);
            mesh.Ball({std::cos(angle) * radius, 0.3f + 5.4f * part, std::sin(angle) * radius},
                      {size, size * 0.62f, size}, Mix(BELOW, ABOVE, puff % 2 ? part : part * 0.7f), {}, 14, 9);
        }
    }
}

/// It looks at somebody.
void AddStormEye(MeshBuilder& mesh) {
    mesh.Ball({}, {0.9f, 0.62f, 0.3f}, PAPER, {}, 20, 12);
    mesh.Ball({0, 0, 0.2f}, {0.42f, 0.42f, 0.16f}, {0.2f, 0.72f, 0.78f, 1}, {}, 16, 10);
    mesh.Ball({0, 0, 0.31f}, {0.22f, 0.26f, 0.08f}, IRON, {}, 14, 8);
    mesh.Ball({0.11f, 0.13f, 0.38f}, {0.07f, 0.07f, 0.03f}, PAPER, {}, 8, 6);
}

/// Broken out of the ground around a blow, and leaning away from it.
void AddSlabs(MeshBuilder& mesh) {
    constexpr int COUNT = 11;
    constexpr Color EARTH{0.50f, 0.40f, 0.36f, 1};
    for (int i = 0; i < COUNT; i++) {
        const float angle = 2 * PI * (static_cast<float>(i) + 0.3f * static_cast<float>(i % 3)) / COUNT;
        const float high = i % 3 == 0 ? 1 : i % 3 == 1 ? 0.55f : 0.74f, wide = 0.1f + 0.08f * high;
        const Vector3 out{std::cos(angle), 0, std::sin(angle)}, along = (UP + out * 0.7f).Normalized();
        const Vector3 foot = out * 0.86f;
        const Color side = i % 2 ? STONE : Darker(STONE, 0.9f);
        mesh.Loft({{foot - along * 0.1f, wide * 1.1f, wide * 0.8f, EARTH, {}, along, 1},
                   {foot + along * (high * 0.22f), wide * 1.1f, wide * 0.8f, EARTH, {}, along, 1},
                   {foot + along * (high * 0.23f), wide, wide * 0.72f, side, {}, along, 1},
                   {foot + along * (high * 0.72f), wide * 0.74f, wide * 0.5f, side, {}, along, 1},
                   {foot + along * high + out * 0.05f, wide * 0.12f, wide * 0.12f, side, {}, along, 1}},
                  5);
    }
}

}

std::shared_ptr<const SpaceMesh> MakeProp(const std::string& name) {
    static const std::map<std::string, void (*)(MeshBuilder& mesh)> PROPS{
        {"mill", AddMill},
        {"sails", AddSails},
        {"bun", AddBun},
        {"bun-scarf",
         [](MeshBuilder& mesh) {
             AddBun(mesh);
             AddScarf(mesh);
         }},
        {"door", AddDoor},
        {"pot", AddPot},
        {"chair", AddChair},
        {"snowman", AddSnowman},
        {"slabs", AddSlabs},
        {"storm", AddStorm},
        {"storm-eye", AddStormEye},
    };
    const auto found = PROPS.find(name);
    if (found == PROPS.end())
        return nullptr;
    MeshBuilder mesh;
    found->second(mesh);
    return mesh.Finish();
}
