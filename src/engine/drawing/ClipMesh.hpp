#pragma once

#include "engine/ui/Mesh.hpp"

/// Cuts off what lies outside of the rectangle. Colours and texture places stay where they were.
void ClipMesh(std::vector<Vertex>& vertices, std::size_t first, const Rect& clip);
