#pragma once

#include "engine/core/ToolkitComponent.hpp"
#include "engine/math/Vector.hpp"

#include <memory>

struct Material;
struct Mesh;

/// Something that is drawn on a canvas and can take a touch.
class Graphic : public ToolkitComponent {
public:
    Color color;
    bool raycastTarget = true;
    std::shared_ptr<const Material> material; // the usual one when absent; many graphics can share it
    FIELDS(color, raycastTarget)

    /// A copy of the material that belongs to this graphic alone, made when it is first asked for.
    Material& OwnMaterial();

    /// Replaces the mesh by what is to be drawn now, with all that the effects beside the graphic make of it.
    void MakeMesh(Mesh& mesh) const;

protected:
    /// Adds the graphic's own triangles.
    virtual void FillMesh(Mesh&) const {}

private:
    std::shared_ptr<Material> ownMaterial;
};
