#pragma once

#include "engine/core/Event.hpp"
#include "engine/ui/PointerHandlers.hpp"

#include <map>

struct Touch;

/// Turns touches into pointer events. Each goes to the front-most graphic that takes it, and from there up to the
/// nearest handler.
class EventSystem {
public:
    /// In each frame, before the pointer events: what is touched is still as the player saw it.
    Event onStep;

    void Step();

    /// Nothing when the finger is not on the screen.
    const PointerEvent* Pointer(int fingerId) const;

    /// A finger came down in this frame, but neither on the object nor on anything in it.
    bool IsTouchedOutside(const GameObject& object) const;

    /// What the fingers on the screen do together is no tap.
    void EndPresses();

    /// Drags the list at the place on the screen, without a finger. Nothing else notices.
    static void Scroll(Vector2 place, float way);

private:
    void Follow(PointerEvent& pointer, const Touch& touch);
    static void Hover(PointerEvent& pointer);
    static void Press(PointerEvent& pointer);
    void Drag(PointerEvent& pointer) const;
    void BeginDrag(PointerEvent& pointer, Vector2 way) const;
    static void EndPress(PointerEvent& pointer);
    static void Release(PointerEvent& pointer, bool isCanceled);
    static void Leave(PointerEvent& pointer);

    std::map<int, PointerEvent> pointers;
};
