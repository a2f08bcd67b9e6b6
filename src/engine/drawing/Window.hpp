#pragma once

#include "engine/device/Touches.hpp"

#include <string>

class Renderer;

/// The phone's screen on a desktop: the mouse is its finger, Escape its back key.
class Window {
public:
    /// Whether there is a display to open it on.
    static bool CanOpen();

    /// Shows what the renderer draws. While it is open, every frame is drawn.
    Window(const std::string& title, Renderer& renderer);
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;
    ~Window();

    /// Passes on what the player did since the last frame. The places are in pixels of a screen of that size.
    void TakeInput(Touches& touches, Vector2 screen);
    bool IsClosed() const { return isClosed; }
    bool IsBackKeyPressed() const { return isBackKeyPressed; }

    void Show();

private:
    Vector2 OnScreen(int x, int y, Vector2 screen) const;

    Renderer& renderer;
    bool isClosed = false, isBackKeyPressed = false;
};
