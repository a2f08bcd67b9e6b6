#pragma once

#include "engine/Application.hpp"

/// The engine with the shell and a few scenes, ready to be stepped.
class SmallGame {
public:
    SmallGame();

    Application& GetApplication() { return application; }
    void Run(int frames);

private:
    Application application;
};
