#pragma once

#include "shell/framework/SceneBase.hpp"

/// Nothing to see: what is shown between two visits of one screen, and on the way home.
class EmptyScene : public SceneBase {
public:
    static constexpr const char* TAG = "EmptyScene";

    void SetUpScene() override { sceneType = SceneType::Flow; }
};
