#pragma once

#include "shell/framework/SceneBase.hpp"

/// Nothing to see: what is shown between two visits of one screen, and on the way home.
class EmptyScene : public SceneBase {
public:
    static constexpr const char* TAG = "EmptyScene";

    Ref<Image> mask;
    FIELDS_OF(SceneBase, mask)

    void SetUpScene() override;

    /// Covers the screen while everything behind it is taken down.
    void SetMask();
    /// The one that is active now.
    static void Mask();
};
