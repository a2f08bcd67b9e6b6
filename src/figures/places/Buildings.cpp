/*
 * Models houses, doors, roofs, a barn and a mill from boxes, faces and lofts, and lines houses up
 * into streets. Buildings have their front near z = 0, looking towards -z, and extend behind it,
 * so details are layered by ever smaller z. AddStreet asks TownHouse for a house, tints it and has
 * site.Put place what AddHouse builds; AddHouse in turn relies on AddRoof and AddDoor, which other
 * buildings share. The isPlain flag travels down this path and strips whatever a distant house can
 * do without.
 */
#include "figures/places/Buildings.hpp"

#include "figures/places/Forms.hpp"

#include <cmath>

namespace {

constexpr Color PAPER = Rgb(0xfff4dc);

// Here `at` is the middle of the window and wide and high are half sizes. Frame, pane and bars end
// 0.05, 0.08 and 0.11 before it, and plain panels keep those same front planes, so the order holds
// for both kinds.
void AddWindow(Site& site, Vector3 at, float wide, float high, bool isLit, bool isPlain) {
    const auto add = [&](Vector3 shift, Vector3 half, Color color) {
        AddPanel(site.mesh, at + shift, half, color, isPlain);
    };
    add({}, {wide + 0.09f, high + 0.09f, 0.05f}, PAPER);
    add({0, 0, -0.03f}, {wide, high, 0.05f}, isLit ? Unlit(Mix(site.look.glow, Rgb(0xe89a48), 0.35f)) : Rgb(0x6f93b8));
    add({0, 0, -0.06f}, {0.035f, high, 0.05f}, PAPER);
    add({0, 0, -0.06f}, {wide, 0.035f, 0.05f}, PAPER);
    if (!isPlain)
        add({0, -high - 0.14f, -0.08f}, {wide + 0.16f, 0.05f, 0.12f}, site.look.wood);
}

}

void AddHouse(Site& site, const House& house) {
    MeshBuilder& mesh = site.mesh;
    // The names bind by position, so they must follow the order of the fields in House; swapping
    // two fields of one type would compile and mix them up.
    const auto& [wide, high, deep, wall, roof, isLit, isPlain] = house;
    // Height is a full size but width and depth are halves, hence high / 2 beside a bare deep. The
    // middle at z = deep brings the front to z = 0.
    mesh.Box({0, high / 2, deep}, {wide, high / 2, deep}, wall);
    AddPanel(mesh, {0, 0.18f, deep}, {wide + 0.05f, 0.18f, deep + 0.05f}, site.look.stone, isPlain);
    for (const float side : {-1.0f, 1.0f})
        AddPanel(mesh, {side * wide, high / 2, 0}, {0.09f, high / 2, 0.09f}, site.look.wood, isPlain);
    AddPanel(mesh, {0, high - 0.05f, 0}, {wide, 0.09f, 0.08f}, site.look.wood, isPlain);
    AddRoof(site, {{0, high - 0.1f, deep}, wide + 0.3f, deep + 0.4f, high * 0.55f, roof, isPlain ? 2 : 5});
    AddDoor(site, {-wide * 0.1f, 0, -0.05f}, site.look.accent, 0.45f, 0.95f, isPlain);
    // Windows move with the width but keep their size. Below a half width of about 2.02 the left
    // sill would run into the door frame; the 2.1 of TownHouse just clears it.
    for (const float x : {-0.62f, 0.58f})
        AddWindow(site, {x * wide, high * 0.52f, -0.04f}, 0.32f, 0.4f, isLit, isPlain);
}

House TownHouse(int number, float high) {
    constexpr std::array WALLS{Rgb(0xf6d9b0), Rgb(0xe9a58c), Rgb(0xbfe0d8),
                               Rgb(0xfff0d0), Rgb(0xf2c46c), Rgb(0xc9cfe8)};
    constexpr std::array ROOFS{Rgb(0xc9584a), Rgb(0x5b7fa8), Rgb(0xb86a4c)};
    // Six walls and three roofs repeat together after six houses, so a given wall comes with the
    // same roof each time: number 7 takes wall 1 and roof 1.
    const auto index = static_cast<std::size_t>(number);
    return {2.1f, high, 1.6f, WALLS[index % WALLS.size()], ROOFS[index % ROOFS.size()]};
}

