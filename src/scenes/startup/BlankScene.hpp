#pragma once

#include "shell/framework/SceneBase.hpp"

/// Shows nothing. Heavy screens go through it, so that their memory is free before the next one loads.
class BlankScene : public SceneBase {
public:
    static constexpr const char* TAG = "BlankScene";
    FIELDS_OF(SceneBase)

    /// Leaves the present screen, and then does what leads on. False when another change is on its way. For a
    /// next screen that fades in, too, it stays dark until that one is there.
    [[nodiscard]] static bool GoThrough(const Callback& onward, bool staysDark = false);
    Routine ChangeSceneCheckProc() override;
};
