#include "engine/drawing/Window.hpp"

#include "engine/Application.hpp"
#include "engine/device/Device.hpp"
#include "engine/drawing/GraphicsDevice.hpp"
#include "engine/drawing/Renderer.hpp"

#include <SDL2/SDL.h>

#include <algorithm>
#include <cmath>
#include <memory>
#include <utility>

namespace {

/// While the phone's keyboard is shown, the back key only closes it.
void PressKey(const SDL_KeyboardEvent& key, Device& device) {
    const bool isTyping = device.keyboard.GetStatus() == Keyboard::Status::Visible;
    if (key.keysym.sym == SDLK_v && (key.keysym.mod & KMOD_CTRL) != 0) {
        const std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), &SDL_free);
        device.keyboard.Type(text.get());
    } else if (key.keysym.sym == SDLK_BACKSPACE)
        device.keyboard.Erase();
    else if (key.keysym.sym == SDLK_RETURN || key.keysym.sym == SDLK_KP_ENTER)
        device.keyboard.Close(Keyboard::Status::Done);
    else if (key.keysym.sym == SDLK_ESCAPE && isTyping)
        device.keyboard.Close(Keyboard::Status::Canceled);
    else if (key.keysym.sym == SDLK_ESCAPE && key.repeat == 0)
        device.backKey.Press();
}

}

bool Window::CanOpen() {
    return GraphicsDevice::Get().HasDisplay();
}

Vector2 Window::ScreenOf(Vector2 shape) {
    constexpr Vector2 USUAL{1080, 1920};
    constexpr float LONGEST_PHONE = 9 / 21.0f, TABLET = 3 / 4.0f;
    const float aspect = std::clamp(shape.x / shape.y, LONGEST_PHONE, TABLET);
    return aspect > USUAL.x / USUAL.y ? Vector2{std::round(USUAL.y * aspect), USUAL.y}
                                      : Vector2{USUAL.x, std::round(USUAL.x / aspect)};
}

Window::Window(const std::string& title, Renderer& renderer) : renderer(renderer) {
    GraphicsDevice::Get().ShowWindow(title, renderer.resolution);
    renderer.drawsEveryFrame = true;
}

Window::~Window() {
    renderer.drawsEveryFrame = false;
}

void Window::TakeInput(Application& application) {
    constexpr int FINGER = 0;
    Device& device = application.GetDevice();
    const bool wasAway = isAway;
    const Vector2 screen = device.screen.size = ScreenOf(GraphicsDevice::Get().WindowSize());
    for (SDL_Event event; SDL_PollEvent(&event) != 0;) {
        if (event.type == SDL_QUIT)
            isClosed = true;
        else if (event.type == SDL_APP_LOWMEMORY)
            device.isMemoryLow = true;
        else if (event.type == SDL_WINDOWEVENT)
            TakeChange(event.window.event, device);
        else if (event.type == SDL_KEYDOWN)
            PressKey(event.key, device);
        else if (event.type == SDL_TEXTINPUT)
            device.keyboard.Type(event.text.text);
        else if (event.type == SDL_FINGERDOWN || event.type == SDL_FINGERMOTION || event.type == SDL_FINGERUP)
            TakeFinger(event.tfinger, device);
        else if (event.type == SDL_MOUSEBUTTONDOWN && event.button.which != SDL_TOUCH_MOUSEID &&
                 event.button.button == SDL_BUTTON_LEFT) {
            TakeChange(SDL_WINDOWEVENT_FOCUS_GAINED, device); // not every window manager says so
            device.touches.Press(FINGER, OnScreen(event.button.x, event.button.y, screen));
        } else if (event.type == SDL_MOUSEMOTION && (event.motion.state & SDL_BUTTON_LMASK) != 0)
            device.touches.Move(FINGER, OnScreen(event.motion.x, event.motion.y, screen));
        else if (event.type == SDL_MOUSEBUTTONUP && event.button.button == SDL_BUTTON_LEFT)
            device.touches.Release(FINGER);
    }
    if (isAway != wasAway)
        application.Pause(isAway);
    HandOver(device);
}

/// What the player takes along, to the browser and to other programs.
void Window::HandOver(Device& device) {
    if (const std::string address = std::exchange(device.browserAddress, {}); !address.empty())
        SDL_OpenURL(address.c_str());
    if (device.clipboard != copied)
        SDL_SetClipboardText((copied = device.clipboard).c_str());
    device.wakeHolds > 0 ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
}

/// Places are parts of the window. The mouse is finger 0.
void Window::TakeFinger(const SDL_TouchFingerEvent& finger, Device& device) const {
    const Vector2 window = GraphicsDevice::Get().WindowSize();
    const int id = int(finger.fingerId) + 1;
    const Vector2 place = OnScreen(int(finger.x * window.x), int(finger.y * window.y), device.screen.size);
    if (finger.type == SDL_FINGERDOWN)
        device.touches.Press(id, place);
    else if (finger.type == SDL_FINGERMOTION)
        device.touches.Move(id, place);
    else
        device.touches.Release(id);
}

void Window::TakeChange(int change, Device& device) {
    if (change == SDL_WINDOWEVENT_FOCUS_LOST || change == SDL_WINDOWEVENT_FOCUS_GAINED)
        device.hasFocus = change == SDL_WINDOWEVENT_FOCUS_GAINED;
    if (change == SDL_WINDOWEVENT_MINIMIZED)
        isAway = true;
    else if (change == SDL_WINDOWEVENT_RESTORED || change == SDL_WINDOWEVENT_FOCUS_GAINED)
        isAway = false;
}

Vector2 Window::OnScreen(int x, int y, Vector2 screen) const {
    const Rect shown = RenderTarget::PlaceInWindow(screen, GraphicsDevice::Get().WindowSize());
    const float fromBelow = GraphicsDevice::Get().WindowSize().y - static_cast<float>(y);
    const Vector2 part = Vector2{static_cast<float>(x), fromBelow} - shown.min;
    return {part.x / shown.size.x * screen.x, part.y / shown.size.y * screen.y};
}

void Window::Show() {
    renderer.Picture().ShowInWindow(GraphicsDevice::Get().WindowSize());
    GraphicsDevice::Get().Present();
}
