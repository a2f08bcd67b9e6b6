#pragma once

#include "engine/Application.hpp"
#include "engine/core/Scenes.hpp"
#include "shell/widgets/ButtonExpansion.hpp"

/// A button that leads to a scene which doesn't exist yet is locked.
inline void LockWithout(const std::string& sceneTag, ButtonExpansion& button) {
    if (!Application::Current().GetScenes().HasFile(sceneTag))
        button.SetLock();
}
