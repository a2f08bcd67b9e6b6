#include "engine/drawing/GraphicsDevice.hpp"

#include "engine/drawing/Texture.hpp"

#include <GLES3/gl3.h>
#include <SDL2/SDL.h>

#include <algorithm>
#include <array>
#include <cstdlib>
#include <stdexcept>

GraphicsDevice& GraphicsDevice::Get() {
    static GraphicsDevice* const device = new GraphicsDevice;
    return *device;
}

GraphicsDevice::GraphicsDevice() {
    constexpr int WIDTH = 450, HEIGHT = 800; // until it is shown
    hasDisplay = (std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY")) && SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
    if (!hasDisplay) {
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"); // they would become events that nobody reads
        if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
            throw std::runtime_error(std::string("no graphics: ") + SDL_GetError());
    }
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");  // whoever comes from another window means what he clicks
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1"); // whole sentences, before they are finished
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");        // fingers are fingers
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    window = SDL_CreateWindow("", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, WIDTH, HEIGHT,
                              SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_HIDDEN);
    if (!window || !SDL_GL_CreateContext(window))
        throw std::runtime_error(std::string("no OpenGL ES 3: ") + SDL_GetError());
    const std::string painter = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    hasChip = std::ranges::none_of(std::array{"llvmpipe", "softpipe", "SwiftShader"},
                                   [&](const char* program) { return painter.find(program) != painter.npos; });
}

void GraphicsDevice::ShowWindow(const std::string& title, Vector2 pictureSize) {
    constexpr float PART = 0.9f; // the rest is for the window's frame
    SDL_Rect desktop{};
    if (SDL_GetDisplayUsableBounds(0, &desktop) == 0) {
        const Vector2 room = Vector2{static_cast<float>(desktop.w), static_cast<float>(desktop.h)} * PART;
        const Vector2 size = RenderTarget::PlaceInWindow(pictureSize, room).size;
        SDL_SetWindowSize(window, static_cast<int>(size.x), static_cast<int>(size.y));
        SDL_SetWindowPosition(window, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED);
    }
    SDL_SetWindowTitle(window, title.c_str());
    SDL_ShowWindow(window);
}

Vector2 GraphicsDevice::WindowSize() const {
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(window, &width, &height);
    return {static_cast<float>(width), static_cast<float>(height)};
}

void GraphicsDevice::Present() {
    SDL_GL_SwapWindow(window);
}
