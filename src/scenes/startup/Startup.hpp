#pragma once

#include "engine/Application.hpp"
#include "engine/drawing/Renderer.hpp"
#include "engine/loading/Scenes.hpp"
#include "graphics/character/CharacterAssets.hpp"

/// What has to be there before the first screen. The general interface and the scene manager wake in the next frame.
struct Startup {
    static void Initialize() {
        Application::Current().GetRenderer().globalValues["_fakeHDRRate"] = {1, 1, 1, 1};
        UseCharacterModels(Application::Current());
        for (const char* first : {"GeneralRoot", "SceneRoot"})
            Application::Current().GetScenes().Load(first);
    }
};
