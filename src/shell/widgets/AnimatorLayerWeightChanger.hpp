#pragma once

#include "engine/core/Component.hpp"

/// Gives all layers of the object's animator one weight, once.
class AnimatorLayerWeightChanger : public Component {
public:
    float weight = 0.5f;
    FIELDS(weight)

    void Start() override;
};
