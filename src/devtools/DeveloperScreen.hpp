#pragma once

#include "shell/framework/SceneBase.hpp"

/// A screen for developers, whose title is its own name.
class DeveloperScreen : public SceneBase {
public:
    FIELDS_OF(SceneBase)

    void SetUpScene() override;
};
