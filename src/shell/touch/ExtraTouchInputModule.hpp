#pragma once

#include "shell/touch/ExtraTouchEvent.hpp"

#include <map>

struct Touch;

/// Tells objects of gestures, beside the pointer events that buttons and scroll views get.
class ExtraTouchInputModule : public Component {
public:
    float flickTime = 0.3f, flickMagnitude = 100; // at most so long, at least so far
    float holdTime = 0.2f, holdMagnitude = 20;    // at least so long, at most so far
    float swipeMagnitude = 20;
    Maybe<GameObject> DefaultCatchObject; // is told when the finger lies on nothing
    FIELDS(flickTime, flickMagnitude, holdTime, holdMagnitude, swipeMagnitude, DefaultCatchObject)

    void Awake() override;

private:
    void UpdateModule();
    void Follow(const Touch& touch, ExtraTouchEventData& data);
    void Move(ExtraTouchEventData& data, double seconds, GameObject* target) const;
    void End(ExtraTouchEventData& data, double seconds, GameObject* target) const;

    std::map<int, ExtraTouchEventData> fingers;
};
