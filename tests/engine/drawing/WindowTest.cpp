#include "engine/drawing/Window.hpp"

#include "engine/device/Device.hpp"
#include "engine/drawing/Renderer.hpp"
#include "support/engine/TestEngine.hpp"

#include <SDL2/SDL.h>
#include <gtest/gtest.h>

namespace {

struct Listener : Component {
    std::vector<bool> heard;

    void OnApplicationPause(bool isPaused) override { heard.push_back(isPaused); }
};

TEST(WindowTest, TheAppIsToldWhenItsPlayerLeavesAndComesBack) {
    TestEngine engine;
    const Listener& listener = engine.AddObject("listener").Add<Listener>();
    Window window("test", engine.GetApplication().GetRenderer());
    window.TakeInput(engine.GetApplication());
    const auto tell = [&](SDL_WindowEventID id) {
        SDL_Event event{.window = {.type = SDL_WINDOWEVENT, .event = std::uint8_t(id)}};
        SDL_PushEvent(&event);
        window.TakeInput(engine.GetApplication());
    };
    tell(SDL_WINDOWEVENT_FOCUS_LOST);
    EXPECT_FALSE(engine.GetApplication().GetDevice().hasFocus);
    EXPECT_FALSE(window.IsAway()) << "he still sees it";
    tell(SDL_WINDOWEVENT_MINIMIZED);
    EXPECT_TRUE(window.IsAway());
    tell(SDL_WINDOWEVENT_RESTORED);
    tell(SDL_WINDOWEVENT_FOCUS_GAINED);
    EXPECT_FALSE(window.IsAway());
    EXPECT_TRUE(engine.GetApplication().GetDevice().hasFocus);
    EXPECT_EQ(listener.heard, (std::vector{true, false}));
}

}
