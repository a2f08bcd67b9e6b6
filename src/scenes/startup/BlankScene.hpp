#pragma once

#include "shell/framework/SceneBase.hpp"

/// Shows nothing. Heavy screens go through it, so that their memory is free before the next one loads.
class BlankScene : public SceneBase {
public:
    static constexpr const char* TAG = "BlankScene";
    FIELDS_OF(SceneBase)

    Routine ChangeSceneCheckProc() override;
};
