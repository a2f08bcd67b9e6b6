/*
 * Builds a meadow with a path through it, a letterbox, fences, haystacks, trees and mills. AddPath
 * comes first: it lays the ground and sets site.isBare and site.ground, which tell where the path
 * runs and what colour the ground has. The rest is then spread or put on top. Path, patches, tufts
 * and fences draw from the shared site.dice, so their order decides how the place looks.
 */
#include "figures/places/Buildings.hpp"
#include "figures/places/Forms.hpp"
#include "figures/places/Ground.hpp"
#include "figures/places/Places.hpp"
#include "figures/places/Plants.hpp"
#include "figures/places/Things.hpp"

#include <algorithm>
#include <cmath>

namespace {

const std::vector<Color> FLOWERS{Rgb(0xe85a48), WHITE, Rgb(0xf7c0dc), WHITE};

/// A path, trodden by whoever carries letters.
void AddPath(Site& site) {
    const StageLook& look = site.look;
    Dice& dice = site.dice;
    // Everything on the path uses these closely spaced points: the bare strip, both bands, the
    // patches and the tufts beside it.
    const std::vector<Vector3> path = Through(
        {{7, 0, -9}, {3.6f, 0, -4.5f}, {0.7f, 0, -0.8f}, {-0.3f, 0, 3}, {-0.3f, 0, 7}, {0.9f, 0, 11}, {1.75f, 0, 14}});
    // The path is copied into the function, which lives on in the site after this method has
    // ended. Each question looks through the points and measures on the flat, without height.
    site.isBare = [path](Vector3 at) {
        return std::ranges::any_of(path, [&](Vector3 on) { return std::hypot(on.x - at.x, on.z - at.z) < 0.95f; });
    };
    // It asks site.isBare, so that has to be set before AddGround shows this colour.
    site.ground = [&site](Vector3 at) {
        const StageLook& look = site.look;
        const Color grass = Mix(look.ground, look.leaf, Spots(at) * 0.45f);
        return site.light.Framing(site.isBare(at) ? Color(look.second) : grass, at);
    };
    AddGround(site);
    // Gives a copy of the path at another height; the path itself stays as it is.
    const auto raised = [&](float height) {
        std::vector<Vector3> points = path;
        for (Vector3& at : points)
            at.y = height;
        return points;
    };
    // The darker band is wider and lies 3 mm lower, so it shows as a rim along the path. The
    // patches lie higher still, at 10 mm.
    AddBand(site, raised(0.004f), 1.02f, Darker(look.second, 0.88f), 0.16f);
    AddBand(site, raised(0.007f), 0.84f, look.second, 0.22f);
    for (int i = 0; i < 40; i++) {
        const Vector3 on = path[dice.Below(path.size())];
        // The draws stand in declarations of their own, which fixes their order. Among a call's
        // arguments C++ leaves it open, and the meadow could differ between compilers.
        const float aside = dice(-0.7f, 0.7f), ahead = dice(-0.5f, 0.5f);
        const float wide = dice(0.05f, 0.16f), deep = dice(0.04f, 0.1f);
        const Color color = Darker(look.second, dice(0.82f, 1.08f));
        AddPatch(site, {on + Vector3{aside, 0.010f, ahead}, wide, deep, color, dice(0, 3), 7});
    }
    for (const Vector3 on : path)
        for (const float side : {-1.0f, 1.0f})
            if (dice() < 0.7f) {
                // The bare strip ends 0.95 from the path's points, so this range sets the tufts
                // along its edge.
                const float aside = side * dice(0.92f, 1.15f);
                const Vector3 at = on + Vector3{aside, 0, dice(-0.2f, 0.2f)};
                AddTuft(site, at, dice(0.08f, 0.17f), Mix(look.leaf, look.ground, 0.4f), 4);
            }
}

/// Letters are what all this is about.
void AddLetterbox(Site& site) {
    MeshBuilder& mesh = site.mesh;
    const Color red = site.look.accent;
    // The post ends at 0.95 and the box begins at 0.92; the roof too starts 2 cm below the box's
    // top. The overlaps leave no gap.
    AddBeam(mesh, {0, 0, 0}, {0, 0.95f, 0}, 0.07f, site.look.wood);
    mesh.Box({0, 1.18f, 0.05f}, {0.36f, 0.26f, 0.3f}, red);
    AddRoof(site, {{0, 1.42f, 0.05f}, 0.46f, 0.42f, 0.26f, Darker(red, 0.8f)});
    mesh.Box({0, 1.26f, -0.26f}, {0.24f, 0.035f, 0.02f}, Rgb(0x3a2c48));
    // The front is towards -z. The letter reaches out to -0.33, past the slot's -0.28, so it
    // sticks out.
    mesh.Box({0.02f, 1.27f, -0.3f}, {0.17f, 0.09f, 0.03f}, WHITE);
}

void AddFence(Site& site, Vector3 from, Vector3 to) {
    Dice& dice = site.dice;
    const Color wood = site.look.wood;
    const Vector3 way = to - from;
    // This counts the gaps; there is one post more. A fence 7.09 long gets 4 gaps of 1.77 and 5
    // posts. At least 1 keeps the division below from failing on a very short one.
    const int posts = std::max(1, static_cast<int>(way.Length() / 1.7f));
    for (int i = 0; i <= posts; i++) {
        const Vector3 foot = from + way * (static_cast<float>(i) / static_cast<float>(posts));
        const float lean = dice(-0.05f, 0.05f);
        AddBeam(site.mesh, foot, foot + Vector3{lean, dice(0.95f, 1.1f), 0}, 0.075f, wood);
    }
    // The rails run straight from end to end, and each end is off by up to 5 cm. At 0.85 at most,
    // they stay below the posts' tops, which begin at 0.95.
    for (const float height : {0.45f, 0.8f}) {
        const Vector3 start = from + UP * (height + dice(-0.05f, 0.05f));
        AddBeam(site.mesh, start, to + UP * (height + dice(-0.05f, 0.05f)), 0.045f, Darker(wood, 1.1f), 4);
    }
}

void AddMeadow(Site& site) {
    AddPath(site);
    AddLeafShade(site, {-2.1f, 0, -3.3f}, {1.7f, 0, 1.7f}, 95);
    AddGrass(site, 560, 0.2f, Mix(site.look.leaf, site.look.ground, 0.25f));
    AddFlowers(site, 240, 12, FLOWERS);
    AddForeground(site, 46, 24, FLOWERS);
    site.Put({.at = {3.4f, 0, 17.4f}, .turn = 0.12f, .size = 1.5f}, [&] { AddLetterbox(site); });
    for (const auto& [x, z, size] : {std::array{6.4f, 17.4f, 0.94f}, {-3.6f, 14.6f, 0.7f}})
        site.Put({.at = {x, 0, z}, .size = size}, [&] { AddHaystack(site, Rgb(0xe8c468)); });
    // The fence's points count from the place given to Put: (-6, 2) comes to lie at (-8.6, 14.6).
    site.Put({.at = {-2.6f, 0, 12.6f}}, [&] { AddFence(site, {-6, 0, 2}, {0.8f, 0, 0}); });
    site.Put({.at = {5.8f, 0, 17.4f}, .size = 1.2f}, [&] { AddFence(site, {0, 0, 0}, {7, 0, 1.6f}); });
    AddTrees(site,
             {{-4.4f, 17, 2.7f, 1.7f, 36},
              {-9.5f, 14.5f, 2.4f, 1.6f},
              {7.6f, 17.5f, 2.8f, 1.8f, 36},
              {12, 13, 2.5f, 1.7f},
              {-0.6f, 25, 2.6f, 1.7f, 36},
              {17, 15.5f, 3, 2, 36},
              {-14, 19, 3, 2, 36},
              {11, -9, 3, 1.9f, 36},
              {0.5f, -13, 3, 1.9f, 36},
              {13.5f, 2, 2.8f, 1.8f, 36}},
             0.86f, 1.08f);
    site.Put({.at = {-3.2f, 0, -17}, .turn = PI, .size = 1.1f}, [&] { AddBarn(site); });
    AddBushes(site, 22);
    const auto addMill = [&] { AddMill(site, {.wall = Rgb(0xfff4dc), .roof = Rgb(0xd8503c), .turn = 0.5f}); };
    site.Put({.at = {7.4f, 1, 44}, .turn = 0.1f, .size = 0.86f, .hasShadow = false}, addMill);
    // One more mill stands in the direction of each of these angles. Its turn follows the angle,
    // and is zero at PI / 2.
    for (const float angle : STRIKES)
        site.Put({Around(angle, 38, 1), angle - PI / 2, 0.86f, false}, addMill);
}

}

Place Meadow() {
    return {.ground = AddMeadow};
}
