/*
 * Builds a pier in the evening, with the low sun over the sea. AddPier makes the water first, then
 * sets site.ground anew for the boards and puts lampposts, posts and ships around. SunWay ties the
 * water's colour to the glints, so both follow the same line. AddAir draws the sun and its halo
 * apart from this, and Pier hands over both along with two lamps.
 */
#include "figures/places/Forms.hpp"
#include "figures/places/Ground.hpp"
#include "figures/places/Places.hpp"
#include "figures/places/Things.hpp"

#include <cmath>

namespace {

constexpr float SEA = -0.8f, END = 18; // the water's level, and where the boards end
constexpr Color IRON = Rgb(0x3c3450), SHIP = Rgb(0x5b3f6a);

/// Where the low sun's light lies on the water.
float SunWay(float z) {
    // The line starts at z = 4 and moves 0.27 aside for each metre: at z = 44 it is at x = 10.8.
    return 0.27f * (z - 4);
}

void AddSea(Site& site) {
    const StageLook& look = site.look;
    Dice& dice = site.dice;
    // `look` refers to site.look itself, so it stays good after this method has ended.
    site.ground = [&look](Vector3 at) {
        const float far = std::hypot(at.x, at.z - 4);
        // A soft stripe that widens with distance. At 50 m its width is 1.5 + 3.5 = 5, and that
        // far to the side 0.37 of the light is left.
        const float sun = std::exp(-std::pow((at.x - SunWay(at.z)) / (1.5f + far * 0.07f), 2.0f));
        const Color water = Mix(look.far, look.skyLow, Ramp(10, 70, far) * 0.75f);
        return Mix(water, look.glow, 0.5f * sun * Ramp(8, 30, far));
    };
    AddGround(site, {.from = 4, .height = SEA});
    AddGlitter(site, 8, 70, SEA, 260, Mix(look.skyLow, WHITE, 0.4f));
    for (int i = 0; i < 60; i++) {
        // Glints scatter wider and grow with z, or they would shrink to nothing far out. At z = 40
        // they stray up to 2.8 from the line and are three times as deep as at 0.
        const float z = dice(18, 75), x = SunWay(z) + dice(-1, 1) * (0.8f + z * 0.05f);
        const float wide = dice(0.4f, 1.2f) * (1 + z * 0.03f), deep = dice(0.04f, 0.08f) * (1 + z * 0.05f);
        AddPatch(site, {{x, SEA + 0.04f, z}, wide, deep, Unlit(Mix(look.glow, WHITE, 0.35f)), 0, 8, 0.05f});
    }
}

void AddLamppost(Site& site) {
    constexpr float HIGH = 2.4f;
    const Color light = Glowing(site.look.glow);
    AddBeam(site.mesh, {0, 0, 0}, {0, HIGH, 0}, 0.06f, IRON, 6);
    site.mesh.Box({0, 0.1f, 0}, {0.16f, 0.1f, 0.16f}, IRON);
    // Light and roof are 1 cm apart, which keeps the edge between their colours sharp.
    site.mesh.Loft({Round(HIGH, 0.11f, light), Round(HIGH + 0.34f, 0.18f, light), Round(HIGH + 0.35f, 0.24f, IRON),
                    Round(HIGH + 0.52f, 0.03f, IRON)},
                   6);
}

/// It stands in the water, and has a white head.
void AddPost(Site& site) {
    constexpr Color HEAD = Rgb(0xfff0d0);
    const Color wood = site.look.wood;
    // The foot goes 0.5 below the water. Put at the sea's level of -0.8, the head ends 0.56 above
    // the boards.
    site.mesh.Loft(
        {Round(-0.5f, 0.24f, wood), Round(1.25f, 0.22f, wood), Round(1.3f, 0.24f, HEAD), Round(1.36f, 0.2f, HEAD)}, 8);
}

void AddBench(Site& site) {
    site.mesh.Box({0, 0.42f, 0}, {0.85f, 0.05f, 0.22f}, site.look.wood);
    for (const float x : {-0.65f, 0.65f})
        site.mesh.Box({x, 0.2f, 0}, {0.06f, 0.2f, 0.18f}, Darker(site.look.wood, 0.8f));
}

void AddPier(Site& site) {
    const StageLook& look = site.look;
    AddSea(site);
    // The sea has been made by now; from here on the ground has the colour of the boards.
    site.ground = [&site](Vector3 at) { return site.light.Framing(site.look.ground, at); };
    // The floor under the gaps is 10 cm narrower on each side than the boards, so it doesn't stick
    // out.
    for (float z = -16; z < END; z += 2)
        AddFace(site.mesh,
                {Vector3{-4.9f, -0.02f, z}, {4.9f, -0.02f, z}, {4.9f, -0.02f, z + 2}, {-4.9f, -0.02f, z + 2}},
                JointColor(Rgb(0x5a3a48), look.ground, {0, 0, z + 1}));
    AddBoards(site, {-5, 0, -16}, {5, 0, END}, 0.66f, look.ground);
    for (const float side : {-1.0f, 1.0f}) {
        // Middle 1 and half length 17 give -16 to 18, as long as the boards. The 8 is half of the
        // 16 they begin at, so it has to change along with that.
        site.mesh.Box({side * 4.95f, 0.08f, END / 2 - 8}, {0.14f, 0.12f, END / 2 + 8}, Darker(look.ground, 0.7f));
        for (const float z : {-14.0f, -6.0f, 13.0f})
            site.Put({.at = {side * 4.5f, 0, z}, .size = 1.1f}, [&] { AddLamppost(site); });
        for (float z = -15; z < END; z += 4)
            if (z < 0 || z > 8) // cameras look from there at those who strike
                site.Put({.at = {side * 5.1f, SEA, z}, .hasShadow = false}, [&] { AddPost(site); });
    }
    site.Put({.at = {3.9f, 0, 17.3f}, .size = 1.1f}, [&] { AddCrate(site, look.wood, 0.36f); });
    site.Put({.at = {2, 0, 17.4f}, .size = 1.1f}, [&] { AddBench(site); });
    site.Put({.at = {17, SEA, 52}, .turn = 0.1f, .size = 1.8f, .hasShadow = false},
             [&] { AddBoat(site, SHIP, look.accent, 7); });
    site.Put({.at = {-13, SEA, 40}, .turn = -0.1f, .size = 1.3f, .hasShadow = false},
             [&] { AddBoat(site, SHIP, Rgb(0xf6d9b0), 5); });
    AddGulls(site, 1.0f, 2.1f, 6);
}

/// The sun, in rings of light.
void AddAir(Site& site) {
    constexpr std::size_t SIDES = 40;
    const Vector3 sun = Around(1.35f, 170, 3), back = (sun - MIDDLE).Normalized();
    const Vector3 aside = Cross(UP, back).Normalized();
    for (const auto& [radius, alpha] : {std::pair(34.0f, 0.22f), {19.0f, 0.22f}, {12.0f, 0.3f}, {8.0f, 1.0f}}) {
        const bool isDisc = alpha == 1;
        // Smaller discs are moved further towards the middle of the stage: the widest by 6, the
        // sun itself by 32. The list thus runs from back to front, the order in which clear
        // colours have to be laid over each other.
        const Vector3 middle = sun - back * (40 - radius);
        Color color = isDisc ? Rgb(0xfff0c0) : Rgb(0xffc878);
        color.a = alpha;
        const std::size_t first = AddAirCorner(site, middle, color);
        // Only the sun keeps a hard edge; the halos fade to nothing at their rims.
        color.a = isDisc ? 1 : 0;
        for (std::size_t i = 0; i < SIDES; i++) {
            const float angle = 2 * PI * static_cast<float>(i) / SIDES;
            AddAirCorner(site, middle + (aside * std::cos(angle) + UP * std::sin(angle)) * radius, color);
        }
        // A fan around `first`. It counts on the rim's corners following it without a gap; the
        // remainder leads the last triangle back to the first of them.
        for (std::size_t i = 0; i < SIDES; i++)
            site.mesh.Triangle(first, first + 1 + i, first + 1 + (i + 1) % SIDES);
    }
    AddClouds(site); // before it
}

}

Place Pier() {
    constexpr Color GLOW{1, 0.56f, 0.22f, 1};
    // These belong to the lampposts at z = 13: at a size of 1.1 their glass spans 2.64 to 3.01,
    // and 2.8 lies within. The other posts glow but have no lamp here.
    return {.ground = AddPier,
            .distance = AddShore,
            .air = AddAir,
            .lamps = {{{-4.5f, 2.8f, 13}, 6, GLOW}, {{4.5f, 2.8f, 13}, 6, GLOW}}};
}
