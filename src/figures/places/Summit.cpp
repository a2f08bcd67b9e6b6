/*
 * Builds a snowy height with pines, a kettle over a fire and far mountains in the shape of
 * kettles, and hands it out as a Place of four functions. AddSummit lays the snow first and then
 * sets single figures through site.Put, which takes a placement and a callback that shapes the
 * figure around its own origin. The figures share one site.mesh, and scattered parts draw their
 * numbers in turn from the one site.dice, so a draw added early shifts the later ones. AddAir
 * relies on the place AddSummit gives the big mountain.
 */
#include "figures/places/Buildings.hpp"
#include "figures/places/Forms.hpp"
#include "figures/places/Ground.hpp"
#include "figures/places/Places.hpp"
#include "figures/places/Plants.hpp"
#include "figures/places/Things.hpp"

#include <cmath>

namespace {

// Things.cpp has an IRON of another value; the unnamed namespaces keep the two apart.
constexpr Color IRON = Rgb(0x3a2c48);
const std::vector<Color> PENNANTS{Rgb(0xe85a48), Rgb(0xf6c244), Rgb(0x3f9fc0), Rgb(0x6fb56a), WHITE};

/// Drifts with blue hollows, and a way trodden in the snow.
void AddSnow(Site& site) {
    const StageLook& look = site.look;
    Dice& dice = site.dice;
    AddGround(site);
    for (int i = 0; i < 60; i++) {
        const float angle = dice(0, 2 * PI);
        // The root keeps the drifts from crowding at the inner edge: radii run from 2.5 to 12.5,
        // and half of them lie beyond about 9.6. Each drift also lies 0.00008 higher than the one
        // before, so overlapping drifts do not share a plane. The last one is at 0.0077, still
        // under the footprints at 0.009.
        const Vector3 at = Around(angle, 2.5f + 10 * std::sqrt(dice()), 0.003f + 0.00008f * static_cast<float>(i));
        const float wide = dice(0.7f, 1.8f), deep = dice(0.14f, 0.32f);
        const Color color = Mix(look.ground, look.second, dice(0.35f, 0.85f));
        AddPatch(site, {at, wide, deep, color, dice(-0.35f, 0.35f), 16, 0.12f});
    }
    for (int step = 0; step < 26; step++) {
        // The steps go from z -6 to z 12, as 25 * 0.72 is 18, with even steps 0.14 to one side of
        // the way and odd ones to the other.
        const float z = -6 + 0.72f * static_cast<float>(step), side = step % 2 ? 0.14f : -0.14f;
        const Vector3 at{1.2f + 0.12f * z + 0.5f * std::sin(z * 0.5f) + side - 2.6f * Ramp(0, -6, z), 0.009f, z};
        AddPatch(site, {at, 0.1f, 0.17f, look.second, 0.1f, 14, 0.04f});
        // The smaller, shaded patch lies 0.003 above the print and a little off its middle, so a
        // lighter rim stays visible around the hollow.
        AddPatch(site, {at + Vector3{0.015f, 0.003f, 0.02f}, 0.075f, 0.13f, look.second * look.shade, 0.1f, 14, 0.04f});
    }
}

void AddRocks(Site& site) {
    constexpr int COUNT = 16;
    Dice& dice = site.dice;
    for (int i = 0; i < COUNT; i++) {
        // Slots are 0.39 radians apart and the shift is at most 0.15 each way, so neighbours keep
        // their order and at least 0.09 between them.
        const float angle = 2 * PI * static_cast<float>(i) / COUNT + dice(-0.15f, 0.15f);
        const Vector3 at = Around(angle, dice(10.6f, 12.5f));
        // A blocked slot is dropped, not moved, so fewer than COUNT rocks may stand here. It also
        // skips the draws for turn and size.
        if (Site::IsInTheWay(at))
            continue;
        const float turn = dice(0, 6);
        site.Put({at, turn, dice(0.5f, 1.1f)}, [&] {
            AddRock(site, 0.7f, site.look.stone);
            // Before its noise, the stone ends at 0.7 * (0.3 + 0.62) = 0.64. This ball reaches
            // from 0.26 to 0.74, so only its upper part shows, as a cap of snow.
            site.mesh.Ball({0, 0.5f, 0}, {0.58f, 0.24f, 0.48f}, WHITE, {}, 8, 5);
        });
    }
}

// All tiers scale with high. For high 4 their feet are at 0.64, 1.44, 2.24 and 3.04, with radii
// from 1.08 down to 0.42. Each tier is 0.3 of high tall but the next starts after 0.2, so they
// overlap and no trunk shows between them. The top one ends at 1.06 of high, a little above the
// nominal height.
void AddPine(Site& site, float high) {
    MeshBuilder& mesh = site.mesh;
    const Color leaf = site.look.leaf;
    mesh.Loft({Round(0, 0.16f, site.look.wood), Round(high * 0.3f, 0.1f, site.look.wood)}, 6, false);
    for (int i = 0; i < 4; i++) {
        const float foot = high * (0.16f + 0.2f * static_cast<float>(i)),
                    radius = high * (0.27f - 0.055f * static_cast<float>(i));
        mesh.Loft({Round(foot, radius * 0.5f, Darker(leaf, 0.7f)), Round(foot + 0.02f, radius, leaf),
                   Round(foot + high * 0.16f, radius * 0.45f, leaf), Round(foot + high * 0.3f, 0.02f, leaf)},
                  9);
        // The snow is a second shell just outside the leaves. It starts 0.06 of high above the
        // tier's foot, which leaves a green rim below.
        mesh.Loft({Round(foot + high * 0.06f, radius * 0.83f, WHITE), Round(foot + high * 0.17f, radius * 0.5f, WHITE),
                   Round(foot + high * 0.31f, 0.02f, WHITE)},
                  7, false);
    }
}

/// Tea for nobody.
void AddKettle(Site& site) {
    constexpr Color COPPER = Rgb(0xd8824c);
    MeshBuilder& mesh = site.mesh;
    Dice& dice = site.dice;
    for (int i = 0; i < 7; i++) {
        const float angle = 2 * PI * static_cast<float>(i) / 7;
        mesh.Ball({std::cos(angle) * 0.5f, 0.08f, std::sin(angle) * 0.5f}, {0.17f, 0.13f, 0.15f}, site.look.stone, {},
                  7, 4);
    }
    for (const float angle : {0.3f, 1.4f, 2.5f}) {
        const Vector3 end{std::cos(angle) * 0.4f, 0, std::sin(angle) * 0.4f};
        // Each log runs from its end through the middle to the opposite side, rising from 0.1 to
        // 0.16. For angle 0.3 that is from x 0.38, z 0.12 to x -0.38, z -0.12, so the three logs
        // cross at height 0.13.
        AddBeam(mesh, end + UP * 0.1f, UP * 0.16f - end, 0.06f, site.look.wood);
    }
    for (int i = 0; i < 6; i++) { // flames
        const Color color = Glowing(i % 2 ? Rgb(0xffb03c) : Rgb(0xff7a34));
        const float x = dice(-0.2f, 0.2f);
        const Vector3 at{x, 0.1f, dice(-0.2f, 0.1f)};
        const float high = dice(0.25f, 0.42f), wide = 0.13f;
        mesh.Loft({{at, wide * 0.6f, wide * 0.6f, color},
                   {at + UP * (high * 0.35f), wide, wide, color},
                   {at + UP * high, 0.01f, 0.01f, color}},
                  6);
    }
    // The rings go up from the belly to the lid and its knob. The lowest is at 0.48, clear of the
    // stones that end at 0.21, while the highest flames reach 0.52 and lick the copper.
    mesh.Loft({Round(0.48f, 0.34f, Darker(COPPER, 0.75f)), Round(0.6f, 0.46f, COPPER), Round(0.82f, 0.43f, COPPER),
               Round(1.02f, 0.26f, COPPER), Round(1.05f, 0.28f, Darker(COPPER, 1.15f)),
               Round(1.12f, 0.12f, Darker(COPPER, 1.15f)), Round(1.2f, 0.06f, IRON)},
              14);
    mesh.Loft({{{-0.36f, 0.66f, 0}, 0.11f, 0.1f, COPPER, {}, {-1, 0.6f, 0}},
               {{-0.6f, 0.86f, 0}, 0.07f, 0.07f, COPPER, {}, {-0.7f, 1, 0}},
               {{-0.7f, 1.04f, 0}, 0.06f, 0.06f, COPPER, {}, {-0.6f, 1, 0}}},
              8);
    std::vector<Ring> handle;
    // Eleven rings make ten spans of a half circle, from one side of the lid to the other. The
    // last field of each ring is the tangent (-y, x) of the arc, so the tube keeps its thickness
    // through the bend.
    for (int i = 0; i <= 10; i++) {
        const float angle = PI * static_cast<float>(i) / 10, x = std::cos(angle), y = std::sin(angle);
        handle.push_back({{x * 0.38f, 0.86f + y * 0.56f, 0}, 0.03f, 0.03f, IRON, {}, {-y, x, 0}});
    }
    mesh.Loft(handle, 6);
    for (const float side : {-1.0f, 1.0f})
        AddBeam(mesh, {side * 0.95f, 0, 0}, {side * 0.1f, 1.75f, 0}, 0.045f, site.look.wood);
    // The hook ends at 1.4, just under the top of the handle at 0.86 + 0.56 = 1.42, so the kettle
    // hangs from it.
    AddBeam(mesh, {0, 1.7f, 0}, {0, 1.4f, 0}, 0.015f, IRON, 4);
}

/// The mountain that gave the place its name: body, lid, spout and handle.
void AddMountain(Site& site) {
    MeshBuilder& mesh = site.mesh;
    const Color rock = Darker(site.look.far, 0.82f);
    constexpr Color SNOW = WHITE;
    // Between 13 and 13.1 the radius jumps from 5.6 to 6.2, which makes the overhanging rim of the
    // lid. The body starts at -3 so that its foot is hidden below the ground.
    mesh.Loft({{{0, -3, 0}, 13, 11, rock},
               {{0, 3, 0}, 12.4f, 11, rock},
               {{0, 8, 0}, 10.4f, 9, rock},
               {{0, 11, 0}, 8, 7, SNOW},
               {{0, 13, 0}, 5.6f, 5, SNOW},
               {{0, 13.1f, 0}, 6.2f, 5.4f, Darker(rock, 0.85f)},
               {{0, 13.8f, 0}, 6, 5.2f, SNOW},
               {{0, 15.6f, 0}, 2.6f, 2.4f, SNOW},
               {{0, 15.7f, 0}, 0.7f, 0.7f, rock},
               {{0, 16.6f, 0}, 1.3f, 1.2f, SNOW},
               {{0, 17.5f, 0}, 0.3f, 0.3f, SNOW}},
              18);
    // The first ring is at x -10, inside the body's radius of 12.4 at that height, so the joint
    // does not show.
    mesh.Loft({{{-10, 3, 0}, 3, 2.4f, rock, {}, {-1, 0.5f, 0}},
               {{-14.5f, 7, 0}, 1.9f, 1.6f, rock, {}, {-0.7f, 1, 0}},
               {{-16.5f, 11.5f, 0}, 1.3f, 1.2f, SNOW, {}, {-0.6f, 1, 0}},
               {{-17.6f, 12.8f, 0}, 1.5f, 1.3f, SNOW, {}, {-0.6f, 1, 0}}},
              10);
    std::vector<Ring> handle;
    for (int i = 0; i <= 10; i++) {
        // The arc goes from -1.25 to 1.25 radians around x 10.2, y 6.5, and is farthest out at i
        // 5, at x 15.4. The rings after that one are white.
        const float angle = -1.25f + 2.5f * static_cast<float>(i) / 10, x = std::cos(angle), y = std::sin(angle);
        handle.push_back({{10.2f + x * 5.2f, 6.5f + y * 5, 0}, 0.95f, 0.95f, i > 5 ? SNOW : rock, {}, {-y, x, 0}});
    }
    mesh.Loft(handle, 8);
}

void AddSummit(Site& site) {
    const StageLook& look = site.look;
    Dice& dice = site.dice;
    AddSnow(site);
    AddRocks(site);
    for (const auto& [x, z, high] : {std::array{-4.2f, 15.5f, 3.2f},
                                     {-6.8f, 18.0f, 4.4f},
                                     {7.4f, 17.6f, 4.2f},
                                     {12.4f, 12.6f, 3.0f},
                                     {-10.5f, 13.0f, 3.8f},
                                     {16.5f, 13.5f, 4.8f},
                                     {-1.2f, 21.0f, 3.4f},
                                     {-6.0f, -11.0f, 4.0f},
                                     {5.0f, -12.0f, 4.0f}})
        site.Put({.at = {x, 0, z}, .turn = dice(0, 6)}, [&] { AddPine(site, high); });
    AddPennantShade(site);
    for (int i = 0; i < 26; i++) { // grass that looks out of the snow
        // Even and odd turns feed two separate clumps, 13 tufts each.
        const Vector3 middle = i % 2 ? Vector3{-1.9f, 0, -1.9f} : Vector3{0.1f, 0, -2.6f};
        const float reach = i % 2 ? 0.4f : 0.3f, aside = dice(-reach, reach);
        const Vector3 at = middle + Vector3{aside, 0, dice(-0.3f, 0.3f)};
        AddTuft(site, at, dice(0.12f, 0.26f), Rgb(0x8fb4b8), 3);
    }
    const std::array<Vector3, 3> poles{Vector3{-2.9f, 0, 16.6f}, {3.2f, 0, 17.7f}, {9.4f, 0, 16.2f}};
    site.Put({}, [&] {
        for (const Vector3 pole : poles)
            AddBeam(site.mesh, pole, pole + UP * 2.9f, 0.06f, look.wood);
        // Two spans for three poles, because each span also reads poles[i + 1].
        for (std::size_t i = 0; i < 2; i++)
            AddLine(site, {poles[i] + UP * 2.85f, poles[i + 1] + UP * 2.85f, 0.5f, 10, PENNANTS});
    });
    site.Put({.at = {3.05f, 0, 17.4f}, .turn = 0.1f, .size = 1.5f}, [&] { AddKettle(site); });
    site.Put({.at = {-3, 0, -15}, .turn = PI, .size = 1.05f},
             [&] { AddHouse(site, {2.3f, 2.8f, 1.8f, Rgb(0xa8785c), Rgb(0xf4f8ff), true}); });
    site.Put({.at = {17, -3, 70}, .size = 0.95f, .hasShadow = false}, [&] { AddMountain(site); });
    for (const float angle : STRIKES) // tea is for many
        site.Put({Around(angle, 58, -2), angle - PI / 2, 0.8f, false}, [&] { AddMountain(site); });
}

void AddDistance(Site& site) {
    const StageLook& look = site.look;
    AddRidges(site, {{60, 1, 9, Mix(look.far, look.sun, 0.5f), 3, 4, 0.2f, -8},
                     {130, 6, 24, Mix(look.far, look.haze, 0.72f), 3.4f, 3, 0.25f, -8}});
}

/// It boils.
void AddAir(Site& site) {
    AddClouds(site);
    // The steam starts at the spout of the mountain that AddSummit puts at x 17, y -3, z 70 with
    // size 0.95. The spout's end is at -17.6, 12.8 there, which gives x 0.28 and y 9.16. Whoever
    // moves or scales that mountain must move this point too.
    AddSteam(site, {.from = {0.6f, 9.6f, 70}, .rise = {1, 1.9f, 0}, .size = 1.7f, .growth = 0.8f});
}

void AddSnowflakes(Site& site) {
    AddDrift(site, {.count = 220,
                    .small = 0.015f,
                    .large = 0.045f,
                    .color = {1, 1, 1, 0.9f},
                    .shape = Spark::Round,
                    .high = 6,
                    .fall = 0.5f});
}

}

// Only names the functions; nothing is built until they are called with a Site.
Place Summit() {
    return {.ground = AddSummit, .distance = AddDistance, .air = AddAir, .lights = AddSnowflakes};
}
