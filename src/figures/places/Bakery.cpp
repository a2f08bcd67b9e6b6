/*
 * Builds a street at dusk with a bakery as its brightest spot, and returns it as a Place made of
 * callbacks and lamps. The ground callback lays the paving, sets shop, lanterns, sacks and buns on
 * it, and closes the view with rows of dimmed houses. Shop, sacks and buns are modelled around
 * their own origin and moved by site.Put, but lamps, steam and lantern poles carry coordinates of
 * the whole place, so they must be shifted by hand when the shop moves. Paving and houses draw
 * from the same site.dice, so the order of calls decides which numbers each gets.
 */
#include "figures/places/Buildings.hpp"
#include "figures/places/Forms.hpp"
#include "figures/places/Ground.hpp"
#include "figures/places/Places.hpp"
#include "figures/places/Things.hpp"

#include <cmath>

namespace {

constexpr Color FLOUR = Rgb(0xfff6e6), CRUST = Rgb(0xd98a3c);

/// Cobbles with flour on them, and footprints in it.
void AddPaving(Site& site) {
    const StageLook& look = site.look;
    Dice& dice = site.dice;
    AddGround(site);
    AddCobbles(site, 11.5f, 0.45f, 0.06f);
    // AddGround has coloured its corners by now, so this colour reaches only what asks site.ground
    // later. The lambda holds site by reference and must not outlive it.
    site.ground = [&site](Vector3 at) { return site.light.Framing(Mix(site.look.stone, site.look.second, 0.3f), at); };
    for (const auto& [x, z, size] :
         {std::array{3.2f, 12.2f, 0.8f}, {-1.5f, -2.7f, 0.5f}, {-2.2f, 4.6f, 0.7f}, {2.7f, 5.8f, 0.55f}}) {
        const float turn = dice(-0.4f, 0.4f);
        // The flat layers lie a few thousandths apart so that they don't flicker through each
        // other: cobbles at 0.004, this patch at 0.007, specks at 0.008, the whiter heart at
        // 0.010, footprints at 0.012. Keep that order when adding one.
        AddPatch(site, {{x, 0.007f, z}, size, size * 0.62f, Mix(look.stone, FLOUR, 0.4f), turn, 32, 0.09f});
        AddPatch(site,
                 {{x + 0.03f, 0.010f, z}, size * 0.74f, size * 0.42f, Mix(look.stone, FLOUR, 0.85f), turn, 32, 0.1f});
        for (int i = 0; i < 14; i++) {
            // Specks start a full size away from the middle, so they scatter around and past the
            // rim: for size 0.8 they lie 0.8 to 1.2 away along x.
            const float angle = dice(0, 6.28f), out = size * dice(1, 1.5f);
            const Vector3 at{x + std::cos(angle) * out, 0.008f, z + std::sin(angle) * out * 0.7f};
            const float wide = dice(0.02f, 0.06f);
            AddPatch(site, {at, wide, dice(0.02f, 0.04f), Mix(look.stone, FLOUR, 0.7f), 0, 8, 0.05f});
        }
    }
    // Nine steps lead from (-1.35, -2.5) to (-0.07, 0.86), each a pair of marks.
    for (int i = 0; i < 9; i++) {
        const Vector3 at{-1.35f + 0.16f * static_cast<float>(i), 0.012f, -2.5f + 0.42f * static_cast<float>(i)};
        for (const float side : {-0.05f, 0.05f})
            AddPatch(site, {at + Vector3{side, 0, side}, 0.035f, 0.05f, FLOUR, 0.3f, 8, 0});
    }
}

/// Wide, with shelves full of buns, and the only light in the street.
void AddShopWindow(Site& site) {
    MeshBuilder& mesh = site.mesh;
    const Color wood = site.look.wood;
    mesh.Box({-0.9f, 1.35f, -0.02f}, {1.75f, 0.85f, 0.05f}, wood);
    // Each layer has to stand out further than the last to be seen: the frame ends at z -0.07,
    // this pane at -0.09, the darker strip at -0.095.
    mesh.Box({-0.9f, 1.35f, -0.05f}, {1.65f, 0.76f, 0.04f}, Unlit(Rgb(0xf0a848)));
    mesh.Box({-0.9f, 0.92f, -0.055f}, {1.65f, 0.2f, 0.04f}, Unlit(Rgb(0xe08c3c)));
    for (const float shelf : {0.72f, 1.34f}) {
        mesh.Box({-0.9f, shelf, -0.18f}, {1.7f, 0.035f, 0.16f}, wood);
        for (int i = 0; i < 7; i++)
            mesh.Ball({-2.3f + 0.46f * static_cast<float>(i), shelf + 0.14f, -0.2f}, {0.19f, 0.13f, 0.15f},
                      i % 3 ? CRUST : Rgb(0xb8642c), {}, 9, 6);
    }
}

void AddAwning(Site& site) {
    constexpr int STRIPES = 12;
    for (int i = 0; i < STRIPES; i++) {
        // Twelve stripes share a width of 4, from x -2.9 to 1.1, which ends before the door frame
        // at 1.58.
        const float a = -2.9f + 4.0f * static_cast<float>(i) / STRIPES, b = a + 4.0f / STRIPES;
        const Color color = i % 2 ? Rgb(0xfff4dc) : Rgb(0xd8483c);
        AddFace(site.mesh, {Vector3{a, 2.75f, -0.05f}, {b, 2.75f, -0.05f}, {b, 2.3f, -1}, {a, 2.3f, -1}}, color,
                {0, 1, -0.5f});
        AddFace(site.mesh, {Vector3{a, 2.3f, -1}, {b, 2.3f, -1}, {b, 2.08f, -1.02f}, {a, 2.08f, -1.02f}},
                Darker(color, 0.9f), {0, 0, -1});
    }
}

/// A bun.
void AddSign(Site& site) {
    AddBeam(site.mesh, {-3.3f, 2.95f, 0}, {-3.3f, 2.95f, -1}, 0.04f, Rgb(0x3c3450));
    site.mesh.Ball({-3.3f, 2.55f, -0.85f}, {0.46f, 0.3f, 0.22f}, Rgb(0xe8a44c), {}, 12, 8);
    for (const float x : {-3.48f, -3.3f, -3.12f})
        AddBeam(site.mesh, {x - 0.05f, 2.72f, -1.04f}, {x + 0.05f, 2.5f, -1.08f}, 0.025f, Rgb(0xfff0d0), 4);
}

void AddShop(Site& site) {
    MeshBuilder& mesh = site.mesh;
    mesh.Box({0, 1.7f, 2}, {3.3f, 1.7f, 2}, Rgb(0xf0c896));
    mesh.Box({0, 0.3f, 1.98f}, {3.36f, 0.3f, 2.02f}, Rgb(0x8a5a4a));
    AddRoof(site, {{0, 3.3f, 2}, 3.7f, 2.5f, 2, Rgb(0x9a4a58)});
    for (const float x : {-3.3f, 3.3f})
        mesh.Box({x, 1.7f, 0}, {0.1f, 1.7f, 0.1f}, site.look.wood);
    AddShopWindow(site);
    AddDoor(site, {2.2f, 0, -0.05f}, site.look.accent, 0.5f, 1.05f);
    AddAwning(site);
    AddSign(site);
    // The chimney starts at 4.4, inside the roof, whose ridge is at 5.3, so no gap shows at its
    // foot.
    mesh.Loft({{{2.4f, 4.4f, 2}, 0.3f, 0.3f, Rgb(0xb0685a)}, {{2.4f, 5.9f, 2}, 0.28f, 0.28f, Rgb(0xb0685a)}}, 4);
}

void AddLanterns(Site& site) {
    const std::vector<Color> colors{site.look.glow, Rgb(0xff9a4c), Rgb(0xffd87a)};
    const std::array<Vector3, 6> poles{Vector3{-10, 3.2f, 7}, {-5.2f, 3.7f, 14.6f}, {0.5f, 4, 17.4f},
                                       {10.4f, 3.9f, 15.6f},  {11, 3.3f, 6},        {10, 3.3f, -2}};
    for (std::size_t i = 0; i < poles.size(); i++) {
        AddBeam(site.mesh, {poles[i].x, 0, poles[i].z}, poles[i], 0.06f, site.look.wood);
        // The first pole has none before it, and the chain stays open: six poles carry five lines.
        if (i > 0)
            AddLine(site, {poles[i - 1], poles[i], 0.55f, 8, colors, true});
    }
}

void AddBuns(Site& site) {
    AddCrate(site, site.look.wood, 0.4f);
    for (int i = 0; i < 5; i++)
        site.mesh.Ball({-0.28f + 0.14f * static_cast<float>(i), 0.86f, i % 2 ? 0.1f : -0.1f}, {0.16f, 0.12f, 0.14f},
                       CRUST, {}, 8, 5);
}

void AddBakery(Site& site) {
    AddPaving(site);
    site.Put({.at = {5.55f, 0, 17.4f}, .turn = 0.04f, .size = 1.26f}, [&] { AddShop(site); });
    AddLanterns(site);
    site.Put({.at = {4.2f, 0, 17}, .turn = 0.3f, .size = 0.85f}, [&] { AddSack(site, Rgb(0xf6ead0)); });
    site.Put({.at = {3.4f, 0, 17.2f}, .turn = 0.1f, .size = 0.95f}, [&] { AddSack(site, Rgb(0xeadcc0)); });
    site.Put({.at = {-3.3f, 0, 12}, .turn = 0.2f}, [&] { AddBuns(site); });
    // AddStreet sets a house every 4.6, so the second row, only 0.6 long, is a single house beside
    // the shop. The two rows next to the shop are built in full, the other three plain.
    for (Street street : {Street{.from = {0.1f, 0, 19}, .to = {-14, 0, 18.5f}, .isPlain = false},
                          {.from = {13.6f, 0, 18}, .to = {13, 0, 18}, .isPlain = false},
                          {.from = {-14.5f, 0, 8}, .to = {-14.5f, 0, -9}},
                          {.from = {-12, 0, -14}, .to = {14, 0, -14}},
                          {.from = {14.5f, 0, -9}, .to = {14.5f, 0, 8}}}) {
        // The loop takes each street by value because the elements of the list are const.
        street.isLit = true;
        street.dusk = 0.45f; // so that the shop is the warmest of all
        AddStreet(site, street);
    }
}

/// The oven is still warm.
void AddAir(Site& site) {
    AddClouds(site);
    // This is the chimney's top seen from the whole place: (2.4, 5.9, 2) times 1.26 plus the
    // shop's position gives about (8.6, 7.4, 19.9). Change it together with the shop's size or
    // position.
    AddSteam(site, {.from = {8.5f, 7.6f, 20}, .rise = {0.25f, 0.55f, 0}, .size = 0.5f, .growth = 0.22f});
}

/// Flour hangs in the light.
void AddLights(Site& site) {
    AddDrift(site, {.count = 60, .small = 0.01f, .large = 0.024f, .color = {1, 0.85f, 0.6f, 0.8f}});
}

}

Place Bakery() {
    return {.ground = AddBakery,
            .air = AddAir,
            .lights = AddLights,
            .lamps = {{{5.2f, 1.6f, 15.9f}, 10, {1.4f, 0.8f, 0.33f, 1}},
                      {{-3.2f, 2.6f, 10}, 6, {1.1f, 0.62f, 0.25f, 1}},
                      {{0.2f, 2.6f, 9.2f}, 7, {1.15f, 0.66f, 0.32f, 1}},
                      {{-4, 3.2f, 1}, 7, {0.7f, 0.4f, 0.2f, 1}}}};
}
