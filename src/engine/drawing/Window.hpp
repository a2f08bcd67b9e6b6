#pragma once

#include "engine/math/Vector.hpp"

#include <string>

class Application;
class Renderer;
struct Device;
class Touches;
struct SDL_TouchFingerEvent;

/// The phone's screen on a desktop: the mouse is its finger, and its wheel zooms as two fingers do, or scrolls. Escape
/// is the back key, and the keyboard types while that of the phone is shown. The screen has the window's shape.
/// Minimised, the app is in the background.
class Window {
public:
    /// Whether there is a display to open it on.
    static bool CanOpen();

    /// What comes nearest to the shape among phones and tablets: a usual screen that is longer or wider.
    static Vector2 ScreenOf(Vector2 shape);

    /// Shows what the renderer draws. While it is open, every frame is drawn.
    Window(const std::string& title, Renderer& renderer);
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;
    ~Window();

    /// Passes on what the player did since the last frame, and whether he has left or come back.
    void TakeInput(Application& application);
    bool IsClosed() const { return isClosed; }
    /// A phone gives no frames to an app in the background.
    bool IsAway() const { return isAway; }

    /// Of a PNG file's bytes.
    static void SetIcon(const std::string& png);

    void Show();

private:
    void TakeChange(int change, Device& device);
    void TakeFinger(const SDL_TouchFingerEvent& finger, Device& device) const;
    void TurnWheel(int notches, Vector2 mouse, Touches& touches);
    void Pinch(Touches& touches);
    Vector2 PlaceOf(int wheelFinger) const;
    void HandOver(Device& device);
    void PlaceInputMethod(Vector2 screen) const;
    Vector2 OnScreen(int x, int y, Vector2 screen) const;

    Renderer& renderer;
    bool isClosed = false, isAway = false;
    std::string copied;
    Rect caretPlace;
    float fingersApart = 0, wantedApart = 0; // those of the wheel; 0: it rests
    Vector2 wheelMiddle;                     // where it was turned
};
