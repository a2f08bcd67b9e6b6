#pragma once

#include "engine/core/ToolkitComponent.hpp"
#include "engine/math/Vector.hpp"

#include <memory>
#include <optional>

struct Material;
struct Mesh;

/// Something that is drawn on a canvas and can take a touch.
class Graphic : public ToolkitComponent {
public:
    Color color;
    bool raycastTarget = true;
    std::shared_ptr<const Material> material; // the usual one when absent; many graphics can share it
    FIELDS(color, raycastTarget)

    /// Replaces the mesh by what is to be drawn now, with all that the effects beside the graphic make of it.
    void MakeMesh(Mesh& mesh) const;

    /// No part of the mesh lies outside of it, in the graphic's own coordinates. Nothing when only the mesh can tell.
    std::optional<Rect> Reach() const;

protected:
    /// Without the effects.
    virtual std::optional<Rect> OwnReach() const { return {}; }

    /// Adds the graphic's own triangles.
    virtual void FillMesh(Mesh&) const {}
};
