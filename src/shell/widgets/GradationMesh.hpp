#pragma once

#include "engine/core/Component.hpp"
#include "engine/math/Gradient.hpp"
#include "engine/ui/Axis.hpp"
#include "engine/ui/Mesh.hpp"

#include <cstdint>

enum class GradationType : std::uint8_t {
    Rect,   // the corners of the whole graphic have colours
    Sprite, // the corners of each of its quads
    Vertical,
    Horizontal
};

/// Gives the graphic beside it other colours than its own: those of its corners, or those of a gradient.
class GradationMesh : public Component, public MeshEffect {
public:
    GradationType gradationType = GradationType::Rect;
    Color topRightColor, topLeftColor, bottomRightColor, bottomLeftColor;
    Gradient verticalGradient, horizontalGradient;
    FIELDS(gradationType, topRightColor, topLeftColor, bottomRightColor, bottomLeftColor, verticalGradient,
           horizontalGradient)

    void ModifyMesh(Mesh& mesh) override;

private:
    void SetupRectGradation(Mesh& mesh) const;
    void SetupSpriteGradation(Mesh& mesh) const;
    void SetupGradation(Mesh& mesh, const Gradient& gradient, Axis axis);
    void CutAtKeys(Mesh& mesh, const Gradient& gradient, Axis axis);

    /// From 0 at the bottom left to 1 at the top right of the object's rectangle.
    Vector2 Normalize(Vector2 position) const;

    std::vector<Vertex> uncut; // kept for its memory
};
