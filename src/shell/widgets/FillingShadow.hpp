#pragma once

#include "engine/ui/Shadow.hpp"

/// A shadow that fills the whole way from the graphic to its moved copy.
class FillingShadow : public Shadow {
public:
    float effectResolution = 1;  // the way between two layers, in units of the distance
    bool alphaGradation = false; // the layers fade out along the way
    FIELDS_OF(Shadow, effectResolution, alphaGradation)

    void ModifyMesh(Mesh& mesh) override;
};
