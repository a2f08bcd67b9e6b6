#include "figures/model/WeatherMaker.hpp"

#include "figures/Numbers.hpp"
#include "figures/model/MeshBuilder.hpp"
#include "figures/model/Palette.hpp"

#include <algorithm>
#include <array>
#include <cmath>

namespace {

Color WithAlpha(Color color, float alpha) {
    return {color.r, color.g, color.b, alpha};
}

/// A flat shape in space: its corners one after the other.
void AddFlat(MeshBuilder& mesh, const std::array<Vector3, 4>& corners, const std::array<Color, 4>& colors) {
    const std::size_t first = mesh.Vertices().size();
    for (std::size_t i = 0; i < corners.size(); i++)
        mesh.AddCorner(corners[i], colors[i], {}, {0, 1, 0});
    mesh.Quad(first, first + 1, first + 2, first + 3);
}

/// Steps, a mast with the four winds, and the wheel that winds it up.
void AddPost(MeshBuilder& mesh) {
    const Vector3 up{0, 1, 0};
    const auto ring = [&](float height, float radius, Color color) { return Ring{up * height, radius, radius, color}; };
    mesh.Loft({ring(0, 1.15f, Darker(STONE, 0.8f)), ring(0.16f, 1.15f, STONE),
               ring(0.161f, 0.85f, Darker(STONE, 0.85f)), ring(0.34f, 0.85f, STONE), ring(0.341f, 0.3f, STONE)},
              10);
    mesh.Loft({ring(0.3f, 0.17f, WOOD), ring(1.7f, 0.13f, WOOD), ring(1.71f, 0.17f, GOLD), ring(1.86f, 0.17f, GOLD),
               ring(1.87f, 0.1f, PAPER), ring(2.5f, 0.09f, PAPER), ring(2.51f, 0.1f, RED), ring(2.8f, 0.1f, RED),
               ring(2.81f, 0.08f, PAPER), ring(3.5f, 0.07f, PAPER)},
              10);
    for (int wind = 0; wind < 4; wind++) { // an arm for each
        const float angle = PI / 2 * static_cast<float>(wind);
        const Vector3 way{std::cos(angle), 0, std::sin(angle)}, hub = up * 3.02f;
        mesh.Loft({{hub, 0.035f, 0.035f, IRON, {}, way}, {hub + way * 0.74f, 0.03f, 0.03f, IRON, {}, way}}, 6);
        mesh.Ball(hub + way * 0.8f, {0.085f, 0.085f, 0.085f}, wind == 1 ? RED : GOLD, {}, 8, 6);
    }
    constexpr int SIDES = 24;
    std::vector<Ring> hoop; // through all four
    for (int i = 0; i <= SIDES; i++) {
        const float angle = 2 * PI * static_cast<float>(i) / SIDES;
        hoop.push_back({up * 3.02f + Vector3{std::cos(angle), 0, std::sin(angle)} * 0.5f,
                        0.02f,
                        0.02f,
                        GOLD,
                        {},
                        {-std::sin(angle), 0, std::cos(angle)}});
    }
    mesh.Loft(hoop, 5, false);
}

/// It turns about its own upward axis, the beak ahead along x.
void AddCock(MeshBuilder& mesh) {
    const Vector3 along{1, 0, 0};
    mesh.Loft({{{-0.95f, 0, 0}, 0.035f, 0.035f, IRON, {}, along}, {{0.9f, 0, 0}, 0.035f, 0.035f, IRON, {}, along}}, 6);
    mesh.Loft({{{0.82f, 0, 0}, 0.21f, 0.05f, RED, {}, along}, {{1.28f, 0, 0}, 0.01f, 0.01f, RED, {}, along}}, 4);
    for (const float side : {-1.0f, 1.0f})
        mesh.Loft({{{-0.95f, side * 0.04f, 0}, 0.05f, 0.03f, RED, {}, {-1, side * 0.5f, 0}},
                   {{-1.28f, side * 0.24f, 0}, 0.09f, 0.03f, RED, {}, {-1, side * 0.5f, 0}}},
                  4);
    mesh.Ball({0, 0, 0}, {0.12f, 0.12f, 0.12f}, GOLD, {}, 10, 6);
    mesh.Loft({{{0, 0.05f, 0}, 0.05f, 0.05f, GOLD}, {{0, 0.32f, 0}, 0.05f, 0.05f, GOLD}}, 6);
    mesh.Ball({0, 0.5f, 0}, {0.34f, 0.24f, 0.15f}, GOLD, {}, 14, 9); // the body
    mesh.Loft({{{0.14f, 0.55f, 0}, 0.17f, 0.13f, GOLD, {}, {0.6f, 1, 0}},
               {{0.3f, 0.84f, 0}, 0.11f, 0.09f, GOLD, {}, {0.2f, 1, 0}},
               {{0.34f, 0.98f, 0}, 0.1f, 0.09f, GOLD, {}, {0, 1, 0}}},
              10);
    mesh.Ball({0.36f, 1, 0}, {0.13f, 0.12f, 0.1f}, GOLD, {}, 12, 8);
    mesh.Loft(
        {{{0.46f, 0.99f, 0}, 0.05f, 0.05f, IRON, {}, along}, {{0.63f, 0.96f, 0}, 0.005f, 0.005f, IRON, {}, along}}, 6);
    for (const auto& [x, y, size] : {std::array{0.26f, 1.13f, 0.06f}, {0.35f, 1.17f, 0.075f}, {0.44f, 1.13f, 0.06f}})
        mesh.Ball({x, y, 0}, {size, size * 1.25f, 0.035f}, RED, {}, 8, 6);
    mesh.Ball({0.47f, 0.85f, 0}, {0.045f, 0.09f, 0.035f}, RED, {}, 8, 6);
    for (const float side : {-1.0f, 1.0f})
        mesh.Ball({0.4f, 1.03f, side * 0.088f}, {0.026f, 0.03f, 0.02f}, IRON, {}, 8, 5);
    const std::array<Color, 5> feathers{RED, PAPER, GOLD, RED, GOLD};
    for (std::size_t i = 0; i < feathers.size(); i++) {
        const float rise = 0.25f + 0.24f * static_cast<float>(i);
        mesh.Add(MeshBuilder::Lock{.root = {-0.22f, 0.5f + 0.05f * static_cast<float>(i), 0},
                                   .pull = {-0.5f - 0.05f * rise, 0.62f + rise * 0.75f, 0},
                                   .tip = {-0.95f + 0.28f * rise, 0.3f + rise * 0.62f, 0},
                                   .width = 0.085f,
                                   .endWidth = 0.05f,
                                   .color = feathers[i],
                                   .flat = 0.5f});
    }
}

/// An envelope with a seal.
void AddLetter(MeshBuilder& mesh) {
    mesh.Box({}, {0.2f, 0.135f, 0.012f}, PAPER);
    for (const float side : {-1.0f, 1.0f}) {
        const float front = side * 0.016f;
        const Color flap = Darker(PAPER, 0.86f);
        AddFlat(mesh,
                {{{-0.19f * side, 0.13f, front},
                  {-0.01f * side, -0.03f, front},
                  {0.01f * side, -0.03f, front},
                  {0.19f * side, 0.13f, front}}},
                {flap, flap, flap, flap});
        mesh.Ball({0, -0.02f, front}, {0.045f, 0.045f, 0.02f}, RED, {}, 10, 5);
    }
}

/// Ribbons that wind upwards, wider above, with a bright line in each.
void AddWind(MeshBuilder& mesh) {
    constexpr int RIBBONS = 5, STEPS = 40;
    for (int ribbon = 0; ribbon < RIBBONS; ribbon++) {
        const float offset = static_cast<float>(ribbon) / RIBBONS, lift = 0.35f * static_cast<float>(ribbon % 3);
        for (int step = 0; step < STEPS; step++) {
            struct Place {
                Vector3 at, up;
                float alpha;
            };
            const auto placeAt = [&](int i) {
                const float part = static_cast<float>(i) / STEPS, angle = 2 * PI * (offset + part * 0.85f);
                const float radius = 0.7f + 1.15f * part * part, ends = std::sin(PI * part);
                return Place{{std::cos(angle) * radius, lift + part * 2.3f, std::sin(angle) * radius},
                             {0, 0.02f + 0.14f * ends, 0},
                             std::min(ends * 1.6f, 1.0f)};
            };
            const Place a = placeAt(step), b = placeAt(step + 1);
            const auto band = [&](float low, float high, Color color, float alpha) {
                const Color from = WithAlpha(color, a.alpha * alpha), to = WithAlpha(color, b.alpha * alpha);
                AddFlat(mesh, {a.at + a.up * low, b.at + b.up * low, b.at + b.up * high, a.at + a.up * high},
                        {from, to, to, from});
            };
            band(-1, 0.35f, {0.8f, 0.8f, 0.8f, 1}, 0.55f);
            band(0.35f, 1, {1, 1, 1, 1}, 0.95f);
        }
    }
}

/// A disc with rays, seen along z.
void AddRays(MeshBuilder& mesh, Color disc, Color rays) {
    constexpr int RAYS = 16, SIDES = 32;
    const auto at = [](float part, float radius) {
        return Vector3{std::cos(2 * PI * part) * radius, std::sin(2 * PI * part) * radius, 0};
    };
    for (int ray = 0; ray < RAYS; ray++) {
        const float middle = static_cast<float>(ray) / RAYS, half = (ray % 2 ? 0.011f : 0.017f);
        const float length = ray % 2 ? 6.5f : 9;
        const Color root = WithAlpha(rays, 0.9f), tip = WithAlpha(rays, 0);
        AddFlat(mesh,
                {at(middle - half * 0.6f, 1.25f), at(middle + half * 0.6f, 1.25f), at(middle + half, length),
                 at(middle - half, length)},
                {root, root, tip, tip});
    }
    for (const auto& [inner, outer] : {std::pair(1.12f, 1.2f), {0.0f, 1.0f}})
        for (int i = 0; i < SIDES; i++) {
            const float from = static_cast<float>(i) / SIDES, to = static_cast<float>(i + 1) / SIDES;
            AddFlat(mesh, {at(from, inner), at(to, inner), at(to, outer), at(from, outer)}, {disc, disc, disc, disc});
        }
}

void AddSun(MeshBuilder& mesh) {
    AddRays(mesh, {1, 0.95f, 0.75f, 1}, {1, 0.85f, 0.42f, 1});
}

/// To be coloured.
void AddBurst(MeshBuilder& mesh) {
    AddRays(mesh, {1, 1, 1, 1}, {1, 1, 1, 1});
}

/// All over the sky, most of them low enough to be seen.
void AddStars(MeshBuilder& mesh) {
    constexpr int STARS = 260;
    constexpr float FAR = 100;
    Dice random(7);
    for (int i = 0; i < STARS; i++) {
        const float angle = PI * (random() * 1.4f - 0.2f), rise = 0.12f + 1.1f * random();
        const Vector3 out{std::cos(angle) * std::cos(rise), std::sin(rise), std::sin(angle) * std::cos(rise)};
        const Vector3 right = Cross({0, 1, 0}, out).Normalized(), up = Cross(out, right);
        const float size = i % 12 == 0 ? 2.3f : 0.45f + 0.75f * random();
        const Color color = i % 5 == 0   ? Color{1, 0.82f, 0.95f, 1}
                            : i % 3 == 0 ? Color{1, 0.93f, 0.7f, 1}
                                         : Color{0.9f, 0.96f, 1, 1};
        for (int arm = 0; arm < 4; arm++) { // four thin points
            const float turn = PI / 2 * static_cast<float>(arm);
            const Vector3 way = right * std::cos(turn) + up * std::sin(turn),
                          aside = right * -std::sin(turn) + up * std::cos(turn);
            const Vector3 middle = out * FAR;
            AddFlat(mesh,
                    {middle, middle + (way + aside) * (size * 0.13f), middle + way * size,
                     middle + (way - aside) * (size * 0.13f)},
                    {color, color, WithAlpha(color, 0.4f), color});
        }
    }
}

/// Curtains of light across the sky.
void AddAurora(MeshBuilder& mesh) {
    constexpr int CURTAINS = 3, STEPS = 60;
    const std::array<Color, 4> colors{
        Color{0.25f, 0.95f, 0.8f, 1}, {0.45f, 0.55f, 1, 1}, {0.95f, 0.4f, 0.85f, 1}, {1, 0.78f, 0.4f, 1}};
    for (int curtain = 0; curtain < CURTAINS; curtain++) {
        const float number = static_cast<float>(curtain);
        const auto placeAt = [&](float part) {
            const float angle = PI * (0.08f + 0.84f * part),
                        wave = std::sin(part * 11 + number * 2) + 0.5f * std::sin(part * 23 + number);
            const float far = 62 + 7 * number + 4 * wave;
            return Vector3{std::cos(angle) * far, 24 + 16 * number + 4 * std::sin(part * 7 + number * 1.7f),
                           std::sin(angle) * far};
        };
        const auto colorAt = [&](float part) {
            const float place = std::clamp(part * 2.2f + 0.35f * number, 0.0f, 2.99f);
            const auto first = static_cast<std::size_t>(place);
            return Mix(colors[first], colors[first + 1], place - static_cast<float>(first));
        };
        for (int step = 0; step < STEPS; step++) {
            const float from = static_cast<float>(step) / STEPS, to = static_cast<float>(step + 1) / STEPS;
            const Vector3 a = placeAt(from), b = placeAt(to), foot{0, -1.2f, 0}, top{0, 24, 0};
            const auto brightness = [](float part) {
                return (0.5f + 0.2f * std::sin(part * 47)) * std::min(std::sin(PI * part) * 2, 1.0f);
            };
            const Color near = WithAlpha(colorAt(from), brightness(from)), far = WithAlpha(colorAt(to), brightness(to));
            AddFlat(mesh, {a, b, b + top, a + top}, {near, far, WithAlpha(far, 0), WithAlpha(near, 0)});
            AddFlat(mesh, {a, b, b + foot, a + foot}, {near, far, WithAlpha(far, 0), WithAlpha(near, 0)});
        }
    }
}

}

std::shared_ptr<const SpaceMesh> MakeWeather(const std::string& name) {
    struct Maker {
        const char* name;
        void (*add)(MeshBuilder& mesh);
    };
    constexpr std::array MAKERS{Maker{"post", AddPost},   Maker{"cock", AddCock},    Maker{"letter", AddLetter},
                                Maker{"wind", AddWind},   Maker{"sun", AddSun},      Maker{"burst", AddBurst},
                                Maker{"stars", AddStars}, Maker{"aurora", AddAurora}};
    const auto* const maker = std::ranges::find(MAKERS, name, &Maker::name);
    if (maker == MAKERS.end())
        return nullptr;
    MeshBuilder mesh;
    maker->add(mesh);
    return mesh.Finish();
}