void AddStreet(Site& site, const Street& street) {
    constexpr float LOT = 4.6f;
    const float length = (street.to - street.from).Length();
    const Vector3 way = (street.to - street.from).Normalized();
    // A house stands at the start and then every 4.6 while that is short of the end; a length of
    // 14.1 gives four, at 0, 4.6, 9.2 and 13.8. Town houses are 4.2 wide with 0.3 of roof beyond
    // each side, so neighbouring roofs overlap by 0.2.
    for (int i = 0; static_cast<float>(i) * LOT < length; i++) {
        const Vector3 at = street.from + way * (static_cast<float>(i) * LOT);
        // A way along -x gives a turn of 0, which leaves the fronts looking towards -z; reversing
        // from and to turns the whole row around.
        site.Put({.at = at, .turn = std::atan2(-way.z, -way.x), .hasShadow = false}, [&] {
            House house = TownHouse(i, site.dice(3.2f, 4.4f));
            house.wall = Mix(house.wall, site.look.shade, street.dusk);
            house.roof = Mix(house.roof, site.look.shade, street.dusk);
            house.isLit = street.isLit;
            house.isPlain = street.isPlain;
            AddHouse(site, house);
        });
    }
}

// The foot of the door is at `at`, and high is half its height: 0.95 makes a door of 1.9.
void AddDoor(Site& site, Vector3 at, Color color, float wide, float high, bool isPlain) {
    MeshBuilder& mesh = site.mesh;
    AddPanel(mesh, at + UP * high, {wide + 0.12f, high + 0.1f, 0.07f}, Darker(color, 0.55f), isPlain);
    AddPanel(mesh, at + UP * high - Vector3{0, 0.03f, 0.06f}, {wide, high, 0.05f}, color, isPlain);
    if (isPlain)
        return;
    // In units of high, the two raised fields span 0.23 to 0.87 and 1.13 to 1.77, which leaves a
    // rail between them.
    for (const float part : {0.55f, 1.45f})
        mesh.Box(at + UP * (high * part) - Vector3{0, 0, 0.1f}, {wide * 0.68f, high * 0.32f, 0.03f},
                 Darker(color, 1.18f));
    mesh.Ball(at + Vector3{wide * 0.74f, high * 0.95f, -0.16f}, {0.06f, 0.06f, 0.06f}, Rgb(0xffcf4d), {}, 7, 5);
}

void AddRoof(Site& site, const Roof& roof) {
    MeshBuilder& mesh = site.mesh;
    // The point `at` lies under the ridge at the level of the eaves, not at the front edge.
    const auto& [at, wide, deep, rise, color, rows] = roof;
    const Vector3 left = at + Vector3{-wide, 0, -deep}, right = at + Vector3{wide, 0, -deep};
    const Vector3 leftRidge = at + Vector3{-wide, rise, 0}, rightRidge = at + Vector3{wide, rise, 0};
    const Vector3 leftBack = at + Vector3{-wide, 0, deep}, rightBack = at + Vector3{wide, 0, deep};
    for (int row = 0; row < rows; row++) { // each lies on the one below it
        const float low = static_cast<float>(row) / static_cast<float>(rows),
                    high = static_cast<float>(row + 1) / static_cast<float>(rows);
        // Only the lower edge of a row is lifted, so it overhangs the unlifted upper edge of the
        // row below. With 5 rows, row 1 runs from 0.2 to 0.4 of the slope.
        const Vector3 lift{0, 0.05f, -0.05f}, a = Mix(left, leftRidge, low), b = Mix(right, rightRidge, low);
        AddFace(mesh, {a + lift, b + lift, Mix(right, rightRidge, high), Mix(left, leftRidge, high)},
                Darker(color, row % 2 ? 0.94f : 1.04f), {0, deep, -rise});
        // Closes the step under the lifted edge, which would otherwise let one look beneath the
        // tiles.
        AddFace(mesh, {a + lift, b + lift, b - UP * 0.06f, a - UP * 0.06f}, Darker(color, 0.7f), {0, 0, -1});
    }
    AddFace(mesh, {leftRidge, rightRidge, rightBack, leftBack}, color, {0, deep, rise});
    AddFace(mesh, {left, leftRidge, leftBack}, Darker(color, 0.8f), {-1, 0, 0}, {-1, 0, 0});
    AddFace(mesh, {right, rightRidge, rightBack}, Darker(color, 0.8f), {1, 0, 0}, {1, 0, 0});
}

