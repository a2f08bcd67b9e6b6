/*
 * Lays a round floor of boards in a field and surrounds it with straw, sheaves, haystacks, barns
 * and wheat. AddGround and AddFloor come first, because AddFloor replaces site.ground, the
 * function that gives the ground's colour at a point, for whatever asks for it later. Small things
 * are scattered by draws from site.dice and larger ones are set through site.Put. The stage's air
 * decides between rain and dust: the same test brings the puddles in AddThreshingFloor and the
 * drops in AddLights.
 */
#include "figures/places/Buildings.hpp"
#include "figures/places/Forms.hpp"
#include "figures/places/Ground.hpp"
#include "figures/places/Places.hpp"
#include "figures/places/Plants.hpp"
#include "figures/places/Things.hpp"

#include <cmath>

namespace {

const std::vector<Color> PENNANTS{Rgb(0xe85a48), Rgb(0xfff4dc), Rgb(0x3f9fc0), Rgb(0xf6c244)};

/// The round floor of boards that the grain is beaten on.
void AddFloor(Site& site) {
    constexpr int RINGS = 5;
    const StageLook& look = site.look;
    Dice& dice = site.dice;
    MeshBuilder& mesh = site.mesh;
    for (int ring = 0; ring < RINGS; ring++) {
        // The outer radii are 1.1, 2.6, 4.1, 5.6 and 7.1, and each ring starts where the one
        // before ends. Only the innermost starts at 0 and is cut into wedges.
        const float outer = 1.1f + 1.5f * static_cast<float>(ring), inner = ring == 0 ? 0 : outer - 1.5f;
        const int boards = ring == 0 ? 16 : 24 + 18 * ring;
        for (int i = 0; i < boards; i++) {
            const Color mixed = Mix(look.wood, look.second, 0.45f + 0.35f * dice());
            // Besides its own chance shade, a board gets darker with its ring, from a factor of
            // 1.08 in the middle to 0.96 at the edge.
            const Color own = Darker(mixed, dice(0.94f, 1.1f) * (1.08f - 0.12f * static_cast<float>(ring) / 4));
            // The gap is an angle, divided by the radius so that it measures 0.02 at the outer
            // edge of every ring. Both neighbours keep it, so a joint there is 0.04 wide.
            const float wide = 2 * PI / static_cast<float>(boards), gap = 0.02f / outer;
            // Odd rings are shifted by half a board.
            const float from = wide * (static_cast<float>(i) + (ring % 2 ? 0.5f : 0));
            const std::size_t first = mesh.Vertices().size();
            for (const float part : {0.0f, 1.0f})
                for (const float radius : {inner + 0.018f, outer - 0.018f})
                    mesh.AddCorner(Around(std::lerp(from + gap, from + wide - gap, part), radius, 0.006f), own, {}, UP);
            // The corners were added as inner and outer at the start, then inner and outer at the
            // end. This order walks around the board; 0, 1, 2, 3 would cross over itself.
            mesh.Quad(first, first + 2, first + 3, first + 1);
        }
    }
    const Color board = Mix(look.wood, look.second, 0.6f);
    // Keeps the old colour function, which the last one below still needs outside the floor.
    const auto earth = site.ground;
    // Holds only for the next call, which lays a dark layer at height 0.002. It lies under the
    // boards at 0.006 and shows through their joints.
    site.ground = [&look, board](Vector3 at) { return JointColor(Darker(look.wood, 0.55f), board, at); };
    AddGround(site, {.height = 0.002f, .reach = 7.4f});
    // From here on, points on the floor get the colour of the boards and all others the earth's.
    // board and earth are captured by value, as this function outlives the call. The 7.1 is the
    // outer radius of the last ring, so it and the 7.4 above must follow a change of RINGS.
    site.ground = [board, earth](Vector3 at) {
        return std::hypot(at.x, at.z - 4) < 7.1f ? Darker(board, 1.02f) : earth(at);
    };
}

void AddStraw(Site& site, Color straw) {
    Dice& dice = site.dice;
    for (int i = 0; i < 1700; i++) {
        const float angle = dice(0, 2 * PI), far = 9.7f * std::sqrt(dice());
        const Vector3 at = Around(angle, far, 0.011f + 0.004f * dice());
        // Noise leaves whole areas bare, so the straw lies in heaps instead of evenly. Stalks that
        // fail are not tried again, and far fewer than 1700 may remain.
        if (Noise(at.x * 0.8f + 3, at.z * 0.8f) < 0.56f || !Site::IsFree(at, 0.7f))
            continue;
        const float turn = dice(0, PI), half = dice(0.09f, 0.2f);
        const Vector3 along{std::cos(turn), 0, std::sin(turn)};
        // aside is along turned by a quarter, so each stalk is a flat strip 0.022 wide and 0.18 to
        // 0.4 long.
        const Vector3 way = along * half, aside = Vector3{-along.z, 0, along.x} * 0.011f;
        AddFace(site.mesh, {at - way - aside, at + way - aside, at + way + aside, at - way + aside},
                Darker(straw, dice(0.82f, 1.1f)));
    }
}

void AddSheaf(Site& site, Color straw) {
    Dice& dice = site.dice;
    // The narrow middle carries the band in the accent colour, and the rings widen again above it.
    site.mesh.Loft({Round(0, 0.34f, Darker(straw, 0.85f)), Round(0.5f, 0.17f, straw),
                    Round(0.58f, 0.17f, site.look.accent), Round(0.64f, 0.18f, straw),
                    Round(1.05f, 0.36f, Darker(straw, 1.1f))},
                   9);
    for (int i = 0; i < 16; i++) {
        const float angle = dice(0, 2 * PI), radius = dice(0.05f, 0.34f);
        // The ears start at height 1, just inside the top at 1.05. Their tips go out by 0.6 of
        // their own distance from the axis, so outer ears lean far and those in the middle stand
        // almost upright.
        const Vector3 foot{std::cos(angle) * radius, 1, std::sin(angle) * radius};
        AddBlade(site.mesh, foot, foot + Vector3{foot.x * 0.6f, dice(0.22f, 0.4f), foot.z * 0.6f}, 0.035f, straw,
                 Mix(straw, WHITE, 0.35f));
    }
}

/// At both sides; cameras stand and look between them.
void AddSheaves(Site& site, Color straw) {
    constexpr int COUNT = 18;
    Dice& dice = site.dice;
    for (int i = 0; i < COUNT; i++) {
        const float angle = 2 * PI * (static_cast<float>(i) + 0.5f) / COUNT;
        // Drops the slots near the z axis. The slots are at 10, 30, 50 degrees and so on; 50 stays
        // with a cosine of 0.64, while 70, 90 and 110 go, as do the three opposite, which leaves
        // 12 sheaves.
        if (std::abs(std::cos(angle)) < 0.48f)
            continue;
        const Vector3 at = Around(angle, dice(8.6f, 9.6f));
        const float turn = dice(0, 6);
        site.Put({at, turn, dice(0.9f, 1.15f)}, [&] { AddSheaf(site, straw); });
    }
}

void AddPennants(Site& site) {
    const std::array<Vector3, 5> poles{
        Vector3{-9.5f, 0, 9.5f}, {-4.6f, 0, 15.6f}, {2.2f, 0, 17.6f}, {9, 0, 14.8f}, {10.8f, 0, 7}};
    site.Put({}, [&] {
        for (std::size_t i = 0; i < poles.size(); i++) {
            AddBeam(site.mesh, poles[i], poles[i] + UP * 3.1f, 0.07f, site.look.wood);
            // Each pole after the first is tied to the one before, so five poles carry four lines.
            if (i > 0)
                AddLine(site, {poles[i - 1] + UP * 3.05f, poles[i] + UP * 3.05f, 0.6f, 12, PENNANTS});
        }
    });
}

void AddWheat(Site& site, Color straw) {
    Dice& dice = site.dice;
    for (int i = 0; i < 900; i++) {
        // Keeps the wheat to the half behind the floor, 0.5 radians clear of either side.
        const float angle = dice(0.5f, PI - 0.5f);
        const Vector3 foot = Around(angle, dice(13.5f, 26));
        const float lean = dice(-0.12f, 0.12f);
        AddBlade(site.mesh, foot, foot + Vector3{lean, dice(0.7f, 0.95f), 0}, 0.06f, Darker(straw, 0.72f),
                 Darker(straw, dice(0.95f, 1.1f)));
    }
}

void AddThreshingFloor(Site& site) {
    const Color straw = site.look.glow;
    AddGround(site);
    AddFloor(site);
    AddStraw(site, straw);
    AddSheaves(site, straw);
    site.Put({.at = {-3.4f, 0, -22}, .turn = PI, .size = 0.95f},
             [&] { AddMill(site, {.wall = Rgb(0xfff0dc), .roof = Rgb(0xb84a40), .turn = 0.4f}); });
    site.Put({.at = {0.8f, 0, -12.5f}}, [&] { AddHaystack(site, straw); });
    // No turn is given here, so these stacks differ only by size and by the blades that
    // AddHaystack draws.
    for (const auto& [x, z, size] :
         {std::array{8.4f, 18.5f, 1.15f}, {-6.6f, 16.5f, 1.2f}, {-11.0f, 14.0f, 1.0f}, {14.5f, 13.5f, 1.1f}})
        site.Put({.at = {x, 0, z}, .size = size}, [&] { AddHaystack(site, straw); });
    site.Put({.at = {1.2f, 0, 22}, .turn = 0.05f, .size = 1.1f}, [&] { AddBarn(site); });
    for (const float angle : STRIKES)
        site.Put({Around(angle, 25), angle - PI / 2, 0.9f}, [&] { AddBarn(site); });
    AddPennantShade(site);
    if (site.look.air == "rain")
        for (const auto& [x, z, size] : {std::array{-1.5f, -2.2f, 0.6f},
                                         {2.2f, 3.2f, 0.9f},
                                         {-2.4f, 5.4f, 0.8f},
                                         {2.9f, 9.4f, 1.0f},
                                         {-0.2f, -3.3f, 0.35f}})
            AddPuddle(site, {x, 0, z}, size);
    AddPennants(site);
    AddWheat(site, straw);
    AddTrees(site,
             {{-13, 20, 2.8f, 1.9f, 80},
              {22, 13, 2.8f, 1.9f, 80},
              {-12, -4, 2.8f, 1.9f, 36},
              {12, -6, 2.8f, 1.9f, 36},
              {0, -13, 2.8f, 1.9f, 36}},
             0.95f, 1.05f);
}

/// The storm's rain, not before those who fight.
void AddRain(Site& site) {
    Dice& dice = site.dice;
    for (int i = 0; i < 420; i++) {
        const float angle = dice(0, 2 * PI), far = dice(0.5f, 12);
        const Vector3 at = Around(angle, far, dice(0.2f, 6));
        // Drops nearer than this are thrown away and not drawn anew, so fewer than 420 fall. Those
        // that stay are fainter up to z 9, with an alpha of 0.26, and stronger behind it, with
        // 0.5.
        if (at.z > 1.5f)
            AddSpark(site, {.at = at,
                            .radius = dice(0.007f, 0.012f),
                            .color = {0.7f, 0.8f, 0.95f, at.z > 9 ? 0.5f : 0.26f},
                            .shape = Spark::Long,
                            .along = {0.16f, -0.3f, 0.05f},
                            .fall = 9});
    }
}

// Any air other than "rain" gets dust.
void AddLights(Site& site) {
    site.look.air == "rain" ? AddRain(site) : AddDust(site);
}

}

// distance and air are not named, so they keep the defaults of Place.
Place ThreshingFloor() {
    return {.ground = AddThreshingFloor, .lights = AddLights};
}
