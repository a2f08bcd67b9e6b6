/*
 * Fills the mesh with one coloured quad over the object's whole rectangle.
 */
#include "engine/ui/RawImage.hpp"

#include "engine/core/GameObject.hpp"
#include "engine/ui/Mesh.hpp"

void RawImage::FillMesh(Mesh& mesh) const {
    mesh.texture = texture;
    mesh.AddQuad(GetTransform().LocalRect(), uvRect, color);
}
