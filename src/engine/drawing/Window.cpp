#include "engine/drawing/Window.hpp"

#include "engine/Application.hpp"
#include "engine/device/Device.hpp"
#include "engine/drawing/GraphicsDevice.hpp"
#include "engine/drawing/Renderer.hpp"
#include "engine/text/Utf8.hpp"
#include "engine/ui/EventSystem.hpp"

#include <SDL2/SDL.h>
#include <SDL2/SDL_image.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <memory>
#include <utility>

namespace {

constexpr int MOUSE = 0; // as a finger
constexpr std::array WHEEL{-1, -2};

void Paste(Keyboard& keyboard) {
    const std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), &SDL_free);
    keyboard.Type(text.get());
}

std::size_t Behind(std::string_view text, std::size_t place) {
    return place < text.size() ? place + FirstCharacter(text.substr(place)).length : place;
}

/// What is selected, or the character behind the caret.
void Delete(Keyboard& keyboard) {
    if (const auto [start, end] = keyboard.GetSelection(); start == end)
        keyboard.Select(start, Behind(keyboard.Text(), end));
    keyboard.Type("");
}

void MoveCaret(Keyboard& keyboard, SDL_Keycode key) {
    const std::string_view text = keyboard.Text();
    const auto [start, end] = keyboard.GetSelection();
    std::size_t place = key == SDLK_END ? text.size() : 0;
    if (key == SDLK_LEFT && start > 0)
        place = start - 1; // which may lie inside a character, and then means its start
    else if (key == SDLK_RIGHT)
        place = Behind(text, end);
    keyboard.Select(place, place);
}

void TakeText(const char* text, Device& device) {
    device.inputMethod.unfinished.clear();
    device.keyboard.Type(text);
}

/// While the phone's keyboard is shown, the back key only closes it.
void PressKey(const SDL_KeyboardEvent& key, Device& device) {
    Keyboard& keyboard = device.keyboard;
    const bool isTyping = keyboard.GetStatus() == Keyboard::Status::Visible;
    if (isTyping && !device.inputMethod.unfinished.empty())
        return; // the input method has taken it
    const bool isControl = (key.keysym.mod & KMOD_CTRL) != 0;
    switch (key.keysym.sym) {
    case SDLK_a:
        return isControl ? keyboard.Select(0, keyboard.Text().size()) : void();
    case SDLK_v:
        return isControl ? Paste(keyboard) : void();
    case SDLK_LEFT:
    case SDLK_RIGHT:
    case SDLK_HOME:
    case SDLK_END:
        return MoveCaret(keyboard, key.keysym.sym);
    case SDLK_BACKSPACE:
        return keyboard.Erase();
    case SDLK_DELETE:
        return Delete(keyboard);
    case SDLK_RETURN:
    case SDLK_KP_ENTER:
        return keyboard.Close(Keyboard::Status::Done);
    case SDLK_ESCAPE:
        return isTyping          ? keyboard.Close(Keyboard::Status::Canceled)
               : key.repeat == 0 ? device.backKey.Press()
                                 : void();
    default:
        return;
    }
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
            TakeText(event.text.text, device);
        else if (event.type == SDL_TEXTEDITING)
            device.inputMethod.unfinished = event.edit.text;
        else if (event.type == SDL_TEXTEDITING_EXT) { // a longer one
            device.inputMethod.unfinished = event.editExt.text;
            SDL_free(event.editExt.text);
        } else if (event.type == SDL_FINGERDOWN || event.type == SDL_FINGERMOTION || event.type == SDL_FINGERUP)
            TakeFinger(event.tfinger, device);
        else if (event.type == SDL_MOUSEBUTTONDOWN && event.button.button == SDL_BUTTON_LEFT) {
            TakeChange(SDL_WINDOWEVENT_FOCUS_GAINED, device); // not every window manager says so
            device.touches.Press(MOUSE, OnScreen(event.button.x, event.button.y, screen));
        } else if (event.type == SDL_MOUSEMOTION && (event.motion.state & SDL_BUTTON_LMASK) != 0)
            device.touches.Move(MOUSE, OnScreen(event.motion.x, event.motion.y, screen));
        else if (event.type == SDL_MOUSEBUTTONUP && event.button.button == SDL_BUTTON_LEFT)
            device.touches.Release(MOUSE);
        else if (event.type == SDL_MOUSEWHEEL)
            TurnWheel(event.wheel.y, OnScreen(event.wheel.mouseX, event.wheel.mouseY, screen), device.touches);
    }
    Pinch(device.touches);
    if (isAway != wasAway)
        application.Pause(isAway);
    HandOver(device);
}

/// What counts outside of the game, too.
void Window::HandOver(Device& device) {
    if (device.clipboard != copied)
        SDL_SetClipboardText((copied = device.clipboard).c_str());
    device.wakeHolds > 0 ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
    const bool isTyping = device.keyboard.GetStatus() == Keyboard::Status::Visible;
    if (isTyping != bool(SDL_IsTextInputActive()))
        isTyping ? SDL_StartTextInput() : SDL_StopTextInput();
    const Rect& caret = device.inputMethod.caretPlace;
    if (isTyping && std::exchange(caretPlace, caret) != caret)
        PlaceInputMethod(device.screen.size);
}

void Window::PlaceInputMethod(Vector2 screen) const {
    const Vector2 window = GraphicsDevice::Get().WindowSize();
    const Rect shown = RenderTarget::PlaceInWindow(screen, window);
    const float scale = shown.size.x / screen.x;
    const Vector2 corner = shown.min + caretPlace.min * scale, size = caretPlace.size * scale;
    const SDL_Rect place{int(corner.x), int(window.y - corner.y - size.y), int(size.x), int(size.y)};
    SDL_SetTextInputRect(&place);
}

/// Places are parts of the window.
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

/// Two fingers, where the game looks at two. They part or close until the wheel has come to rest. The mouse lies
/// between them, and they so far beyond the screen that they touch nothing. Elsewhere it moves the list under the
/// mouse.
void Window::TurnWheel(int notches, Vector2 mouse, Touches& touches) {
    constexpr float START = 20'000, NOTCH = 40, LINES = 150;
    if (!touches.isMultiTouch)
        return EventSystem::Scroll(mouse, -LINES * float(notches));
    if (fingersApart == 0) {
        fingersApart = wantedApart = START;
        wheelMiddle = mouse;
        for (const int finger : WHEEL)
            touches.Press(finger, PlaceOf(finger));
    }
    wantedApart += NOTCH * float(notches);
}

void Window::Pinch(Touches& touches) {
    constexpr float STEP = 10; // in one frame
    if (fingersApart == 0)
        return;
    const bool isOver = fingersApart == wantedApart;
    fingersApart += std::clamp(wantedApart - fingersApart, -STEP, STEP);
    for (const int finger : WHEEL)
        isOver ? touches.Release(finger) : touches.Move(finger, PlaceOf(finger));
    fingersApart = isOver ? 0 : fingersApart;
}

Vector2 Window::PlaceOf(int wheelFinger) const {
    return wheelMiddle + Vector2{wheelFinger == WHEEL[0] ? -fingersApart / 2 : fingersApart / 2, 0};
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

void Window::SetIcon(const std::string& png) {
    SDL_Surface* const icon = IMG_Load_RW(SDL_RWFromConstMem(png.data(), int(png.size())), 1);
    SDL_SetWindowIcon(SDL_GL_GetCurrentWindow(), icon);
    SDL_FreeSurface(icon);
}

void Window::Show() {
    renderer.Picture().ShowInWindow(GraphicsDevice::Get().WindowSize());
    GraphicsDevice::Get().Present();
}
