#pragma once

#include "engine/core/Object.hpp"
#include "engine/math/Vector.hpp"

class GameObject;

/// One finger on the screen. Positions are in screen pixels from the bottom left.
struct PointerEvent {
    int pointerId = 0;
    Vector2 position;
    Vector2 delta;
    Vector2 pressPosition;
    double pressTime = 0;
    Ref<GameObject> pressed; // what took the press; absent when a drag took it away
    Ref<GameObject> dragged; // what handles the drag
    Ref<GameObject> touched; // the front-most graphic under the finger
    bool isDragging = false;
};

// A component that handles touches derives from these. A touch goes to the nearest object, from the touched graphic
// upwards, that has a handler of the kind.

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

class DragHandler {
public:
    virtual ~DragHandler() = default;
    virtual void OnBeginDrag(const PointerEvent& event) = 0;
    virtual void OnDrag(const PointerEvent& event) = 0;
    virtual void OnEndDrag(const PointerEvent& event) = 0;
};
