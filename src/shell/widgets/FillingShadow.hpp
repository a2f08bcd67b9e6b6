#pragma once

#include "engine/ui/Shadow.hpp"

namespace Korvane::Utility::UI {

/// A shadow that fills the whole way between the graphic and its moved copy.
class FillingShadow : public Shadow {
public:
    float m_EffectResolution = 1;  // the distance between its layers; below 0.5 there are none
    bool m_AlphaGradation = false; // fades out along the way
    FIELDS_OF(Shadow, m_EffectResolution, m_AlphaGradation)

    void ModifyMesh(Mesh& mesh) override;
};

}
