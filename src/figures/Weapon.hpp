#pragma once

#include "engine/math/Vector.hpp"

#include <optional>
#include <span>
#include <string_view>

class WeaponModel;
struct WeaponSketch;

/// All that tells the weapons of characters apart, wherever they are drawn, modelled and moved. Their motions, actions,
/// effects and sounds bear their names: "A weapon" in docs/recipes.md lists them.
struct Weapon {
    /// How the bearers wait. Angles are in degrees.
    struct Manner {
        float rounds;        // a second
        float dip, shift;    // of the hips: downwards with each breath, and from one leg to the other
        float arms;          // how far they rise and fall
        Vector3 hand;        // how far the weapon does
        float flutter = 1;   // how often in a breath
        float otherHand = 0; // that does the same a little later
    };
    /// On a picture: how much farther out of the fist its head is than usual.
    struct Reach {
        float upright = 0;
        std::optional<float> onShoulder{}; // none for what is too short to lie there
    };

    std::string_view name;
    void (*draw)(const WeaponSketch& sketch) = nullptr; // in figure/WeaponSketch.cpp
    void (*model)(WeaponModel& model) = nullptr;        // in model/WeaponModel.cpp
    float edge = 0, tip = 0;                            // from the hand: between them it strikes
    Manner manner{};
    Reach reach{};
    float beforeBody = 0; // on a picture, held by both hands: 1 downwards, -1 upwards; else it lies across the body
    bool isWorn = false;  // like gloves, on both hands
    float weight = 1;     // of a plain blow, by which it shakes the picture

    static std::span<const Weapon> All();
    /// One without anything when there is none of this name.
    static const Weapon& Named(std::string_view name);

    /// The way in which all point from a hand at rest, and the one across it.
    static Vector3 Along() { return Vector3{0.18f, 0.42f, 0.9f}.Normalized(); }
    static Vector3 Aside() { return Cross(Along(), {0, 1, 0}).Normalized(); }
};
