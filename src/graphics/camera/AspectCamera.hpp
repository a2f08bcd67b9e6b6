#pragma once

#include "engine/core/Component.hpp"

/// Has the camera beside it draw into as much of the screen as has the shape of the game's pictures: 9:16, or 3:4 on a
/// tablet that is as broad as that. The rest stays as it is.
class AspectCamera : public Component {
public:
    void Update() override;
};
