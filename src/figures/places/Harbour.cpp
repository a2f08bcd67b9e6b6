/*
 * Builds a quay with sea, boats and a town on the far side, all into one Site. The water and the
 * quay are made first, then each thing is put at its own spot. AddSea and AddQuay share
 * site.ground: each sets it to its own colour, so the one that runs last leaves its colour for
 * whatever asks later. Harbour only hands over the functions that do the building.
 */
#include "figures/places/Buildings.hpp"
#include "figures/places/Forms.hpp"
#include "figures/places/Ground.hpp"
#include "figures/places/Places.hpp"
#include "figures/places/Things.hpp"

#include <cmath>

namespace {

constexpr float SEA = -0.75f; // its level
constexpr Color IRON = Rgb(0x4a4460), RED = Rgb(0xe2503c), ROPE = Rgb(0xe6cf9c), YELLOW = Rgb(0xf6d070);

void AddSea(Site& site) {
    // This has to be set before AddGround below, which shows it.
    site.ground = [&site](Vector3 at) {
        // The noise runs three times as fast along z as along x, so the waves are drawn out
        // sideways.
        const float far = Ramp(14, 60, std::hypot(at.x, at.z - 4)), waves = Noise(at.x * 0.2f, at.z * 0.6f);
        const Color pale = Mix(site.look.far, site.look.skyLow, 0.55f);
        return Mix(site.look.far, pale, far * 0.8f + 0.2f * waves);
    };
    AddGround(site, {.from = 9, .height = SEA});
    AddGlitter(site, 13, 70, SEA, 240, Mix(site.look.skyLow, WHITE, 0.5f));
}

/// Boards with puddles, and an edge.
void AddQuay(Site& site) {
    const StageLook& look = site.look;
    // This takes the place of the water's colour, so AddQuay must come after AddSea; the other way
    // round, the quay would be left with the sea's colour.
    site.ground = [&site](Vector3 at) { return site.light.Framing(site.look.ground, at); };
    // A floor 2 cm below the boards, seen through their gaps. Ten rows of 3.1 from -17.6 end at
    // 13.4, just where the boards end; change one and the other has to follow.
    for (float x = -18; x < 18; x += 3)
        for (float z = -17.6f; z < 13; z += 3.1f)
            AddFace(site.mesh,
                    {Vector3{x, -0.02f, z}, {x + 3, -0.02f, z}, {x + 3, -0.02f, z + 3.1f}, {x, -0.02f, z + 3.1f}},
                    JointColor(Rgb(0x6a4a44), look.ground, {x + 1.5f, 0, z + 1.5f}));
    AddBoards(site, {-18, 0, -16}, {18, 0, 13.4f}, 0.62f, look.ground);
    // Box takes a middle and half sizes, so this edge spans z from 13.34 to 13.66 and covers the
    // boards' ends.
    site.mesh.Box({0, 0.06f, 13.5f}, {18, 0.1f, 0.16f}, Darker(look.ground, 0.72f));
    for (const auto& [x, z, size] :
         {std::array{-1.6f, -2.6f, 0.52f}, {1.6f, 3.4f, 0.9f}, {-2.8f, 5.6f, 0.7f}, {3.4f, 9.8f, 0.8f}})
        AddPuddle(site, {x, 0, z}, size);
}

/// For ships, with rope around it.
void AddBollard(Site& site) {
    site.mesh.Loft({Round(0, 0.2f, IRON), Round(0.45f, 0.17f, IRON), Round(0.5f, 0.28f, Rgb(0x5e5878)),
                    Round(0.66f, 0.22f, Rgb(0x5e5878))},
                   9);
    // Each loop is 6 cm high and they start 8 cm apart, which leaves 2 cm of iron between them. At
    // 0.25 they are wider than the shaft but narrower than the head.
    for (const float height : {0.08f, 0.16f, 0.24f})
        site.mesh.Loft({Round(height, 0.25f, ROPE), Round(height + 0.06f, 0.25f, ROPE)}, 10);
}

// Five closed rings, one inside the other, not a true spiral. The radius shrinks by 0.06 a turn,
// which is just the rope's thickness, so neighbours touch. Every other turn lies 1.2 cm higher.
void AddCoil(Site& site) {
    constexpr int STEPS = 16;
    for (int turn = 0; turn < 5; turn++) {
        const float radius = 0.34f - 0.06f * static_cast<float>(turn), height = turn % 2 ? 0.042f : 0.03f;
        std::vector<Ring> rings;
        // The last step repeats the first place, which closes the ring. {-z, 0, x} is the
        // direction of the rope there, at right angles to the radius.
        for (int i = 0; i <= STEPS; i++) {
            const float angle = 2 * PI * static_cast<float>(i) / STEPS, x = std::cos(angle), z = std::sin(angle);
            rings.push_back({{x * radius, height, z * radius}, 0.03f, 0.03f, Rgb(0xe9d5a6), {}, {-z, 0, x}});
        }
        site.mesh.Loft(rings, 5, false);
    }
}

void AddLighthouse(Site& site) {
    AddRock(site, 6, Rgb(0x8f9a8c));
    // Each piece begins as wide as the one below ends: 1.5 to 1.37, then 1.37 to 1.24. The fifth
    // ends at a height of 10.5, where the gallery begins.
    for (int i = 0; i < 5; i++) {
        const float height = 2 + 1.7f * static_cast<float>(i), radius = 1.5f - 0.13f * static_cast<float>(i);
        const Color color = i % 2 ? RED : WHITE;
        site.mesh.Loft({Round(height, radius, color), Round(height + 1.7f, radius - 0.13f, color)}, 12, false);
    }
    // Rings only 2 cm apart change the colour at once instead of letting it run over a whole wall.
    site.mesh.Loft({Round(10.5f, 1.2f, IRON), Round(10.7f, 1.2f, IRON), Round(10.72f, 0.6f, YELLOW),
                    Round(11.7f, 0.6f, YELLOW), Round(11.72f, 0.9f, RED), Round(12.6f, 0.05f, RED)},
                   10);
}

void AddHarbour(Site& site) {
    const Color wood = site.look.wood, red = site.look.accent;
    AddSea(site);
    AddQuay(site);
    for (const float x : {-6.5f, -1.2f, 7.4f, 11.5f})
        site.Put({.at = {x, 0, 12.9f}}, [&] { AddBollard(site); });
    site.Put({.at = {-0.35f, 0, -3.1f}}, [&] { AddCoil(site); });
    site.Put({.at = {-3.6f, 0, 11.6f}, .turn = 0.2f}, [&] { AddCrate(site, wood); });
    site.Put({.at = {-2.7f, 0, 12}, .turn = -0.3f, .size = 0.8f}, [&] { AddCrate(site, Darker(wood, 1.1f)); });
    // It stands on the two crates below, hence the raised height and no shadow on the ground.
    site.Put({.at = {-3.4f, 0.84f, 11.7f}, .turn = -0.2f, .size = 0.75f, .hasShadow = false},
             [&] { AddCrate(site, Darker(wood, 1.15f)); });
    site.Put({.at = {5.9f, 0, 12.2f}, .size = 1.05f}, [&] { AddBarrel(site, wood); });
    site.Put({.at = {6.8f, 0, 12.5f}}, [&] { AddBarrel(site, Darker(wood, 0.9f)); });
    site.Put({.at = {6.6f, SEA, 21.5f}, .turn = 0.12f, .size = 1.15f, .hasShadow = false},
             [&] { AddBoat(site, red, red, 5.6f); });
    // The town on the other side, before a hill
    for (int i = 0; i < 15; i++)
        site.Put({.at = {-32 + 4.5f * static_cast<float>(i), SEA + 0.6f + 1.5f * Hash(i, 3), 52 + 5 * Hash(i, 1)},
                  .size = 1.05f,
                  .hasShadow = false},
                 [&] {
                     // Depth, height and this value each use another second number for Hash, so
                     // they vary independently. The same i gives the same house each time, and no
                     // dice are used up.
                     House house = TownHouse(i, 3 + 2 * Hash(i, 2));
                     house.isPlain = true;
                     AddHouse(site, house);
                 });
    // Its middle lies 1 m below the sea's level, so only the upper part rises out of the water.
    site.Put({.at = {-2, SEA - 1, 60}, .hasShadow = false},
             [&] { site.mesh.Ball({}, {38, 3.4f, 8}, Rgb(0x86a884), {}, 20, 6); });
    site.Put({.at = {-7.5f, SEA, 18.5f}, .turn = -0.2f, .size = 1.2f, .hasShadow = false},
             [&] { AddBoat(site, Rgb(0x3f7fb0), Rgb(0x3f8fb8), 5.6f); });
    site.Put({.at = {13.5f, SEA, 19.5f}, .turn = 0.3f, .size = 1.1f, .hasShadow = false},
             [&] { AddBoat(site, Rgb(0xf2b83a), Rgb(0xf2b83a), 5.2f); });
    site.Put({.at = {-1.2f, SEA, 15.2f}, .turn = 0.4f, .size = 0.7f, .hasShadow = false},
             [&] { AddBoat(site, Rgb(0x4fae9c), WHITE, 0); });
    site.Put({.at = {16.5f, SEA, 50}, .hasShadow = false}, [&] { AddLighthouse(site); });
    // The three runs go round the quay in one direction: back along the left, across behind, and
    // forward again on the right.
    AddStreet(site, {.from = {-15, 0, 8}, .to = {-15, 0, -10}});
    AddStreet(site, {.from = {-18, 0, -15}, .to = {20, 0, -15}});
    AddStreet(site, {.from = {15, 0, -10}, .to = {15, 0, 8}});
    AddGulls(site, 0.9f, 2.2f, 9);
}

}

Place Harbour() {
    return {.ground = AddHarbour, .distance = AddShore};
}
