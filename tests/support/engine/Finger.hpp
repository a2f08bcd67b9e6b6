#pragma once

#include "support/engine/TestEngine.hpp"

/// Touches the screen as a player does. Every touch goes through the whole road from the device on.
class Finger {
public:
    explicit Finger(TestEngine& engine, int id = 0) : engine(engine), id(id) {}

    /// At the object's centre. Throws when something else lies there, and says what.
    void Tap(const GameObject& object);
    void Tap(const std::string& path) { Tap(engine.Find(path)); }
    void Hold(const GameObject& object, double seconds);
    /// Into an input field, in place of what it holds, and done.
    void Type(const GameObject& field, const std::string& text);
    void Press(const GameObject& object);
    void Press(Vector2 position);

    /// In a straight line, in so many frames.
    void MoveBy(Vector2 way, int frames = 10);
    void Release();
    void Swipe(const GameObject& object, Vector2 way, int frames = 6);

    static Vector2 CenterOf(const GameObject& object);

private:
    TestEngine& engine;
    const int id;
    Vector2 position;
};
