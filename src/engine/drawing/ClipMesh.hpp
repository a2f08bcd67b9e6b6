#pragma once

#include "engine/ui/Mesh.hpp"
#include "engine/ui/Surroundings.hpp"

/// Cuts off what lies outside of the rectangle or beyond a side. Colours and texture places stay where they were.
void ClipMesh(Mesh& mesh, const Rect& clip, const std::vector<Surroundings::Side>& sides);
