#pragma once

#include <algorithm>

/// From one value to another in a time. Each update returns the value before its own step.
struct Interpolator {
    float value = 0, startValue = 0, endValue = 0, durationSeconds = 0, elapsedTimeSeconds = 0;

    Interpolator(float start, float end, float duration)
        : value(start), startValue(start), endValue(end), durationSeconds(duration) {}

    bool IsCompleted() const { return elapsedTimeSeconds >= durationSeconds; }
    float Update(float deltaTimeSeconds) {
        if (durationSeconds <= 0)
            return endValue;
        const float progress = std::min(elapsedTimeSeconds / durationSeconds, 1.0f);
        value = startValue + (endValue - startValue) * progress;
        elapsedTimeSeconds += deltaTimeSeconds;
        return value;
    }
};
