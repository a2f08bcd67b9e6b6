#pragma once

#include "engine/math/Vector.hpp"

#include <string>

struct SDL_Window;

/// The connection to the graphics driver. One for the whole process, made when the first one asks and kept to the end:
/// the driver can't be unloaded safely. Without a display it draws the same pictures, to nowhere.
class GraphicsDevice {
public:
    static GraphicsDevice& Get();

    GraphicsDevice(const GraphicsDevice&) = delete;
    GraphicsDevice& operator=(const GraphicsDevice&) = delete;

    bool HasDisplay() const { return hasDisplay; }
    /// Else the processor paints, which takes its time for each sample.
    bool HasChip() const { return hasChip; }
    /// As large as the desktop allows for a picture of this shape.
    void ShowWindow(const std::string& title, Vector2 pictureSize);
    /// In pixels.
    Vector2 WindowSize() const;
    /// Shows what was drawn into the window.
    void Present();

private:
    GraphicsDevice();

    SDL_Window* window = nullptr;
    bool hasDisplay = false, hasChip = false;
};
