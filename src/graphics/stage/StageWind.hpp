#pragma once

#include "engine/core/Component.hpp"

/// Tells the shader of the mesh beside it how long the wind has blown: it moves grass, sails and clouds. Where time
/// stands still or passes slowly, so does it.
class StageWind : public Component {
public:
    FIELDS()

    void LateUpdate() override;

private:
    float elapsedTime = 0;
};
