#pragma once

#include "figures/places/Site.hpp"

// The plainest forms, of which all else is made. `facing` says which side is seen.

void AddFace(MeshBuilder& mesh, std::array<Vector3, 3> corners, Color color, Vector3 facing, Vector3 normal);
void AddFace(MeshBuilder& mesh, std::array<Vector3, 4> corners, Color color, Vector3 facing = UP);
/// A box of which only the front is made when it `isPlain`: more is not seen of what lies on a wall, from afar.
void AddPanel(MeshBuilder& mesh, Vector3 at, Vector3 half, Color color, bool isPlain);
void AddBeam(MeshBuilder& mesh, Vector3 from, Vector3 to, float thick, Color color, int sides = 5);
/// Thin at its tip, which the wind moves, and seen from both sides.
void AddBlade(MeshBuilder& mesh, Vector3 foot, Vector3 tip, float width, Color low, Color high);

/// A level cross-section around the axis.
Ring Round(float height, float radius, Color color);
