#pragma once

#include "engine/ui/Mesh.hpp"

/// Cuts off what lies outside of the rectangle. Colours and texture places stay where they were.
void ClipMesh(Mesh& mesh, const Rect& clip);
