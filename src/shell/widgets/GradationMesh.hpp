#pragma once

#include "engine/core/Component.hpp"
#include "engine/math/Gradient.hpp"
#include "engine/ui/Axis.hpp"
#include "engine/ui/Mesh.hpp"

enum class GradationType { Rect, Sprite, Vertical, Horizontal };

/// Gives a graphic new colours: of its corners, of the corners of each glyph, or along a gradient. An image is cut into
/// bands at the gradient's keys, so that it shows all of them.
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
    void CutAtKeys(Mesh& mesh, Axis axis);

    const Gradient& GradientAlong(Axis axis) const;
    Vector2 Normalized(Vector2 position) const;

    std::vector<Vertex> uncut; // kept for its memory
};
