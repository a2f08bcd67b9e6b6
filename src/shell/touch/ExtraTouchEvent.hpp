#pragma once

#include "engine/core/GameObject.hpp"
#include "engine/math/Vector.hpp"

/// What one finger does, from its touch to its release. Places are in pixels of the screen.
struct ExtraTouchEventData {
    Vector2 startPos, currentPos;
    Vector2 moveVec;         // from the start to now
    Vector2 deltaVec;        // since the last frame
    float moveMagnitude = 0; // the length of the whole way
    double startTime = 0;    // in seconds, not slowed by the game
    Ref<GameObject> pressObject, releaseObject;
    bool isHold = false; // the finger has rested long enough

    void Reset() { *this = {}; }
};

class ITouchStartHandler {
public:
    virtual ~ITouchStartHandler() = default;
    virtual void OnTouchStart(const ExtraTouchEventData& eventData) = 0;
};

class ITouchEndHandler {
public:
    virtual ~ITouchEndHandler() = default;
    virtual void OnTouchEnd(const ExtraTouchEventData& eventData) = 0;
};

class ITapHandler {
public:
    virtual ~ITapHandler() = default;
    virtual void OnTap(const ExtraTouchEventData& eventData) = 0;
};

class IFlickHandler {
public:
    virtual ~IFlickHandler() = default;
    virtual void OnFlick(const ExtraTouchEventData& eventData) = 0;
};

class IHoldHandler {
public:
    virtual ~IHoldHandler() = default;
    virtual void OnHold(const ExtraTouchEventData& eventData) = 0;
};

class ISwipeHandler {
public:
    virtual ~ISwipeHandler() = default;
    virtual void OnSwipe(const ExtraTouchEventData& eventData) = 0;
};

class IReleaseHandler {
public:
    virtual ~IReleaseHandler() = default;
    virtual void OnRelease(const ExtraTouchEventData& eventData) = 0;
};