void AddBarn(Site& site) {
    MeshBuilder& mesh = site.mesh;
    const Color red = site.look.accent;
    constexpr Color TRIM = Rgb(0xfff0dc);
    mesh.Box({0, 1.7f, 2}, {3, 1.7f, 2}, red);
    // The bound of 2.9 leaves room for rounding in the repeated 0.4, so the last groove at 2.8 is
    // not lost.
    for (float x = -2.8f; x < 2.9f; x += 0.4f)
        mesh.Box({x, 1.7f, -0.01f}, {0.015f, 1.7f, 0.02f}, Darker(red, 0.72f));
    AddFace(mesh, {Vector3{-3, 3.4f, 0}, {3, 3.4f, 0}, {0, 5.6f, 0}}, red, {0, 0, -1}, {0, 0.2f, -1});
    for (const float side : {-1.0f, 1.0f}) {
        // The slope has to clear the walls: above the corner at x = 3 it is at about 3.41, just
        // over their top of 3.4, and the ridge at 5.75 clears the gable's 5.6.
        const Vector3 eave{side * 3.4f, 3.1f, -0.35f}, ridge{0, 5.75f, -0.35f};
        AddFace(mesh, {eave, ridge, Vector3{0, ridge.y, 4.3f}, Vector3{eave.x, eave.y, 4.3f}}, Rgb(0x6a5a7c),
                {side * 0.7f, 1, 0});
        AddBeam(mesh, {eave.x, eave.y, -0.33f}, {0, ridge.y, -0.33f}, 0.1f, TRIM, 4);
    }
    // The gate, with its planks crossed
    mesh.Box({0, 1.25f, -0.03f}, {1.25f, 1.25f, 0.05f}, Darker(red, 0.8f));
    for (const float x : {-1.25f, 0.0f, 1.25f})
        mesh.Box({x, 1.25f, -0.08f}, {0.07f, 1.25f, 0.05f}, TRIM);
    mesh.Box({0, 2.5f, -0.08f}, {1.32f, 0.07f, 0.05f}, TRIM);
    for (const float side : {-1.0f, 1.0f}) {
        AddBeam(mesh, {side * 0.1f, 0.1f, -0.1f}, {side * 1.2f, 2.4f, -0.1f}, 0.055f, TRIM, 4);
        AddBeam(mesh, {side * 1.2f, 0.1f, -0.1f}, {side * 0.1f, 2.4f, -0.1f}, 0.055f, TRIM, 4);
    }
    mesh.Box({0, 3.95f, -0.04f}, {0.42f, 0.42f, 0.05f}, Rgb(0x4a3450));
}

void AddMill(Site& site, const Mill& mill) {
    MeshBuilder& mesh = site.mesh;
    // Rings at almost the same height make the ledges: the wall steps in at 0.92 above the stone,
    // and the cap juts out at 5.22.
    mesh.Loft({Round(0, 2, site.look.stone), Round(0.9f, 1.85f, site.look.stone), Round(0.92f, 1.72f, mill.wall),
               Round(5.2f, 1.18f, mill.wall), Round(5.22f, 1.42f, mill.roof), Round(5.5f, 1.38f, mill.roof),
               Round(6.9f, 0.06f, mill.roof)},
              14);
    AddDoor(site, {0, 0, -1.86f}, site.look.wood, 0.5f, 0.95f);
    // The depth follows the taper of the tower. At 2.7 the wall is about 1.50 from the axis and
    // the window at 1.53; at 4.1 it is 1.32 against 1.35.
    for (const float height : {2.7f, 4.1f})
        AddWindow(site, {0, height, -1.62f + 0.13f * (height - 2)}, 0.24f, 0.3f, mill.isOld, false);
    const Vector3 hub{0, 5.2f, -1.9f};
    // Hub, arms and cloth are added after this index, which site.Turn gets below. Whatever should
    // stand still must be added before it.
    const std::size_t firstOfSails = mesh.Vertices().size();
    mesh.Ball(hub, {0.26f, 0.26f, 0.2f}, Rgb(0xf2b83a), {}, 9, 6);
    for (int blade = 0; blade < 4; blade++) {
        const float angle = mill.turn + PI / 2 * static_cast<float>(blade);
        const Vector3 way{std::cos(angle), std::sin(angle), 0}, aside = Vector3{-way.y, way.x, 0} * 0.85f;
        const float length = mill.isOld && blade == 1 ? 2.2f : 4.1f;
        AddBeam(mesh, hub, hub + way * length, 0.07f, site.look.wood);
        for (int i = 0; i < 7; i++) {
            const float from = 0.9f + 0.44f * static_cast<float>(i), to = from + 0.4f;
            // The short arm of an old mill has room for three pieces, the third ending at 2.18 of
            // 2.2. Hash picks the torn ones from i and blade, without a draw from site.dice.
            if (to > length || (mill.isOld && Hash(i, blade) < 0.45f))
                continue;
            const Vector3 a = hub + way * from - Vector3{0, 0, 0.05f}, b = hub + way * to - Vector3{0, 0, 0.05f};
            AddFace(mesh, {a, b, b + aside, a + aside}, i >= 5 ? Color(site.look.accent) : PAPER, {0, 0.3f, -1});
        }
    }
    if (!mill.isOld)
        site.Turn(firstOfSails, hub, 0.5f);
}
