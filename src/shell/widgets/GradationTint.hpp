#pragma once

#include "engine/core/Component.hpp"
#include "engine/math/Gradient.hpp"
#include "engine/ui/Mesh.hpp"

namespace QUIVA {

/// Tints a graphic along one axis, from its first to its last vertex. Its own colours stay below the tint.
class GradationMesh : public Component, public MeshEffect {
public:
    enum class GradationType { Vertical, Horizontal };

    GradationType GradientType = GradationType::Horizontal;
    float Offset = 0; // of the place in the gradient
    Gradient EffectGradient;
    FIELDS(GradientType, Offset, EffectGradient)

    void ModifyMesh(Mesh& mesh) override;
};

}
