#pragma once

#include "engine/core/Component.hpp"
#include "engine/math/Gradient.hpp"
#include "engine/ui/Mesh.hpp"

#include <cstdint>

namespace QUIVA {

enum class GradationType : std::uint8_t { Vertical, Horizontal };

/// Tints a graphic with a gradient from one end of what it draws to the other.
class GradationMesh : public Component, public MeshEffect {
public:
    GradationType GradientType = GradationType::Horizontal;
    float Offset = 0;
    Gradient EffectGradient;
    FIELDS(GradientType, Offset, EffectGradient)

    void ModifyMesh(Mesh& mesh) override;
};

}
