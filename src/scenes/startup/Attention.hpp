#pragma once

#include "shell/framework/SceneBase.hpp"

/// The notice before the title. Any touch leads on.
class Attention : public SceneBase {
public:
    static constexpr const char* TAG = "Attention";

    FIELDS_OF(SceneBase)
    OPERATIONS(Touch)

    void SetUpScene() override;
    void Touch();
};
