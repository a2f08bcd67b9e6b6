#pragma once

#include "engine/Application.hpp"

/// What has to be there before the first scene.
struct Startup {
    static void Initialize() { Application::Current().GetRenderer().globalValues["_fakeHDRRate"] = {1, 1, 1, 1}; }
};
