#pragma once

#include "engine/ui/PointerHandlers.hpp"

#include <map>

struct Touch;

/// Turns touches into pointer events. Each goes to the front-most graphic that takes it, and from there up to the
/// nearest handler.
class EventSystem {
public:
    void Step();

    /// Nothing when the finger is not on the screen.
    const PointerEvent* Pointer(int fingerId) const;

private:
    void Follow(PointerEvent& pointer, const Touch& touch);
    static void Hover(PointerEvent& pointer);
    static void Press(PointerEvent& pointer);
    static void Drag(PointerEvent& pointer);
    static void EndPress(PointerEvent& pointer);
    static void Release(PointerEvent& pointer, bool isCanceled);
    static void Leave(PointerEvent& pointer);

    std::map<int, PointerEvent> pointers;
};
