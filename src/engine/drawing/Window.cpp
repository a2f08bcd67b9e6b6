#include "engine/drawing/Window.hpp"

#include "engine/drawing/GraphicsDevice.hpp"
#include "engine/drawing/Renderer.hpp"

#include <SDL2/SDL.h>

bool Window::CanOpen() {
    return GraphicsDevice::Get().HasDisplay();
}

Window::Window(const std::string& title, Renderer& renderer) : renderer(renderer) {
    GraphicsDevice::Get().ShowWindow(title);
    renderer.drawsEveryFrame = true;
}

Window::~Window() {
    renderer.drawsEveryFrame = false;
}

void Window::TakeInput(Touches& touches, Vector2 screen) {
    constexpr int FINGER = 0;
    isBackKeyPressed = false;
    for (SDL_Event event; SDL_PollEvent(&event) != 0;) {
        if (event.type == SDL_QUIT)
            isClosed = true;
        else if (event.type == SDL_KEYDOWN && event.key.keysym.sym == SDLK_ESCAPE && event.key.repeat == 0)
            isBackKeyPressed = true;
        else if (event.type == SDL_MOUSEBUTTONDOWN && event.button.button == SDL_BUTTON_LEFT)
            touches.Press(FINGER, OnScreen(event.button.x, event.button.y, screen));
        else if (event.type == SDL_MOUSEMOTION && (event.motion.state & SDL_BUTTON_LMASK) != 0)
            touches.Move(FINGER, OnScreen(event.motion.x, event.motion.y, screen));
        else if (event.type == SDL_MOUSEBUTTONUP && event.button.button == SDL_BUTTON_LEFT)
            touches.Release(FINGER);
    }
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
