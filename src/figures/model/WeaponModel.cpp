#include "figures/model/WeaponModel.hpp"

#include "figures/drawing/Sketch.hpp"
#include "figures/model/ModelMaker.hpp"

#include <cmath>
#include <tuple>

void WeaponModel::Loft(Vector3 way, const std::vector<Part>& parts, Color color, Vector3 from, int sides,
                       float square) {
    std::vector<Ring> rings;
    for (const auto& [place, side, front] : parts)
        rings.push_back({from + way * place, side, front, color, {}, way, square});
    mesh.Loft(rings, sides);
}

void ModelSword(WeaponModel& made) {
    const Vector3 along = made.along;
    made.Loft(along, {{-0.08f, 0.013f, 0.013f}, {0.07f, 0.013f, 0.013f}}, made.look.dark);
    made.mesh.Ball(along * -0.09f, {0.02f, 0.02f, 0.02f}, made.look.metal, {}, 8, 6);
    made.Loft(made.aside, {{-0.08f, 0.014f, 0.014f}, {0, 0.021f, 0.021f}, {0.08f, 0.014f, 0.014f}}, made.look.metal,
              along * 0.07f);
    made.Loft(
        along,
        {{0.08f, 0.026f, 0.008f}, {0.5f, 0.031f, 0.008f}, {0.64f, 0.027f, 0.007f}, {made.weapon.tip, 0.002f, 0.002f}},
        made.look.steel);
}

void ModelSpear(WeaponModel& made) {
    made.Loft(made.along, {{-0.55f, 0.013f, 0.013f}, {0.72f, 0.013f, 0.013f}}, made.look.wood);
    made.Loft(made.along, {{0.66f, 0.018f, 0.018f}, {0.72f, 0.024f, 0.02f}}, made.look.metal);
    made.Loft(made.along, {{0.72f, 0.014f, 0.010f}, {0.79f, 0.048f, 0.011f}, {made.weapon.tip, 0.002f, 0.002f}},
              made.look.steel);
}

void ModelStaff(WeaponModel& made) {
    const Vector3 along = made.along, aside = made.aside;
    made.Loft(along, {{-0.5f, 0.014f, 0.014f}, {0.52f, 0.014f, 0.014f}}, made.look.wood);
    made.mesh.Ball(along * 0.62f, {0.045f, 0.045f, 0.045f}, Glowing(made.look.eyes), {}, 12, 8);
    std::vector<Ring> crescent;
    for (int i = 0; i <= 12; i++) {
        const float angle = -2.5f + 5.0f * static_cast<float>(i) / 12, thin = 0.004f + 0.014f * std::cos(angle / 2);
        crescent.push_back({along * (0.62f - 0.085f * std::cos(angle)) + aside * (0.085f * std::sin(angle)),
                            thin,
                            thin,
                            made.look.metal,
                            {},
                            along * std::sin(angle) + aside * std::cos(angle)});
    }
    made.mesh.Loft(crescent, 7);
}

void ModelHammer(WeaponModel& made) {
    const Vector3 head = made.along * 0.54f;
    const auto block = [&](const std::vector<WeaponModel::Part>& parts, Color color) {
        made.Loft(made.aside, parts, color, head, 12, 1);
    };
    made.Loft(made.along, {{-0.2f, 0.016f, 0.016f}, {0.56f, 0.016f, 0.016f}}, made.look.wood);
    block({{-0.15f, 0.07f, 0.07f}, {-0.12f, 0.085f, 0.085f}, {0.12f, 0.085f, 0.085f}, {0.15f, 0.07f, 0.07f}},
          made.look.steel);
    for (const float end : {-0.075f, 0.075f})
        block({{end - 0.012f, 0.089f, 0.089f}, {end + 0.012f, 0.089f, 0.089f}}, made.look.metal);
    made.mesh.outline = 0; // the ends, which are seen from near before a special skill, have lines of their own
    for (const float end : {-1.0f, 1.0f})
        for (const auto& [out, size, color] : {std::tuple(0.152f, 0.058f, INK),
                                               {0.155f, 0.053f, Color(made.look.metal)},
                                               {0.157f, 0.024f, INK},
                                               {0.160f, 0.019f, Color(made.look.steel)}})
            block({{end * out - 0.002f, size, size}, {end * out + 0.002f, size, size}}, color);
    made.mesh.outline = 1;
}

void ModelFan(WeaponModel& made) {
    const Color paper = Mix(made.look.second, Color{1, 1, 1, 1}, 0.3f);
    for (int i = -4; i <= 4; i++) {
        const Vector3 way = (made.along + made.aside * (0.26f * static_cast<float>(i))).Normalized();
        made.Loft(way, {{0, 0.006f, 0.004f}, {0.15f, 0.024f, 0.004f}}, made.look.dark, {}, 6);
        made.Loft(way, {{0.15f, 0.026f, 0.005f}, {made.weapon.tip, 0.040f, 0.005f}},
                  i % 2 ? Color(made.look.cloth) : paper, {}, 6);
    }
}

void ModelClaws(WeaponModel& made) {
    for (const float finger : {-1.0f, 0.0f, 1.0f}) {
        const Vector3 root{0.018f * finger, -0.005f, 0.025f};
        made.mesh.Add({.root = root,
                       .pull = root + Vector3{0, -0.02f, 0.13f},
                       .tip = root + Vector3{0, -0.14f, 0.22f},
                       .width = 0.014f,
                       .color = made.look.steel,
                       .flat = 1,
                       .sides = 6,
                       .steps = 5});
    }
}

std::shared_ptr<const SpaceMesh> ModelMaker::Weapon(float side) const {
    WeaponModel made(look);
    if (!made.weapon.model || (side < 0 && !made.weapon.isWorn))
        return nullptr;
    made.weapon.model(made);
    return made.mesh.Finish(MODEL_SCALE);
}
