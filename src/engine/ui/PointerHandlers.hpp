#pragma once

#include "engine/core/Object.hpp"
#include "engine/math/Vector.hpp"

#include <vector>

class GameObject;

/// One finger on the screen. Positions are in screen pixels from the bottom left.
struct PointerEvent {
    int pointerId = 0;
    Vector2 position;
    Vector2 delta;
    Vector2 pressPosition;
    Ref<GameObject> touched; // the front-most graphic under the finger
    Ref<GameObject> touchedFirst;
    Ref<GameObject> entered;                // was told that the finger is on it
    Ref<GameObject> pressed;                // was told of the press, and not yet of its end
    Ref<GameObject> clickable;              // gets the click, unless a drag takes it away
    std::vector<Ref<GameObject>> draggable; // handled drags when the finger came down, and may take this one
    Ref<GameObject> dragged;                // handles the drag
};

// A component that handles touches derives from these. A touch goes to the nearest object, from the touched graphic
// upwards, that has a handler of the kind. One that is switched off meanwhile still hears of the end.

class PointerEnterHandler {
public:
    virtual ~PointerEnterHandler() = default;
    virtual void OnPointerEnter(const PointerEvent& event) = 0;
};

class PointerExitHandler {
public:
    virtual ~PointerExitHandler() = default;
    virtual void OnPointerExit(const PointerEvent& event) = 0;
};

class PointerDownHandler {
public:
    virtual ~PointerDownHandler() = default;
    virtual void OnPointerDown(const PointerEvent& event) = 0;
};

class PointerUpHandler {
public:
    virtual ~PointerUpHandler() = default;
    virtual void OnPointerUp(const PointerEvent& event) = 0;
};

class PointerClickHandler {
public:
    virtual ~PointerClickHandler() = default;
    virtual void OnPointerClick(const PointerEvent& event) = 0;
};

/// Follows one finger at a time.
class DragHandler {
public:
    virtual ~DragHandler() = default;

    /// A finger came down here or on something inside, whoever handles the press. It may become a drag.
    virtual void OnTouch(const PointerEvent&) {}
    /// One that refuses leaves the drag to the next handler above it.
    virtual bool WantsDrag([[maybe_unused]] Vector2 direction) const { return true; }
    virtual void OnBeginDrag(const PointerEvent& event) = 0;
    virtual void OnDrag(const PointerEvent& event) = 0;
    virtual void OnEndDrag(const PointerEvent& event) = 0;
};
