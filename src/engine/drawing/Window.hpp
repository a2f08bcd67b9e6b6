#pragma once

#include "engine/device/Device.hpp"

#include <string>

class Renderer;

/// The phone's screen on a desktop: the mouse is its finger, Escape its back key, and the keyboard types while that of
/// the phone is shown.
class Window {
public:
    /// Whether there is a display to open it on.
    static bool CanOpen();

    explicit Window(const std::string& title);

    /// Passes on what the player did since the last frame.
    void TakeInput(Device& device);
    bool IsClosed() const { return isClosed; }

    void Show(const Renderer& renderer);

private:
    Vector2 OnScreen(int x, int y, Vector2 screen) const;

    bool isClosed = false;
};
