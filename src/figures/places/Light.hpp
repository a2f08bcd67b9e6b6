#pragma once

#include "figures/places/StageLook.hpp"

#include <vector>

const Vector3 SUNWARDS = Vector3{-0.51f, 0.69f, -0.51f}.Normalized();
constexpr Color WHITE{1, 1, 1, 1};

struct Lamp {
    Vector3 at;
    float reach;
    Color color;
};

/// What sun, lamps and haze make of a colour. It is computed once, as a place is made.
class Light {
public:
    Light(const StageLook& look, std::vector<Lamp> lamps) : look(look), lamps(std::move(lamps)) {}

    /// On a face that looks along `normal`; `sunny` is 0 in shade.
    Color On(Color color, Vector3 normal, Vector3 at, float sunny = 1) const;
    Color InHaze(Color color, Vector3 at) const;
    /// Lighter where they fight, in coloured shade around: it frames them.
    Color Framing(Color color, Vector3 at) const;

private:
    const StageLook& look;
    const std::vector<Lamp> lamps;
};
