#pragma once

#include "shell/framework/SceneBase.hpp"

/// Shows nothing. Heavy screens go through it, so that their memory is free before the next one loads.
class BlankScene : public SceneBase {
public:
    static constexpr const char* TAG = "BlankScene";
    FIELDS_OF(SceneBase)

    /// Leaves the present screen, and then does what leads on: it stays dark until the next one is there. False when
    /// another change is on its way.
    [[nodiscard]] static bool GoThrough(const Callback& onward);
    Routine ChangeSceneCheckProc() override;
};
