/*
 * Builds a courtyard of old stones around a mill that no longer turns. The paving and the fallen
 * sail lie flat on the ground; mill, house, millstones, sacks and ruins are then put on top, with
 * trees and bushes around. Much of it draws from the one site.dice, so an added or removed draw
 * changes everything drawn after it. IdleMill joins this with fireflies and a lamp.
 */
#include "figures/places/Buildings.hpp"
#include "figures/places/Forms.hpp"
#include "figures/places/Ground.hpp"
#include "figures/places/Places.hpp"
#include "figures/places/Plants.hpp"
#include "figures/places/Things.hpp"

#include <cmath>

namespace {

constexpr Color IRON = Rgb(0x3c3450), ROOF = Rgb(0x7a4f8a);
const std::vector<Color> FLOWERS{Rgb(0xd9b8ff), WHITE};

/// Flags, with grass that has grown between them.
void AddPaving(Site& site) {
    Dice& dice = site.dice;
    AddGround(site);
    AddCobbles(site, 11.8f, 0.86f, 0.2f);
    for (int i = 0; i < 420; i++) {
        const float angle = dice(0, 2 * PI);
        // The root spreads the tufts evenly over the disc. A draw of 0.25 gives 6.5, half the
        // radius, and a quarter of the area lies within that.
        const Vector3 at = Around(angle, 13 * std::sqrt(dice()));
        // The noise lets grass grow in clumps instead of everywhere, so fewer than 420 tufts may
        // come of it.
        if (Site::IsFree(at) && Noise(at.x * 0.6f, at.z * 0.6f) > 0.47f)
            AddTuft(site, at, dice(0.12f, 0.3f), site.look.leaf, 5);
    }
    AddForeground(site, 40, 12, FLOWERS);
}

/// It fell long ago.
void AddFallenSail(Site& site) {
    const StageLook& look = site.look;
    const Vector3 at{-2.5f, 0, -3.6f}, way = Vector3{0.86f, 0, 0.5f}.Normalized(), aside{-way.z, 0, way.x};
    // Lays a flat piece in the sail's own directions: `from` and `to` run along its beam, `low`
    // and `high` across it. All pieces take their light at the same point, `at`.
    const auto add = [&](float from, float to, float low, float high, float height, Color color) {
        const Vector3 a = at + way * from + UP * height, b = at + way * to + UP * height;
        AddFace(site.mesh, {a + aside * low, b + aside * low, b + aside * high, a + aside * high},
                site.light.Framing(color, at));
    };
    for (int i = 0; i < 6; i++) {
        // Cloth and shadow use the same tear, so the shadow keeps the cloth's ragged outline. The
        // pieces start 0.5 apart and are 0.44 long, which leaves small gaps.
        const float from = 0.3f + 0.5f * static_cast<float>(i), torn = 0.3f * Hash(i, 1);
        // Shadow, cloth, slat and beam lie at 7, 10, 12 and 13 mm. No two share a height, or they
        // would flicker through each other.
        add(from + 0.07f, from + 0.5f, 0.02f, 0.7f - torn, 0.007f, look.stone * look.shade);
        add(from, from + 0.44f, 0.08f, 0.78f - torn, 0.010f, i == 5 ? Rgb(0xc8586a) : Rgb(0xe6d8d0));
        add(from + 0.2f, from + 0.245f, 0, 0.95f, 0.012f, look.wood);
    }
    add(-0.4f, 3.9f, -0.06f, 0.05f, 0.013f, look.wood);
}

void AddLeaningMillstone(Site& site) {
    // The stone's axis, tilted by about 14 degrees. With a radius of 0.86 and its middle at 0.85,
    // the front rim comes down to about 2 cm above the ground.
    const Vector3 along{0, 0.25f, 1};
    const Color stone = site.look.stone;
    site.mesh.Loft(
        {{{0, 0.85f, -0.05f}, 0.86f, 0.86f, stone, {}, along}, {{0, 0.95f, 0.3f}, 0.86f, 0.86f, stone, {}, along}}, 18);
    // It begins 2 cm before the stone's face, or the stone would hide it.
    site.mesh.Loft(
        {{{0, 0.84f, -0.07f}, 0.2f, 0.2f, IRON, {}, along}, {{0, 0.85f, -0.04f}, 0.2f, 0.2f, IRON, {}, along}}, 10);
}

void AddMillstone(Site& site) {
    const Color stone = site.look.stone;
    site.mesh.Loft({Round(0, 0.95f, stone), Round(0.34f, 0.95f, stone), Round(0.345f, 0.22f, IRON)}, 18);
}

/// What is left of a wall.
void AddRuin(Site& site, float high) {
    // A height of 1.3 gives five rows of 0.3 each. The higher the row, the more stones are
    // missing: hardly one in the lowest, about 48 of 100 in the fifth. Odd rows are shifted by
    // 0.2, as in a real wall.
    for (int row = 0; row < static_cast<int>(high * 4); row++)
        for (int i = 0; i < 3; i++)
            if (site.dice() > 0.12f * static_cast<float>(row))
                site.mesh.Box({static_cast<float>(i) * 0.62f - 0.6f + (row % 2 ? 0.2f : 0),
                               0.15f + 0.3f * static_cast<float>(row), 0},
                              {0.3f, 0.14f, 0.3f}, Darker(site.look.stone, site.dice(0.85f, 1.05f)));
}

void AddIdleMill(Site& site) {
    AddPaving(site);
    AddFallenSail(site);
    site.Put({.at = {6.4f, 0, 21}, .turn = 0.14f, .size = 1.25f},
             [&] { AddMill(site, {.wall = Rgb(0xd9cfd8), .roof = ROOF, .turn = 0.62f, .isOld = true}); });
    site.Put({.at = {-3, 0, -16}, .turn = PI, .size = 1.1f},
             [&] { AddHouse(site, {2.8f, 3.2f, 2, Rgb(0xb8a4b8), ROOF, true}); });
    site.Put({.at = {2.45f, 0, 17.4f}, .turn = -0.25f, .size = 1.2f}, [&] { AddLeaningMillstone(site); });
    site.Put({.at = {-3.4f, 0, 12.4f}}, [&] { AddMillstone(site); });
    // 0.34 is the top of the millstone put just before; the two have to change together.
    site.Put({.at = {-3.2f, 0.34f, 12.3f}, .turn = 0.4f, .size = 0.9f, .hasShadow = false},
             [&] { AddSack(site, Rgb(0xe3cfa6)); });
    site.Put({.at = {7.6f, 0, 13.6f}, .turn = 0.2f}, [&] { AddSack(site, Rgb(0xd8c39a)); });
    site.Put({.at = {8.4f, 0, 13.9f}, .turn = 0.9f, .size = 1.1f}, [&] { AddSack(site, Rgb(0xe3cfa6)); });
    // The turn is drawn before Put is entered, and so before the draws for the ruin's stones.
    for (const auto& [x, z, high] :
         {std::array{-6.0f, 15.5f, 1.3f}, {-8.6f, 13.5f, 0.9f}, {11.0f, 13.0f, 1.5f}, {-1.0f, 17.5f, 1.1f}})
        site.Put({.at = {x, 0, z}, .turn = site.dice(-0.3f, 0.3f)}, [&] { AddRuin(site, high); });
    AddTrees(site,
             {{-9.5f, 19, 3, 1.9f},
              {13, 22, 3.2f, 2.1f, 36},
              {-3, 24, 3, 1.9f, 36},
              {-13, 6, 2.8f, 1.9f, 36},
              {13, 3, 2.8f, 1.9f, 36},
              {3, -13, 3, 2, 36},
              {-8, -10, 3, 2, 36}},
             0.84f, 1);
    AddBushes(site, 18);
}

void AddFireflies(Site& site) {
    AddDrift(site, {.count = 40, .small = 0.03f, .large = 0.07f, .color = {0.85f, 1, 0.5f, 0.9f}, .stray = 0.9f});
}

}

Place IdleMill() {
    return {
        .ground = AddIdleMill, .lights = AddFireflies, .lamps = {{{5.4f, 1.4f, 15.2f}, 8, {0.6f, 0.34f, 0.12f, 1}}}};
}
