#pragma once

#include "graphics/illustration/Figure.hpp"
#include "shell/framework/SceneBase.hpp"

/// Friends stand there before the game has begun.
class GreetingScreen : public SceneBase {
public:
    std::vector<Ref<Figure>> friends; // the last one in front
    FIELDS_OF(SceneBase, friends)

    /// They are painted just now. A slow device shows the rest without them.
    Routine Load() override;
};
