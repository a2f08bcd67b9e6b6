#pragma once

#include "figures/Numbers.hpp"
#include "figures/model/MeshBuilder.hpp"

#include <functional>
#include <span>

/// A shape of light, by its name in "magic/".
struct MagicShape {
    const char* name;
    void (*add)(MeshBuilder& mesh);
    float scale = 1;
};
/// Those that plain blows leave in the air.
std::span<const MagicShape> BlowShapes();
/// Those of special skills.
std::span<const MagicShape> SkillShapes();

/// What light is drawn with in this game: a line of ink around it, so that it is seen on snow too, its colour, and
/// white within.
constexpr Color LINE{0.22f, 0.15f, 0.27f, 1}, LIGHT{1, 1, 1, 1};

/// A band between two edges, each a way from 0 to 1, with how much is seen of them.
struct Edge {
    Vector3 place;
    float alpha;
};
void AddBand(MeshBuilder& mesh, int steps, const std::function<Edge(float)>& one,
             const std::function<Edge(float)>& other);
/// A flat one.
void AddBand(MeshBuilder& mesh, int steps, Color color, const std::function<Vector3(float)>& one,
             const std::function<Vector3(float)>& other);

/// Thin at both ends.
float Swelling(float part);
