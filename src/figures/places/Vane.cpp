/*
 * Builds a hilltop with rings of stones, flowers, toy mills and blossoming trees, above a valley
 * of large mills. AddVane puts all of this into the Site, starting with the ground; AddDistance
 * and AddAir add ridges and clouds apart from it. The toy mills have moving blades, which are
 * marked by vertex range after they are built.
 */
#include "figures/places/Buildings.hpp"
#include "figures/places/Forms.hpp"
#include "figures/places/Ground.hpp"
#include "figures/places/Places.hpp"
#include "figures/places/Plants.hpp"

#include <cmath>

namespace {

const std::vector<Color> FLOWERS{WHITE, Rgb(0xf6d24a), Rgb(0xbfd8ff)};
constexpr Color BLOSSOM = Rgb(0xf4a6c0); // by which the hill is known even on the smallest picture

/// White stones in rings, as old as the wind.
void AddStoneRings(Site& site) {
    for (int ring = 0; ring < 2; ring++) {
        // 22 stones at radius 3.1 and 34 at 6.3, which leaves about 0.9 and 1.2 from stone to
        // stone. The quarter turn added to the angle lays their long side along the ring.
        const int count = 22 + 12 * ring;
        for (int i = 0; i < count; i++) {
            const float angle = 2 * PI * static_cast<float>(i) / static_cast<float>(count);
            AddPatch(site, {Around(angle, 3.1f + 3.2f * static_cast<float>(ring), 0.008f), 0.3f, 0.2f,
                            Darker(site.look.stone, site.dice(0.94f, 1.06f)), angle + PI / 2, 8, 0.08f});
        }
    }
}

void AddToyMill(Site& site, Color color, float turn) {
    AddBeam(site.mesh, {0, 0, 0}, {0, 1.3f, 0}, 0.035f, site.look.wood);
    // The hub is 0.06 in front of the pole's axis, more than the pole's 0.035, so the blades pass
    // without cutting into it.
    const Vector3 hub{0, 1.3f, -0.06f};
    // Taken after the pole and before the blades: Turn gets this index, so the pole stands still.
    const std::size_t first = site.mesh.Vertices().size();
    for (int blade = 0; blade < 4; blade++) {
        const float angle = PI / 2 * static_cast<float>(blade) + turn;
        // aside is way turned by a quarter. The third corner leans to that same side on each
        // blade, which gives the wheel its direction.
        const Vector3 way{std::cos(angle), std::sin(angle), 0}, aside{-way.y, way.x, 0};
        // Each blade is added twice, with its normal to the front and to the back, so both sides
        // are lit.
        for (const float side : {-1.0f, 1.0f})
            AddFace(site.mesh, {hub, hub + way * 0.36f, hub + (way + aside) * 0.22f}, blade % 2 ? WHITE : color,
                    {0, 0, side}, Vector3{0, 0.4f, side}.Normalized());
    }
    site.Turn(first, hub, 3);
}

/// Children have put them up.
void AddToyMills(Site& site) {
    constexpr std::array COLORS{Rgb(0xe85a48), Rgb(0xf6c244), Rgb(0x3f9fc0), Rgb(0xfff8ea)};
    constexpr int COUNT = 14;
    Dice& dice = site.dice;
    for (int i = 0; i < COUNT; i++) {
        const float angle = 2 * PI * (static_cast<float>(i) + 0.5f) / COUNT;
        const Vector3 at = Around(angle, dice(10.0f, 10.8f));
        // A blocked slot also uses up its colour, so the four colours need not follow each other
        // around the ring.
        if (Site::IsInTheWay(at))
            continue;
        // The index serves as the blades' starting angle in radians, so neighbours do not stand
        // alike.
        site.Put({.at = at, .turn = dice(-0.3f, 0.3f)},
                 [&] { AddToyMill(site, COLORS[static_cast<std::size_t>(i) % COLORS.size()], static_cast<float>(i)); });
    }
}

// The large mills stand at heights from -2 to -4.5, below the hilltop at 0. Four of them take
// their directions from STRIKES, which must have at least four entries; each mill's sails start at
// angle * 5, so different directions show different positions.
void AddVane(Site& site) {
    const StageLook& look = site.look;
    AddGround(site, {.reach = 34, .fall = 0.03f});
    AddStoneRings(site);
    AddGrass(site, 950, 0.26f, Mix(look.leaf, look.ground, 0.3f), 10.3f);
    AddFlowers(site, 300, 11, FLOWERS);
    AddForeground(site, 50, 22, FLOWERS);
    AddToyMills(site);
    // The trees stand 0.2 below zero, which sinks the foot of the trunk.
    for (const auto& [x, z, high, wide] : {std::array{-8.5f, 12.5f, 2.4f, 1.7f}, {11.0f, 10.5f, 2.6f, 1.8f}})
        site.Put({.at = {x, -0.2f, z}, .turn = site.dice(0, 6)},
                 [&] { AddTree(site, {0, 0, high, wide, 90}, BLOSSOM); });
    // The valley of mills
    for (const auto& [angle, far, height, size] : {std::array{1.387f, 35.0f, -2.0f, 0.9f},
                                                   {1.387f + PI, 35.0f, -2.0f, 0.9f},
                                                   {STRIKES[0], 35.0f, -2.0f, 0.9f},
                                                   {STRIKES[1], 35.0f, -2.0f, 0.9f},
                                                   {STRIKES[2], 35.0f, -2.0f, 0.9f},
                                                   {STRIKES[3], 35.0f, -2.0f, 0.9f},
                                                   {1.95f, 46.0f, -4.5f, 0.85f},
                                                   {2.4f, 56.0f, -4.0f, 0.9f}})
        site.Put({Around(angle, far, height), angle - PI / 2, size, false},
                 [&] { AddMill(site, {.wall = Rgb(0xf0d4a4), .roof = Rgb(0xc03c30), .turn = angle * 5}); });
}

/// Lower than the hill on which they fight.
void AddDistance(Site& site) {
    const StageLook& look = site.look;
    // From row to row more haze is mixed into the colour, 0, 0.3 and then 0.6, so the ridges fade
    // as the first number grows from 42 to 110.
    AddRidges(site, {{42, -9, -2.5f, look.far, 2.4f, 1, 0.06f, -20},
                     {66, -8, 1, Mix(look.far, look.haze, 0.3f), 2.8f, 2, 0.08f, -20},
                     {110, -6, 13, Mix(look.far, look.haze, 0.6f), 3.2f, 3, 0.12f, -20}});
}

void AddAir(Site& site) {
    AddClouds(site, -16, 2);
}

}

// lights is left at its default.
Place Vane() {
    return {.ground = AddVane, .distance = AddDistance, .air = AddAir};
}
