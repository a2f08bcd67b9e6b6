#pragma once

#include "figures/Look.hpp"
#include "figures/Weapon.hpp"
#include "figures/model/MeshBuilder.hpp"

#include <array>

/// A weapon in space, seen from the hand that holds it.
class WeaponModel {
public:
    explicit WeaponModel(const Look& look) : look(look), weapon(Weapon::Named(look.weapon)) {}

    MeshBuilder mesh;
    const Look& look;
    const Weapon& weapon;
    const Vector3 along = Weapon::Along(), aside = Weapon::Aside();

    /// So far from a place, so wide and so deep.
    using Part = std::array<float, 3>;
    void Loft(Vector3 way, const std::vector<Part>& parts, Color color, Vector3 from = {}, int sides = 8,
              float square = 0);
};

void ModelSword(WeaponModel& made);
void ModelSpear(WeaponModel& made);
void ModelStaff(WeaponModel& made);
void ModelHammer(WeaponModel& made);
void ModelFan(WeaponModel& made);
void ModelClaws(WeaponModel& made);
