#include "figures/Weapon.hpp"

#include "figures/figure/WeaponSketch.hpp"
#include "figures/model/WeaponModel.hpp"

#include <algorithm>

std::span<const Weapon> Weapon::All() {
    static const Weapon WEAPONS[] = {
        {.name = "sword",
         .draw = DrawSword,
         .model = ModelSword,
         .edge = 0.5f,
         .tip = 0.76f,
         .manner = {.rounds = 0.5f, .dip = 0.05f, .shift = 0.045f, .arms = 7, .hand = {11, 0, 5}},
         .reach = {.onShoulder = 0.0f},
         .beforeBody = 1}, // it stands on its point
        {.name = "spear",
         .draw = DrawSpear,
         .model = ModelSpear,
         .edge = 0.6f,
         .tip = 1.04f,
         .manner = {.rounds = 0.55f, .dip = 0.05f, .shift = 0.045f, .arms = 1, .hand = {1, 0, 0}}, // in both hands
         .reach = {.upright = -140, .onShoulder = -60.0f}},
        {.name = "staff",
         .draw = DrawStaff,
         .model = ModelStaff,
         .edge = 0.3f,
         .tip = 0.68f,
         .manner = {.rounds = 0.42f, .dip = 0.036f, .shift = 0.04f, .arms = 5, .hand = {4, 0, 6}},
         .reach = {.upright = -140, .onShoulder = 60.0f}},
        {.name = "hammer",
         .draw = DrawHammer,
         .model = ModelHammer,
         .edge = 0.36f,
         .tip = 0.64f,
         .manner = {.rounds = 0.4f, .dip = 0.045f, .shift = 0.055f, .arms = 2, .hand = {2, 0, 1}},
         .reach = {.onShoulder = 60.0f},
         .weight = 2},
        {.name = "fan",
         .draw = DrawFan,
         .model = ModelFan,
         .edge = 0.08f,
         .tip = 0.27f,
         .manner = {.rounds = 0.5f, .dip = 0.036f, .shift = 0.065f, .arms = 7, .hand = {8, 18, 0}, .flutter = 2},
         .beforeBody = -1},
        {.name = "claws",
         .draw = DrawClaws,
         .model = ModelClaws,
         .edge = 0.02f,
         .tip = 0.22f,
         .manner = {.rounds = 0.75f, .dip = 0.06f, .shift = 0.04f, .arms = 8, .hand = {8, 0, 0}, .otherHand = 1},
         .isWorn = true}};
    return WEAPONS;
}

const Weapon& Weapon::Named(std::string_view name) {
    static const Weapon NONE;
    const auto found = std::ranges::find(All(), name, &Weapon::name);
    return found == All().end() ? NONE : *found;
}
