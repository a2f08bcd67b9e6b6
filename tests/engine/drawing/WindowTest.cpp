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

TEST(WindowTest, TheScreenTakesItsShapeAndTouchesLandWhereThePictureIs) {
    struct Case {
        int width, height;
        Vector2 screen, touch; // of a finger 10 points from the upper left corner
    };
    const Case cases[] = {{450, 800, {1080, 1920}, {24, 1896}},
                          {540, 1170, {1080, 2340}, {20, 2320}},
                          {600, 800, {1440, 1920}, {24, 1896}},
                          {1200, 800, {1440, 1920}, {-696, 1896}}, // in the margin
                          {200, 600, {1080, 2520}, {54, 2826}}};
    TestEngine engine;
    Device& device = engine.GetApplication().GetDevice();
    Window window("test", engine.GetApplication().GetRenderer());
    for (const Case& one : cases) {
        SDL_SetWindowSize(SDL_GL_GetCurrentWindow(), one.width, one.height);
        SDL_Event event{.button = {.type = SDL_MOUSEBUTTONDOWN, .button = SDL_BUTTON_LEFT, .x = 10, .y = 10}};
        SDL_PushEvent(&event);
        window.TakeInput(engine.GetApplication());
        EXPECT_EQ(device.screen.size, one.screen) << one.width;
        engine.Run(1);
        const Vector2 touch = device.touches.Now().front().position;
        EXPECT_NEAR(touch.x, one.touch.x, 0.01f) << one.width;
        EXPECT_NEAR(touch.y, one.touch.y, 0.01f) << one.width;
        device.touches.Release(0);
        engine.Run(1);
    }
}

TEST(WindowTest, TheScreenMayGoDarkUnlessSomethingHoldsItAwake) {
    TestEngine engine;
    Window window("test", engine.GetApplication().GetRenderer());
    for (const int holds : {0, 2, 0}) {
        engine.GetApplication().GetDevice().wakeHolds = holds;
        window.TakeInput(engine.GetApplication());
        EXPECT_EQ(SDL_IsScreenSaverEnabled(), SDL_bool(holds == 0));
    }
}

TEST(WindowTest, TwoFingersTouchIt) {
    TestEngine engine;
    Device& device = engine.GetApplication().GetDevice();
    Window window("test", engine.GetApplication().GetRenderer());
    for (const float x : {0.25f, 0.75f}) {
        SDL_Event event{.tfinger = {.type = SDL_FINGERDOWN, .fingerId = SDL_FingerID(x * 4), .x = x, .y = 0.5f}};
        SDL_PushEvent(&event);
    }
    window.TakeInput(engine.GetApplication());
    engine.Run(1);
    EXPECT_EQ(device.touches.Now().size(), 2U);
}

TEST(WindowTest, TheWheelMovesTwoFingersWhereTheGameLooksAtTwo) {
    TestEngine engine;
    Touches& touches = engine.GetApplication().GetDevice().touches;
    Window window("test", engine.GetApplication().GetRenderer());
    for (const int turn : {0, 1, -1}) {
        touches.isMultiTouch = turn != 0;
        SDL_Event event{.wheel = {.type = SDL_MOUSEWHEEL, .y = turn == 0 ? 1 : turn, .mouseX = 30, .mouseY = 40}};
        SDL_PushEvent(&event);
        std::vector<float> distances;
        for (int frame = 0; frame < 10; frame++) {
            window.TakeInput(engine.GetApplication());
            engine.Run(1);
            if (touches.Now().size() != 2)
                continue;
            const Vector2 first = touches.Now()[0].position, second = touches.Now()[1].position;
            distances.push_back((second - first).Length());
            const Vector2 middle = (first + second) * 0.5f, screen = engine.GetApplication().GetDevice().screen.size;
            EXPECT_TRUE(middle.x > 0 && middle.x < screen.x && middle.y > 0 && middle.y < screen.y)
                << "what lies under the mouse stays there";
        }
        EXPECT_TRUE(touches.Now().empty());
        ASSERT_EQ(distances.empty(), turn == 0);
        if (turn != 0)
            EXPECT_NEAR(distances.back() - distances.front(), 40 * turn, 0.1);
    }
}

TEST(WindowTest, TheKeyboardPastesAndGoesBackInTheText) {
    TestEngine engine;
    Keyboard& keyboard = engine.GetApplication().GetDevice().keyboard;
    Window window("test", engine.GetApplication().GetRenderer());
    const auto press = [&](SDL_Keycode key, std::uint16_t modifier = 0) {
        SDL_Event event{.key = {.type = SDL_KEYDOWN, .keysym = {.sym = key, .mod = modifier}}};
        SDL_PushEvent(&event);
        window.TakeInput(engine.GetApplication());
    };
    keyboard.Open("");
    SDL_SetClipboardText("ABéD");
    press(SDLK_v, KMOD_LCTRL);
    EXPECT_EQ(keyboard.Text(), "ABéD");
    for (const SDL_Keycode key : {SDLK_LEFT, SDLK_LEFT, SDLK_RIGHT, SDLK_BACKSPACE}) // back over the é
        press(key);
    EXPECT_EQ(keyboard.Text(), "ABD");
    for (const SDL_Keycode key :
         {SDLK_HOME, SDLK_LEFT, SDLK_RIGHT, SDLK_BACKSPACE, SDLK_END, SDLK_RIGHT, SDLK_BACKSPACE})
        press(key);
    EXPECT_EQ(keyboard.Text(), "B");
    keyboard.SetText("éB");
    for (const SDL_Keycode key : {SDLK_HOME, SDLK_DELETE, SDLK_END, SDLK_DELETE})
        press(key);
    EXPECT_EQ(keyboard.Text(), "B");
    press(SDLK_a, KMOD_LCTRL);
    keyboard.Type("B");
    EXPECT_EQ(keyboard.Text(), "B") << "in place of all";
    SDL_Event event{.edit = {.type = SDL_TEXTEDITING, .text = "かな"}};
    SDL_PushEvent(&event);
    for (const SDL_Keycode key : {SDLK_BACKSPACE, SDLK_RETURN})
        press(key);
    EXPECT_EQ(engine.GetApplication().GetDevice().inputMethod.unfinished, "かな");
    EXPECT_EQ(keyboard.Text(), "B") << "the keys are the input method's";
    EXPECT_EQ(keyboard.GetStatus(), Keyboard::Status::Visible);
}

}
