/*
 * Builds a paved yard with a house, a wall, washing, a straw dummy, a well and a street, all as
 * the ground of one Place. AddYard starts with AddPaving, which lays ground and cobbles and then
 * replaces site.ground, so later pieces that ask for the ground's colour get that of the paving.
 * The other helpers shape one figure each around the origin, and AddYard sets them through
 * site.Put; the washing has its positions built in and is put without an offset.
 */
#include "figures/places/Buildings.hpp"
#include "figures/places/Forms.hpp"
#include "figures/places/Ground.hpp"
#include "figures/places/Places.hpp"
#include "figures/places/Plants.hpp"
#include "figures/places/Things.hpp"

#include <cmath>

namespace {

constexpr Color TILES = Rgb(0xc9644c);

void AddPaving(Site& site) {
    Dice& dice = site.dice;
    AddGround(site);
    AddCobbles(site, 11, 0.45f, 0.1f);
    // Set only after the ground and cobbles are laid, so those still use the earlier colour. The
    // function refers to the Site that also holds it: a copy of the Site would go on reading the
    // first one, which must then still exist.
    site.ground = [&site](Vector3 at) { return site.light.Framing(Mix(site.look.stone, site.look.second, 0.3f), at); };
    for (int i = 0; i < 160; i++) {
        const float angle = dice(0, 2 * PI);
        const Vector3 at = Around(angle, 12.5f * std::sqrt(dice()));
        // Where Noise is 0.5 or less nothing grows, so the tufts gather in patches. The height is
        // drawn only for those that stay.
        if (Site::IsFree(at) && Noise(at.x * 0.6f, at.z * 0.6f) > 0.5f)
            AddTuft(site, at, dice(0.08f, 0.16f), site.look.leaf, 4);
    }
    AddLeafShade(site, {-2.1f, 0, -3.3f}, {1.8f, 0, 1.7f}, 100);
}

/// With ivy, and boxes full of flowers.
void AddHome(Site& site) {
    AddHouse(site, {3.2f, 3.5f, 2, Rgb(0xecd6ae), TILES});
    // Five crowns climb from 0.5 to 2.98 and shift by 0.22 from side to side. They are 0.62 apart
    // but 0.84 high, so the ivy has no gaps.
    for (int i = 0; i < 5; i++)
        AddCrown(site, {{-3.1f + 0.22f * static_cast<float>(i % 2), 0.5f + 0.62f * static_cast<float>(i), -0.08f},
                        {0.5f, 0.42f, 0.2f},
                        site.look.leaf,
                        24,
                        0.24f});
    // Each x is the middle of a box: seven blossoms reach from x - 0.36 to x + 0.36. At 0.12 apart
    // and 0.18 wide they overlap into a row.
    for (const float x : {-1.98f, 1.86f})
        for (int i = 0; i < 7; i++)
            site.mesh.Ball({x - 0.36f + 0.12f * static_cast<float>(i), 1.42f, -0.2f}, {0.09f, 0.09f, 0.09f},
                           i % 2 ? Rgb(0xe85a78) : Rgb(0xffd0dc), {}, 6, 4);
}

void AddWall(Site& site) {
    constexpr int ROWS = 4;
    for (int i = 0; i < 22; i++)
        for (int row = 0; row < ROWS; row++) {
            // Odd rows are shifted by half a stone, so the upright joints do not line up. Stones
            // are 0.47 wide in steps of 0.5 and 0.25 high in steps of 0.27, which leaves joints of
            // 0.03 and 0.02.
            const float x = -9.5f + 0.5f * static_cast<float>(i) + (row % 2 ? 0.25f : 0);
            AddPanel(site.mesh, {x, 0.14f + 0.27f * static_cast<float>(row), 0}, {0.235f, 0.125f, 0.2f},
                     Darker(site.look.stone, site.dice(0.86f, 1.02f)), row < ROWS - 1);
        }
}

void AddWashing(Site& site) {
    constexpr std::array COLORS{Rgb(0xfff8ea), Rgb(0x6fb8d8), Rgb(0xf6c244),
                                Rgb(0xe8806c), Rgb(0xfff8ea), Rgb(0x8fc49a)};
    MeshBuilder& mesh = site.mesh;
    const Vector3 from{-6.2f, 0, 15.4f}, to{0.9f, 0, 17.5f};
    for (const Vector3 pole : {from, to})
        AddBeam(mesh, pole, pole + UP * 2.5f, 0.06f, site.look.wood);
    AddBeam(mesh, from + UP * 2.42f, to + UP * 2.42f, 0.014f, Rgb(0xfff4dc), 3);
    for (std::size_t i = 0; i < COLORS.size(); i++) {
        // The six pieces hang at shares from 0.1 to 0.85 of the line. They are 1.06 apart in x,
        // and two neighbours need only 0.42 + 0.34 = 0.76, so they never touch.
        const Vector3 at = Mix(from, to, 0.1f + 0.15f * static_cast<float>(i)) + UP * 2.4f;
        // Widths alternate, and every third piece is long: 0 and 3 hang down 1.05, the others
        // 0.75.
        const float half = i % 2 ? 0.34f : 0.42f, high = i % 3 ? 0.75f : 1.05f;
        for (const float side : {-1.0f, 1.0f}) {
            const std::size_t first = mesh.Vertices().size();
            AddFace(mesh,
                    {at - Vector3{half, 0, 0}, at + Vector3{half, 0, 0}, at + Vector3{half * 0.92f, -high, 0.08f},
                     at - Vector3{half * 0.95f, high, -0.08f}},
                    COLORS[i], {0, 0.25f, side});
            for (std::size_t k = first; k < mesh.Vertices().size(); k++)
                if (mesh.Vertices()[k].position.y < at.y - 0.3f)
                    SetSway(mesh.Vertices()[k], 0.18f);
        }
    }
}

/// Who learns hits this one.
void AddDummy(Site& site) {
    MeshBuilder& mesh = site.mesh;
    const Color straw = site.look.glow, wood = site.look.wood, red = site.look.accent;
    AddBeam(mesh, {0, 0, 0}, {0, 1.7f, 0}, 0.07f, wood);
    AddBeam(mesh, {-0.75f, 1.25f, 0}, {0.75f, 1.25f, 0}, 0.06f, wood);
    mesh.Loft({{{0, 0.65f, 0}, 0.24f, 0.2f, straw},
               {{0, 1.1f, 0}, 0.34f, 0.26f, straw},
               {{0, 1.42f, 0}, 0.22f, 0.18f, straw}},
              9);
    mesh.Ball({0, 1.72f, 0}, {0.23f, 0.25f, 0.22f}, Rgb(0xe9d5a6), {}, 10, 7);
    // The target is a thin disc that faces -z. It starts at z -0.26, the straw's depth at its
    // widest ring, and ends at -0.3, so it stands out from the body.
    mesh.Loft(
        {{{0, 1.02f, -0.26f}, 0.2f, 0.2f, red, {}, {0, 0, -1}}, {{0, 1.02f, -0.3f}, 0.2f, 0.2f, red, {}, {0, 0, -1}}},
        12);
}

void AddWell(Site& site) {
    const Color stone = site.look.stone, edge = Darker(stone, 1.1f);
    // The last ring turns inwards 0.01 below the rim, and its dark colour stands for the water;
    // the well has no real depth.
    site.mesh.Loft({Round(0, 0.85f, stone), Round(0.8f, 0.82f, stone), Round(0.81f, 0.92f, edge),
                    Round(0.95f, 0.92f, edge), Round(0.94f, 0.66f, Rgb(0x3a4c68))},
                   14);
    // The posts end at 2.1, a little above the roof's base at 2, so no gap shows between them.
    for (const float x : {-0.75f, 0.75f})
        AddBeam(site.mesh, {x, 0.8f, 0}, {x, 2.1f, 0}, 0.06f, site.look.wood);
    AddRoof(site, {{0, 2, 0}, 1.1f, 0.8f, 0.6f, TILES});
}

void AddPot(Site& site) {
    site.mesh.Loft({Round(0, 0.2f, TILES), Round(0.4f, 0.3f, TILES)}, 9);
    // The crown reaches down to 0.28, below the pot's rim at 0.4, which hides the opening.
    AddCrown(site, {{0, 0.62f, 0}, {0.38f, 0.34f, 0.38f}, site.look.leaf, 26, 0.2f});
}

void AddYard(Site& site) {
    AddPaving(site);
    site.Put({.at = {5.75f, 0, 17.4f}, .turn = 0.05f, .size = 1.2f}, [&] { AddHome(site); });
    site.Put({.at = {-0.45f, 0, 17.4f}, .size = 1.1f}, [&] { AddWall(site); });
    site.Put({}, [&] { AddWashing(site); });
    site.Put({.at = {5.2f, 0, 12.4f}, .turn = -0.2f}, [&] { AddDummy(site); });
    site.Put({.at = {-7.6f, 0, 11.6f}, .size = 1.05f}, [&] { AddWell(site); });
    site.Put({.at = {2.7f, 0, 17.2f}, .size = 1.1f}, [&] { AddBarrel(site, site.look.wood); });
    for (const float x : {9.9f, 10.8f})
        site.Put({.at = {x, 0, 13.4f}}, [&] { AddPot(site); });
    // Entries with four values leave the fifth at its default.
    AddTrees(site,
             {{-4, 19, 3.2f, 2, 36},
              {-10, 17.5f, 2.9f, 1.9f},
              {13.5f, 17, 3.2f, 2.1f},
              {-13, 2, 2.8f, 1.9f, 36},
              {13, 1, 2.8f, 1.9f, 36},
              {1, 23, 3.4f, 2, 36}},
             0.9f, 1.08f);
    AddStreet(site, {.from = {-12, 0, -14}, .to = {14, 0, -14}});
}

}

Place Yard() {
    return {.ground = AddYard};
}
